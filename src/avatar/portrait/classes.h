#pragma once

namespace client {

void RegisterAvatarPortraitClasses();

}  // namespace client
