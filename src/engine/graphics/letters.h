#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/core/math.h"
#include "engine/graphics/sprite.h"

namespace engine {

class GpuTexture;

// A drawn letter: where it lies on its page and beside its origin.
struct DrawnLetter {
  int page = 0;
  Rect uv;         // on the page
  Vec2 offset{0};  // of its lower left corner from the origin, in pixels
  Vec2 size{0};    // in pixels
  Sprite picture;  // in place of the page where the letter has its own colours
};

// Draws a glyph at most once for a size and an outline width (both in pixels); none where it is empty.
const DrawnLetter* drawnLetter(std::uint16_t font, std::uint32_t glyph, int pixelSize, float outline);
// The size at which letters of a wanted size are drawn, so that few sizes serve all.
int drawnSize(float pixels);

// Every page has a white spot at its lower left corner, for shapes without a texture.
GpuTexture* letterPage(int page);
Vec2 whiteSpot();

}  // namespace engine
