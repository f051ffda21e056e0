#pragma once

#include <vector>

namespace engine {

struct CanvasVertex;

// A component that changes the drawn triangles of the widget on its object, three vertices each.
class MeshEffect {
 public:
  virtual ~MeshEffect() = default;
  virtual void changeMesh(std::vector<CanvasVertex>& triangles) = 0;
};

}  // namespace engine
