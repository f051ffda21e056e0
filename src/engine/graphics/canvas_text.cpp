/*
 * Draws a laid out text as one quad for each letter, taken from the letter pages at a pixel size
 * that suits the canvas' scale. The same pass over the glyphs runs up to three times, for shadow,
 * outline and the letters themselves. Pictures among the letters go through picture() instead and
 * are drawn in the last pass alone.
 */
#include <cmath>

#include "engine/graphics/canvas.h"
#include "engine/graphics/letters.h"
#include "engine/graphics/text_layout.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

Color multiplied(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// Follows the colour changes of a text; glyphs mostly come in the text's order.
class ColorCursor {
 public:
  explicit ColorCursor(std::span<const TextColor> colors) : colors_(colors) {}

  Color at(int textIndex) {
    // Starts over when a glyph lies before the current change. With changes at 5 and 9, index 6
    // has the first colour and index 3 the default one.
    if (next_ > 0 && colors_[next_ - 1].textIndex > textIndex) next_ = 0;
    while (next_ < colors_.size() && colors_[next_].textIndex <= textIndex) ++next_;
    return next_ == 0 ? Color{} : colors_[next_ - 1].color;
  }

 private:
  std::span<const TextColor> colors_;
  std::size_t next_ = 0;
};

bool turnedOrScaled(const Mat4& m) {
  // A shift doesn't count, so moved text can still keep to whole pixels.
  return std::abs(m[0][0] - 1) > 1e-3f || std::abs(m[1][1] - 1) > 1e-3f || std::abs(m[0][1]) > 1e-3f;
}

}  // namespace

void Canvas::text(const TextLayout& layout, Vec2 topLeft, const TextStyle& style) {
  if (!graphicsReady()) return;
  const float wanted = layout.fontSize() * pixelsPerUnit_;
  const int drawn = drawnSize(wanted);
  // Letters drawn at 40 pixels for a font size of 20 give 0.5.
  const float unitsPerPixel = layout.fontSize() / static_cast<float>(drawn);
  const bool wholePixels = std::abs(wanted - static_cast<float>(drawn)) < 0.02f && !turnedOrScaled(matrix_);

  const auto letters = [&](Vec2 shift, float outline, const Fill& color, bool ownColors) {
    ColorCursor colors(ownColors ? style.colors : std::span<const TextColor>());
    for (const PlacedGlyph& glyph : layout.glyphs()) {
      if (glyph.textIndex < style.firstIndex || glyph.textIndex >= style.endIndex) continue;
      // The outline is passed in pixels: 2 units at 0.5 units a pixel are 4.
      const DrawnLetter* letter = drawnLetter(glyph.font, glyph.glyph, drawn, outline / unitsPerPixel);
      if (letter == nullptr) continue;
      const Vec2 low = topLeft + shift + glyph.origin + letter->offset * unitsPerPixel;
      const Vec2 size = letter->size * unitsPerPixel;
      if (letter->picture) {
        // Pictures among the letters keep their own colours and need no outline.
        PictureStyle picturePart;
        // Takes over the text's opacity but not its colour.
        picturePart.tint = Color{1, 1, 1, color.top.a};
        if (ownColors) picture({low.x, low.y, size.x, size.y}, letter->picture, picturePart);
        continue;
      }
      const Color own = colors.at(glyph.textIndex);
      const Color32 bottom = toColor32(multiplied(color.bottom, own)), top = toColor32(multiplied(color.top, own));
      CanvasVertex corners[4];
      constexpr Vec2 kSides[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
      for (int i = 0; i < 4; ++i) {
        CanvasVertex& v = corners[i];
        v.position = Vec3(low + size * kSides[i], 0);
        v.uv = Vec2(letter->uv.x, letter->uv.y) + Vec2(letter->uv.width, letter->uv.height) * kSides[i];
        v.color = kSides[i].y < 0.5f ? bottom : top;
        v.half = Vec2(kEverywhere);
        v.effect = {0, 0, static_cast<std::uint8_t>(wholePixels ? 255 : 0), 255};
      }
      quad(corners, nullptr, letter->page);
    }
  };

  // Later shapes cover earlier ones, so the shadow comes first and the letters last. The shadow
  // includes the outline's width.
  if (style.shadowColor.a > 0) letters(style.shadow, style.outline, style.shadowColor, false);
  if (style.outline > 0) letters({0, 0}, style.outline, style.outlineColor, false);
  letters({0, 0}, 0, style.color, true);
}

}  // namespace engine
