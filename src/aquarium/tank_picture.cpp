#include "aquarium/tank_picture.h"

#include "engine/graphics/window.h"
#include "engine/render/camera.h"

namespace client {
namespace {

// Moves a point from one rectangle to another with the same middle, scaled by their heights.
engine::Vec3 Fitted(engine::Vec3 vPoint, engine::Vec2 vFrom, engine::Vec2 vTo) {
  const float scale = vTo.y / vFrom.y;
  return {vPoint.x * scale + (vTo.x - scale * vFrom.x) * 0.5f, vPoint.y * scale, vPoint.z};
}

}  // namespace

engine::Vec3 TankPicture::FromScreen(const engine::Camera& kCamera, engine::Vec3 vPoint) {
  return Fitted(vPoint, engine::screenSize(), kCamera.pixelSize());
}

engine::Vec3 TankPicture::ToScreen(const engine::Camera& kCamera, engine::Vec3 vPoint) {
  return Fitted(vPoint, kCamera.pixelSize(), engine::screenSize());
}

}  // namespace client
