#pragma once

#include <string>

namespace engine {
class World;
}

namespace peers {

// Both games in rooms ask for a room in the same words. So whoever plays on the local servers tells them beside it, at
// each entry, which of the two it is.
void tellRoomGames(engine::World& world, const std::string& serverInfo);  // the folder where the client begins

}  // namespace peers
