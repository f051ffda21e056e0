#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/scene/value_type.h"

namespace engine {

// Clips, sounds and the like that many components share and that content names by a text. Such a class
// has a `name` and says `static constexpr bool kSharedAsset = true;`. The application sets where they come from.
template <class Asset>
class SharedAssets {
 public:
  using Source = std::function<std::shared_ptr<const Asset>(const std::string& name)>;

  static void setSource(Source source) { source_ = std::move(source); }
  static std::shared_ptr<const Asset> find(const std::string& name) { return source_ ? source_(name) : nullptr; }

 private:
  static inline Source source_;
};

template <class Asset>
  requires(Asset::kSharedAsset)
struct ValueTraits<std::shared_ptr<const Asset>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::shared_ptr<const Asset>& value, Json json, const BindContext& context) {
    value = json.isText() ? SharedAssets<Asset>::find(std::string(json.asText())) : nullptr;
    if (!value && !json.isNull()) context.problem("there is no asset " + json.write());
  }
  static void write(const std::shared_ptr<const Asset>& value, JsonWriter& writer) {
    value ? writer.value(std::string_view(value->name)) : writer.null();
  }
};

}  // namespace engine
