/*
 * Holds a camera at some distance from a target and eases it towards the wanted pose. Orbit, Zoom
 * and Fit mostly set goals, which onLate approaches by a share of the way each frame; Pan's offset
 * and turns of the target itself count at once. Init takes the angles from the camera's present
 * pose, so it has to run before the first drag.
 */
#include "avatar/preview/character_viewer_camera_controller.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

using engine::Quat;
using engine::Vec3;

void MMOCharacterViewerCameraController::describe(engine::Description& d) {
  using Self = MMOCharacterViewerCameraController;
  d.field("target", &Self::target).field("targetOffset", &Self::targetOffset).field("distance", &Self::distance);
  d.field("maxDistance", &Self::maxDistance).field("minDistance", &Self::minDistance);
  d.field("xSpeed", &Self::xSpeed).field("ySpeed", &Self::ySpeed);
  d.field("yMinLimit", &Self::yMinLimit).field("yMaxLimit", &Self::yMaxLimit);
  d.field("zoomRate", &Self::zoomRate).field("zoomDampening", &Self::zoomDampening);
  d.field("panSpeed", &Self::panSpeed);
  d.field("panMinLimitX", &Self::panMinLimitX).field("panMaxLimitX", &Self::panMaxLimitX);
  d.field("panMinLimitY", &Self::panMinLimitY).field("panMaxLimitY", &Self::panMaxLimitY);
  d.field("rotateTargetY", &Self::rotateTargetY);
}

void MMOCharacterViewerCameraController::Init() {
  if (!target) {
    target = world().create("Cam Target");
    target->setPosition(object().position() + object().forward() * distance);
  }
  // Not clamped, unlike the goal: a distance of 25 with a maximum of 20 starts at 25 and eases in.
  currentDistance = distance;
  desiredDistance = std::clamp(distance, minDistance, maxDistance);
  const Vec3 euler = object().euler();
  xDeg = euler.y;
  // A camera that looks down starts a whole turn below; the first drag brings it within its limits.
  yDeg = euler.x - 360;
  m_bFitted = false;
}

void MMOCharacterViewerCameraController::Orbit(float vDelta_x, float vDelta_y) {
  if (!rotateTargetY) {
    xDeg += vDelta_x * xSpeed;
  } else if (target) {
    // Half as fast as the camera would circle, and the other way round: 0.01 at a speed of 200 is
    // 2 for the camera but -1 for the model.
    target->setLocalRotation(target->localRotation() * engine::angleAxis(vDelta_x * xSpeed * -0.5f, engine::kUp));
  }
  yDeg -= vDelta_y * ySpeed;
  if (yDeg < -360) {
    yDeg += 360;
  } else if (yDeg > 360) {
    yDeg -= 360;
  }
  yDeg = std::clamp(yDeg, static_cast<float>(yMinLimit), static_cast<float>(yMaxLimit));
}

void MMOCharacterViewerCameraController::Pan(float vDelta_x, float vDelta_y) {
  targetOffset.x = std::clamp(targetOffset.x - vDelta_x * panSpeed, panMinLimitX, panMaxLimitX);
  targetOffset.y = std::clamp(targetOffset.y + vDelta_y * panSpeed, panMinLimitY, panMaxLimitY);
}

void MMOCharacterViewerCameraController::Zoom(float fAmount) {
  // In proportion to the distance, so that zooming feels alike near and far: an amount of 0.005 at
  // a rate of 40 takes 2 off 10, but 1 off 5.
  const float closer = std::abs(desiredDistance) * fAmount * zoomRate;
  desiredDistance = std::clamp(desiredDistance - closer, minDistance, maxDistance);
}

void MMOCharacterViewerCameraController::Fit(float fScale, float fLift) {
  constexpr float kBreath = 0.015f;  // a model that breathes doesn't move the camera
  // Compares with the last accepted values and not with the last call's, so a slow drift adds up
  // until it counts.
  const bool moved = std::abs(fScale - m_fDesiredScale) > kBreath || std::abs(fLift - m_fDesiredLift) > kBreath;
  if (m_bFitted && !moved) return;
  m_fDesiredScale = fScale;
  m_fDesiredLift = fLift;
  // The first call after Init goes on and sets the current values too, so the camera jumps there
  // instead of easing.
  if (std::exchange(m_bFitted, true)) return;
  m_fScale = fScale;
  m_fLift = fLift;
}

void MMOCharacterViewerCameraController::onLate() {
  if (!target) return;
  // At 60 frames a second and a dampening of 5, each frame covers about a twelfth of what is left.
  const float share = world().clock().deltaTime() * zoomDampening;
  const Quat rotation = engine::slerp(object().rotation(), engine::fromEuler({yDeg, xDeg, 0}), share);
  currentDistance = engine::lerp(currentDistance, desiredDistance, share);
  m_fScale = engine::lerp(m_fScale, m_fDesiredScale, share);
  m_fLift = engine::lerp(m_fLift, m_fDesiredLift, share);
  // The scale applies to distance and offset alike, so their limits hold for a model of normal
  // size. The lift is added unscaled.
  const Vec3 way = (rotation * engine::kForward * currentDistance + targetOffset) * m_fScale;
  object().setPose(target->position() + engine::kUp * m_fLift - way, rotation);
}

}  // namespace client
