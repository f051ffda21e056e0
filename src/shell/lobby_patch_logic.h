#pragma once

#include "net/web/web_callbacks.h"
#include "shell/bundle_patch.h"

namespace client {

// Gets what the chosen mini-game needs before it starts. The first time the player is told how much that is.
class LobbyPatchLogic : public BundlePatch {
 public:
  LobbyPatchLogic() : BundlePatch(BundleManager::LoadInfo, kept::CleanVersion, kept::TryVersion, ePatience::Limited) {}

  // Its object must be active. False: the server was silent or has only failed for half a minute.
  void CheckBundle(CommonCallBackBool funcFinish);

  static void describe(engine::Description& d) { BundlePatch::describe(d); }
  void onCreate() override;
  void onDisable() override { ShowBusy(false); }

 private:
  void AskAboutSize();
  void StartPatchReal(bool bShow);
  engine::Routine Patch(bool bShow);
  void ShowBusy(bool bBusy, bool bSign = false);  // without a sign where the bar tells what happens

  bool Wants(const BundleInfoEntry& kEntry) const override;
  int CountFiles() const override;

  CommonCallBackBool m_funcOnFinish;
  bool m_bBusy = false;
};

}  // namespace client
