/*
 * Lays a text out, records it on a canvas and adds that canvas to the list at every draw. The
 * setters only mark the canvas as changed, so several changes between two draws cost one rebuild.
 * The layout is kept apart from it, since bounds needs the layout without a draw and a new colour
 * leaves it valid.
 */
#include "engine/render/text_mesh.h"

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void TextMesh::describe(Description& d) {
  d.field("text", &TextMesh::text_).field("color", &TextMesh::color_).field("size", &TextMesh::size_);
  d.field("outline", &TextMesh::outline_).field("outlineColor", &TextMesh::outlineColor_);
  d.field("overlay", &TextMesh::overlay_);
}

void TextMesh::setText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  layout_.reset();
  changed_ = true;
}

void TextMesh::setColor(const Color& color) {
  changed_ |= color != color_;
  color_ = color;
}

void TextMesh::setOverlay(bool on) {
  changed_ |= on != overlay_;
  overlay_ = on;
}

const TextLayout& TextMesh::layout() const {
  if (!layout_) layout_.emplace(text_, TextOptions{.size = size_, .bold = true});
  return *layout_;
}

void TextMesh::rebuild() {
  static const Material kInWorld("InterfaceInWorld");
  constexpr float kLetterPixels = 48;  // sharp enough from near by
  changed_ = false;
  // Taken before the text is put on the canvas: should that move the generation on, the next draw
  // sees a difference and rebuilds.
  glyphs_ = glyphGeneration();
  canvas_.clear();
  // At size 0.5 this gives 96 pixels per unit, so 48 pixels cover one letter's height.
  canvas_.setPixelsPerUnit(kLetterPixels / size_);
  if (!overlay_) canvas_.setMaterial(&kInWorld);
  const Vec2 printed = layout().size();
  canvas_.text(layout(), {-printed.x / 2, printed.y / 2},
               {.color = color_, .outline = outline_ * size_, .outlineColor = outlineColor_});
}

void TextMesh::draw(DrawContext& context) {
  if (changed_ || glyphs_ != glyphGeneration()) rebuild();
  context.list.add(canvas_, object().matrix());
}

Bounds TextMesh::bounds() const {
  // A letter more on all sides: marks and outlines reach beyond the lines.
  const Vec3 half(layout().size() / 2.0f + size_, 0);
  Bounds box;
  box.add(-half);
  box.add(half);
  return moved(box, object().matrix());
}

}  // namespace engine
