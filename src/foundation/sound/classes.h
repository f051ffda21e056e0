#pragma once

namespace client {

void RegisterSoundClasses();

}  // namespace client
