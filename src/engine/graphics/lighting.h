#pragma once

#include "engine/core/math.h"

namespace engine {

struct Fog {
  bool on = false;
  Color color{0.75f, 0.85f, 0.95f, 1};
  float start = 20;
  float end = 120;
};

// Light and air of a scene; the shaders see it as it is when a camera draws.
struct Lighting {
  Vec3 sunDirection{-0.35f, -0.8f, 0.48f};  // the way the light travels
  Color sunColor{1, 0.96f, 0.88f, 1};
  Color ambientSky{0.50f, 0.54f, 0.62f, 1};
  Color ambientEquator{0.46f, 0.48f, 0.53f, 1};
  Color ambientGround{0.38f, 0.36f, 0.36f, 1};
  Fog fog;
  Vec4 bend{0};  // bends the world away from the camera: x and y by the squared distance along z
  float time = 0;
};

}  // namespace engine
