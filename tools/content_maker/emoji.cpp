/*
 * Draws the emoji of the shared colour font into one atlas. makeEmoji finds the font's face and
 * selects a bitmap size, which has to happen before drawEmoji loads a glyph. drawAll then walks
 * the code points, and the pictures it gets go to the atlas together.
 */
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <unicode/uchar.h>

#include <algorithm>

#include "engine/core/text.h"
#include "engine/graphics/font_set.h"
#include "engine/graphics/image.h"
#include "tools/content_maker/atlas.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawn_pixels.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr char32_t kFirst = 0x1f000, kLast = 0x1faff;  // emoji beyond the basic plane
constexpr int kPixels = 48;

// An empty picture where the font has none.
engine::Image drawEmoji(FT_Face face, char32_t character) {
  // Index 0 stands for a character that the font lacks; without this test its substitute glyph
  // would be loaded.
  if (FT_Get_Char_Index(face, character) == 0 || FT_Load_Char(face, character, FT_LOAD_COLOR) != 0) return {};
  const FT_Bitmap& bitmap = face->glyph->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
  const engine::Image drawn =
      imageFromDrawn(bitmap.buffer, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), bitmap.pitch);
  // Centred on a square, so that resizing keeps the proportions: a glyph of 136 x 128 is pasted 4
  // rows down.
  const int side = std::max(drawn.width, drawn.height);
  engine::Image image(side, side);
  image.paste(drawn, (side - drawn.width) / 2, (side - drawn.height) / 2);
  return image.resized(kPixels, kPixels);
}

void drawAll(Workshop& workshop, FT_Face face) {
  AtlasPictures pictures;
  for (char32_t character = kFirst; character <= kLast; ++character) {
    // The range also holds symbols that are no emoji, and codes without a character.
    if (!u_hasBinaryProperty(static_cast<UChar32>(character), UCHAR_EMOJI)) continue;
    engine::Image image = drawEmoji(face, character);
    if (!image.empty()) pictures[engine::toLowerAscii(engine::hexUpper(character))] = std::move(image);
  }
  writeAtlas(workshop, "emoji", std::move(pictures));
}

}  // namespace

// One picture for each emoji that people type, named after its code: "1f600".
void makeEmoji(Workshop& workshop) {
  engine::FontSet& fonts = engine::FontSet::shared();
  const std::uint16_t font = fonts.fontFor(0x1f600, false, true);
  const FT_Face face = font == engine::FontSet::kNone ? nullptr : fonts.font(font).face;
  // Size 0 is the first of the bitmap sizes in the font; a font without such sizes fails here.
  if (face == nullptr || !fonts.font(font).hasColors || FT_Select_Size(face, 0) != 0) {
    return workshop.fault("pictures/emoji", "the font with coloured emoji is missing");
  }
  // The font isn't among the sources, so its checksum shows when it has changed.
  const auto* header = static_cast<const TT_Header*>(FT_Get_Sfnt_Table(face, FT_SFNT_HEAD));
  const std::string version = std::to_string(header != nullptr ? header->CheckSum_Adjust : 0);
  workshop.renew("pictures/emoji " + version, [&] { drawAll(workshop, face); });
}

}  // namespace content
