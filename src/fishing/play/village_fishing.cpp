/*
 * Passes the village's calls on to the stage's MMOFishingManager. Without one, commands do nothing
 * and questions are answered with false.
 */
#include "fishing/play/village_fishing.h"

#include "fishing/play/mmo_fishing_manager.h"
#include "fishing/play/mmo_fishing_rod.h"

namespace client {

void VillageFishing::SetPlayer(MMOActorPlayer* kPlayer) {
  if (MMOFishingManager* manager = MMOFishingManager::Instance()) manager->SetPlayer(kPlayer);
}

void VillageFishing::StartFishing() {
  if (MMOFishingManager* manager = MMOFishingManager::Instance()) manager->StartFishing();
}

bool VillageFishing::IsFishing() {
  const MMOFishingManager* const manager = MMOFishingManager::Instance();
  return manager != nullptr && manager->IsFishing();
}

bool VillageFishing::CancelFishing() {
  MMOFishingManager* const manager = MMOFishingManager::Instance();
  return manager != nullptr && manager->CancelFishing();
}

void VillageFishing::EnableLineSimulation(engine::SceneObject& kHeldItem, bool bEnable) {
  // Needs no manager, as the rod is looked up below the held item itself; an item without a rod is
  // left alone.
  if (auto* rod = kHeldItem.getBelow<MMOFishingRod>()) rod->EnableSimulation(bEnable);
}

}  // namespace client
