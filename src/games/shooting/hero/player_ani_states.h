/*
 * Declares the data that a hero's animation states share and the factory that builds such a state
 * around it.
 */
#pragma once

#include <memory>

#include "games/shooting/actor/shooting_ani_states.h"

namespace client {

class ShootingPlayer;

struct ShootingPlayerAniStateProperty : ShootingAniStateProperty {
  IFloat _fSkillDuration = IFloat::iOne;
  // PlayerState_Spawn raises it before it asks for any animation.
  bool _bLocomotionImmediateStart = false;
};

std::unique_ptr<ActorAniStateBase> CreatePlayerAniState(eActorAnimationState eState,
                                                        ShootingPlayerAniStateProperty& kProperty,
                                                        ShootingPlayer& kActor);

}  // namespace client
