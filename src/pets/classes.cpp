/*
 * Registers the pet classes with the engine in one call, so that they are known by their class
 * info.
 */
#include "pets/classes.h"

#include "engine/scene/class_info.h"
#include "pets/mmo_actor_pet.h"
#include "pets/mmo_pet_event_caller.h"
#include "pets/mmo_pet_manager.h"
#include "pets/mmo_pet_reward_checker.h"

namespace client {

void RegisterPetClasses() {
  engine::registerClasses<MMOActorPet, MMOPetEventCaller, MMOPetManager, MMOPetRewardChecker>();
}

}  // namespace client
