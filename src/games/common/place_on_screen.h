#pragma once

#include <optional>

#include "engine/core/math.h"

namespace engine {
class SceneObject;
}

namespace client {

// Where a point of the screen lies on an object of the interface, in its space.
std::optional<engine::Vec3> PlaceOnScreen(const engine::SceneObject& kPlane, engine::Vec2 vPixels);

}  // namespace client
