#pragma once

#include <memory>

#include "lockstep/actor/actor_ani_state_base.h"

namespace client {

struct RunHeroAniStateProperty;

// What runners are seen doing; none for what any actor does.
std::unique_ptr<ActorAniStateBase> CreateRunHeroAniState(eActorAnimationState eState,
                                                         RunHeroAniStateProperty& kProperty);

}  // namespace client
