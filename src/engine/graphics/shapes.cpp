/*
 * Builds meshes for simple shapes from grids of vertices. Quad, plane and box are made of flat
 * faces, while capsule, sphere and cone turn a profile around the y axis; both ways end in
 * addGrid(), which joins the rows into triangles. All triangles wind clockwise as seen from
 * outside, so the directions given to a face and the sense of turning must fit that. appendShape()
 * gathers finished shapes in one mesh.
 */
#include "engine/graphics/shapes.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

void addVertex(MeshData& data, Vec3 position, Vec3 normal, Vec2 uv) {
  data.positions.push_back(position);
  data.normals.push_back(normal);
  data.uvs[0].push_back(uv);
}

// Joins rows of vertices that were added one after the other; a row holds `columns` of them.
// The first row lies below the second one for someone who looks at the surface from outside.
void addGrid(MeshData& data, std::uint32_t first, int columns, int rows) {
  if (data.subMeshes.empty()) data.subMeshes.emplace_back();
  auto& indices = data.subMeshes[0];
  const auto width = static_cast<std::uint32_t>(columns);
  // Adding 1 on the left avoids subtracting from an unsigned 0, which would wrap around when there
  // are no rows.
  for (std::uint32_t y = 0; y + 1 < static_cast<std::uint32_t>(rows); ++y) {
    for (std::uint32_t x = 0; x + 1 < width; ++x) {
      const std::uint32_t a = first + y * width + x, b = a + width;
      // With 3 columns and first 0, the first cell has a = 0 and b = 3 and gives the triangles 0,
      // 3, 4 and 0, 4, 1.
      indices.insert(indices.end(), {a, b, b + 1, a, b + 1, a + 1});
    }
  }
}

// A flat grid at `origin` along two directions; the surface is seen from right x up.
void addFace(MeshData& data, Vec3 origin, Vec3 right, Vec3 up, const std::vector<float>& alongRight,
             const std::vector<float>& alongUp) {
  const auto first = static_cast<std::uint32_t>(data.positions.size());
  // The order of the factors fits the winding: right +x and up +y give a normal of -z.
  const Vec3 normal = normalizedOrZero(glm::cross(up, right));
  for (const float v : alongUp) {
    for (const float u : alongRight) addVertex(data, origin + right * u + up * v, normal, {u, v});
  }
  addGrid(data, first, static_cast<int>(alongRight.size()), static_cast<int>(alongUp.size()));
}

// 4 parts give 0, 0.25, 0.5, 0.75, 1. There must be at least one part, or 0 would be divided by 0.
std::vector<float> evenSteps(int parts) {
  std::vector<float> steps;
  for (int i = 0; i <= parts; ++i) steps.push_back(static_cast<float>(i) / static_cast<float>(parts));
  return steps;
}

// Steps that are dense where the edge is round.
std::vector<float> roundedSteps(float length, float radius) {
  if (radius <= 0) return {0, 1};
  constexpr int kParts = 3;
  std::vector<float> steps;
  for (int i = 0; i <= kParts; ++i) {
    // The outermost step lies at 45 degrees, where two faces meet.
    const float angle = kPi / 4 * (1 - static_cast<float>(i) / kParts);
    // The tangent makes the steps cover equal angles once boxShape() has bent them. Length 2 and
    // radius 0.5 give about 0, 0.106, 0.183 and 0.25; the loop below mirrors them to 0.75, 0.817,
    // 0.894 and 1.
    steps.push_back(radius * (1 - std::tan(angle)) / length);
  }
  for (int i = kParts; i >= 0; --i) steps.push_back(1 - steps[static_cast<std::size_t>(i)]);
  return steps;
}

// Turns a profile (radius, height, normal) around the y axis; it runs from the lower to the upper end.
struct ProfilePoint {
  float radius;
  float height;
  Vec2 normal;
};

// The profile must not be empty. Each row has one vertex more than there are parts: the last lies
// on the first, but with u = 1 instead of 0, so that a texture closes without running backwards.
MeshData turned(const std::vector<ProfilePoint>& profile, int parts) {
  MeshData data;
  // The lower limit keeps a profile without height from dividing by 0.
  const float lowest = profile.front().height, length = std::max(profile.back().height - lowest, 1e-6f);
  for (const ProfilePoint& point : profile) {
    for (int i = 0; i <= parts; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(parts);
      // Turning the negative way makes a row run to the right for someone outside, as addGrid()
      // expects.
      const float angle = -share * 2 * kPi;
      const Vec3 outward(std::sin(angle), 0, std::cos(angle));
      addVertex(data, outward * point.radius + Vec3(0, point.height, 0),
                outward * point.normal.x + Vec3(0, point.normal.y, 0), {share, (point.height - lowest) / length});
    }
  }
  addGrid(data, 0, parts + 1, static_cast<int>(profile.size()));
  return data;
}

}  // namespace

MeshData quadShape(Vec2 size) {
  MeshData data;
  addFace(data, {-size.x / 2, -size.y / 2, 0}, {size.x, 0, 0}, {0, size.y, 0}, {0, 1}, {0, 1});
  return data;
}

MeshData planeShape(Vec2 size, int parts) {
  MeshData data;
  const std::vector<float> steps = evenSteps(std::max(parts, 1));
  addFace(data, {-size.x / 2, 0, -size.y / 2}, {size.x, 0, 0}, {0, 0, size.y}, steps, steps);
  return data;
}

// Makes six faces with vertices of their own, so that a box without roundness keeps sharp edges.
// For a round one the vertices are then moved onto the rounded surface.
MeshData boxShape(Vec3 size, float roundness) {
  MeshData data;
  const Vec3 half = size * 0.5f;
  // Staying just below half the shortest side leaves a small inner box, so the steps from both
  // ends don't meet.
  const float radius = std::clamp(roundness, 0.0f, std::min({half.x, half.y, half.z}) * 0.999f);
  const Vec3 x(size.x, 0, 0), y(0, size.y, 0), z(0, 0, size.z);
  const std::vector<float> alongX = roundedSteps(size.x, radius), alongY = roundedSteps(size.y, radius),
                           alongZ = roundedSteps(size.z, radius);
  addFace(data, {-half.x, -half.y, -half.z}, x, y, alongX, alongY);
  addFace(data, {half.x, -half.y, half.z}, -x, y, alongX, alongY);
  addFace(data, {-half.x, -half.y, half.z}, -z, y, alongZ, alongY);
  addFace(data, {half.x, -half.y, -half.z}, z, y, alongZ, alongY);
  addFace(data, {-half.x, half.y, -half.z}, x, z, alongX, alongZ);
  addFace(data, {-half.x, -half.y, half.z}, x, -z, alongX, alongZ);
  if (radius <= 0) return data;
  for (std::size_t i = 0; i < data.positions.size(); ++i) {
    // The nearest point of the inner box is the center of the rounding. With size 2 and radius 0.5
    // the corner (1, 1, 1) has the center (0.5, 0.5, 0.5) and moves to about 0.79 on each axis,
    // while (0.5, 0.5, 1) stays. Vertices on an edge of two faces get the same normal, which hides
    // the seam.
    const Vec3 inner = glm::clamp(data.positions[i], radius - half, half - radius);
    data.normals[i] = normalizedOrZero(data.positions[i] - inner);
    data.positions[i] = inner + data.normals[i] * radius;
  }
  return data;
}

MeshData capsuleShape(float radius, float height, int parts) {
  std::vector<ProfilePoint> profile;
  // Half the length of the straight part: radius 0.5 and height 2 give 0.5. A height below twice
  // the radius gives a sphere.
  const float straight = std::max(height / 2 - radius, 0.0f);
  const int rings = std::max(parts / 2, 3);
  for (const float side : {-1.0f, 1.0f}) {
    for (int i = 0; i <= rings; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(rings);
      // The lower half runs from -90 to 0 degrees, the upper from 0 to 90. Both have a ring at 0
      // degrees, and the strip between these two is the straight part.
      const float angle = kPi / 2 * (side < 0 ? share - 1 : share);
      const Vec2 normal(std::cos(angle), std::sin(angle));
      profile.push_back({normal.x * radius, normal.y * radius + side * straight, normal});
    }
  }
  return turned(profile, std::max(parts, 3));
}

MeshData sphereShape(float radius, int parts) { return capsuleShape(radius, radius * 2, parts); }

MeshData coneShape(float bottomRadius, float topRadius, float height, int parts) {
  // This stands at a right angle to the slope: bottom 1, top 0 and height 1 give (0.71, 0.71),
  // equal radii give (1, 0). The lower limit keeps the vector from being zero.
  const Vec2 side = glm::normalize(Vec2(std::max(height, 1e-6f), bottomRadius - topRadius));
  const float half = height / 2;
  // The rims are listed twice, once with the normal of the cap and once with that of the side,
  // which keeps the edge sharp.
  return turned({{0, -half, {0, -1}},
                 {bottomRadius, -half, {0, -1}},
                 {bottomRadius, -half, side},
                 {topRadius, half, side},
                 {topRadius, half, {0, 1}},
                 {0, half, {0, 1}}},
                std::max(parts, 3));
}

// Adds a moved and tinted copy; all parts of the shape end up in the first part of the target. The
// matrix must have an inverse.
void appendShape(MeshData& to, const MeshData& shape, const Mat4& matrix, const Color& color) {
  // Must be taken before positions are added, as the shape's indices count from 0.
  const auto first = static_cast<std::uint32_t>(to.positions.size());
  // Normals need the inverse transpose to stay at right angles to the surface when the matrix
  // scales the axes differently.
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(matrix)));
  for (const Vec3 position : shape.positions) to.positions.push_back(transformPoint(matrix, position));
  for (const Vec3 normal : shape.normals) to.normals.push_back(normalizedOrZero(turn * normal));
  to.uvs[0].insert(to.uvs[0].end(), shape.uvs[0].begin(), shape.uvs[0].end());
  // Fills only the vertices that have no color yet, so earlier shapes keep theirs.
  to.colors.resize(to.positions.size(), toColor32(color));
  if (to.subMeshes.empty()) to.subMeshes.emplace_back();
  for (const auto& indices : shape.subMeshes) {
    for (const std::uint32_t index : indices) to.subMeshes[0].push_back(first + index);
  }
}

}  // namespace engine
