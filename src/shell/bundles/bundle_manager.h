#pragma once

#include <functional>
#include <string>

#include "engine/scene/routine.h"
#include "foundation/callbacks.h"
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
  // Gets a newer one; the old one counts until it is there. Here and below, who names no funcLost asks until it comes.
  static void Renew(CommonCallBack funcDone, CommonCallBack funcLost);
  static void LoadInfo(OnBundleInfo funcInfo, CommonCallBack funcLost);
  static void LoadInfoGlobal(OnBundleInfo funcInfo, CommonCallBack funcLost);
  static void Reset();  // as after the start of the process

 private:
  inline static bool ms_bRequested = false;
  inline static bool ms_bInitComplete = false;
};

}  // namespace client
