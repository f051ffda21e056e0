/*
 * Registers four classes with the engine in a single call, so that the caller needn't know them.
 */
#include "lockstep/actor/classes.h"

#include "engine/scene/class_info.h"
#include "lockstep/actor/action_game_manager.h"
#include "lockstep/actor/animation_controller.h"

namespace client {

void RegisterLockStepActorClasses() {
  engine::registerClasses<ActionActorEnemy, ActionActorRanger, ActionGameManager, AnimationController>();
}

}  // namespace client
