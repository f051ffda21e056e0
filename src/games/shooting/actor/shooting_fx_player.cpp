/*
 * Plays effects by name, at a place or on a parent. PlayFX prefers an emitter from m_kEmitters and
 * otherwise takes an object from the pool, as the other two do at once; false means that the pool
 * gave none. Pooled particle systems go through Play, which activates them and hands the field a
 * process to look after them.
 */
#include "games/shooting/actor/shooting_fx_player.h"

#include <memory>

#include "engine/render/particle_system.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/effects/fx_param_anim.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/actor/shooting_field.h"
#include "lockstep/actor/process_fx_auto_destroy.h"

namespace client {

using ObjectPoolingManager::GetObjectFromQueueIfPooled;

namespace {

// Callers set the pose and scale beforehand, so the effect becomes active in its right place.
void Play(engine::ParticleSystem& kParticles, const ScrollingGround* kGround) {
  kParticles.object().setActive(true);
  ShootingField::current().AddProcess(std::make_unique<ProcessFXAutoDestroy>(kParticles, kGround));
}

}  // namespace

bool ShootingFXPlayer::PlayFX(std::string_view strEffect, const IVector3& vPos, const IQuaternion& qRot, float fScale,
                              bool bLanding) {
  if (FXOneShotEmitter* emitter = m_kEmitters.Find(strEffect)) {
    // On this path fScale and bLanding have no effect.
    emitter->Emit(vPos.AsVector3(), qRot.AsQuaternion(), -1);
    return true;
  }
  auto* particles = GetObjectFromQueueIfPooled<engine::ParticleSystem>(strEffect);
  if (particles == nullptr) return false;
  particles->object().setPose(vPos.AsVector3(), qRot.AsQuaternion());
  particles->object().setLocalScale(engine::Vec3(fScale));
  // Only a landing effect gets the ground; for others the process receives null.
  Play(*particles, bLanding ? ShootingField::current().GetGround() : nullptr);
  return true;
}

bool ShootingFXPlayer::PlayFX_Attach(std::string_view strEffect, engine::SceneObject* kParent, float fScale) {
  constexpr float kNoScale = 0.001f;
  auto* particles = GetObjectFromQueueIfPooled<engine::ParticleSystem>(strEffect);
  if (particles == nullptr) return false;
  particles->object().setParent(kParent, engine::Keep::Local);
  // A scale under 0.001 counts as 1, so passing 0 means natural size. PlayFX has no such rule.
  particles->object().setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(fScale < kNoScale ? 1 : fScale));
  Play(*particles, nullptr);
  return true;
}

bool ShootingFXPlayer::PlayFX_UseFXParam(std::string_view strEffect, const engine::Vec3& vPos) {
  auto* effect = GetObjectFromQueueIfPooled<FXParamAnim>(strEffect);
  if (effect == nullptr) return false;
  effect->object().setPose(vPos, engine::kNoRotation);
  effect->object().setActive(true);
  // Started after activation, and without a process in the field.
  effect->Play();
  return true;
}

}  // namespace client
