#pragma once

#include <vector>

#include "engine/render/renderer.h"
#include "engine/render/ribbon.h"

namespace engine {

// A band that its object leaves behind and that fades after a time.
class TrailRenderer : public Renderer {
 public:
  static constexpr int kLateOrder = 900;  // when everything has moved
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Trail; }

  void clear() { marks_.clear(); }
  void setEmitting(bool on) { emitting_ = on; }
  float startWidth() const { return style_.startWidth; }  // at the object
  float endWidth() const { return style_.endWidth; }
  void setStartWidth(float width) { style_.startWidth = width; }
  void setEndWidth(float width) { style_.endWidth = width; }

  void onDisable() override;
  void onLate() override;
  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  struct Mark {
    Vec3 position;
    float time;
  };

  float time_ = 1;
  float minDistance_ = 0.1f;
  bool emitting_ = true;
  RibbonStyle style_{0.3f, 0, {1, 1, 1, 1}, {1, 1, 1, 0}};
  std::vector<Mark> marks_;  // oldest first
  std::vector<Vec3> points_;
  Ribbon ribbon_;
};

}  // namespace engine
