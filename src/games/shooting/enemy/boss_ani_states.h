/*
 * Declares the factory that makes a boss's animation states; the caller owns what it returns.
 */
#pragma once

#include <memory>

#include "games/shooting/actor/shooting_ani_states.h"

namespace client {

std::unique_ptr<ActorAniStateBase> CreateBossAniState(eActorAnimationState eState, ShootingAniStateProperty& kProperty,
                                                      ShootingActorBase& kActor);

}  // namespace client
