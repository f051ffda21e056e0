#include "village/room/classes.h"

#include "engine/scene/class_info.h"
#include "village/room/my_room.h"
#include "village/room/my_room_card.h"

namespace client {

void RegisterVillageRoomClasses() { engine::registerClasses<MyRoom, MyRoomCard>(); }

}  // namespace client
