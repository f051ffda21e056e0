#pragma once

namespace client {

void registerAvatarViewerClasses();

}  // namespace client
