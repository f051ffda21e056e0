#pragma once

#include "engine/core/math.h"

namespace client {

class MMOCustomActor;

// How high its head reaches with what is worn on it, in the world.
float FindTop(const MMOCustomActor& kActor);
constexpr float kNameCardGap = 0.12f;  // between there and the bone that carries what floats above an avatar

// How many times as far a camera has to stand that shows avatars up to that height above the ground.
float GetDistanceFor(const MMOCustomActor& kActor, float fHighest);

// How a camera that is set up for the usual avatar has to stand before this one: so many times as far from the place
// that it looks at, in height and distance.
struct AvatarFrame {
  float fScale = 1;
  engine::Vec3 vCenter{0};  // that place, in the world
};

// All of it, from the ground up. Smaller ones look small.
AvatarFrame FrameFigure(const MMOCustomActor& kActor);
// The head with what is worn on it, equally large for all bodies; smaller where hair stands out farther to a side than
// the picture of a usual head is wide. The view is that of the camera.
AvatarFrame FrameHead(const MMOCustomActor& kActor, float fWidest, const engine::Quat& quatView);

}  // namespace client
