/*
 * Stores each bundle in the cache folder as a file named by its hash. Changed content has another
 * hash and so another file, which is why old files must be cleared by DropOthers.
 */
#include "shell/bundles/bundle_cache.h"

#include <set>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "shell/bundles/asset_bundle_manifest.h"

namespace client {
namespace {

std::string Folder() { return engine::Folders::current().cache() + "/bundles"; }

}  // namespace

std::string BundleCache::PathOf(std::string_view strHash) { return Folder() + "/" + std::string(strHash) + ".zip"; }

void BundleCache::Keep(std::string_view strHash, std::string_view strBytes) {
  // A failed write is only logged: the caller still has the bytes, and a later load finds no file
  // and downloads.
  if (!engine::writeFile(PathOf(strHash), strBytes)) engine::logWarning("A bundle can't be kept in " + Folder());
}

void BundleCache::DropOthers(const AssetBundleManifest& kManifest) {
  std::set<std::string> wanted;
  // The ending is added to match the names in the folder. A list without bundles empties it.
  for (const auto& [name, hash] : kManifest.dicHash) wanted.insert(hash + ".zip");
  for (const std::string& file : engine::listFiles(Folder())) {
    if (!wanted.contains(file)) engine::removeFile(Folder() + "/" + file);
  }
}

void BundleCache::Drop(std::string_view strHash) { engine::removeFile(PathOf(strHash)); }

bool BundleCache::IsEmpty() { return engine::listFiles(Folder()).empty(); }

}  // namespace client
