/*
 * Places the camera behind an actor or at its eye. Nothing happens in onLate until InitCamera has
 * named an actor; from then on ComputePose works out the wanted pose from the actor's pitch, yaw
 * and shown position, the eased zoom and the room the ground leaves. That pose is taken over at
 * once unless m_bFollow is set, when ProcessFollow moves the object towards it instead. A zoom of
 * exactly zero means the view from the eye.
 */
#include "games/voxel/actors/voxel_world_camera.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/material.h"
#include "engine/physics/physics.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_actor_base.h"
#include "games/voxel/actors/voxel_world_game_const.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kPitchFromBehind = 40;
constexpr float kZoomEase = 10;      // a second
constexpr float kBallRadius = 0.1f;  // that must have room between actor and camera
constexpr float kRise = 3;           // when it has to rise farther than this, it first jumps up to there
constexpr float kRiseTime = 0.25f;

// Fast at first and slow at the end: half the time gives a share of about 0.71. A duration of zero
// gives 1 without dividing.
float SineShare(float fElapsed, float fDuration) {
  return fElapsed < fDuration ? std::sin(fElapsed / fDuration * engine::kPi / 2) : 1;
}

}  // namespace

void VoxelWorldCamera::describe(engine::Description& d) {
  d.field("m_kUnderWaterRenderer", &VoxelWorldCamera::m_kUnderWaterRenderer);
}

void VoxelWorldCamera::onCreate() {
  if (!Init() || !m_kUnderWaterRenderer) return;
  // A copy of the material, since it holds the water's height for this camera.
  m_matSharedUnderWater = m_kUnderWaterRenderer->sharedMaterial();
  m_kUnderWaterRenderer->material();
}

void VoxelWorldCamera::Terminate() {
  if (m_kUnderWaterRenderer) m_kUnderWaterRenderer->setSharedMaterial(m_matSharedUnderWater);
}

void VoxelWorldCamera::InitCamera(VoxelWorldActorBase& kActor, float fZoom) {
  m_kParent = &kActor;
  m_vecTargetLocalPos = kActor.GetEyePosition();
  SetZoom(fZoom);
  // A new actor gets its zoom without easing, and the eye view is judged by this value, so it has
  // to be set first.
  m_fCurrZoom = m_fTargetZoom;
  SetOnEye(m_fCurrZoom == 0);
  kActor.SetCameraRotatePitch(m_bOnEye ? 0 : kPitchFromBehind);
  kActor.SetCameraRotateYaw(kActor.GetRotationYaw());
  m_processFollow.Stop();
  // A glide cut short doesn't reach its own last line, so the flag is cleared here.
  m_bFollow = false;
}

void VoxelWorldCamera::SetZoom(float fZoom) { m_fTargetZoom = std::clamp(fZoom, 0.0f, ms_fMaxZoom); }

void VoxelWorldCamera::SetOnEye(bool bOnEye) {
  m_bOnEye = bOnEye;
  if (m_kParent) m_kParent->CameraOnEye(bOnEye);
}

// --- each frame ---

void VoxelWorldCamera::onLate() {
  if (!m_kParent) return;
  ComputePose();
  if (!m_bFollow) object().setPose(m_vecPosition, m_quatRotation);
  if (!m_kUnderWaterRenderer) return;
  m_kUnderWaterRenderer->material()->setFloat("_WaterHeight",
                                              VoxelGame::current().GetWaterPositionY(object().position()));
}

void VoxelWorldCamera::ComputePose() {
  m_quatRotation = engine::fromEuler({m_kParent->GetCameraRotatePitch(), m_kParent->GetCameraRotateYaw(), 0});
  const Vec3 back = m_quatRotation * -engine::kForward;
  const Vec3 pivot = m_kParent->GetShownPosition() + m_vecTargetLocalPos;
  // A little beyond the eye, so that it is reached in time.
  const float target = m_fTargetZoom > 0 ? m_fTargetZoom : -1;
  // For the eye view the target is -1: at 0.02 seconds a frame the share is 0.2, so 0.5 becomes
  // 0.2, then -0.04, which is cut to 0. Easing towards 0 itself would only creep up to it, and the
  // comparison below needs exactly 0.
  m_fCurrZoom = std::max(engine::lerp(m_fCurrZoom, target, world().clock().deltaTime() * kZoomEase), 0.0f);
  // The ground shortens the zoom at once, while the way back out is eased from there.
  m_fCurrZoom = std::min(m_fCurrZoom, GetFreeDistance(pivot, back));
  if (m_bOnEye != (m_fCurrZoom == 0)) SetOnEye(!m_bOnEye);
  m_vecPosition = pivot + back * (m_fCurrZoom > 0 ? m_fCurrZoom + ms_fZoomStartOffset : 0);
}

// Leaves and water are no obstacles.
float VoxelWorldCamera::GetFreeDistance(Vec3 vPivot, Vec3 vBack) {
  constexpr float kFarthest = ms_fMaxZoom + ms_fZoomStartOffset;
  if (!m_bTerrainPicking) return kFarthest;
  const auto hit = engine::Physics::of(world()).sweepSphere({vPivot, vBack}, kBallRadius, kFarthest,
                                                            engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer),
                                                            engine::Triggers::Ignore);
  // The offset comes off here because ComputePose adds it again. A hit 2 away leaves 2 - 0.75 -
  // 0.1 = 1.15, which puts the camera at 1.9. A hit nearer than 0.85 gives 0 and so the eye view.
  return hit ? std::max(glm::distance(vPivot, hit->point) - ms_fZoomStartOffset - kBallRadius, 0.0f) : kFarthest;
}

// --- gliding ---

void VoxelWorldCamera::SetFollow(float fDuration) { m_processFollow.Start(*this, ProcessFollow(fDuration)); }

engine::Routine VoxelWorldCamera::ProcessFollow(float fDuration) {
  m_bFollow = true;
  Vec3 start = object().position();
  const engine::Quat startRotation = object().rotation();
  // The goal changes only when onLate runs, so a frame passes before the heights are compared.
  co_await engine::nextFrame();
  const engine::Clock& clock = world().clock();
  double begin = clock.preciseTime();
  const auto elapsed = [&clock, &begin] { return static_cast<float>(clock.preciseTime() - begin); };
  // From height 0 to a goal at 10 it first rises to about 7, keeping its x and z, and then glides
  // the rest. The clock starts anew after the rise, so the glide still gets its full duration.
  if (start.y < m_vecPosition.y - kRise) {
    for (; elapsed() < kRiseTime; co_await engine::nextFrame()) {
      const float height = engine::lerp(start.y, m_vecPosition.y - kRise, elapsed() / kRiseTime);
      object().setPose({start.x, height, start.z}, m_quatRotation);
    }
    start = object().position();
    begin = clock.preciseTime();
  }
  for (; elapsed() < fDuration; co_await engine::nextFrame()) {
    const float share = SineShare(elapsed(), fDuration);
    object().setPose(engine::slerp(start, m_vecPosition, share), engine::nlerp(startRotation, m_quatRotation, share));
  }
  // From here on onLate sets the pose again, which closes whatever gap the last frame left.
  m_bFollow = false;
}

}  // namespace client
