#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/value_type.h"

namespace content {

// Texts by name, as {"roof": "red", "door": "blue"}.
using Names = std::map<std::string, std::string>;

// The words of "red blue".
std::vector<std::string> wordsOf(const std::string& text);

}  // namespace content

template <>
struct engine::ValueTraits<content::Names> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(content::Names& value, Json json, const BindContext& context);
  static void write(const content::Names& value, JsonWriter& writer);
};
