#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/callbacks.h"
#include "engine/data/zip.h"
#include "engine/net/http.h"
#include "foundation/singleton.h"
#include "shell/bundles/asset_bundle_manifest.h"

namespace client {

struct DownloadingError {
  std::string strText;
  bool bIsOutdated = false;  // the server has no such bundle, or another one by its name: the lists may be old
  bool bIsSilence = false;
};

// All bundles of the run: asked for once, they stay loaded until its end.
class AssetBundleManager : public Singleton<AssetBundleManager> {
 public:
  std::string m_BaseDownloadingURL;  // the bundles' folder
  std::optional<AssetBundleManifest> m_AssetBundleManifest;
  std::map<std::string, engine::HttpTransferPtr> m_DownloadingWWWs;
  // By bundle. Such a bundle can't be used until its error has been taken away.
  std::map<std::string, DownloadingError> m_DownloadingErrors;

  // Whoever remembers that a file is missing looks again. For all managers: a new one may take this one's place.
  static inline engine::CallbackList<> ms_OnLoaded;

  // From the device's disk if it has this very bundle, else from the server. Does nothing for one that is loaded or on
  // its way.
  void LoadAssetBundle(const std::string& strBundle);
  bool IsLoaded(const std::string& strBundle) const { return m_LoadedAssetBundles.contains(strBundle); }
  void DropKept(const std::string& strBundle) const;      // from the disk; who has it open keeps it
  float GetProgress(const std::string& strBundle) const;  // 1 where nothing is on its way

  // A loaded bundle's file by both names: "shoot/fx/Spark.json".
  std::optional<std::string> ReadFile(const std::string& strPath) const;
  // What reads it, on any thread; none where there is no such file.
  std::function<std::optional<std::string>()> FindFile(const std::string& strPath) const;

 private:
  void OnDownloaded(const std::string& strBundle, engine::HttpTransfer& kTransfer);
  std::string Take(const std::string& strBundle, engine::HttpTransfer& kTransfer);  // answers what is wrong with it
  void Open(const std::string& strBundle, engine::ZipArchive archive);
  std::pair<const engine::ZipArchive*, std::string> Locate(const std::string& strPath) const;

  std::map<std::string, engine::ZipArchive> m_LoadedAssetBundles;
};

}  // namespace client
