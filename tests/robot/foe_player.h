#pragma once

#include <optional>

#include "engine/core/math.h"

namespace engine {
class Input;
class World;
}  // namespace engine

namespace robot {

// Plays the shooting game by itself: fires all the time and keeps below the nearest opponent. A tireless player buys
// every continue that is offered.
class FoePlayer {
 public:
  explicit FoePlayer(bool isTireless) : isTireless_(isTireless) {}
  void act(const engine::World& world, engine::Input& input);

 private:
  void steer(engine::Input& input, const std::optional<engine::Vec2>& place);

  bool isTireless_;
  int frame_ = 0;
  std::optional<engine::Vec2> fires_, steers_;  // where the fingers are down
};

}  // namespace robot
