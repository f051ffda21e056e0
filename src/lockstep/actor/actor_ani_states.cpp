/*
 * Starts the clips of three plain actor states through DoAnimationLegacy; damage chooses between
 * two clips by the shared _bFly, and idle asks for its clip again when it is processed, with false
 * as the last argument where Start gives true.
 */
#include "lockstep/actor/actor_ani_states.h"

namespace client {

using Motion = eActorAnimationDefine;

bool ActorAniState_Idle::Start() {
  DoAnimationLegacy(Motion::ACTOR_ANI_IDLE1, IFloat::iOne, true);
  return true;
}

// Begins anew after another state lay upon this one.
bool ActorAniState_Idle::Process() {
  DoAnimationLegacy(Motion::ACTOR_ANI_IDLE1, IFloat::iOne, false);
  return true;
}

bool ActorAniState_Damage::Start() {
  DoAnimationLegacy(_kProperty._bFly ? Motion::ACTOR_ANI_FLY_DAMAGE : Motion::ACTOR_ANI_DAMAGE, IFloat::iOne, false);
  return true;
}

bool ActorAniState_Ceremony::Start() {
  DoAnimationLegacy(Motion::ACTOR_ANI_SHOWINGOFF, IFloat::iOne, true);
  return true;
}

}  // namespace client
