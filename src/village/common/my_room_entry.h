#pragma once

#include <string>

namespace client {

// How the player comes home: "Village" by the door, "Lobby" out of the game console. The room reads it once.
struct MyRoomEntry {
  inline static std::string g_strFromScene;
};

}  // namespace client
