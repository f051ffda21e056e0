/*
 * Hands the aquarium's component classes to the engine's class registry in a single call; a new
 * component joins this list.
 */
#include "aquarium/classes.h"

#include "aquarium/mmo_water_tank.h"
#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/water_tank_effects.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAquariumClasses() {
  engine::registerClasses<MMOWaterTank, MMOWaterTankFish, MMOWaterTankHungryFX, MMOWaterTankFoam,
                          MMOWaterTankScreenClickRipple>();
}

}  // namespace client
