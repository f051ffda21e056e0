#pragma once

namespace client {

void registerAvatarPortraitClasses();

}  // namespace client
