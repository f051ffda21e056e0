/*
 * Tests circles, and points as circles of radius 0, against a convex polygon. set() turns the
 * corners into counter-clockwise edges with outward normals; overlap() and sweep() measure the
 * circle's center against them. The count is set last, so a refused shape stays empty and meets
 * nothing.
 */
#include "engine/physics2d/convex_outline.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace engine {
namespace {

// Rounding must not open a gap between two edges.
constexpr float kOverEdge = 1e-6f;

float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

}  // namespace

bool ConvexOutline::set(std::span<const Vec2> corners) {
  clear();
  if (corners.size() < 3 || corners.size() > kMostCorners) return false;
  float area = 0;
  for (std::size_t i = 0; i < corners.size(); ++i) area += cross(corners[i], corners[(i + 1) % corners.size()]);
  // Written so that NaN fails too.
  if (!(std::abs(area) > 0)) return false;
  min_ = max_ = corners[0];
  float turned = 0;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    // Clockwise corners are read backwards: of four, places 3, 2, 1, 0, each edge running to the
    // place before.
    const std::size_t place = area > 0 ? i : corners.size() - 1 - i;
    const Vec2 from = corners[place];
    const Vec2 side = corners[(place + (area > 0 ? 1 : corners.size() - 1)) % corners.size()] - from;
    const float length = glm::length(side);
    if (!(length > 0) || !std::isfinite(length)) return false;
    const Vec2 along = side / length;
    // An edge along (1, 0) has its inside above and its normal (0, -1) below.
    edges_[i] = {from, along, {along.y, -along.x}, length};
    min_ = glm::min(min_, from);
    max_ = glm::max(max_, from);
  }
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 before = edges_[i].along, after = edges_[(i + 1) % corners.size()].along;
    const float turn = std::atan2(cross(before, after), glm::dot(before, after));
    // Corners in a straight line pass; a right turn beyond rounding is a dent.
    if (turn < -1e-3f) return false;
    turned += turn;
  }
  if (turned > 2 * kPi + 0.1f) return false;  // winds around more than once, as a star does
  count_ = corners.size();
  return true;
}

std::optional<OutlineHit> ConvexOutline::overlap(Vec2 center, float radius) const {
  const Edge* nearest = nullptr;
  float height = 0;
  for (std::size_t i = 0; i < count_; ++i) {
    const float above = glm::dot(center - edges_[i].from, edges_[i].normal);
    if (above > radius) return std::nullopt;
    // The highest edge is the nearest: in a square from -1 to 1, center (0.7, 0) lies -0.3 from
    // the right side, and radius 0.5 gives distance -0.8.
    if (nearest && above <= height) continue;
    nearest = &edges_[i];
    height = above;
  }
  if (!nearest) return std::nullopt;
  const float way = glm::dot(center - nearest->from, nearest->along);
  const float onEdge = std::clamp(way, 0.0f, nearest->length);
  if (height <= 0 || way == onEdge) {
    return OutlineHit{center - nearest->normal * height, nearest->normal, height - radius};
  }
  const Vec2 corner = nearest->from + nearest->along * onEdge, out = center - corner;
  const float distance = glm::length(out);
  if (distance > radius) return std::nullopt;
  // height is above 0 here, so distance is too.
  return OutlineHit{corner, out / distance, distance - radius};
}

std::optional<OutlineHit> ConvexOutline::sweep(Vec2 center, float radius, Vec2 direction, float length) const {
  std::optional<OutlineHit> first;
  float reach = length;
  for (std::size_t i = 0; i < count_; ++i) {
    const Edge& edge = edges_[i];
    const Vec2 from = center - edge.from;
    const float closing = -glm::dot(direction, edge.normal);
    const float height = glm::dot(from, edge.normal);
    // Only a circle outside the edge and moving towards it can hit it; height 3, radius 1 and
    // closing 0.5 give distance 4.
    if (closing > 0 && height >= radius) {
      const float distance = (height - radius) / closing;
      const float way = glm::dot(from + direction * distance, edge.along);
      if (distance <= reach && way >= -kOverEdge && way <= edge.length + kOverEdge) {
        reach = distance;
        first = {edge.from + edge.along * way, edge.normal, distance};
      }
    }
    // The corner, as a circle of the same size around it.
    const float nearing = -glm::dot(from, direction);
    const float aside = cross(from, direction);
    // With nearing 5, aside 0.6 and radius 1, half is 0.64 and the distance 5 - 0.8 = 4.2; below 0
    // the circle passes by.
    const float half = radius * radius - aside * aside;
    if (nearing <= 0 || half < 0) continue;
    const float distance = std::max(nearing - std::sqrt(half), 0.0f);
    if (distance >= reach) continue;
    const Vec2 out = from + direction * distance;
    reach = distance;
    // With radius 0 out may have no length to normalize.
    first = {edge.from, radius > 0 ? glm::normalize(out) : edge.normal, distance};
  }
  return first;
}

}  // namespace engine
