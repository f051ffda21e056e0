#pragma once

#include <memory>

#include "lockstep/actor/actor_ani_state_base.h"

namespace client {

// What blocks are seen doing; none for what they don't know.
std::unique_ptr<ActorAniStateBase> CreateRunActorAniState(eActorAnimationState eState,
                                                          ActorAniStateGlobalProperty& kProperty);

}  // namespace client
