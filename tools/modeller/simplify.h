#pragma once

#include "engine/graphics/mesh.h"

namespace content {

// Takes out corners of a closed mesh as long as the surface stays where it was, within the tolerance,
// and no edge becomes longer than that. Only positions and indices are kept.
void simplify(engine::MeshData& mesh, float tolerance, float longestEdge);

}  // namespace content
