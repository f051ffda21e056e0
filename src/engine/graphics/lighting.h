#pragma once

#include "engine/core/math.h"

namespace engine {

class ShadowMap;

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
  // Bends the world ahead of the camera: up by x beyond distance y, to the right by z beyond distance w.
  // A size of 1 moves things by 0.1 at 10 units.
  Vec4 bend{0};
  float time = 0;
  const ShadowMap* shadow = nullptr;  // none: no shadows
  Mat4 toShadow{1};                   // from the world into the shadow map, -1..1
  const ShadowMap* depth = nullptr;   // of the camera that draws; none: see-through things don't know what is behind
};

}  // namespace engine
