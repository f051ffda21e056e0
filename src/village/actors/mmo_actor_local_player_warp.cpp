/*
 * Swaps the body's material for a copy with the warp shader and moves its offset between 1, whole,
 * and -1, dissolved. DoWarpIn leaves the avatar dissolved and still wearing that copy. DoWarpOut
 * takes it from there back to whole and restores the first material. Where the avatar isn't
 * dissolved yet, DoWarpOutReady has to come before DoWarpOut, which puts on no warp material
 * itself.
 */
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/material.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "village/actors/mmo_actor_local_player.h"

// How the avatar flows into a point and out of it.
namespace client {
namespace {

constexpr const char* kWarpShader = "MMO/Character/Combined_IntoGame";
constexpr float kWhole = 1, kDissolved = -1;

engine::PropertyId Offset() {
  static const engine::PropertyId id("_Offset");
  return id;
}

}  // namespace

engine::Renderer* MMOActorLocalPlayer::GetBodyRenderer() const {
  const MMOCustomActor* view = GetViewActor();
  return view ? view->GetCombineRenderer() : nullptr;
}

void MMOActorLocalPlayer::WearWarp(const engine::Vec3& vTarget, float fOffset) {
  engine::Renderer* body = GetBodyRenderer();
  const auto look = body ? body->sharedMaterial() : nullptr;
  if (!look) return;
  // When a warp is already worn, the stored original is kept. Otherwise the old warp copy would
  // count as the original and be put back at the end.
  if (look != m_matWarp) m_matOrigin = look;
  // A copy, because the original may be shared and must come back unchanged.
  m_matWarp = std::make_shared<engine::Material>(*m_matOrigin);
  m_matWarp->setShader(kWarpShader);
  m_matWarp->setFloat("_TargetX", vTarget.x);
  m_matWarp->setFloat("_TargetY", vTarget.y);
  m_matWarp->setFloat("_TargetZ", vTarget.z);
  m_matWarp->setFloat(Offset(), fOffset);
  body->setSharedMaterial(m_matWarp);
}

// The avatar may have been dressed anew meanwhile, and then it has its look already.
void MMOActorLocalPlayer::TakeOffWarp() {
  engine::Renderer* body = GetBodyRenderer();
  if (body && m_matWarp && body->sharedMaterial() == m_matWarp) body->setSharedMaterial(m_matOrigin);
  m_matOrigin.reset();
  m_matWarp.reset();
}

void MMOActorLocalPlayer::HideParts(bool bHide) {
  if (engine::Renderer* body = GetBodyRenderer()) body->setCastsShadow(!bHide);
  MMOCustomActor* view = GetViewActor();
  if (!view) return;
  view->HideClothFX(bHide);
  view->HideItems(bHide);
}

void MMOActorLocalPlayer::DoWarpIn(float fDuration, float fDelay, bool bFreeze, const engine::Vec3& vTarget,
                                   CommonCallBack funcEnd) {
  // The freeze holds from the call on, through the delay too, and outlasts the warp. DoWarpOut
  // lifts it as it starts.
  m_bFreeze = bFreeze;
  run(ProcessWarpIn(fDuration, fDelay, vTarget, std::move(funcEnd)));
}

void MMOActorLocalPlayer::DoWarpOutReady(const engine::Vec3& vTarget) {
  HideParts(true);
  WearWarp(vTarget, kDissolved);
}

void MMOActorLocalPlayer::DoWarpOut(float fDuration, CommonCallBack funcEnd) {
  m_bFreeze = false;
  run(ProcessWarpOut(fDuration, std::move(funcEnd)));
}

engine::Routine MMOActorLocalPlayer::ProcessWarpIn(float fDuration, float fDelay, engine::Vec3 vTarget,
                                                   CommonCallBack funcEnd) {
  co_await engine::waitSeconds(fDelay);
  WearWarp(vTarget, kWhole);
  co_await Warp(fDuration, kWhole, kDissolved, true);
  Call(funcEnd);
}

engine::Routine MMOActorLocalPlayer::ProcessWarpOut(float fDuration, CommonCallBack funcEnd) {
  co_await Warp(fDuration, kDissolved, kWhole, false);
  TakeOffWarp();
  Call(funcEnd);
}

// Parts that can't flow with the body are hidden or shown half-way through.
engine::Routine MMOActorLocalPlayer::Warp(float fDuration, float fFrom, float fTo, bool bHideParts) {
  const TimeHelper timer(true);
  bool switched = false;
  for (float time = 0; time < fDuration; time = timer.GetElapsedTime()) {
    // Going in over 2 seconds, the offset is 0.5 after half a second and 0 after one. The material
    // is checked in each frame because TakeOffWarp may drop it between two of them.
    if (m_matWarp) m_matWarp->setFloat(Offset(), engine::lerp(fFrom, fTo, time / fDuration));
    if (!switched && time > fDuration * 0.5f) {
      HideParts(bHideParts);
      switched = true;
    }
    co_await engine::nextFrame();
  }
  // One long frame can skip the whole second half, and a duration of 0 skips the loop. The parts
  // and the final offset are set here all the same.
  if (!switched) HideParts(bHideParts);
  if (m_matWarp) m_matWarp->setFloat(Offset(), fTo);
}

}  // namespace client
