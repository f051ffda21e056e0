#pragma once

#include <optional>
#include <string>

#include "engine/graphics/canvas.h"
#include "engine/graphics/text_layout.h"
#include "engine/render/visual.h"

namespace engine {

class Description;

// A line of text that stands in the world, centred on its object.
class TextMesh : public Visual {
 public:
  static void describe(Description& d);

  const std::string& text() const { return text_; }
  void setText(std::string text);
  void setColor(const Color& color);
  void setOverlay(bool on);  // drawn over everything

  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  const TextLayout& layout() const;
  void rebuild();

  std::string text_;
  Color color_;
  float size_ = 0.5f;  // height of the letters in units
  float outline_ = 0;  // share of the size
  Color outlineColor_{0.15f, 0.25f, 0.35f, 1};
  bool overlay_ = false;
  bool changed_ = true;
  int glyphs_ = 0;
  mutable std::optional<TextLayout> layout_;  // made when first asked for: most texts change out of sight
  Canvas canvas_;
};

}  // namespace engine
