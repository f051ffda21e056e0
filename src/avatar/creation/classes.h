#pragma once

namespace client {

void RegisterAvatarCreationClasses();

}  // namespace client
