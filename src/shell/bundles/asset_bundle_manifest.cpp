/*
 * Holds the hashes of the bundles by name and turns them into JSON and back. Reading is all or
 * nothing: a single bad hash refuses the whole list, so whoever gets a manifest can use each of
 * its hashes as a file name.
 */
#include "shell/bundles/asset_bundle_manifest.h"

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/data/json.h"

namespace client {
namespace {

// Hashes become file names.
bool IsHash(std::string_view strText) {
  constexpr std::size_t kLength = 32;
  // Slashes and dots can't get into a path this way. Capital letters are refused, too.
  return strText.size() == kLength && strText.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

}  // namespace

const std::string* AssetBundleManifest::FindHash(std::string_view strBundle) const {
  return engine::findKey(dicHash, strBundle);
}

std::string AssetBundleManifest::Write() const {
  engine::JsonWriter writer;
  writer.beginObject().key("bundles").beginObject();
  for (const auto& [name, hash] : dicHash) writer.member(name, hash);
  return writer.endObject().endObject().take();
}

std::optional<AssetBundleManifest> AssetBundleManifest::Read(std::string_view strText) {
  engine::JsonDocument document;
  if (!document.parse(strText)) {
    engine::logWarning("Bundle list refused: " + document.error());
    return {};
  }
  AssetBundleManifest manifest;
  const engine::Json bundles = document.root()["bundles"];
  for (std::size_t i = 0; i < bundles.size(); ++i) {
    const std::string hash(bundles.member(i).asText());
    if (!IsHash(hash)) {
      engine::logWarning("Bundle list refused: \"" + std::string(bundles.key(i)) + "\" has no hash");
      return {};
    }
    // If a name comes twice, emplace keeps the first hash.
    manifest.dicHash.emplace(bundles.key(i), hash);
  }
  // An empty object passes as a list without bundles; a "bundles" that is missing doesn't.
  if (!bundles.isObject()) {
    engine::logWarning("Bundle list refused: there are no bundles in it");
    return {};
  }
  return manifest;
}

}  // namespace client
