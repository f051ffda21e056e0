/*
 * Geometry of outlines and lines given as lists of points. An outline's last corner joins its
 * first without being repeated, while a line stays open at its ends. The sign of the area tells
 * the direction, which the triangulation uses to accept outlines running either way; the distance
 * to an area doesn't depend on it.
 */
#include "tools/place_maker/flat.h"

#include <algorithm>
#include <numeric>

namespace content {

using engine::Vec2;
using engine::Vec3;

namespace {

float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

float distanceToStretch(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const float share = engine::clamp01(glm::dot(point - from, along) / std::max(glm::dot(along, along), 1e-9f));
  return glm::length(point - from - along * share);
}

// For corners that run against the clock; the border counts as inside.
bool inTriangle(Vec2 point, Vec2 a, Vec2 b, Vec2 c) {
  return cross(b - a, point - a) >= 0 && cross(c - b, point - b) >= 0 && cross(a - c, point - c) >= 0;
}

}  // namespace

float areaOf(const std::vector<Vec2>& corners) {
  float sum = 0;
  // Twice the area, from the triangles between the origin and each edge: a unit square gives 2,
  // halved below to 1, or -1 when it runs the other way.
  for (std::size_t i = 0; i < corners.size(); ++i) sum += cross(corners[i], corners[(i + 1) % corners.size()]);
  return sum / 2;
}

// Cuts off one corner after the other that has nothing else inside.
std::vector<std::uint32_t> trianglesIn(const std::vector<Vec2>& corners) {
  std::vector<std::uint32_t> left(corners.size()), triangles;
  std::iota(left.begin(), left.end(), 0u);
  // The ear test expects corners against the clock. Only the numbers are turned around, so the
  // triangles still refer to the caller's order.
  if (areaOf(corners) < 0) std::reverse(left.begin(), left.end());
  const auto isEar = [&](std::size_t i) {
    const std::size_t count = left.size();
    const std::uint32_t before = left[(i + count - 1) % count], own = left[i], after = left[(i + 1) % count];
    const Vec2 a = corners[before], b = corners[own], c = corners[after];
    // An ear has to bend outwards; straight and inward corners are no use.
    if (cross(b - a, c - b) <= 0) return false;
    return std::none_of(left.begin(), left.end(), [&](std::uint32_t other) {
      return other != before && other != own && other != after && inTriangle(corners[other], a, b, c);
    });
  };
  // Every round removes one corner, even without an ear, so this ends: five corners give three
  // triangles, fewer than three give none.
  while (left.size() >= 3) {
    std::size_t ear = 0;
    while (ear < left.size() && !isEar(ear)) ++ear;
    if (ear == left.size()) ear = 0;  // only straight corners are left
    const std::size_t count = left.size();
    triangles.insert(triangles.end(), {left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
  }
  return triangles;
}

std::vector<Vec2> softLine(const std::vector<Vec2>& points, bool closed) {
  constexpr int kParts = 8;
  const int count = static_cast<int>(points.size());
  if (count < 3) return points;
  const auto at = [&](int i) {
    // Asked for one place before the first point and beyond the last. Of five closed points, -1 is
    // 4 and 6 is 1; an open line repeats its end instead.
    const int place = closed ? (i + count) % count : std::clamp(i, 0, count - 1);
    return Vec3(points[static_cast<std::size_t>(place)], 0);
  };
  std::vector<Vec2> line;
  for (int i = 0; i < (closed ? count : count - 1); ++i) {
    const Vec3 leave = (at(i + 1) - at(i - 1)) * 0.5f, arrive = (at(i + 2) - at(i)) * 0.5f;
    // Leaves out the end of each stretch, which is the start of the next. Four open points thus
    // give 3 * 8 + 1 = 25, four closed ones 32.
    for (int part = 0; part < kParts; ++part) {
      line.emplace_back(engine::hermite(at(i), leave, at(i + 1), arrive, static_cast<float>(part) / kParts));
    }
  }
  if (!closed) line.push_back(points.back());
  return line;
}

float distanceToLine(Vec2 point, const std::vector<Vec2>& line) {
  if (line.size() == 1) return glm::distance(point, line[0]);
  float nearest = 1e9f;
  for (std::size_t i = 0; i + 1 < line.size(); ++i) {
    nearest = std::min(nearest, distanceToStretch(point, line[i], line[i + 1]));
  }
  return nearest;
}

float distanceToArea(Vec2 point, const std::vector<Vec2>& corners) {
  float nearest = 1e9f;
  bool inside = false;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    nearest = std::min(nearest, distanceToStretch(point, from, to));
    // Counts the edges that a ray to the right crosses; an odd number means inside. A corner at
    // the ray's height belongs to one side only, so it isn't counted twice, and level edges are
    // skipped before they could divide by zero.
    if ((from.y > point.y) == (to.y > point.y)) continue;
    if (point.x < from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y)) inside = !inside;
  }
  return inside ? -nearest : nearest;
}

}  // namespace content
