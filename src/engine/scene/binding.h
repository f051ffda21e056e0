#pragma once

#include <vector>

#include "engine/scene/description.h"

namespace engine {

// Fills the component's references to children: those found by a path, and those named like a
// direct child that the scene file didn't set. Answers those that aren't there but should be.
std::vector<const Field*> bindChildren(Component& component);

}  // namespace engine
