/*
 * Fetches the list of all bundles and the two lists that say which of them are needed, all through
 * FetchContent. Initialize sends the first request and waits for the flag that Renew's handler
 * sets; Renew can also be called later for a newer list. ms_strURL must be set before, since the
 * bundles' folder is made from it.
 */
#include "shell/bundles/bundle_manager.h"

#include <optional>
#include <utility>

#include "engine/data/zip.h"
#include "engine/net/http.h"
#include "net/web/url_define.h"
#include "shell/bundles/asset_bundle_manager.h"
#include "shell/bundles/bundle_cache.h"
#include "shell/bundles/content_fetch.h"

namespace client {
namespace {

std::optional<AssetBundleManifest> ReadManifest(engine::HttpTransfer& kTransfer) {
  engine::ZipArchive archive;
  // No manifest makes the handler in Renew answer false, which FetchContent counts as a failure.
  if (!kTransfer.succeeded() || !archive.openBytes(kTransfer.takeBody())) return {};
  const std::optional<std::string> text = archive.read(AssetBundleManifest::kFile);
  return text ? AssetBundleManifest::Read(*text) : std::nullopt;
}

void FetchInfo(const std::string& strURL, OnBundleInfo funcInfo, CommonCallBack funcLost) {
  const auto take = [funcInfo = std::move(funcInfo)](engine::HttpTransfer& t) {
    const std::optional<BundleInfo> info = t.succeeded() ? ReadBundleInfo(t.takeBody()) : std::nullopt;
    if (info) funcInfo(*info);
    return info.has_value();
  };
  FetchContent(strURL, Awaited::Silently, take, std::move(funcLost));
}

}  // namespace

engine::Routine BundleManager::Initialize() {
  if (ms_bInitComplete || ms_strURL.empty()) {
    co_await engine::nextFrame();
    co_return;
  }
  // Several routines may wait here at once, but only the first sends the request. It names no
  // funcLost, so the fetch goes on until the list is there.
  if (!std::exchange(ms_bRequested, true)) Renew({}, {});
  while (!ms_bInitComplete) co_await engine::nextFrame();
}

void BundleManager::Renew(CommonCallBack funcDone, CommonCallBack funcLost) {
  std::string& folder = AssetBundleManager::Instance().m_BaseDownloadingURL;
  // The folder ends in "/Android/", and the list of all bundles lies in it under the same name:
  // ".../Android/Android".
  folder = ms_strURL + "/AssetBundles/" + BundleVersion::g_strBundleVersion + "/" + AssetBundleManifest::kBundle + "/";
  const auto take = [funcDone = std::move(funcDone)](engine::HttpTransfer& t) {
    std::optional<AssetBundleManifest> manifest = ReadManifest(t);
    if (!manifest) return false;
    // Needs the new list, so it comes before the move. The list and the flag are set before
    // funcDone runs, which can therefore load bundles at once.
    BundleCache::DropOthers(*manifest);
    AssetBundleManager::Instance().m_AssetBundleManifest = std::move(manifest);
    ms_bInitComplete = true;
    Call(funcDone);
    return true;
  };
  FetchContent(folder + AssetBundleManifest::kBundle, Awaited::Silently, take, std::move(funcLost));
}

void BundleManager::LoadInfo(OnBundleInfo funcInfo, CommonCallBack funcLost) {
  FetchInfo(ms_strInfoPath, std::move(funcInfo), std::move(funcLost));
}
void BundleManager::LoadInfoGlobal(OnBundleInfo funcInfo, CommonCallBack funcLost) {
  FetchInfo(ms_strInfoPathGlobal, std::move(funcInfo), std::move(funcLost));
}

void BundleManager::Reset() {
  AssetBundleManager::Instance().Clear();
  // If ms_bRequested stayed set, the next Initialize would wait for a request that nobody sends.
  ms_bRequested = ms_bInitComplete = false;
  ms_strURL.clear();
}

}  // namespace client
