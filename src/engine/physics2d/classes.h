#pragma once

namespace engine {

void registerPhysics2dClasses();

}  // namespace engine
