#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {

// What a mesh collider is made of; content names it like a drawn mesh.
struct SolidMesh {
  static constexpr bool kSharedAsset = true;

  std::string name;
  std::vector<Vec3> positions;
  std::vector<std::uint32_t> triangles;  // three corners each

  bool fits() const;  // every corner exists and lies somewhere
};

}  // namespace engine
