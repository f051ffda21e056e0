/*
 * Answers the named events in a hero's animation clips with calls on the hero, the field, the
 * effects and the sounds. The constructor ties each event name to a handler, and the clip sends a
 * number, a float and a text whose meaning depends on that handler. Without an actor an event has
 * no effect.
 */
#include "games/shooting/hero/shooting_player_animation_event.h"

#include "engine/scene/description.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/hero/shooting_player.h"

namespace client {
namespace {

// Clips carry these as plain numbers from 0 to 3, so the order must not change.
enum EffectPlace { kAtHero, kAbove, kAhead, kOrigin };

}  // namespace

void ShootingPlayerAnimationEvent::describe(engine::Description& d) {
  d.field("m_kActor", &ShootingPlayerAnimationEvent::m_kActor);
}

ShootingPlayerAnimationEvent::ShootingPlayerAnimationEvent() {
  using C = ShootingPlayerAnimationEvent;
  // The names must match the text in the clips letter by letter, underscore included.
  Answer("_FireTurretGroup", &C::FireTurretGroup);
  Answer("_OnFireStart", &C::OnFireStart);
  Answer("_OnEffect", &C::OnEffect);
  Answer("_OnSkillEffect", &C::OnSkillEffect);
  Answer("_OnSkillResult", &C::OnSkillResult);
  Answer("_OnClearBullet", &C::OnClearBullet);
  Answer("_PlaySFX", &C::PlaySFX);
  Answer("_PlaySFX_NoActive", &C::PlaySFX_NoActive);
  Answer("_PlaySFXCheck", &C::PlaySFXCheck);
}

// --- fire and skill ---

void ShootingPlayerAnimationEvent::FireTurretGroup(const AnimationEventData& kData) {
  if (m_kActor) m_kActor->FireTurretGroupFunc(kData.intParameter);
}

void ShootingPlayerAnimationEvent::OnFireStart(const AnimationEventData& kData) {
  if (m_kActor) m_kActor->OnFireStart(kData.stringParameter);
}

void ShootingPlayerAnimationEvent::OnSkillResult(const AnimationEventData& kData) {
  if (m_kActor) m_kActor->OnSkillResult();
  // The skill's result also sweeps enemy bullets away, so such a clip needs no separate event for
  // it.
  OnClearBullet(kData);
}

void ShootingPlayerAnimationEvent::OnClearBullet(const AnimationEventData&) {
  // The range is measured from the hero's place, and only the enemy team's bullets are meant.
  if (m_kActor) ShootingField::current().ClearBullet(m_kActor->GetPosition(), IFloat::iThousand, true, eTeam::Enemy);
}

// --- effects ---

void ShootingPlayerAnimationEvent::OnEffect(const AnimationEventData& kData) {
  if (!m_kActor) return;
  IVector3 place = m_kActor->GetPosition();
  // The float is the distance: number 1 with 2.5 plays the effect 2.5 above the hero. A number
  // outside the enum leaves it at the hero.
  if (kData.intParameter == kAbove) place += IVector3::Up * kData.floatParameter;
  if (kData.intParameter == kAhead) place += IVector3::Forward * kData.floatParameter;
  if (kData.intParameter == kOrigin) place = IVector3::Zero;
  ShootingFXPlayer::Instance().PlayFX(kData.stringParameter, place, IQuaternion::Identity);
}

void ShootingPlayerAnimationEvent::OnSkillEffect(const AnimationEventData& kData) {
  if (!m_kActor) return;
  engine::Vec3 place = m_kActor->GetPosition().AsVector3();
  // Here the offset is fixed and the clip's float is not used. Unlike in OnEffect, kAhead goes up
  // as well as forward.
  if (kData.intParameter == kAbove || kData.intParameter == kAhead) place += engine::kUp;
  if (kData.intParameter == kAhead) place += engine::kForward;
  if (kData.intParameter == kOrigin) place = engine::Vec3(0);
  ShootingFXPlayer::Instance().PlayFX_UseFXParam(kData.stringParameter, place);
}

// --- sounds ---

void ShootingPlayerAnimationEvent::PlaySound(const AnimationEventData& kData, bool bCheckPlaying) const {
  constexpr int kFirstChannel = 10;
  if (!m_kActor) return;
  // Each player has two channels: number 1 gives channel 11 for player 0 and 13 for player 1.
  // Numbers above 1 would reach into the next player's pair.
  SoundManager::PlaySFX(kData.stringParameter, kData.intParameter + 2 * m_kActor->GetPlayerID() + kFirstChannel,
                        bCheckPlaying, 1.5f);
}

void ShootingPlayerAnimationEvent::PlaySFX(const AnimationEventData& kData) { PlaySound(kData, false); }
void ShootingPlayerAnimationEvent::PlaySFXCheck(const AnimationEventData& kData) { PlaySound(kData, true); }
void ShootingPlayerAnimationEvent::PlaySFX_NoActive(const AnimationEventData& kData) {
  // For clips that also run while the hero fights: the sound is heard only in the other states.
  if (m_kActor && !m_kActor->IsState(eActorState::Active)) PlaySound(kData, false);
}

}  // namespace client
