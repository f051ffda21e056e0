#pragma once

#include "engine/graphics/mesh.h"

namespace content {

class Shape;

// The shape's skin as triangles of about this edge length, with normals.
engine::MeshData surfaceOf(const Shape& shape, float edge);

}  // namespace content
