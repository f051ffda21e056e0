#pragma once

namespace client {

void RegisterAvatarViewerClasses();

}  // namespace client
