#pragma once

#include "engine/physics/bullet.h"
#include "engine/physics/solid_mesh.h"

namespace engine {

// A mesh's triangles, which are read where they lie, and the tree in which they are found.
struct SolidSurface {
  explicit SolidSurface(const SolidMesh& mesh);

  mutable btTriangleIndexVertexArray triangles;
  mutable btBvhTriangleMeshShape whole;
};

}  // namespace engine
