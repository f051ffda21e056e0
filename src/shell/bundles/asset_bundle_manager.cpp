/*
 * Turns the name of a bundle into an open zip archive and reads files out of it. A load takes the
 * copy on disk if it still fits its hash, else it starts a download whose handler checks the
 * bytes, keeps them and opens them; both ways end in Open. The manifest must be there first, as
 * its hashes name the copies and check the downloads. A failed download leaves its fault in
 * m_DownloadingErrors and is no longer on its way, so the bundle can be asked for again.
 */
#include "shell/bundles/asset_bundle_manager.h"

#include <optional>
#include <string>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/hash.h"
#include "engine/files/files.h"
#include "shell/bundles/bundle_cache.h"
#include "shell/bundles/content_fetch.h"

namespace client {

void AssetBundleManager::LoadAssetBundle(const std::string& strBundle) {
  if (!m_AssetBundleManifest || IsLoaded(strBundle) || m_DownloadingWWWs.contains(strBundle)) return;
  const std::string* hash = m_AssetBundleManifest->FindHash(strBundle);
  std::optional<std::string> kept = hash != nullptr ? engine::readFile(BundleCache::PathOf(*hash)) : std::nullopt;
  engine::ZipArchive archive;
  // What a failing disk has changed comes anew.
  if (kept && engine::contentHash(*kept) == *hash && archive.openBytes(std::move(*kept))) {
    // With a good copy the bundle is loaded, and ms_OnLoaded has run, before LoadAssetBundle
    // returns.
    return Open(strBundle, std::move(archive));
  }
  engine::HttpRequest request;
  request.url = m_BaseDownloadingURL + strBundle;
  request.connectTimeout = request.silence = engine::kLongestSilence;
  // The handler has its own copy of the name and asks for Instance() when the answer comes, so it
  // doesn't depend on this manager still being there.
  m_DownloadingWWWs[strBundle] = engine::HttpClient::current().send(
      std::move(request), [strBundle](engine::HttpTransfer& t) { Instance().OnDownloaded(strBundle, t); });
}

void AssetBundleManager::DropKept(const std::string& strBundle) const {
  // Without a list, or for a name that isn't in it, the file's name can't be known and nothing is
  // dropped.
  const std::string* hash = m_AssetBundleManifest ? m_AssetBundleManifest->FindHash(strBundle) : nullptr;
  if (hash != nullptr) BundleCache::Drop(*hash);
}

float AssetBundleManager::GetProgress(const std::string& strBundle) const {
  const auto download = m_DownloadingWWWs.find(strBundle);
  // A failed download gives 1 as well, so 1 alone doesn't mean that the bundle is loaded.
  return download != m_DownloadingWWWs.end() ? download->second->progress() : 1;
}

void AssetBundleManager::OnDownloaded(const std::string& strBundle, engine::HttpTransfer& kTransfer) {
  if (m_DownloadingWWWs.erase(strBundle) == 0) return;  // asked for by an earlier manager
  const std::string fault = Take(strBundle, kTransfer);
  if (fault.empty()) return;
  const bool answered = kTransfer.state() == engine::HttpState::Finished;
  if (answered) engine::logWarning("Bundle " + strBundle + ": " + fault);
  constexpr int kNotFound = 404;
  // A good answer gets here only if its bytes had the wrong hash or were no archive. So 200 with a
  // fault and 404 count as outdated, while 500 doesn't.
  const bool outdated = answered && (kTransfer.succeeded() || kTransfer.response().status == kNotFound);
  m_DownloadingErrors.emplace(strBundle, DownloadingError{fault, outdated, IsSilence(kTransfer)});
}

std::string AssetBundleManager::Take(const std::string& strBundle, engine::HttpTransfer& kTransfer) {
  if (kTransfer.state() != engine::HttpState::Finished) return kTransfer.error();
  if (!kTransfer.succeeded()) {
    return std::to_string(kTransfer.response().status) + " " + kTransfer.response().message;
  }
  std::string bytes = kTransfer.takeBody();
  // Renew may have replaced the list while the bundle was on its way; the hash is the one of the
  // list that counts now. A bundle that isn't listed is opened unchecked and not kept.
  const std::string* hash = m_AssetBundleManifest->FindHash(strBundle);
  if (hash != nullptr) {
    if (engine::contentHash(bytes) != *hash) return "damaged on its way";
    // This must come before the bytes are moved into the archive. If the disk refuses them, the
    // bundle is opened all the same.
    BundleCache::Keep(*hash, bytes);
  }
  engine::ZipArchive archive;
  if (!archive.openBytes(std::move(bytes))) return archive.error();
  Open(strBundle, std::move(archive));
  return {};
}

void AssetBundleManager::Open(const std::string& strBundle, engine::ZipArchive archive) {
  m_LoadedAssetBundles.emplace(strBundle, std::move(archive));
  // Runs after the bundle is in the map, so that those who look again find its files.
  ms_OnLoaded.run();
}

std::optional<std::string> AssetBundleManager::ReadFile(const std::string& strPath) const {
  const auto [archive, file] = Locate(strPath);
  return archive ? archive->read(file) : std::nullopt;
}

std::function<std::optional<std::string>()> AssetBundleManager::FindFile(const std::string& strPath) const {
  const auto [archive, file] = Locate(strPath);
  return archive ? archive->reader(file) : nullptr;
}

// The longest bundle name is tried first. For "shoot/fx/Spark.json" that is "shoot/fx" with the
// file "Spark.json", then "shoot" with "fx/Spark.json". A slash at the very start ends the search,
// as the bundle's name would be empty.
std::pair<const engine::ZipArchive*, std::string> AssetBundleManager::Locate(const std::string& strPath) const {
  // Names of bundles have slashes, too.
  for (std::size_t end = strPath.rfind('/'); end != std::string::npos && end > 0; end = strPath.rfind('/', end - 1)) {
    const std::string bundle = strPath.substr(0, end);
    const auto found = m_LoadedAssetBundles.find(bundle);
    if (found == m_LoadedAssetBundles.end() || m_DownloadingErrors.contains(bundle)) continue;
    std::string file = strPath.substr(end + 1);
    if (found->second.has(file)) return {&found->second, std::move(file)};
  }
  return {};
}

}  // namespace client
