#pragma once

#include "engine/graphics/sprite.h"
#include "engine/render/renderer.h"

namespace engine {

// Draws a picture upright in the world. Needs no material of its own.
class SpriteRenderer : public Renderer {
 public:
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Sprite; }

  const Color& color() const { return color_; }
  void setColor(const Color& color) { color_ = color; }

  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  Rect area() const;  // around the object's origin

  Sprite sprite_;
  Color color_;
  bool flipX_ = false;
  bool flipY_ = false;
};

}  // namespace engine
