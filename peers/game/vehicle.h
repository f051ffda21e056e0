#pragma once

#include <vector>

#include "engine/core/math.h"
#include "net/socket/village_values.h"

namespace peers {

// A boat as its scene describes it. All devices drive it by themselves; the server only knows how long they take.
struct Vehicle {
  std::vector<engine::Vec3> approaches;  // where it turns, before each station
  float dockOffset = client::kBoatDockOffset;
  float stay = 5;      // seconds in which one can get on and off
  float settling = 2;  // of these, until all devices show it at rest

  double travelTime(std::size_t from, std::size_t to) const {
    return (2 * dockOffset + glm::distance(approaches[from], approaches[to])) / client::kBoatSpeed;
  }
};

}  // namespace peers
