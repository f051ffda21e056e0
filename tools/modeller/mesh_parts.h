#pragma once

#include <functional>
#include <vector>

#include "engine/graphics/mesh.h"

namespace content {

// These triangles with the corners that they use, as one sub-mesh.
engine::MeshData partOf(const engine::MeshData& mesh, const std::vector<std::uint32_t>& indices);
// Puts a mesh into a sub-mesh of another; both have the same lists.
void append(engine::MeshData& to, const engine::MeshData& part, std::size_t subMesh);

// Cuts the triangles that reach over this height, so that each lies on one side. Keeps positions, normals and indices.
void splitAtHeight(engine::MeshData& mesh, float height);

}  // namespace content
