#include "avatar/classes.h"

#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarClasses() {
  AvatarAssets::AddShaders();
  engine::registerClasses<MMOCustomActor>();
}

}  // namespace client
