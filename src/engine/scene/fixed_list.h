#pragma once

#include <array>
#include <cstddef>
#include <string>

#include "engine/core/text.h"
#include "engine/scene/value_type.h"

namespace engine {

// A list of fixed length. Content writes it as a list, which may be shorter, or names the places
// that differ from the default: {"3": ..., "12": ...}.
template <class T, std::size_t N>
struct ValueTraits<std::array<T, N>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::array<T, N>& list, Json json, const BindContext& context) {
    if (!json.isArray() && !json.isObject()) return context.problem("a list is expected");
    for (std::size_t i = 0; i < json.size(); ++i) {
      const std::int64_t place = json.isArray() ? static_cast<std::int64_t>(i) : parseInt(json.key(i)).value_or(-1);
      if (place < 0 || place >= static_cast<std::int64_t>(N)) return context.problem("a place outside the list");
      ValueTraits<T>::read(list[static_cast<std::size_t>(place)], json.isArray() ? json[i] : json.member(i), context);
    }
  }
  static void write(const std::array<T, N>& list, JsonWriter& writer) {
    writer.beginArray();
    for (const T& item : list) ValueTraits<T>::write(item, writer);
    writer.endArray();
  }
};

}  // namespace engine
