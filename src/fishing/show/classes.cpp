/*
 * Makes the classes that show the fishing known to the engine, from the camera, fish and actor to
 * the pull button and the panels, in one call to RegisterFishingShowClasses.
 */
#include "fishing/show/classes.h"

#include "engine/scene/class_info.h"
#include "fishing/show/fish_camera.h"
#include "fishing/show/mmo_dummy_fish.h"
#include "fishing/show/mmo_fishing_actor.h"
#include "fishing/show/mmo_fishing_pull_button.h"
#include "fishing/show/mmo_fishing_ui.h"
#include "fishing/show/panel_fishing_info.h"
#include "fishing/show/panel_fishing_result.h"

namespace client {

void RegisterFishingShowClasses() {
  engine::registerClasses<FishCamera, MMODummyFish, MMOFishingActor, MMOFishingPullButton, MMOFishingUI>();
  engine::registerClasses<Panel_FishingInfo, Panel_FishingResult>();
}

}  // namespace client
