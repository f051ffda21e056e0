#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace robot {

// What the player does with things from the bag, by the client's own requests.

// Pitches that tent where the avatar stands. False without an avatar in the village.
bool pitchTent(std::int32_t item, const std::string& title, const std::string& password);
// Takes one into the hand, or whatever part it belongs to. The function hears whether it could be done.
void wearItem(std::int32_t item, const std::function<void(bool)>& done);

}  // namespace robot
