#pragma once

namespace client {

void RegisterAvatarPreviewClasses();

}  // namespace client
