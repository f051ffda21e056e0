#pragma once

namespace engine {

void registerNavigationClasses();

}  // namespace engine
