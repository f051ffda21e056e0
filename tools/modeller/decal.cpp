/*
 * Makes a thin mesh that lies on a shape, such as a mark on a face. A flat sheet is laid out
 * first, as a rounded patch or as a line through points, and each of its points is then moved
 * along z until it meets the ground. The lifted mesh gets uvs and a rim that reaches below the
 * surface, and is mirrored last if it is meant for the other side. The steps build on each other:
 * the rim needs finished normals and uvs, and mirroring has to include the rim.
 */
#include "tools/modeller/decal.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <utility>

#include "engine/scene/description.h"

namespace content {

using engine::Vec2;
using engine::Vec3;

void Decal::describe(engine::Description& d) {
  d.field("at", &Decal::at).field("size", &Decal::size).field("square", &Decal::square);
  d.field("through", &Decal::through).field("width", &Decal::width).field("lift", &Decal::lift);
  d.field("mirror", &Decal::mirror).field("bone", &Decal::bone).field("soft", &Decal::soft);
  d.field("channel", &Decal::channel).field("color", &Decal::color);
}

namespace {

// A flat mesh at z = 0, seen from the front.
struct Sheet {
  std::vector<Vec2> points;
  std::vector<std::uint32_t> indices;

  // Puts the corners in counter-clockwise order as seen from the front, whichever way they are
  // given. addRim() relies on this, because it finds the border by the direction of the edges.
  void addTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const Vec2 ab = points[b] - points[a], ac = points[c] - points[a];
    const bool forward = ab.x * ac.y - ab.y * ac.x > 0;
    for (const std::uint32_t i : {a, forward ? b : c, forward ? c : b}) indices.push_back(i);
  }
};

// One middle point and three rings of 24 make 73 points. Ring r starts at index 1 + (r - 1) * 24.
Sheet roundSheet(const Decal& decal) {
  constexpr int kRings = 3, kParts = 24;
  Sheet sheet;
  sheet.points.emplace_back(decal.at.x, decal.at.y);
  for (int ring = 1; ring <= kRings; ++ring) {
    for (int i = 0; i < kParts; ++i) {
      const float angle = 2 * engine::kPi * static_cast<float>(i) / kParts;
      const Vec2 way(std::cos(angle), std::sin(angle));
      // With square 2 the exponent is 1 and the outline an ellipse. With 4 it is 0.5, so at 45
      // degrees 0.707 becomes 0.841, further towards the corner. The sign is put back afterwards
      // because a negative number has no real power of this kind.
      const auto stretched = [&decal](float v) { return std::copysign(std::pow(std::abs(v), 2 / decal.square), v); };
      const float share = static_cast<float>(ring) / kRings;
      sheet.points.push_back(sheet.points[0] +
                             Vec2(stretched(way.x) * decal.size.x, stretched(way.y) * decal.size.y) * share);
    }
  }
  for (std::uint32_t i = 0; i < kParts; ++i) {
    // The last part joins the first again, which closes the ring.
    const std::uint32_t next = (i + 1) % kParts;
    sheet.addTriangle(0, 1 + i, 1 + next);
    for (std::uint32_t ring = 1; ring < kRings; ++ring) {
      const std::uint32_t inner = 1 + (ring - 1) * kParts, outer = inner + kParts;
      sheet.addTriangle(inner + i, outer + i, outer + next);
      sheet.addTriangle(inner + i, outer + next, inner + next);
    }
  }
  return sheet;
}

// The way through the points as a soft curve.
Vec2 pointOn(const std::vector<Vec3>& way, float place) {
  const int last = static_cast<int>(way.size()) - 1;
  // The last point belongs to the segment before it, at its very end, so the way needs at least
  // two points. decalMesh() sees to that.
  const int segment = std::clamp(static_cast<int>(place), 0, last - 1);
  const auto at = [&](int i) { return way[static_cast<std::size_t>(std::clamp(i, 0, last))]; };
  const Vec3 from = at(segment), to = at(segment + 1);
  // The slope at each point is half the way between its two neighbours; at the ends the missing
  // neighbour is the end point itself. Depth is dropped, since the ground decides it later.
  const Vec3 point = engine::hermite(from, (to - at(segment - 1)) * 0.5f, to, (at(segment + 2) - from) * 0.5f,
                                     place - static_cast<float>(segment));
  return {point.x, point.y};
}

Sheet lineSheet(const Decal& decal) {
  constexpr int kPartsPerPoint = 5;
  Sheet sheet;
  // Three points give 10 parts, thus 11 pairs of points across the line.
  const int parts = (static_cast<int>(decal.through.size()) - 1) * kPartsPerPoint;
  const float last = static_cast<float>(decal.through.size() - 1);
  for (int i = 0; i <= parts; ++i) {
    const float place = static_cast<float>(i) / kPartsPerPoint;
    const Vec2 point = pointOn(decal.through, place);
    // The direction is measured over a short stretch on both sides, cut off at the ends. Its
    // length doesn't matter, as it is divided out below.
    const Vec2 along =
        pointOn(decal.through, std::min(place + 0.05f, last)) - pointOn(decal.through, std::max(place - 0.05f, 0.0f));
    const auto widthAt = [&](int k) {
      const int end = static_cast<int>(decal.width.size()) - 1;
      // Without any widths the line gets 0.005, and with fewer widths than points the last one
      // goes on.
      return end < 0 ? 0.005f : decal.width[static_cast<std::size_t>(std::clamp(k, 0, end))];
    };
    // Rounded ends.
    const float fromEnd = std::min(place, last - place) * kPartsPerPoint;
    // Only the outermost pairs are narrowed, to 0.55 of their width; one step further in it is
    // already full.
    const float rounded = fromEnd >= 1 ? 1 : 0.55f + 0.45f * fromEnd;
    const int before = static_cast<int>(place);
    const float width =
        engine::lerp(widthAt(before), widthAt(before + 1), place - static_cast<float>(before)) * rounded;
    // The width counts to each side, so the line is twice as broad. The lower limit avoids a
    // division by zero where points coincide.
    const Vec2 aside = Vec2(-along.y, along.x) / std::max(glm::length(along), 1e-6f) * width;
    sheet.points.push_back(point + aside);
    sheet.points.push_back(point - aside);
    if (i == 0) continue;
    const auto n = static_cast<std::uint32_t>(sheet.points.size());
    // The last four points are the previous pair and the new one, and two triangles fill the space
    // between them.
    sheet.addTriangle(n - 4, n - 3, n - 2);
    sheet.addTriangle(n - 3, n - 1, n - 2);
  }
  return sheet;
}

// Comes from the front until it meets the surface.
float frontOf(const Shape& ground, Vec2 point) {
  // The ground has to lie behind z = 1. Each step goes only 0.8 of the distance, to lower the risk
  // of passing through: for a flat front at 0.2, z goes 1, 0.36, 0.232 and so on. Where nothing is
  // met, the loop ends after 200 steps and gives the depth reached by then.
  float z = 1;
  for (int i = 0; i < 200; ++i) {
    const float distance = ground.distance(Vec3(point, z));
    if (distance < 1e-5f) break;
    z -= distance * 0.8f;
  }
  return z;
}

// Goes down into the surface around the border, so that nobody looks below it from the side.
void addRim(engine::MeshData& mesh, std::vector<std::uint32_t>& indices, float depth) {
  std::set<std::pair<std::uint32_t, std::uint32_t>> edges;
  for (std::size_t i = 0; i < indices.size(); i += 3) {
    for (std::size_t k = 0; k < 3; ++k) edges.emplace(indices[i + k], indices[i + (k + 1) % 3]);
  }
  std::map<std::uint32_t, std::uint32_t> below;
  const auto sunk = [&](std::uint32_t corner) {
    // Corners that two border edges share are sunk only once, so the rim has no gaps between its
    // pieces.
    const auto [entry, isNew] = below.try_emplace(corner, static_cast<std::uint32_t>(mesh.positions.size()));
    if (isNew) {
      mesh.positions.push_back(mesh.positions[corner] - mesh.normals[corner] * depth);
      mesh.normals.push_back(Vec3(mesh.normals[corner]));
      mesh.uvs[0].push_back(Vec2(mesh.uvs[0][corner]));
    }
    return entry->second;
  };
  for (const auto& [from, to] : edges) {
    // Inside the sheet each edge is used by two triangles in opposite directions; one without its
    // opposite lies on the border.
    if (edges.contains({to, from})) continue;
    const std::uint32_t fromBelow = sunk(from), toBelow = sunk(to);
    // The wall runs along the edge the other way round, as a neighbouring triangle would, so that
    // it faces outwards.
    indices.insert(indices.end(), {to, from, fromBelow, to, fromBelow, toBelow});
  }
}

}  // namespace

engine::MeshData decalMesh(const Decal& decal, const Shape& ground, bool otherSide) {
  Sheet sheet = decal.through.size() > 1 ? lineSheet(decal) : roundSheet(decal);
  engine::MeshData mesh;
  for (const Vec2 point : sheet.points) {
    const Vec3 onGround(point, frontOf(ground, point));
    const Vec3 normal = ground.normal(onGround);
    mesh.positions.push_back(onGround + normal * decal.lift);
    mesh.normals.push_back(normal);
  }
  // Taken before the rim is added, so that the sheet alone fills the picture from 0 to 1. The
  // rim's points copy the uvs of the corners above them.
  const engine::Bounds bounds = mesh.bounds();
  for (const Vec2 point : sheet.points) {
    const Vec2 uv = (point - Vec2(bounds.min)) / glm::max(Vec2(bounds.size()), Vec2(1e-6f));
    // A picture isn't turned round on the other side, so that both eyes shine on the same one.
    mesh.uvs[0].emplace_back(otherSide ? 1 - uv.x : uv.x, uv.y);
  }
  // Sliders push a decal out a little, lest another part of the face covers it.
  constexpr float kMostPushed = 0.01f;
  // Reaches past the lift into the ground: with a lift of 0.002 the rim goes 0.012 down and ends
  // 0.01 below the surface.
  addRim(mesh, sheet.indices, decal.lift + kMostPushed);
  if (otherSide) {
    for (Vec3& position : mesh.positions) position.x = -position.x;
    for (Vec3& normal : mesh.normals) normal.x = -normal.x;
    // Mirroring turns the triangles inside out, and swapping two corners turns them back.
    for (std::size_t i = 0; i + 2 < sheet.indices.size(); i += 3) std::swap(sheet.indices[i + 1], sheet.indices[i + 2]);
  }
  mesh.subMeshes.push_back(std::move(sheet.indices));
  return mesh;
}

}  // namespace content
