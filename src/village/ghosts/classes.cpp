/*
 * Registers the ghosts' classes with the engine in one call, the actor and its blackboard among
 * them; a further class has to join this list.
 */
#include "village/ghosts/classes.h"

#include "engine/scene/class_info.h"
#include "village/ghosts/ghost_helpers.h"
#include "village/ghosts/mmo_ceiling_ghost.h"
#include "village/ghosts/mmo_ghost_post_process.h"

namespace client {

void RegisterVillageGhostClasses() {
  engine::registerClasses<MMOGhostBlackboard, MMOGhostActor, MMOCeilingGhost, MMORandomGhostActivator,
                          MMOGhostFlagSetter, MMOGhostAnimationEvent, MMOGhostPostProcess>();
}

}  // namespace client
