/*
 * Registers this folder's components with the engine; a new one has to join the list here.
 */
#include "village/sky/classes.h"

#include "engine/scene/class_info.h"
#include "village/sky/lamplight.h"
#include "village/sky/mmo_time_of_day.h"
#include "village/sky/mmo_water_script.h"

namespace client {

void RegisterVillageSkyClasses() { engine::registerClasses<Lamplight, MMOTimeOfDay, MMOWaterScript>(); }

}  // namespace client
