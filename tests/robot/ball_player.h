#pragma once

#include <optional>

#include "engine/core/math.h"

namespace engine {
class Input;
class World;
}  // namespace engine

namespace robot {

// Plays the block game by itself: at each turn it aims for a moment, at random, and lets go. A bad player always
// shoots straight up, and has lost within a minute.
class BallPlayer {
 public:
  explicit BallPlayer(bool isBad) : isBad_(isBad) {}
  void act(const engine::World& world, engine::Input& input);

 private:
  bool isBad_;
  std::optional<engine::Vec2> finger_;
  int pause_ = 0;  // frames
};

}  // namespace robot
