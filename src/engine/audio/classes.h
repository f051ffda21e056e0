#pragma once

namespace engine {

void registerAudioClasses();

}  // namespace engine
