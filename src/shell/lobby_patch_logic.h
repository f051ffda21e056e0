#pragma once

#include "net/web/web_callbacks.h"
#include "shell/bundle_patch.h"

namespace client {

// Gets what the chosen mini-game needs before it starts. The first time the player is told how much that is.
class LobbyPatchLogic : public BundlePatch {
 public:
  LobbyPatchLogic() : BundlePatch(BundleManager::LoadInfo, kept::CleanVersion, kept::TryVersion, true) {}

  void CheckBundle(CommonCallBack funcFinish);  // its object must be active

  static void describe(engine::Description& d) { BundlePatch::describe(d); }
  void onCreate() override;
  void onDisable() override { ShowBusy(false); }

 private:
  void AskAboutSize();
  void StartPatchReal(bool bShow);
  engine::Routine Patch(bool bShow);
  void ShowBusy(bool bBusy);

  bool Wants(const BundleInfoEntry& kEntry) const override;
  int CountFiles() const override;

  CommonCallBack m_funcOnFinish;
  bool m_bBusy = false;
};

}  // namespace client
