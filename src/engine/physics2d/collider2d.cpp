/*
 * Gives 2D colliders a convex outline in world space, worked out only when a query needs it. A
 * change of pose or shape just marks the collider and its Physics2D as outdated; the next query
 * there has placeOutline() fetch the subclass's local corners and transform them.
 */
#include "engine/physics2d/collider2d.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/core/log.h"
#include "engine/physics2d/physics2d.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void Collider2D::describe(Description& d) { d.field("trigger", &Collider2D::trigger); }

void Collider2D::onEnable() {
  physics_ = &Physics2D::of(world());
  physics_->add(*this);
  object().watchPose(*this);
  // Needs physics_, so that the next query builds the outline and its bounds.
  poseChanged();
}

void Collider2D::onDisable() {
  if (!physics_) return;
  object().unwatchPose(*this);
  std::exchange(physics_, nullptr)->remove(*this);
}

void Collider2D::poseChanged() {
  outdated_ = true;
  // refresh() looks for outdated colliders only while this is set.
  if (physics_) physics_->outdated_ = true;
}

void Collider2D::placeOutline() {
  outdated_ = false;
  const Mat4& matrix = object().matrix();  // always read: a matrix reports its next change only after that
  std::array<Vec2, ConvexOutline::kMostCorners> corners;
  const std::span<Vec2> local(corners.data(), writeCorners(corners));
  ConvexOutline unscaled;
  // Tested before scaling, so that a wrong shape is reported but one scaled to nothing isn't.
  if (!local.empty() && !unscaled.set(local)) {
    logWarning(object().path() + ": a 2D collider's corners make no convex shape; nothing hits it");
    return outline_.clear();
  }
  for (Vec2& corner : local) corner = Vec2(transformPoint(matrix, Vec3(corner, 0)));
  outline_.set(local);  // flat while it is scaled to nothing
}

void BoxCollider2D::describe(Description& d) {
  Collider2D::describe(d);
  d.field("center", &BoxCollider2D::center_).field("size", &BoxCollider2D::size_);
}

void BoxCollider2D::setCenter(Vec2 center) {
  center_ = center;
  changeShape();
}

void BoxCollider2D::setSize(Vec2 size) {
  size_ = size;
  changeShape();
}

std::size_t BoxCollider2D::writeCorners(std::span<Vec2, ConvexOutline::kMostCorners> corners) const {
  const Vec2 half = size_ * 0.5f;
  // Center (1, 0) and size (2, 4) give (0, -2), (2, -2), (2, 2) and (0, 2).
  corners[0] = center_ - half;
  corners[1] = center_ + Vec2(half.x, -half.y);
  corners[2] = center_ + half;
  corners[3] = center_ + Vec2(-half.x, half.y);
  return 4;
}

void PolygonCollider2D::describe(Description& d) {
  Collider2D::describe(d);
  d.field("points", &PolygonCollider2D::points_);
}

void PolygonCollider2D::setPoints(std::vector<Vec2> points) {
  points_ = std::move(points);
  changeShape();
}

std::size_t PolygonCollider2D::writeCorners(std::span<Vec2, ConvexOutline::kMostCorners> corners) const {
  // Refused here, as the array has no room; with 0 corners placeOutline() adds no second warning.
  if (points_.size() > corners.size()) {
    logWarning(object().path() + ": a 2D collider has more than 12 corners; nothing hits it");
    return 0;
  }
  std::copy(points_.begin(), points_.end(), corners.begin());
  return points_.size();
}

}  // namespace engine
