#include "aquarium/classes.h"

#include "aquarium/mmo_water_tank_fish.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAquariumClasses() { engine::registerClasses<MMOWaterTankFish>(); }

}  // namespace client
