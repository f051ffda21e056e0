/*
 * Turns objects to the camera in two ways. CameraFacingBillboard takes the camera's rotation, so
 * it lies parallel to the picture wherever it stands, and does so again only after a second.
 * BillboardSetting takes the line from the camera to the object, anew in each late step.
 */
#include "foundation/scene/billboards.h"

#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

using engine::Camera;
using engine::Vec3;

void CameraFacingBillboard::describe(engine::Description& d) {
  using B = CameraFacingBillboard;
  d.field("referenceCamera", &B::referenceCamera).field("reverseFace", &B::reverseFace);
  d.field("axis", &B::axis).field("m_fRotationSpeed", &B::m_fRotationSpeed);
}

Vec3 CameraFacingBillboard::GetAxis(Axis eAxis) {
  switch (eAxis) {
    case down:
      return -engine::kUp;
    case left:
      return -engine::kRight;
    case right:
      return engine::kRight;
    case forward:
      return engine::kForward;
    case back:
      return -engine::kForward;
    default:
      return engine::kUp;
  }
}

void CameraFacingBillboard::onCreate() {
  if (!referenceCamera) referenceCamera = Camera::main(world());
}

void CameraFacingBillboard::onLate() {
  if (!referenceCamera) {
    // A camera found here is used from the next late step on.
    referenceCamera = Camera::main(world());
    return;
  }
  const engine::Clock& clock = world().clock();
  // The first turn comes at once, without waiting for the second to pass.
  if (!m_bFirst && clock.time() - m_fLastExecuteTime < 1) return;
  const engine::Quat camera = referenceCamera->object().rotation();
  m_fRotationY = std::fmod(m_fRotationY + m_fRotationSpeed * clock.deltaTime(), 360.0f);
  // The chosen axis is first brought from the camera's space into the world's, then turned about
  // the world's up.
  const Vec3 upward = engine::angleAxis(m_fRotationY, engine::kUp) * (camera * GetAxis(axis));
  // Only the direction to this point counts. Without reverseFace it lies against the camera's line
  // of sight, with it along that line.
  object().lookAt(object().position() + camera * (reverseFace ? engine::kForward : -engine::kForward), upward);
  m_fLastExecuteTime = clock.time();
  m_bFirst = false;
}

void BillboardSetting::onStart() {
  if (const Camera* camera = Camera::main(world())) {
    object().setRotation(engine::lookRotation(camera->object().forward()));
  }
}

void BillboardSetting::onLate() {
  if (const Camera* camera = Camera::main(world())) {
    // With the camera at (0, 0, -10) and the object at the origin this is (0, 0, 10), away from
    // the camera.
    object().setRotation(engine::lookRotation(object().position() - camera->object().position()));
  }
}

}  // namespace client
