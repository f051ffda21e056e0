#pragma once

#include "tests/robot/finger.h"

namespace engine {
class World;
}

namespace robot {

// Plays the run game by itself: it looks how far the hero would get by running on, jumping or sliding, and does so
// where it helps. A tireless player buys every continue that is offered.
class TrackPlayer {
 public:
  explicit TrackPlayer(bool isTireless) : isTireless_(isTireless) {}
  void act(const engine::World& world, engine::Input& input);

 private:
  bool isTireless_;
  float pause_ = 0;  // seconds until what was begun shows
  Finger jumps_{11}, slides_{12}, taps_{13};
};

}  // namespace robot
