/*
 * Follows one runner with smoothing in fixed-point numbers and carries the backgrounds. SetTarget
 * takes over the global settings once, Simulate moves the position, and TransformRender turns it
 * into the scene pose. Shake and field of view are added only there, so they never reach the
 * simulated position.
 */
#include "games/run/track/run_camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/core/math.h"
#include "engine/render/camera.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/runner_base.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/track/run_background_base.h"

namespace client {
namespace {

// A narrow screen shows as much of the way, and more above and below it.
float WidenFor(float fAspect, float fFieldOfView) {
  constexpr float kUsual = 16.0f / 9, kRadians = std::numbers::pi_v<float> / 180;
  // At 60 degrees on a 4:3 screen the half height grows by 4/3, from 0.577 to 0.770, which makes
  // about 75 degrees.
  const float height = std::tan(fFieldOfView * kRadians / 2) * std::max(kUsual / fAspect, 1.0f);
  return 2 * std::atan(height) / kRadians;
}

}  // namespace

void RunCamera::onCreate() {
  if (!Init()) return;
  m_kCamera = object().get<engine::Camera>();
  m_kBlackBackground = object().getBelow<RunBackgroundBase>();
  if (m_kBlackBackground) m_kBlackBackground->object().setActive(false);
}

// --- its way ---

void RunCamera::SetTarget(RunnerBase& kRunner) {
  const RunGlobalData* global = RunDataManager::Instance().GetGlobalData();
  // The flag is set only when the data is there, so a call without it leaves the settings to a
  // later one.
  if (global && !std::exchange(m_bInitialized, true)) {
    m_vPosition = m_vOffset = global->CAMERA_POSITION;
    m_qRotation = global->CAMERA_ROTATION;
    m_fBaseFollowSpeed = global->CAMERA_FOLLOW_SPEED;
    // The share that the default speed gives is the least, so the camera still closes in on a
    // runner who stands.
    m_fFollowSpeedMin = global->CAMERA_FOLLOW_SPEED * global->SPEED_DEFAULT * global->SPEED_MULTIPLIER;
    m_fFollowSpeedLerpSpeed = global->CAMERA_FOLLOW_SPEED_LERP_SPEED;
    m_fFieldOfView = global->CAMERA_FOV;
  }
  m_kTarget = &kRunner;
  TransformRender();
}

// It neither goes back behind its start nor up and down with the runner.
void RunCamera::Simulate() {
  if (!m_kTarget) return;
  const IFloat wanted = m_fBaseFollowSpeed * m_kTarget->GetVelocityX();
  m_fFollowSpeed = IFloat::Max(IFloat::Lerp(m_fFollowSpeed, wanted, m_fFollowSpeedLerpSpeed), m_fFollowSpeedMin);
  m_fFollowSpeed = IFloat::Min(m_fFollowSpeed, IFloat::iOne);  // else it would swing past the runner
  const IVector3& runner = m_kTarget->GetPosition();
  IVector3 target = m_vOffset;
  // While IsReady holds, X stays at its start value; Z follows him in either case.
  if (!m_kTarget->IsReady()) target.X = IFloat::Max(runner.X + m_vOffset.X, m_vOffset.X);
  target.Z += runner.Z;
  m_vPosition = IVector3::Lerp(m_vPosition, target, m_fFollowSpeed);
}

void RunCamera::TransformRender() {
  engine::Vec3 place = m_vPosition.AsVector3();
  place.y += m_kShake.Sway(m_kShakeTimer.GetElapsedTime().AsFloat(), RunTimer::ms_fOneFrameTick().AsFloat());
  object().setPose(place, m_qRotation.AsQuaternion());
  if (m_kCamera && m_fFieldOfView > 0) m_kCamera->fieldOfView = WidenFor(m_kCamera->aspect(), m_fFieldOfView);
}

void RunCamera::ShakeCamera(float fIntensity, float fFrequency, float fRecoverySpeed) {
  m_kShakeTimer.Reset();
  m_kShake = {fIntensity, fFrequency, fRecoverySpeed};
}

// --- what it carries ---

bool RunCamera::SetBackground(const std::string& strTemplate) {
  if (strTemplate.empty()) return false;
  // It goes on fading by its own onFrame after the reference is replaced.
  if (m_kBackground) m_kBackground->FadeOut(true);
  m_kBackground = ObjectPoolingManager::GetObjectIfPooled<RunBackgroundBase>(strTemplate);
  // True all the same: the result tells only whether a name was given.
  if (!m_kBackground) return true;
  engine::SceneObject& background = m_kBackground->object();
  background.setParent(&object(), engine::Keep::Local);
  background.setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  return true;
}

void RunCamera::ShowBlackBackground(bool bShow) const {
  if (!m_kBlackBackground) return;
  engine::SceneObject& backdrop = m_kBlackBackground->object();
  if (bShow) {
    backdrop.setActive(true);
    // RunBackground2 clears its fade in onEnable, so FadeIn comes after the activation.
    m_kBlackBackground->FadeIn(false);
  } else if (backdrop.active()) {
    m_kBlackBackground->FadeOut(false);
  }
}

}  // namespace client
