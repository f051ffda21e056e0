/*
 * Plays a named effect in one of two ways: a registered emitter is tried first, and only without
 * one is a pooled object fetched, placed and switched on. Since PlayFX gives null in the first
 * case too, null alone doesn't tell a caller that nothing plays.
 */
#include "foundation/effects/game_fx_player.h"

#include "fixed/frame_timer.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/object_pooling_manager.h"

namespace client {

bool GameFXPlayer::PlayFXOneShotEmit(std::string_view strEffect, engine::Vec3 vPos, const engine::Quat& rot,
                                     float fScale, engine::SceneObject* kParent) {
  FXOneShotEmitter* emitter = m_kEmitters.Find(strEffect);
  if (emitter == nullptr) return false;
  emitter->object().setParent(kParent, engine::Keep::Local);
  emitter->object().setLocalScale(engine::Vec3(fScale));
  emitter->Emit(vPos, rot, -1);
  return true;
}

engine::ParticleSystem* GameFXPlayer::PlayFX(std::string_view strEffect, engine::Vec3 vPos, const engine::Quat& rot,
                                             float fScale, engine::SceneObject* kAttach) {
  // The pause is tested first because PlayFXOneShotEmit doesn't look at it and would emit.
  if (FrameTimer::ms_bPause || PlayFXOneShotEmit(strEffect, vPos, rot, fScale, kAttach)) return nullptr;
  auto* particles = ObjectPoolingManager::GetObjectIfPooled<engine::ParticleSystem>(strEffect);
  if (particles == nullptr) return nullptr;
  engine::SceneObject& effect = particles->object();
  effect.setParent(kAttach, engine::Keep::Local);
  effect.setPose(vPos, rot);
  effect.setLocalScale(engine::Vec3(fScale));
  // Switched on last, so that the effect doesn't show at the place and size of its last use.
  effect.setActive(true);
  return particles;
}

}  // namespace client
