/*
 * Takes the player from the lobby to his room by way of the console.
 */
#include "village/room/my_room_card.h"

#include "engine/scene/description.h"
#include "shell/scene_changer.h"
#include "village/common/my_room_entry.h"

namespace client {

void MyRoomCard::describe(engine::Description& d) { d.operation("GoMyRoom", &MyRoomCard::GoMyRoom); }

void MyRoomCard::GoMyRoom() {
  // Must be set before the change, as MyRoom chooses its arrival by it.
  MyRoomEntry::g_strFromScene = "Lobby";
  SceneChanger::ChangeScene("MyRoom");
}

}  // namespace client
