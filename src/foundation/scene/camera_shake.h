#pragma once

#include "engine/core/math.h"

namespace client {

// A jolt of a game's camera, which dies away. Only seen, so plain numbers do.
struct CameraShake {
  float fIntensity = 0, fFrequency = 0, fRecoverySpeed = 0;

  bool IsOver() const { return fIntensity <= 0; }
  // How far up the camera is so many seconds after the jolt. Called once for each game frame.
  float Sway(float fElapsed, float fFrame) {
    if (IsOver()) return 0;
    const float sway = fIntensity * (2 * engine::smoothNoise(0, fElapsed * fFrequency) - 1);
    fIntensity -= fRecoverySpeed * fFrame;
    return sway;
  }
};

}  // namespace client
