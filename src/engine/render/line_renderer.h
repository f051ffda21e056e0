#pragma once

#include <vector>

#include "engine/render/renderer.h"
#include "engine/render/ribbon.h"

namespace engine {

// A line through points, in the space of its object or of the world.
class LineRenderer : public Renderer {
 public:
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Line; }

  const std::vector<Vec3>& points() const { return points_; }
  void setPoints(std::vector<Vec3> points) { points_ = std::move(points); }
  void setPointCount(int count) { points_.resize(static_cast<std::size_t>(count < 0 ? 0 : count)); }
  void setPoint(int index, Vec3 point);  // outside the count: ignored
  bool inWorld() const { return inWorld_; }
  void setInWorld(bool on) { inWorld_ = on; }

  float startWidth() const { return style_.startWidth; }
  float endWidth() const { return style_.endWidth; }
  void setStartWidth(float width) { style_.startWidth = width; }
  void setEndWidth(float width) { style_.endWidth = width; }
  void setColors(const Color& start, const Color& end);

  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  std::vector<Vec3> points_;
  bool inWorld_ = false;
  RibbonStyle style_;
  std::vector<Vec3> worldPoints_;
  Ribbon ribbon_;
};

}  // namespace engine
