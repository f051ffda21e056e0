#pragma once

#include "engine/core/ref.h"

namespace engine {
class SceneObject;
}

namespace client {

// Finds the group that carries what floats above a figure, or makes it. True where it is new and still to be placed.
bool ProvideUnitUI(engine::SceneObject& kFigure, engine::Ref<engine::SceneObject>& transGroup);

}  // namespace client
