#pragma once

#include <vector>

#include "engine/render/renderer.h"
#include "engine/render/ribbon.h"

namespace engine {

// A line through points in the space of its object.
class LineRenderer : public Renderer {
 public:
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Line; }

  void setPointCount(int count) { points_.resize(static_cast<std::size_t>(count < 0 ? 0 : count)); }
  void setPoint(int index, Vec3 point);  // outside the count: ignored

  void setStartWidth(float width) { style_.startWidth = width; }
  void setEndWidth(float width) { style_.endWidth = width; }

  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  std::vector<Vec3> points_;
  RibbonStyle style_;
  std::vector<Vec3> worldPoints_;
  Ribbon ribbon_;
};

}  // namespace engine
