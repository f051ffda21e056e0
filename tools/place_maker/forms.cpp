/*
 * Builds boxes, turned bodies, balls, cut-out outlines and tubes as meshes with normals. Each form
 * adds its corners first and joins them afterwards, since addTriangle reads their positions and
 * normals to find the side that a triangle faces. Corners are shared where the surface should look
 * round and doubled where an edge should look sharp. Boxes stand on height 0, whereas balls and
 * outlines are centred in depth and turned bodies keep the heights of their profile.
 */
#include "tools/place_maker/forms.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "tools/place_maker/flat.h"

namespace content {
namespace {

using engine::MeshData;
using engine::Vec2;
using engine::Vec3;

const float kSmooth = std::cos(40 * engine::kDegToRad);  // flatter edges than this look round

std::uint32_t addCorner(MeshData& mesh, Vec3 position, Vec3 normal) {
  mesh.positions.push_back(position);
  mesh.normals.push_back(normal);
  return static_cast<std::uint32_t>(mesh.positions.size()) - 1;
}

// Seen from where its corners' normals point; left out where two corners coincide.
void addTriangle(MeshData& mesh, std::uint32_t a, std::uint32_t b, std::uint32_t c) {
  const auto& at = mesh.positions;
  // Its length is twice the triangle's area, so coinciding corners give almost nothing. Quads at
  // the tip of a turned form lose one half this way.
  const Vec3 facing = glm::cross(at[b] - at[a], at[c] - at[a]);
  if (glm::dot(facing, facing) < 1e-14f) return;
  // Callers needn't care for the order of corners, only for normals that point outwards.
  const bool turned = glm::dot(facing, mesh.normals[a] + mesh.normals[b] + mesh.normals[c]) < 0;
  mesh.subMeshes[0].insert(mesh.subMeshes[0].end(), {a, turned ? c : b, turned ? b : c});
}

void addQuad(MeshData& mesh, std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  addTriangle(mesh, a, b, c);
  addTriangle(mesh, a, c, d);
}

MeshData emptyForm() {
  MeshData mesh;
  // addTriangle writes into the first part, so it has to exist.
  mesh.subMeshes.emplace_back();
  return mesh;
}

// Grows with the root, so large forms don't get too many sides: a radius of 0.05 gives 7, 1 gives
// 18 and 4 would give 31 but is held at 28.
int sidesFor(float radius) { return std::clamp(static_cast<int>(5 + std::sqrt(radius) * 13), 6, 28); }

Vec3 around(int side, int sides) {
  const float angle = 2 * engine::kPi * static_cast<float>(side) / static_cast<float>(sides);
  return {std::sin(angle), 0, std::cos(angle)};
}

// One ring of corners after the other; `joined` tells whether a ring goes on from the one before it.
struct Ring {
  Vec2 point;   // radius and height
  Vec2 normal;  // outwards and upwards
  bool joined;
};

std::vector<Ring> ringsOf(const std::vector<Vec2>& profile) {
  std::vector<Vec2> normals;
  for (std::size_t i = 0; i + 1 < profile.size(); ++i) {
    const Vec2 way = profile[i + 1] - profile[i];
    // To the right of the way, so a profile has to run from the bottom up for its normals to point
    // outwards: straight up (0, 1) gives (1, 0). Two equal points give a zero normal.
    normals.push_back(Vec2(way.y, -way.x) / std::max(glm::length(way), 1e-6f));
  }
  std::vector<Ring> rings;
  for (std::size_t i = 0; i < normals.size(); ++i) {
    const bool smooth = i > 0 && glm::dot(normals[i - 1], normals[i]) > kSmooth;
    if (smooth) {
      // The last ring ends at this same point, so it serves both stretches with a normal in
      // between. Otherwise a second ring starts there: three points with a right angle make four
      // rings, with a slight bend only three.
      rings.back().normal = glm::normalize(normals[i - 1] + normals[i]);
    } else {
      rings.push_back({profile[i], normals[i], false});
    }
    rings.push_back({profile[i + 1], normals[i], true});
  }
  return rings;
}

}  // namespace

MeshData boxForm(Vec3 size, float edge) {
  MeshData mesh = emptyForm();
  const Vec3 half = size * 0.5f;
  // At most nine tenths of the smallest half, so that every face keeps some width. A size of 0.1
  // along one axis limits an edge of 0.2 to 0.045.
  const float cut = std::min({edge, half.x * 0.9f, half.y * 0.9f, half.z * 0.9f});
  const auto sign = [](int corner, int axis) { return (corner >> axis & 1) != 0 ? 1.0f : -1.0f; };
  // Corner and axis: where the face across that axis has this corner.
  for (int corner = 0; corner < 8; ++corner) {
    for (int axis = 0; axis < 3; ++axis) {
      Vec3 position(0, half.y, 0), normal(0);
      // Each of the eight corners is there three times, once for each face that meets in it. It
      // lies fully out along its face's axis and is drawn in by the cut along the other two.
      for (int i = 0; i < 3; ++i) position[i] += sign(corner, i) * (half[i] - (i == axis ? 0 : cut));
      normal[axis] = sign(corner, axis);
      addCorner(mesh, position, normal);
    }
  }
  const auto at = [](int corner, int axis) { return static_cast<std::uint32_t>(corner * 3 + axis); };
  for (int axis = 0; axis < 3; ++axis) {
    // Bits of the corner number: u and v lead across a face, own to the face opposite.
    const int u = 1 << (axis + 1) % 3, v = 1 << (axis + 2) % 3, own = 1 << axis;
    for (const int face : {0, own})
      addQuad(mesh, at(face, axis), at(face | u, axis), at(face | u | v, axis), at(face | v, axis));
    if (cut <= 0) continue;
    for (const int start : {0, u, v, u | v}) {  // the edges along this axis
      const int a = (axis + 1) % 3, b = (axis + 2) % 3;
      // Joins corners of two faces, each with its face's normal, so the light runs softly over the
      // slanted strip. With a cut the box has 12 + 24 + 8 = 44 triangles, without one just 12.
      addQuad(mesh, at(start, a), at(start | own, a), at(start | own, b), at(start, b));
    }
  }
  for (int corner = 0; corner < 8 && cut > 0; ++corner) {
    addTriangle(mesh, at(corner, 0), at(corner, 1), at(corner, 2));
  }
  return mesh;
}

MeshData turnedForm(const std::vector<Vec2>& profile, int sides) {
  MeshData mesh = emptyForm();
  float widest = 0;
  for (const Vec2 point : profile) widest = std::max(widest, point.x);
  // Anything below 3 asks for a number that suits the widest place.
  if (sides < 3) sides = sidesFor(widest);
  const std::vector<Ring> rings = ringsOf(profile);
  const auto width = static_cast<std::uint32_t>(sides);
  for (std::size_t ring = 0; ring < rings.size(); ++ring) {
    const auto first = static_cast<std::uint32_t>(mesh.positions.size());
    for (int side = 0; side < sides; ++side) {
      const Vec3 outward = around(side, sides);
      addCorner(mesh, outward * rings[ring].point.x + Vec3(0, rings[ring].point.y, 0),
                outward * rings[ring].normal.x + Vec3(0, rings[ring].normal.y, 0));
    }
    for (std::uint32_t side = 0; side < width && rings[ring].joined; ++side) {
      // The ring before lies directly ahead in the list. The first ring is never joined, so this
      // doesn't go below 0.
      const std::uint32_t next = (side + 1) % width, below = first - width;
      addQuad(mesh, below + side, first + side, first + next, below + next);
    }
  }
  return mesh;
}

MeshData ballForm(Vec3 halfSize, int sides) {
  if (sides < 3) sides = sidesFor(std::max({halfSize.x, halfSize.y, halfSize.z}));
  const int rings = std::max((sides + 1) / 2, 3);
  std::vector<Vec2> profile;
  for (int i = 0; i <= rings; ++i) {
    const float angle = engine::kPi * static_cast<float>(i) / static_cast<float>(rings);
    // Half a circle of radius 1 from the lowest point to the highest, the direction that ringsOf
    // needs.
    profile.emplace_back(std::sin(angle), -std::cos(angle));
  }
  MeshData mesh = turnedForm(profile, sides);
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    // Has to come before the position is stretched: on a stretched ball the normal is the round
    // one divided by the half sizes, none of which may be 0. It also replaces the normals of
    // doubled rings, so a ball with few rings looks round too.
    mesh.normals[i] = engine::normalizedOrZero(mesh.positions[i] / halfSize);
    mesh.positions[i] *= halfSize;
  }
  return mesh;
}

MeshData outlineForm(const std::vector<Vec2>& outline, float depth) {
  MeshData mesh = emptyForm();
  const std::vector<std::uint32_t> inner = trianglesIn(outline);
  for (const float side : {-0.5f, 0.5f}) {
    const auto first = static_cast<std::uint32_t>(mesh.positions.size());
    for (const Vec2 point : outline) addCorner(mesh, Vec3(point, side * depth), Vec3(0, 0, side));
    for (std::size_t i = 0; i + 2 < inner.size(); i += 3) {
      addTriangle(mesh, first + inner[i], first + inner[i + 1], first + inner[i + 2]);
    }
  }
  // Makes the walls' normals point outwards whichever way the outline runs.
  const float turn = areaOf(outline) > 0 ? 1.0f : -1.0f;
  const auto normalAfter = [&](std::size_t i) {
    const Vec2 way = outline[(i + 1) % outline.size()] - outline[i % outline.size()];
    return Vec3(way.y, -way.x, 0) * (turn / std::max(glm::length(way), 1e-6f));
  };
  const std::size_t count = outline.size();
  for (std::size_t i = 0; i < count; ++i) {
    std::array<Vec3, 2> normals{normalAfter(i), normalAfter(i)};
    // Adding the count keeps the unsigned number from falling below 0 at the first corner;
    // normalAfter wraps it.
    const Vec3 before = normalAfter(i + count - 1), after = normalAfter(i + 1);
    if (glm::dot(before, normals[0]) > kSmooth) normals[0] = glm::normalize(before + normals[0]);
    if (glm::dot(after, normals[1]) > kSmooth) normals[1] = glm::normalize(after + normals[1]);
    std::array<std::uint32_t, 4> corners{};
    for (std::size_t k = 0; k < 4; ++k) {
      // Goes around the wall: start and end at the back, then end and start at the front.
      const std::size_t end = k == 1 || k == 2 ? 1 : 0;
      corners[k] = addCorner(mesh, Vec3(outline[(i + end) % count], k < 2 ? -depth / 2 : depth / 2), normals[end]);
    }
    addQuad(mesh, corners[0], corners[1], corners[2], corners[3]);
  }
  return mesh;
}

MeshData tubeForm(const std::vector<Vec3>& way, const std::vector<float>& radius, int sides) {
  MeshData mesh = emptyForm();
  // A short list repeats its last radius, an empty one means 0.05 throughout.
  const auto radiusAt = [&](std::size_t i) { return radius.empty() ? 0.05f : radius[std::min(i, radius.size() - 1)]; };
  if (sides < 3) sides = std::min(sidesFor(radiusAt(0)), 10);
  const auto width = static_cast<std::uint32_t>(sides);
  Vec3 aside(0);
  for (std::size_t i = 0; i < way.size(); ++i) {
    // From the point before to the point after, so that a ring stands evenly in a bend; at the
    // ends only one neighbour counts.
    const Vec3 along = engine::normalizedOrZero(way[std::min(i + 1, way.size() - 1)] - way[i > 0 ? i - 1 : 0]);
    // The last ring's direction carried on, so that the tube doesn't twist.
    aside = engine::normalizedOrZero(engine::projectOnPlane(aside, along));
    // At the first ring, or where the way turns exactly into the old direction, a new one is
    // needed. Near the upright, "up" would be almost parallel to the way, hence the other axis.
    if (aside == Vec3(0))
      aside = engine::normalizedOrZero(glm::cross(along, std::abs(along.y) < 0.9f ? engine::kUp : engine::kRight));
    const Vec3 third = glm::cross(along, aside);
    const auto first = static_cast<std::uint32_t>(mesh.positions.size());
    for (int side = 0; side < sides; ++side) {
      const Vec3 place = around(side, sides), outward = aside * place.x + third * place.z;
      addCorner(mesh, way[i] + outward * radiusAt(i), outward);
    }
    for (std::uint32_t side = 0; side < width && i > 0; ++side) {
      const std::uint32_t next = (side + 1) % width, below = first - width;
      addQuad(mesh, below + side, first + side, first + next, below + next);
    }
    if (i > 0 && i + 1 < way.size()) continue;
    const Vec3 outward = i == 0 ? -along : along;
    const std::uint32_t middle = addCorner(mesh, way[i], outward);
    // The cap has corners of its own, as its normals point along the tube and its rim should look
    // sharp. addCorner takes its position by value, so the growing list can't pull it away.
    for (int side = 0; side < sides; ++side)
      addCorner(mesh, mesh.positions[first + static_cast<std::uint32_t>(side)], outward);
    for (std::uint32_t side = 0; side < width; ++side) {
      addTriangle(mesh, middle, middle + 1 + side, middle + 1 + (side + 1) % width);
    }
    // The next ring joins this one, not the end's cap.
    if (i == 0) {
      // With six sides the ring is 0 to 5, the cap 6 to 12 and this copy 13 to 18. The next ring
      // starts at 19 and finds it at 19 - 6 = 13.
      for (std::uint32_t side = 0; side < width; ++side)
        addCorner(mesh, mesh.positions[first + side], mesh.normals[first + side]);
    }
  }
  return mesh;
}

}  // namespace content
