#pragma once

#include <optional>

#include "engine/core/math.h"

namespace engine {
class Input;
class World;
}  // namespace engine

namespace robot {

// Fishes by itself once the line is out: it answers the bite and holds the window over the fish, as well as a child.
class FishPlayer {
 public:
  void act(const engine::World& world, engine::Input& input);

 private:
  bool wantsToPull();

  std::optional<engine::Vec2> finger_;
  int pause_ = 0;  // frames
};

}  // namespace robot
