#pragma once

#include "engine/core/math.h"

namespace engine {
class Camera;
}

// The tank's camera draws a picture as high as the screen and centred on it.
namespace client::TankPicture {

engine::Vec3 FromScreen(const engine::Camera& kCamera, engine::Vec3 vPoint);
engine::Vec3 ToScreen(const engine::Camera& kCamera, engine::Vec3 vPoint);

}  // namespace client::TankPicture
