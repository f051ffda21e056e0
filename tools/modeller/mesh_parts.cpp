#include "tools/modeller/mesh_parts.h"

#include <algorithm>
#include <array>
#include <map>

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

void splitAtHeight(engine::MeshData& mesh, float height) {
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> cuts;  // by the edge's corners
  const auto cut = [&](std::uint32_t a, std::uint32_t b) {
    const auto [entry, isNew] = cuts.try_emplace(std::minmax(a, b), static_cast<std::uint32_t>(mesh.positions.size()));
    if (isNew) {
      const float share = (height - mesh.positions[a].y) / (mesh.positions[b].y - mesh.positions[a].y);
      mesh.positions.push_back(engine::lerp(mesh.positions[a], mesh.positions[b], share));
      mesh.positions.back().y = height;
      mesh.normals.push_back(engine::normalizedOrZero(engine::lerp(mesh.normals[a], mesh.normals[b], share)));
    }
    return entry->second;
  };
  for (std::vector<std::uint32_t>& indices : mesh.subMeshes) {
    std::vector<std::uint32_t> result;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
      std::array<std::vector<std::uint32_t>, 2> sides;  // below and above
      for (std::size_t k = 0; k < 3; ++k) {
        const std::uint32_t corner = indices[i + k], next = indices[i + (k + 1) % 3];
        const bool above = mesh.positions[corner].y > height;
        sides[above].push_back(corner);
        if (above == (mesh.positions[next].y > height)) continue;
        for (auto& side : sides) side.push_back(cut(corner, next));
      }
      for (const auto& side : sides) {
        for (std::size_t k = 2; k < side.size(); ++k) result.insert(result.end(), {side[0], side[k - 1], side[k]});
      }
    }
    indices = std::move(result);
  }
}

}  // namespace content
