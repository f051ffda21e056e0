#pragma once

#include <string>

namespace client {

// How the player comes home: "Village" by the door, "Lobby" out of the game console. The room reads it once.
struct MyRoomEntry {
  inline static std::string g_strFromScene;
  inline static bool g_bTellLost = false;  // there was no connection to the village, and he hasn't heard of it yet
};

}  // namespace client
