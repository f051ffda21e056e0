#pragma once

#include "engine/scene/description.h"

namespace engine {

// Fills the component's references to children: those found by a path, and those named like a
// direct child that the scene file didn't set.
void bindChildren(Component& component);

}  // namespace engine
