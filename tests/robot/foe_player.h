#pragma once

#include "tests/robot/finger.h"

namespace engine {
class World;
}

namespace robot {

// Plays the shooting game by itself: fires all the time and keeps below the nearest opponent. A tireless player buys
// every continue that is offered.
class FoePlayer {
 public:
  explicit FoePlayer(bool isTireless) : isTireless_(isTireless) {}
  void act(const engine::World& world, engine::Input& input);

 private:
  bool isTireless_;
  int frame_ = 0;
  Finger fires_{9}, steers_{10};
};

}  // namespace robot
