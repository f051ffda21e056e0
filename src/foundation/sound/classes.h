#pragma once

namespace client {

void registerSoundClasses();

}  // namespace client
