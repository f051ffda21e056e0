/*
 * Copies triangles out of meshes and into others, and cuts triangles along a border given as a
 * function of place. Both kinds of cut use an EdgeCutter, which puts new corners at the end of the
 * mesh's lists while the index lists are rebuilt triangle by triangle. Old corners keep their
 * numbers, so indices not yet visited stay valid during a pass. Refining before splitting lets the
 * result follow a curved border more closely, since a split cuts an edge at one place at most.
 */
#include "tools/modeller/mesh_parts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <set>

namespace content {

engine::MeshData partOf(const engine::MeshData& mesh, const std::vector<std::uint32_t>& indices) {
  engine::MeshData result;
  result.bindPoses = mesh.bindPoses;
  // The new number of each old corner, or -1 while it is unused. A corner shared by several
  // triangles is thus copied once: indices 7, 9, 7 become 0, 1, 0.
  std::vector<std::int64_t> places(mesh.positions.size(), -1);
  std::vector<std::uint32_t>& own = result.subMeshes.emplace_back();
  const auto copy = [](auto& to, const auto& from, std::uint32_t vertex) {
    // A list that the source lacks stays empty in the result too, instead of being read out of
    // range.
    if (!from.empty()) to.push_back(from[vertex]);
  };
  for (const std::uint32_t vertex : indices) {
    if (places[vertex] < 0) {
      places[vertex] = static_cast<std::int64_t>(result.positions.size());
      copy(result.positions, mesh.positions, vertex);
      copy(result.normals, mesh.normals, vertex);
      copy(result.colors, mesh.colors, vertex);
      copy(result.weights, mesh.weights, vertex);
      for (std::size_t set = 0; set < mesh.uvs.size(); ++set) copy(result.uvs[set], mesh.uvs[set], vertex);
    }
    own.push_back(static_cast<std::uint32_t>(places[vertex]));
  }
  return result;
}

void append(engine::MeshData& to, const engine::MeshData& part, std::size_t subMesh) {
  // Must be taken before the corners are added, as it shifts the part's indices: with 10 corners
  // already there, index 2 becomes 12.
  const auto first = static_cast<std::uint32_t>(to.positions.size());
  const auto add = [](auto& all, const auto& own) { all.insert(all.end(), own.begin(), own.end()); };
  add(to.positions, part.positions);
  add(to.normals, part.normals);
  add(to.colors, part.colors);
  add(to.weights, part.weights);
  for (std::size_t set = 0; set < to.uvs.size(); ++set) add(to.uvs[set], part.uvs[set]);
  // Grows the list of sub-meshes where needed, but never shrinks it.
  to.subMeshes.resize(std::max(to.subMeshes.size(), subMesh + 1));
  for (const auto& indices : part.subMeshes) {
    for (const std::uint32_t index : indices) to.subMeshes[subMesh].push_back(first + index);
  }
}

namespace {

// Triangles with new corners on their edges. Neighbours share them, so that no gap opens.
class EdgeCutter {
 public:
  explicit EdgeCutter(engine::MeshData& mesh) : mesh_(mesh) {}

  // The share counts from a to b and is used just the first time an edge is cut. A later call gets
  // the same corner even with a and b swapped, so callers must name the same place from both
  // sides.
  std::uint32_t cut(std::uint32_t a, std::uint32_t b, float share) {
    const auto [entry, isNew] =
        cuts_.try_emplace(std::minmax(a, b), static_cast<std::uint32_t>(mesh_.positions.size()));
    if (isNew) {
      mesh_.positions.push_back(engine::lerp(mesh_.positions[a], mesh_.positions[b], share));
      mesh_.normals.push_back(engine::normalizedOrZero(engine::lerp(mesh_.normals[a], mesh_.normals[b], share)));
    }
    return entry->second;
  }

 private:
  engine::MeshData& mesh_;
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> cuts_;  // by the edge's corners
};

using Edge = std::pair<std::uint32_t, std::uint32_t>;

// The long edges of triangles through which the border may run.
std::set<Edge> longEdges(const engine::MeshData& mesh, const Border& border, float length) {
  std::set<Edge> edges;
  for (const std::vector<std::uint32_t>& indices : mesh.subMeshes) {
    for (std::size_t i = 0; i < indices.size(); i += 3) {
      const auto at = [&](std::size_t k) { return mesh.positions[indices[i + k % 3]]; };
      const engine::Vec3 middle = (at(0) + at(1) + at(2)) / 3.0f;
      // No corner is farther than this from the middle, so no edge can be longer than twice the
      // radius.
      const float radius =
          std::max({glm::distance(at(0), middle), glm::distance(at(1), middle), glm::distance(at(2), middle)});
      // Skips triangles that are small enough or that the border can't reach. The second test
      // relies on the border's value changing no faster than the distance does.
      if (radius * 2 <= length || std::abs(border(middle)) > radius) continue;
      for (std::size_t k = 0; k < 3; ++k) {
        if (glm::distance(at(k), at(k + 1)) > length)
          edges.insert(std::minmax(indices[i + k], indices[i + (k + 1) % 3]));
      }
    }
  }
  return edges;
}

// Looks at every triangle, not just those near the border: a neighbour that shares a cut edge must
// be cut too, or a gap would open there.
void halve(engine::MeshData& mesh, const std::set<Edge>& edges) {
  EdgeCutter cutter(mesh);
  for (std::vector<std::uint32_t>& indices : mesh.subMeshes) {
    std::vector<std::uint32_t> result;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
      std::vector<std::uint32_t> corners;
      std::size_t first = 0;  // a new corner, from which the others are seen without flat triangles
      for (std::size_t k = 0; k < 3; ++k) {
        const std::uint32_t corner = indices[i + k], next = indices[i + (k + 1) % 3];
        corners.push_back(corner);
        if (!edges.contains(std::minmax(corner, next))) continue;
        first = corners.size();
        corners.push_back(cutter.cut(corner, next, 0.5f));
      }
      // With one edge cut, the corners A, M, B, C become M, B, C, A, and the fan gives M B C and M
      // C A. Starting from A would give the flat triangle A M B.
      std::rotate(corners.begin(), corners.begin() + static_cast<std::ptrdiff_t>(first), corners.end());
      for (std::size_t k = 2; k < corners.size(); ++k) {
        result.insert(result.end(), {corners[0], corners[k - 1], corners[k]});
      }
    }
    indices = std::move(result);
  }
}

std::vector<float> sidesOf(const engine::MeshData& mesh, const Border& border) {
  std::vector<float> sides;
  for (const engine::Vec3 position : mesh.positions) sides.push_back(border(position));
  return sides;
}

}  // namespace

void refineAlong(engine::MeshData& mesh, const Border& border, float length) {
  // Bounds the growth of the mesh. Four passes bring an edge of 16 times the length down to it:
  // 16, 8, 4, 2, 1.
  constexpr int kMostHalvings = 4;
  for (int i = 0; i < kMostHalvings; ++i) {
    const std::set<Edge> edges = longEdges(mesh, border, length);
    if (edges.empty()) return;
    halve(mesh, edges);
  }
}

void splitAlong(engine::MeshData& mesh, const Border& border) {
  // Measured before any cut. The new corners have no entry here and need none, since the triangles
  // read below have old corners only.
  const std::vector<float> sides = sidesOf(mesh, border);
  EdgeCutter cutter(mesh);
  for (std::vector<std::uint32_t>& indices : mesh.subMeshes) {
    std::vector<std::uint32_t> result;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
      std::array<std::vector<std::uint32_t>, 2> parts;  // inside and outside
      for (std::size_t k = 0; k < 3; ++k) {
        const std::uint32_t corner = indices[i + k], next = indices[i + (k + 1) % 3];
        // A corner exactly on the border counts as inside.
        const bool outside = sides[corner] > 0;
        parts[outside].push_back(corner);
        if (outside == (sides[next] > 0)) continue;
        // The same place, whichever triangle comes first.
        const auto [a, b] = std::minmax(corner, next);
        // The sides differ here, so the divisor can't be 0. With sides 1 and -3 the cut lies at 1
        // / 4 of the way from a to b.
        const std::uint32_t between = cutter.cut(a, b, sides[a] / (sides[a] - sides[b]));
        for (auto& part : parts) part.push_back(between);
      }
      for (const auto& part : parts) {
        // A triangle with one corner outside leaves three corners there and four inside, so one
        // triangle and two. A part without corners gives none. Walking round in order keeps the
        // winding.
        for (std::size_t k = 2; k < part.size(); ++k) result.insert(result.end(), {part[0], part[k - 1], part[k]});
      }
    }
    indices = std::move(result);
  }
}

void splitAtHeight(engine::MeshData& mesh, float height) {
  const std::size_t before = mesh.positions.size();
  splitAlong(mesh, [height](engine::Vec3 position) { return position.y - height; });
  // Interpolating may miss the height by a rounding error. The corners from this split are set
  // onto it exactly; older ones stay where they were.
  for (std::size_t i = before; i < mesh.positions.size(); ++i) mesh.positions[i].y = height;
}

}  // namespace content
