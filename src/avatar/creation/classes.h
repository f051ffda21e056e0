#pragma once

namespace client {

void registerAvatarCreationClasses();

}  // namespace client
