/*
 * Computes the camera's pose from five values, each with an origin and a current number. Set
 * starts or redirects a timed change of one value, Simulate steps these changes and rebuilds the
 * shared position and forward, and TransformRender writes them to the scene object with the
 * shaking on top. They are tied together by m_bChange, which TransformRender clears, so Simulate
 * has to run before it or a change would be lost to the game's pose.
 */
#include "games/shooting/actor/shooting_camera.h"

#include "engine/core/math.h"
#include "engine/render/camera.h"
#include "foundation/scene/camera_helpers.h"

namespace client {

void ShootingCamera::onCreate() {
  if (!Init()) return;
  const IVector3 place = IVector3::Create(object().position());
  const IFloat pitch = IQuaternion::Create(object().rotation()).ToEulerAnglesEngine().X;
  m_kValues[Pitch].fOrigin = pitch;
  m_kValues[Zoom].fOrigin = place.Y / IFloat::Cos(pitch * IFloat::Deg2Rad);
  m_kValues[OffsetZ].fOrigin = place.Y * IFloat::Tan(pitch * IFloat::Deg2Rad) + place.Z;
  for (Value& value : m_kValues) value.fNow = value.fOrigin;
  // Gives GetPosition and GetForward a pose before the first game frame; m_bChange starts out
  // true, so this call does compute it.
  Simulate();
}

// All screens show the same part of the field, so that things appear and vanish out of sight.
void ShootingCamera::onFrame() {
  auto* camera = m_kScreen.changed() ? object().get<engine::Camera>() : nullptr;
  if (camera != nullptr) KeepSameView(*camera);
}

// The two are static and outlive the object, so the old pose would otherwise stay readable.
void ShootingCamera::Terminate() { ms_vPosition = ms_vForward = IVector3::Zero; }

// --- its pose ---

void ShootingCamera::Simulate() {
  for (Value& value : m_kValues) {
    if (value.kProcess) value.kProcess->Step();
  }
  // Tested after the steps, because it is their callbacks that raise the flag.
  if (!m_bChange) return;
  m_quatCurrRot = IQuaternion::Euler2(m_kValues[Pitch].fNow, m_kValues[Yaw].fNow, m_kValues[Roll].fNow);
  ms_vForward = m_quatCurrRot * IVector3::Forward;
  // Backs away from the point looked at, against the line of sight. A forward of (0, -1, 0), a
  // zoom of 20 and an OffsetZ of 5 give (0, 20, 5).
  ms_vPosition = ms_vForward * -m_kValues[Zoom].fNow;
  ms_vPosition.Z += m_kValues[OffsetZ].fNow;
}

void ShootingCamera::TransformRender() {
  if (!m_bChange && m_kShake.IsOver()) return;
  m_bChange = false;
  engine::Vec3 place = ms_vPosition.AsVector3();
  // The sway goes into a local copy, so it never reaches the position the game computes with.
  place.y += m_kShake.Sway(m_kShakeTimer.GetElapsedTime().AsFloat(), FrameTimer::ms_fOneFrameTick.AsFloat());
  object().setPose(place, m_quatCurrRot.AsQuaternion());
}

void ShootingCamera::ShakeCamera(float fIntensity, float fFrequency, float fRecoverySpeed) {
  ShootingCamera* camera = Instance();
  if (camera == nullptr) return;
  camera->m_kShakeTimer.Reset();
  camera->m_kShake = {fIntensity, fFrequency, fRecoverySpeed};
}

// --- its changes ---

void ShootingCamera::Set(Part ePart, IFloat fValue, IFloat fDuration) {
  constexpr IFloat kOriginOffset = IFloat::Create(-100);
  Value& value = m_kValues[ePart];
  // A zoom below 0, or an OffsetZ of -100 or less, asks for the origin. An OffsetZ of -99 is still
  // taken as it is.
  const bool origin = ePart == Zoom ? fValue < IFloat::Zero : ePart == OffsetZ && fValue <= kOriginOffset;
  const IFloat goal = origin ? value.fOrigin : fValue;
  // A value keeps its process once it has one; restarting from fNow avoids a jump when a change is
  // cut short.
  if (value.kProcess) return value.kProcess->Restart(value.fNow, goal, fDuration);
  value.kProcess.emplace(value.fNow, goal, fDuration, [this, &value](IFloat fNow) {
    value.fNow = fNow;
    m_bChange = true;
  });
  value.kProcess->OnStart();
}

void ShootingCamera::SetPitchZoomOffsetZ(IFloat fPitch, IFloat fYaw, IFloat fZoom, IFloat fOffsetZ, IFloat fDuration) {
  Set(Pitch, fPitch, fDuration);
  Set(Yaw, fYaw, fDuration);
  Set(Zoom, fZoom, fDuration);
  Set(OffsetZ, fOffsetZ, fDuration);
}

void ShootingCamera::ResetPose(IFloat fDuration) {
  SetPitchZoomOffsetZ(m_kValues[Pitch].fOrigin, m_kValues[Yaw].fOrigin, m_kValues[Zoom].fOrigin,
                      m_kValues[OffsetZ].fOrigin, fDuration);
}

// Follows the ray to a point 100 units away and takes the share of it that reaches the height.
// From Y 10 straight down, far lies at -90, so height 0 gives 10 / 100 = 0.1. A level ray gives
// share 0, the camera's own place.
IVector3 ShootingCamera::GetPositionFromHeight(const IVector3& vPlace, IFloat fHeight) {
  const IVector3 far = ms_vPosition + (vPlace - ms_vPosition).Normalized() * IFloat::iHundred;
  const IFloat share = IFloat::DivideOrZero(ms_vPosition.Y - fHeight, ms_vPosition.Y - far.Y);
  return IVector3::Lerp(ms_vPosition, far, share);
}

}  // namespace client
