/*
 * Carries out the events that opponents' animation clips send by name. The constructors tie each
 * name to a method: first the base class for what all opponents share, then the enemy or boss
 * class for its own. A method reads the string, int and float parameters of the event and passes
 * them on to the actor, a weapon, the sound manager or the effects player. An event that needs the
 * actor does nothing while there is none.
 */
#include "games/shooting/enemy/opponent_animation_events.h"

#include "engine/scene/description.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/actor/simple_material_control.h"
#include "lockstep/actor/animation_controller.h"

namespace client {

// --- all opponents ---

OpponentAnimationEvent::OpponentAnimationEvent() {
  using C = OpponentAnimationEvent;
  // These strings must match the names in the clips; renaming a method doesn't change them.
  Answer("_PlaySFX", &C::PlaySFX);
  Answer("_PlaySFXCheck", &C::PlaySFXCheck);
  Answer("_PlayEffectAni", &C::PlayEffectAni);
  Answer("_EffectAniObjectShow", &C::EffectAniObjectShow);
  Answer("_Hide", &C::Hide);
}

void OpponentAnimationEvent::PlaySound(const AnimationEventData& kData, bool bCheckPlaying) {
  // The clips count their channels from 0 and are moved up by 12, so an int parameter of 3 plays
  // on channel 15.
  constexpr int kFirstChannel = 12;
  SoundManager::PlaySFX(kData.stringParameter, kData.intParameter + kFirstChannel, bCheckPlaying);
}

void OpponentAnimationEvent::PlayEffectAni(const AnimationEventData& kData) {
  if (const ShootingActorBase* actor = GetActor()) actor->PlayEffectAni(kData.stringParameter, kData.intParameter);
}

void OpponentAnimationEvent::EffectAniObjectShow(const AnimationEventData& kData) {
  if (const ShootingActorBase* actor = GetActor()) {
    // The string serves as a flag: an empty one passes true, any text false.
    actor->EffectAniObjectShow(kData.stringParameter.empty(), kData.intParameter);
  }
}

void OpponentAnimationEvent::Hide(const AnimationEventData& kData) {
  ShootingActorBase* actor = GetActor();
  SimpleMaterialControl* look = actor ? actor->GetMatController() : nullptr;
  if (look == nullptr) return;
  // In spite of the method's name, 0 hides the actor and any other number shows it.
  look->ShowImm(kData.intParameter != 0);
  look->SetShowFunEnable(kData.intParameter != 0);
}

// --- enemies ---

void ShootingEnemyAnimationEvent::describe(engine::Description& d) {
  // Nothing else in this class sets m_kActor, so the reference has to come in through this field.
  d.field("m_kActor", &ShootingEnemyAnimationEvent::m_kActor);
}

ShootingEnemyAnimationEvent::ShootingEnemyAnimationEvent() {
  using C = ShootingEnemyAnimationEvent;
  Answer("_StartTurret", &C::StartTurret);
  Answer("_StopTurret", &C::StopTurret);
  // Tied here and not in the base class, because enemies and bosses look up the anchor of an
  // effect in different ways.
  Answer("_OnEffect", &C::OnEffect);
  Answer("_PlaySFXCheckRider", &C::PlaySFXCheckRider);
}

void ShootingEnemyAnimationEvent::StartTurret(const AnimationEventData& kData) {
  if (m_kActor) m_kActor->StartAttackWeapon(kData.intParameter);
}
void ShootingEnemyAnimationEvent::StopTurret(const AnimationEventData& kData) {
  if (m_kActor) m_kActor->StopAttackWeapon(kData.intParameter);
}
void ShootingEnemyAnimationEvent::PlaySFXCheckRider(const AnimationEventData& kData) {
  // Silent unless the enemy is riding; otherwise the same as _PlaySFX.
  if (m_kActor && m_kActor->IsRiding()) PlaySound(kData, false);
}

void ShootingEnemyAnimationEvent::OnEffect(const AnimationEventData& kData) {
  if (!m_kActor) return;
  ShootingFXPlayer& effects = ShootingFXPlayer::Instance();
  const float scale = kData.floatParameter.AsFloat();
  // With an anchor by this number the effect is attached to it; without one it is played at the
  // place where the enemy is now, unturned.
  if (engine::SceneObject* anchor = m_kActor->GetFXAttachTarget(kData.intParameter)) {
    effects.PlayFX_Attach(kData.stringParameter, anchor, scale);
  } else {
    effects.PlayFX(kData.stringParameter, m_kActor->GetPosition(), IQuaternion::Identity, scale);
  }
}

// --- bosses ---

void ShootingBossAnimationEvent::describe(engine::Description& d) {
  d.field("m_kActor", &ShootingBossAnimationEvent::m_kActor);
}

ShootingBossAnimationEvent::ShootingBossAnimationEvent() {
  using C = ShootingBossAnimationEvent;
  Answer("_StartMainWeapon", &C::StartMainWeapon);
  Answer("_StopMainWeapon", &C::StopMainWeapon);
  Answer("_PlayAnimation", &C::PlayAnimation);
  Answer("_OnEffect", &C::OnEffect);
  Answer("_ChangeWeaponPos", &C::ChangeWeaponPos);
}

void ShootingBossAnimationEvent::StartMainWeapon(const AnimationEventData& kData) {
  // The weapon is null both without an actor and when the boss has none by this number; either way
  // the event passes without effect.
  EnemyWeapon* weapon = m_kActor ? m_kActor->GetWeapon(ShootingBoss::Main, kData.intParameter) : nullptr;
  if (weapon) weapon->StartWeapon();
}
void ShootingBossAnimationEvent::StopMainWeapon(const AnimationEventData& kData) {
  EnemyWeapon* weapon = m_kActor ? m_kActor->GetWeapon(ShootingBoss::Main, kData.intParameter) : nullptr;
  if (weapon) weapon->StopWeapon();
}
// The event tells only the moment; none of its parameters is used.
void ShootingBossAnimationEvent::ChangeWeaponPos(const AnimationEventData&) {
  if (m_kActor) m_kActor->SwitchWeaponPos();
}

void ShootingBossAnimationEvent::PlayAnimation(const AnimationEventData& kData) {
  if (!m_kActor || !m_kActor->GetAnimation()) return;
  AnimationStateController* clip = m_kActor->GetAnimation()->GetAnimationState(kData.stringParameter);
  ActorAniStateBase* running = m_kActor->GetCurAniState();
  // The clip is played through the running animation state, so both must exist; with an unknown
  // clip name nothing changes.
  if (clip && running) running->DoAnimationClipLegacy(*clip, IFloat::iOne, IFloat::Zero, true);
}

void ShootingBossAnimationEvent::OnEffect(const AnimationEventData& kData) {
  if (!m_kActor) return;
  ShootingFXPlayer& effects = ShootingFXPlayer::Instance();
  // Bosses have their own lookup for anchors; null leads to the boss's position.
  if (engine::SceneObject* anchor = m_kActor->GetFXAnchor(kData.intParameter)) {
    effects.PlayFX_Attach(kData.stringParameter, anchor, kData.floatParameter.AsFloat());
  } else {
    effects.PlayFX(kData.stringParameter, m_kActor->GetPosition(), IQuaternion::Identity);
  }
}

}  // namespace client
