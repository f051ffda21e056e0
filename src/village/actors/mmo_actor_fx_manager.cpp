/*
 * Plays a listed effect on an avatar by cloning it onto the avatar's object, with no offset or
 * turn.
 */
#include "village/actors/mmo_actor_fx_manager.h"

#include "engine/scene/description.h"
#include "village/actors/mmo_actor_base.h"

namespace client {

void MMOActorFXManager::describe(engine::Description& d) { d.field("listFX", &MMOActorFXManager::listFX); }

void MMOActorFXManager::PlayFX(MMOActorBase& kActor, int iIndex) {
  // An index outside the list plays nothing, and neither does an empty entry.
  if (iIndex < 0 || iIndex >= static_cast<int>(listFX.size())) return;
  const engine::SceneObject* effect = listFX[static_cast<std::size_t>(iIndex)].get();
  if (effect == nullptr) return;
  world().clone(*effect, &kActor.object())->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
}

}  // namespace client
