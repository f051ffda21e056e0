/*
 * Makes the avatar's component class known to the engine.
 */
#include "avatar/classes.h"

#include "avatar/mmo_custom_actor.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarClasses() { engine::registerClasses<MMOCustomActor>(); }

}  // namespace client
