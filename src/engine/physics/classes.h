#pragma once

namespace engine {

void registerPhysicsClasses();

}  // namespace engine
