/*
 * Registers the components for the fishing area, line, manager and rod with the engine, all in a
 * single call.
 */
#include "fishing/play/classes.h"

#include "engine/scene/class_info.h"
#include "fishing/play/mmo_fishing_area.h"
#include "fishing/play/mmo_fishing_line.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "fishing/play/mmo_fishing_rod.h"

namespace client {

void RegisterFishingPlayClasses() {
  engine::registerClasses<MMOFishingArea, MMOFishingLine, MMOFishingManager, MMOFishingRod>();
}

}  // namespace client
