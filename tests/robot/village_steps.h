#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/math.h"

namespace engine {
class World;
}

namespace robot {

// Places are seen from above: x and z.

// Asks to leave for that stage of the village, as a portal does. From outside one only gets to the first, 0. False
// until it can be asked.
bool leaveForStage(std::int32_t stage);
// Where the player's avatar stands; none without one.
std::optional<engine::Vec2> ownPlace();
// Whether a gate that he has reached asks him to go in.
bool gateAsks();
// Where something stands: an avatar by the text above its head, with a quote before it, else an object by its path's
// end.
std::optional<engine::Vec2> placeOf(const engine::World& world, const std::string& word);
// Towards which side of the screen one has to push to walk that way.
engine::Vec2 pushFor(const engine::World& world, engine::Vec2 way);

}  // namespace robot
