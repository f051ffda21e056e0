#pragma once

#include "tests/robot/finger.h"

namespace engine {
class World;
}

namespace robot {

// Plays the block game by itself: at each turn it aims for a moment, at random, and lets go. A bad player always
// shoots straight up, and has lost within a minute.
class BallPlayer {
 public:
  explicit BallPlayer(bool isBad) : isBad_(isBad) {}
  void act(const engine::World& world, engine::Input& input);

 private:
  bool isBad_;
  Finger finger_{8};
  int pause_ = 0;  // frames
};

}  // namespace robot
