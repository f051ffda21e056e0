#pragma once

namespace client {

void registerAvatarPreviewClasses();

}  // namespace client
