#pragma once

#include <functional>

#include "engine/scene/world.h"

namespace engine {

struct World::DelayedCall {
  Ref<Component> owner;  // none once cancelled
  double due;
  std::function<void()> function;
};

}  // namespace engine
