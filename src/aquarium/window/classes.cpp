/*
 * Makes the engine acquainted with the component classes of the tank window, the row of the fish
 * list among them.
 */
#include "aquarium/window/classes.h"

#include "aquarium/window/panel_water_tank.h"
#include "aquarium/window/water_tank_fish_detail.h"
#include "aquarium/window/water_tank_fish_list.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAquariumWindowClasses() {
  engine::registerClasses<Panel_WaterTank, WaterTankFishDetail, WaterTankFishList, WaterTankFishListItem>();
}

}  // namespace client
