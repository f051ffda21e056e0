#pragma once

#include <functional>
#include <string>

#include "engine/scene/routine.h"
#include "shell/bundles/bundle_info.h"

namespace client {

using OnBundleInfo = std::function<void(const BundleInfo& kInfo)>;

// Where the content lies, and the lists that come before the bundles.
class BundleManager {
 public:
  // From the server information.
  inline static std::string ms_strURL;             // of the content host
  inline static std::string ms_strInfoPath;        // which bundles a mini-game needs
  inline static std::string ms_strInfoPathGlobal;  // which ones the client needs before the title

  // Ends when the list of all bundles is there. Before the server has told where, there is nothing to wait for.
  static engine::Routine Initialize();
  static engine::Routine Renew();  // the same for a newer one
  static void LoadInfo(OnBundleInfo funcInfo);
  static void LoadInfoGlobal(OnBundleInfo funcInfo);
  static void Reset();  // as after the start of the process

 private:
  static void LoadManifest();

  inline static bool ms_bRequested = false;
  inline static bool ms_bInitComplete = false;
};

}  // namespace client
