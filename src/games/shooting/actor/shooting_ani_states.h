#pragma once

#include <cstdint>
#include <memory>

#include "lockstep/actor/ani_state_base_blend.h"

namespace client {

class ShootingActorBase;

// What a shooting actor tells its animation states.
struct ShootingAniStateProperty : ActorAniStateGlobalProperty {
  std::int32_t _iPhaseIndex = 0;
  bool _bOnlyFlyDead = false;  // dies in the air with clips of its own
};

// Those of opponents; none for what they can't do.
std::unique_ptr<ActorAniStateBase> CreateShootingAniState(eActorAnimationState eState,
                                                          ShootingAniStateProperty& kProperty,
                                                          ShootingActorBase& kActor);

class ShootingAniState : public ActorAniStateBase {
 public:
  ShootingAniState(eActorAnimationState eState, ShootingAniStateProperty& kProperty, ShootingActorBase& kActor)
      : ActorAniStateBase(eState, kProperty), m_kActor(kActor) {}

 protected:
  bool IsOnGround() const;  // or carried
  bool HasClip(eActorAnimationDefine eMotion) const { return GetAniStateController(eMotion) != nullptr; }
  bool PlayImm(eActorAnimationDefine eMotion) { return DoAnimationLegacy(eMotion, IFloat::iOne, true) != nullptr; }

  ShootingActorBase& m_kActor;
};

// Flies, or moves on the ground, as its actor does.
class ShootingActorAniState_Locomotion : public AniStateBase_Blend {
 public:
  ShootingActorAniState_Locomotion(ShootingAniStateProperty& kProperty, ShootingActorBase& kActor);
  bool Start() override;
  bool Process() override;

 protected:
  // Which way an actor goes, seen from where it looks.
  enum class Way { Front, Back, Left, Right };
  Way GetWay() const;
  virtual void Walk();  // on the ground, while it moves

  ShootingActorBase& m_kActor;

 private:
  bool CanMove() const;
  void Fly();

  bool m_bExistFlyLeft, m_bExistSpawn;
};

}  // namespace client
