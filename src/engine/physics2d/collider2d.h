#pragma once

#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/physics2d/convex_outline.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {

class Description;
class Physics2D;

// A flat shape that rays, lines and circles meet, as it stands in the world's x and y.
class Collider2D : public Component, private PoseWatcher {
 public:
  bool trigger = false;  // something to pass through

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;

 protected:
  void changeShape() { poseChanged(); }

 private:
  friend class Physics2D;
  void poseChanged() final;
  void placeOutline();
  // Answers how many there are; none where there is nothing to hit.
  virtual std::size_t writeCorners(std::span<Vec2, ConvexOutline::kMostCorners> corners) const = 0;

  Physics2D* physics_ = nullptr;  // while active
  bool outdated_ = false;
  ConvexOutline outline_;
};

class BoxCollider2D : public Collider2D {
 public:
  void setCenter(Vec2 center);
  void setSize(Vec2 size);
  static void describe(Description& d);

 private:
  std::size_t writeCorners(std::span<Vec2, ConvexOutline::kMostCorners> corners) const override;
  Vec2 center_{0};
  Vec2 size_{1};
};

// Convex, with 3 to 12 corners.
class PolygonCollider2D : public Collider2D {
 public:
  void setPoints(std::vector<Vec2> points);
  static void describe(Description& d);

 private:
  std::size_t writeCorners(std::span<Vec2, ConvexOutline::kMostCorners> corners) const override;
  std::vector<Vec2> points_;
};

}  // namespace engine
