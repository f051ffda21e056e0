/*
 * Draws a line through points given in the object's space. Each draw moves copies of them to world
 * space and builds a ribbon there from the camera's position, so nothing is kept from one view to
 * the next.
 */
#include "engine/render/line_renderer.h"

#include "engine/graphics/camera_view.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void LineRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("points", &LineRenderer::points_).field("style", &LineRenderer::style_);
}

void LineRenderer::setPoint(int index, Vec3 point) {
  if (index >= 0 && static_cast<std::size_t>(index) < points_.size()) points_[static_cast<std::size_t>(index)] = point;
}

void LineRenderer::draw(DrawContext& context) {
  worldPoints_ = points_;
  for (Vec3& point : worldPoints_) point = transformPoint(object().matrix(), point);
  ribbon_.build(worldPoints_, style_, context.view.position());
  // The points are in world space already; the object's matrix here would move them twice.
  context.list.add(ribbon_.vertices(), ribbon_.indices(), ribbonMaterial(*this), Mat4(1),
                   {sortingLayer(), sortingOrder()});
}

Bounds LineRenderer::bounds() const {
  Bounds box;
  for (const Vec3& point : points_) box.add(point);
  // Growing comes after the move, since the style's widths apply in world space and aren't scaled
  // by the object.
  return box.empty() ? box : grown(moved(box, object().matrix()), style_.reach());
}

}  // namespace engine
