#pragma once

#include "village/common/fishing_front.h"

namespace client {

// Leads what the village asks to the stage's fishing. Where a stage has none, nobody fishes.
class VillageFishing : public FishingFront {
 public:
  void SetPlayer(MMOActorPlayer* kPlayer) override;
  void StartFishing() override;
  bool IsFishing() override;
  bool CancelFishing() override;
  void EnableLineSimulation(engine::SceneObject& kHeldItem, bool bEnable) override;
};

}  // namespace client
