#include "tools/modeller/mesh_parts.h"

#include <algorithm>

namespace content {

engine::MeshData partOf(const engine::MeshData& mesh, const std::vector<std::uint32_t>& indices) {
  engine::MeshData result;
  result.bindPoses = mesh.bindPoses;
  std::vector<std::int64_t> places(mesh.positions.size(), -1);
  std::vector<std::uint32_t>& own = result.subMeshes.emplace_back();
  const auto copy = [](auto& to, const auto& from, std::uint32_t vertex) {
    if (!from.empty()) to.push_back(from[vertex]);
  };
  for (const std::uint32_t vertex : indices) {
    if (places[vertex] < 0) {
      places[vertex] = static_cast<std::int64_t>(result.positions.size());
      copy(result.positions, mesh.positions, vertex);
      copy(result.normals, mesh.normals, vertex);
      copy(result.weights, mesh.weights, vertex);
      for (std::size_t set = 0; set < mesh.uvs.size(); ++set) copy(result.uvs[set], mesh.uvs[set], vertex);
    }
    own.push_back(static_cast<std::uint32_t>(places[vertex]));
  }
  return result;
}

void append(engine::MeshData& to, const engine::MeshData& part, std::size_t subMesh) {
  const auto first = static_cast<std::uint32_t>(to.positions.size());
  const auto add = [](auto& all, const auto& own) { all.insert(all.end(), own.begin(), own.end()); };
  add(to.positions, part.positions);
  add(to.normals, part.normals);
  add(to.weights, part.weights);
  for (std::size_t set = 0; set < to.uvs.size(); ++set) add(to.uvs[set], part.uvs[set]);
  to.subMeshes.resize(std::max(to.subMeshes.size(), subMesh + 1));
  for (const auto& indices : part.subMeshes) {
    for (const std::uint32_t index : indices) to.subMeshes[subMesh].push_back(first + index);
  }
}

}  // namespace content
