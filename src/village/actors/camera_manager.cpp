/*
 * Eases a camera toward a target at each fixed step. The wished pose follows from the target's
 * position and the stored angles; the last pose then moves a share of the way there, starting from
 * where the object stood when it was created.
 */
#include "village/actors/camera_manager.h"

#include "engine/core/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"

namespace client {

void CameraManager::describe(engine::Description& d) { d.field("m_vecOffset", &CameraManager::m_vecOffset); }

void CameraManager::onCreate() {
  // When Init refuses, m_kCamera stays empty and GetCamera gives null.
  if (!Init()) return;
  m_vecLastPos = object().position();
  m_quatLastRot = object().rotation();
  m_kCamera = object().get<engine::Camera>();
}

void CameraManager::SetTarget(engine::SceneObject* transTarget, float fYaw, float fPitch, float fZoom) {
  m_transTarget = transTarget;
  m_fYaw = fYaw;
  m_fPitch = fPitch;
  m_fZoom = fZoom;
}

void CameraManager::onFixedStep() {
  if (!m_transTarget) return;
  const engine::Quat rotation = engine::angleAxis(m_fYaw, engine::kUp) * engine::angleAxis(m_fPitch, -engine::kRight);
  // The factor turns negative above a zoom of 1: at 5 the camera stands 4 behind the point, at 1
  // right on it. The offset isn't turned with the camera.
  const engine::Vec3 position = m_transTarget->position() + m_vecOffset + rotation * engine::kForward * (1 - m_fZoom);
  // A step of 0.02 seconds gives 0.1, a tenth of the way that is left, so the camera slows down as
  // it gets near.
  const float share = engine::Clock::current().fixedStep() * g_fLerpSpeed;
  m_vecLastPos = engine::lerp(m_vecLastPos, position, share);
  m_quatLastRot = engine::nlerp(m_quatLastRot, rotation, share);
  object().setPose(m_vecLastPos, m_quatLastRot);
}

}  // namespace client
