#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/core/math.h"

namespace engine {

// Where a circle meets an outline: the outline's own point, and the way out of it.
struct OutlineHit {
  Vec2 point{0};
  Vec2 normal{0};
  float distance = 0;
};

// A convex outline with a few corners, which run counter-clockwise.
class ConvexOutline {
 public:
  static constexpr std::size_t kMostCorners = 12;

  // Takes the corners in either order. False, and empty, where they enclose nothing or aren't convex.
  bool set(std::span<const Vec2> corners);
  void clear() { count_ = 0; }
  bool empty() const { return count_ == 0; }
  Vec2 min() const { return min_; }
  Vec2 max() const { return max_; }

  // How a circle overlaps it; the distance is how far it would have to go out, zero or less.
  std::optional<OutlineHit> overlap(Vec2 center, float radius) const;
  // Where a circle outside of it runs into it.
  std::optional<OutlineHit> sweep(Vec2 center, float radius, Vec2 direction, float length) const;

 private:
  struct Edge {
    Vec2 from, along, normal;
    float length;
  };
  std::array<Edge, kMostCorners> edges_;
  std::size_t count_ = 0;
  Vec2 min_{0}, max_{0};
};

}  // namespace engine
