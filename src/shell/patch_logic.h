#pragma once

#include "shell/bundle_patch.h"

namespace client {

// Brings everything up to date that the client needs before the title.
class PatchLogic : public BundlePatch {
 public:
  PatchLogic()
      : BundlePatch(BundleManager::LoadInfoGlobal, kept::CleanVersionGlobal, kept::TryVersionGlobal,
                    ePatience::Endless) {}

  void StartPatchReal();

  static void describe(engine::Description& d) { BundlePatch::describe(d); }

 private:
  engine::Routine Patch();
  int CountFiles() const override;
  void OnNewContent() override;
};

}  // namespace client
