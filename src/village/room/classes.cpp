/*
 * Makes the room's component known to the engine's class registry.
 */
#include "village/room/classes.h"

#include "engine/scene/class_info.h"
#include "village/room/my_room.h"

namespace client {

void RegisterVillageRoomClasses() { engine::registerClasses<MyRoom>(); }

}  // namespace client
