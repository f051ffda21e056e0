/*
 * Gathers the ground and the things that are set into a few large meshes, one for each kind and
 * square, with the colours written into the corners. Positions decide the square, except for
 * things with an own node, which get a mesh by that node's name. joined() and modelOf() stand
 * apart: one makes a mesh of loose corners, the other writes named meshes as a model.
 */
#include "tools/place_maker/merged_meshes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>

#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/model_writer.h"

namespace content {

using engine::Color;
using engine::MeshData;
using engine::Vec3;

namespace {

Color shaded(const Color& color, float light) { return {color.r * light, color.g * light, color.b * light, 1}; }

// Tells the surface's shader what a part is.
std::uint8_t markOf(const MadePart& part) {
  if (part.glow) return part.wall ? 13 : 0;
  return part.wall ? 204 : 255;
}

// Even a plain meadow isn't the same green everywhere.
float lightAt(Vec3 at) { return 0.96f + 0.08f * engine::smoothNoise(at.x * 0.22f + 90, at.z * 0.22f + 90); }

}  // namespace

MeshData& MergedMeshes::square(const std::string& kind, Vec3 at) {
  // Rounded down, not towards 0, or the squares on both sides of 0 would become one.
  const auto number = [](float value) { return std::to_string(static_cast<int>(std::floor(value / kSquare))); };
  return meshes_[kind + " " + number(at.x) + " " + number(at.z)];
}

void MergedMeshes::add(const GroundMesh& ground) {
  // Summed over the whole ground before it is split by square and colour, so the light runs on
  // smoothly across those borders. The cross product grows with the area, so large triangles count
  // more.
  std::vector<Vec3> normals(ground.points.size(), Vec3(0));
  for (const GroundMesh::Triangle& triangle : ground.triangles) {
    const auto& [a, b, c] = triangle.corners;
    const Vec3 facing = glm::cross(ground.points[b] - ground.points[a], ground.points[c] - ground.points[a]);
    for (const std::uint32_t corner : triangle.corners) normals[corner] += facing;
  }
  // Corners are shared only within one mesh and one colour: where path and grass meet, a point is
  // there twice and the border stays sharp. The mesh counts by its address, so it must stay in
  // place meanwhile.
  std::map<std::tuple<MeshData*, const std::string*, std::uint32_t>, std::uint32_t> numbers;
  for (const GroundMesh::Triangle& triangle : ground.triangles) {
    const auto& [a, b, c] = triangle.corners;
    // The middle decides, since a corner may lie on the border between two squares.
    MeshData& mesh = square("Matter", (ground.points[a] + ground.points[b] + ground.points[c]) / 3.0f);
    if (mesh.subMeshes.empty()) mesh.subMeshes.emplace_back();
    if (!palette_.has(*triangle.paint)) fault_("ground", "there is no colour \"" + *triangle.paint + "\"");
    for (const std::uint32_t corner : triangle.corners) {
      const auto [entry, isNew] =
          numbers.try_emplace({&mesh, triangle.paint, corner}, static_cast<std::uint32_t>(mesh.positions.size()));
      if (isNew) {
        mesh.positions.push_back(ground.points[corner]);
        mesh.normals.push_back(engine::normalizedOrZero(normals[corner]));
        mesh.colors.push_back(toColor32(shaded(palette_.color(*triangle.paint), lightAt(ground.points[corner]))));
        mesh.colors.back().a = 128;  // marks it as ground for the shader
      }
      mesh.subMeshes[0].push_back(entry->second);
    }
  }
}

Color MergedMeshes::colorOf(const Standing& standing, const std::string& name) {
  // The standing thing's own choice comes first; otherwise the name itself is the palette's
  // colour.
  const auto own = standing.colors.find(name);
  const std::string& color = own != standing.colors.end() ? own->second : name;
  if (!palette_.has(color)) fault_("palette", "there is no colour \"" + color + "\"");
  return palette_.color(color);
}

void MergedMeshes::add(const Standing& standing) {
  const Vec3 at(standing.matrix[3]);
  for (const MadePart& part : standing.thing->parts) {
    MeshData mesh = part.mesh;
    const engine::Bounds bounds = mesh.bounds();
    const Color low = colorOf(standing, part.color), high = part.top.empty() ? low : colorOf(standing, part.top);
    for (const Vec3 position : mesh.positions) {
      // Taken before the mesh is moved, so the colours run along the thing's own height even if it
      // stands tilted. In a part from 0 to 2, a corner at 0.5 is a quarter of the way from low to
      // high.
      const float height = engine::inverseLerp(bounds.min.y, bounds.max.y, position.y);
      mesh.colors.push_back(toColor32(shaded(engine::lerp(low, high, height), standing.light)));
      mesh.colors.back().a = markOf(part);
    }
    if (standing.own != nullptr) {
      // Stays unmoved, in the thing's own space.
      append(meshes_[standing.own->name], mesh, 0);
      continue;
    }
    move(mesh, standing.matrix);
    // Goes by where the thing stands, so its parts aren't spread over several squares.
    append(square(standing.thing->detail ? "Details" : "Matter", at), mesh, 0);
  }
}

// Only corners with exactly equal coordinates become one: a rectangle of two triangles goes from
// six corners to four positions and six indices. The result has no normals or colours.
MeshData joined(const Corners& corners) {
  MeshData mesh;
  mesh.subMeshes.emplace_back();
  std::map<std::array<float, 3>, std::uint32_t> numbers;
  for (const Vec3 corner : corners) {
    const auto [entry, isNew] =
        numbers.try_emplace({corner.x, corner.y, corner.z}, static_cast<std::uint32_t>(mesh.positions.size()));
    if (isNew) mesh.positions.push_back(corner);
    mesh.subMeshes[0].push_back(entry->second);
  }
  return mesh;
}

std::string modelOf(const std::map<std::string, MeshData>& meshes) {
  engine::Model model;
  for (const auto& [name, data] : meshes) {
    engine::ModelNode& node = model.nodes.emplace_back();
    node.name = name;
    // The number the mesh is about to get, so it must be read before the mesh is added.
    node.mesh = static_cast<int>(model.meshes.size());
    model.meshes.push_back(std::make_shared<engine::Mesh>(data));
    model.meshes.back()->name = name;
  }
  return writeModel(model);
}

}  // namespace content
