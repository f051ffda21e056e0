#pragma once

#include <functional>
#include <vector>

#include "engine/graphics/mesh.h"

namespace content {

// These triangles with the corners that they use, as one sub-mesh.
engine::MeshData partOf(const engine::MeshData& mesh, const std::vector<std::uint32_t>& indices);
// Puts a mesh into a sub-mesh of another; both have the same lists.
void append(engine::MeshData& to, const engine::MeshData& part, std::size_t subMesh);

// How far a place is from a border: above 0 on its one side, else on the other.
using Border = std::function<float(engine::Vec3)>;

// These keep positions, normals and indices only.
void refineAlong(engine::MeshData& mesh, const Border& border, float length);  // so that no edge near it is longer
void splitAlong(engine::MeshData& mesh, const Border& border);                 // so that each triangle lies on one side
void splitAtHeight(engine::MeshData& mesh, float height);

}  // namespace content
