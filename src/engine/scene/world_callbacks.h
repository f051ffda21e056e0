#pragma once

#include <map>
#include <vector>

#include "engine/scene/callback_line.h"
#include "engine/scene/world.h"

namespace engine {

struct World::Callbacks {
  CallbackLine frame;
  CallbackLine fixedStep;
  std::map<int, CallbackLine> late;  // by the classes' late order
  std::vector<Ref<Component>> starts;
  bool inFrame = false;
};

}  // namespace engine
