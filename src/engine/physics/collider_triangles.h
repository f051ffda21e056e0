#pragma once

#include <vector>

#include "engine/core/math.h"

namespace engine {

class Collider;

// Adds the collider's surface as it stands in the world, three corners a triangle. Round shapes count as boxes.
void addColliderTriangles(const Collider& collider, std::vector<Vec3>& corners);

}  // namespace engine
