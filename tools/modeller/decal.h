#pragma once

#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "tools/modeller/shape.h"

namespace content {

// A thin thing that lies on the front of a shape, as eyes, brows and a mouth do on a face: a round one,
// or a line of changing width.
struct Decal {
  static void describe(engine::Description& d);

  engine::Vec3 at{0, 0, 0};           // of a round one; z counts for nothing
  engine::Vec3 size{0, 0, 0};         // half the extent
  float square = 2;                   // 2: an ellipse; more: nearer to a box
  std::vector<engine::Vec3> through;  // of a line
  std::vector<float> width;           // along it, half the line's
  float lift = 0.003f;
  bool mirror = false;
  std::string bone;               // of the right side, where there are two
  std::vector<std::string> soft;  // that pull at parts of it
  int channel = -1;
  engine::Color color;
};

// With texture coordinates 0 to 1 over its own extent.
engine::MeshData decalMesh(const Decal& decal, const Shape& ground, bool otherSide);

}  // namespace content
