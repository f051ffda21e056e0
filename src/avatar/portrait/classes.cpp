/*
 * Makes the portrait capture component known to the engine's class registry.
 */
#include "avatar/portrait/classes.h"

#include "avatar/portrait/mmo_portrait_capture.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarPortraitClasses() { engine::registerClasses<MMOPortraitCapture>(); }

}  // namespace client
