#pragma once

namespace engine {

void registerAnimationClasses();

}  // namespace engine
