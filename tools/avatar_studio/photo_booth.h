#pragma once

#include <vector>

#include "engine/core/ref.h"
#include "engine/graphics/image.h"

namespace engine {
class Camera;
class Renderer;
class World;
}  // namespace engine

namespace client {

// Takes small pictures of things on a clear ground.
class PhotoBooth {
 public:
  explicit PhotoBooth(engine::World& world, int pixels = 128);

  // All that these draw, filling that share of the picture. The camera goes around them by so many degrees.
  engine::Image take(const std::vector<engine::Renderer*>& subjects, float angle, float share = 1);
  // What lies in this square around a point.
  engine::Image take(engine::Vec3 middle, float halfSize, float angle);

 private:
  int pixels_;
  engine::Ref<engine::Camera> camera_;
};

}  // namespace client
