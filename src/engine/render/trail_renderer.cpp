/*
 * Remembers where its object has been and draws a ribbon through those places. The late callback
 * drops expired marks and then adds one if the object has gone far enough from the newest. Drawing
 * starts at the object itself, so the ribbon reaches it between marks too. Marks are in world
 * space, hence the identity matrix.
 */
#include "engine/render/trail_renderer.h"

#include <algorithm>

#include "engine/graphics/camera_view.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

void TrailRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("time", &TrailRenderer::time_).field("minDistance", &TrailRenderer::minDistance_);
  d.field("emitting", &TrailRenderer::emitting_).field("style", &TrailRenderer::style_);
}

// Old marks must go, or the trail would stretch from them to wherever the object is enabled again.
void TrailRenderer::onDisable() {
  Renderer::onDisable();
  clear();
}

void TrailRenderer::onLate() {
  const float now = world().clock().time();
  // Marks are ordered by age, so the first young one ends the expired run. With time_ 1 at 5.0, a
  // mark from 3.9 goes and one from 4.2 stays.
  const auto alive = std::find_if(marks_.begin(), marks_.end(), [&](const Mark& m) { return now - m.time <= time_; });
  marks_.erase(marks_.begin(), alive);
  if (!emitting_) return;
  const Vec3 position = object().position();
  if (marks_.empty() || glm::distance(marks_.back().position, position) >= minDistance_)
    marks_.push_back({position, now});
}

void TrailRenderer::draw(DrawContext& context) {
  if (marks_.empty()) return;
  points_.clear();
  if (emitting_) points_.push_back(object().position());
  for (auto mark = marks_.rbegin(); mark != marks_.rend(); ++mark) points_.push_back(mark->position);
  ribbon_.build(points_, style_, context.view.position());
  context.list.add(ribbon_.vertices(), ribbon_.indices(), ribbonMaterial(*this), Mat4(1),
                   {sortingLayer(), sortingOrder()});
}

Bounds TrailRenderer::bounds() const {
  Bounds box;
  for (const Mark& mark : marks_) box.add(mark.position);
  if (box.empty()) return box;
  if (emitting_) box.add(object().position());
  return grown(box, style_.reach());
}

}  // namespace engine
