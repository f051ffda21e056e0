#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/value_type.h"

namespace engine {

// Clips, sounds and the like that many components share and that content names by a text. Such a class
// has a `name` and says `static constexpr bool kSharedAsset = true;`. The application sets where they come from.
template <class Asset>
class SharedAssets {
 public:
  using Source = std::function<std::shared_ptr<const Asset>(const std::string& name)>;
  using Files = std::function<std::optional<std::string>(const std::string& path)>;
  using Read = std::function<std::shared_ptr<const Asset>(std::string bytes, std::string_view name)>;

  static void setSource(Source source) {
    source_ = std::move(source);
    inUse_.clear();
  }
  // From files; of several endings the first that exists counts.
  static void readFrom(Files files, std::vector<std::string> endings, Read read) {
    setSource([=](const std::string& name) -> std::shared_ptr<const Asset> {
      for (const std::string& ending : endings) {
        if (std::optional<std::string> bytes = files(name + ending)) return read(std::move(*bytes), name);
      }
      return nullptr;
    });
  }

  // What somebody still uses isn't read again.
  static std::shared_ptr<const Asset> find(const std::string& name) {
    std::weak_ptr<const Asset>& known = inUse_[name];
    std::shared_ptr<const Asset> asset = known.lock();
    if (!asset && source_) known = asset = source_(name);
    return asset;
  }
  // Takes what a worker has read, unless there is one in use. Answers the one that counts, if any.
  static std::shared_ptr<const Asset> keep(const std::string& name, std::shared_ptr<const Asset> asset) {
    const auto known = inUse_.find(name);
    if (std::shared_ptr<const Asset> used = known != inUse_.end() ? known->second.lock() : nullptr) return used;
    if (asset) inUse_[name] = asset;
    return asset;
  }

 private:
  static inline Source source_;
  static inline std::map<std::string, std::weak_ptr<const Asset>> inUse_;
};

template <class Asset>
requires(Asset::kSharedAsset) struct ValueTraits<std::shared_ptr<const Asset>> {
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
