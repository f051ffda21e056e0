#pragma once

#include "tests/robot/finger.h"

namespace engine {
class World;
}

namespace robot {

// Fishes by itself once the line is out: it answers the bite and holds the window over the fish, as well as a child.
class FishPlayer {
 public:
  void act(const engine::World& world, engine::Input& input);

 private:
  bool wantsToPull();

  Finger finger_{8};
  int pause_ = 0;  // frames
};

}  // namespace robot
