/*
 * Turns a scene event that carries an object into a ride event for the local player's pet. The
 * operation is registered under its name in describe, and nothing is fired when the player, its
 * pet or the object's prop component is absent.
 */
#include "pets/mmo_pet_event_caller.h"

#include "engine/scene/description.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_local_prop.h"

namespace client {

void MMOPetEventCaller::describe(engine::Description& d) {
  d.operation("FirePetEvent_Ride", &MMOPetEventCaller::FirePetEvent_Ride);
}

void MMOPetEventCaller::FirePetEvent_Ride(engine::SceneObject* kProp) {
  const MMOActorPlayer* const player = MMOActorManager::ms_kLocalPlayer.get();
  MMOActorPetBase* const pet = player != nullptr ? player->GetPet() : nullptr;
  MMOLocalProp* const prop = kProp != nullptr ? kProp->get<MMOLocalProp>() : nullptr;
  if (pet != nullptr && prop != nullptr) pet->FireEvent({.eKind = eMMOActorPetEvent::Ride, .kProp = prop});
}

}  // namespace client
