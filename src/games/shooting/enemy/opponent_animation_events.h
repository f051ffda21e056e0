/*
 * Connects animation clips to opponents: an event that a clip sends by name ends in a method here
 * that acts on the enemy or boss. The base class holds what both kinds share and reaches its actor
 * through GetActor(), which each subclass answers from its own typed reference.
 */
#pragma once

#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "lockstep/actor/animation_event_callback.h"

// What opponents' clips bring about at their time.
namespace client {

class OpponentAnimationEvent : public AnimationEventCallback {
 protected:
  // GetActor() is still pure while this constructor runs, so it must not be called from there.
  OpponentAnimationEvent();
  virtual ShootingActorBase* GetActor() const = 0;
  // Static, as a sound needs no actor and plays even without one.
  static void PlaySound(const AnimationEventData& kData, bool bCheckPlaying);

 private:
  void PlaySFX(const AnimationEventData& kData) { PlaySound(kData, false); }
  void PlaySFXCheck(const AnimationEventData& kData) { PlaySound(kData, true); }
  void PlayEffectAni(const AnimationEventData& kData);
  void EffectAniObjectShow(const AnimationEventData& kData);
  void Hide(const AnimationEventData& kData);
};

class ShootingEnemyAnimationEvent : public OpponentAnimationEvent {
 public:
  ShootingEnemyAnimationEvent();
  static void describe(engine::Description& d);

 protected:
  // Null while the reference is unset, so the shared methods check it before use.
  ShootingActorBase* GetActor() const override { return m_kActor.get(); }

 private:
  void StartTurret(const AnimationEventData& kData);
  void StopTurret(const AnimationEventData& kData);
  void OnEffect(const AnimationEventData& kData);
  void PlaySFXCheckRider(const AnimationEventData& kData);

  engine::Ref<ShootingEnemy> m_kActor;
};

class ShootingBossAnimationEvent : public OpponentAnimationEvent {
 public:
  ShootingBossAnimationEvent();
  static void describe(engine::Description& d);

 protected:
  ShootingActorBase* GetActor() const override { return m_kActor.get(); }

 private:
  void StartMainWeapon(const AnimationEventData& kData);
  void StopMainWeapon(const AnimationEventData& kData);
  void PlayAnimation(const AnimationEventData& kData);
  void OnEffect(const AnimationEventData& kData);
  void ChangeWeaponPos(const AnimationEventData& kData);

  engine::Ref<ShootingBoss> m_kActor;
};

}  // namespace client
