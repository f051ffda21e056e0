#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace content {

class Ground;

// The ground as triangles: large where it is even, small where it bends or where colours meet.
struct GroundMesh {
  struct Triangle {
    std::array<std::uint32_t, 3> corners;
    const std::string* paint;
  };
  std::vector<engine::Vec3> points;
  std::vector<Triangle> triangles;

  // No triangle reaches over a border between squares of that size.
  GroundMesh(const Ground& ground, float square);
};

}  // namespace content
