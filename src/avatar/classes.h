#pragma once

namespace client {

void RegisterAvatarClasses();

}  // namespace client
