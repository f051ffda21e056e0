/*
 * Draws glyphs with FreeType once for each font, glyph, size and outline, and keeps them on large
 * pages for the device. drawnLetter looks a glyph up and on a first request draws it: plain ones
 * go through drawOutline and store onto a page in memory, coloured ones through drawPicture into a
 * sprite. Pages only note which rows changed; letterPage uploads those rows when a page is asked
 * for, so it has to be called after the letters of a drawing were requested. All of this shares
 * the one Letters instance.
 */
#include "engine/graphics/letters.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_BITMAP_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "engine/graphics/font_set.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/picture_pages.h"
#include "engine/graphics/shelf_packer.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

constexpr int kPageSize = 2048;
constexpr int kGap = 2;
// Letters are drawn twice as wide, which keeps them sharp at places between pixels.
constexpr int kStretch = 2;

// Coverage only: one byte a pixel, row 0 at the bottom.
struct Page {
  std::vector<std::uint8_t> pixels;
  ShelfPacker packer{kPageSize, kPageSize};
  std::unique_ptr<GpuTexture> gpu;
  int changedFrom = 0;  // rows that the device hasn't got yet
  // The end of the range is not part of it. A new page counts as changed from top to bottom, so
  // its first upload covers all of it.
  int changedTo = kPageSize;

  // The spot is reserved before any letter and painted at 0, 0, so this counts on an empty packer
  // giving out that corner first.
  Page() : pixels(static_cast<std::size_t>(kPageSize) * kPageSize) {
    constexpr int kSpot = 4;
    packer.add(kSpot, kSpot);
    for (int y = 0; y < kSpot; ++y) std::fill_n(row(0, y), kSpot, std::uint8_t{255});
  }

  std::uint8_t* row(int x, int y) {
    return &pixels[static_cast<std::size_t>(y) * kPageSize + static_cast<std::size_t>(x)];
  }

  // Keeps one range that spans all changes: rows 10 to 20 and then 40 to 50 give 10 to 50. A clean
  // page takes the new range as it is, since its leftover 0 would otherwise pull the start down to
  // row 0.
  void changed(int from, int to) {
    const bool clean = changedTo <= changedFrom;
    changedFrom = clean ? from : std::min(changedFrom, from);
    changedTo = clean ? to : std::max(changedTo, to);
  }
};

struct Letters {
  std::vector<std::unique_ptr<Page>> pages;
  // Callers get pointers to these entries, which stay valid as the map grows because unordered_map
  // doesn't move its elements.
  std::unordered_map<std::uint64_t, DrawnLetter> drawn;
  std::unordered_map<std::uint64_t, Sprite> pictures;  // by font and glyph; the device scales them
  int generation = 0;
};

Letters& letters() {
  static Letters instance;
  return instance;
}

// Outlines are counted in quarters of a pixel: 1.3 becomes 5 steps, which is 1.25. The limit of
// 255 fits the 8 bits that keyOf has for it.
int outlineSteps(float outline) { return std::clamp(static_cast<int>(std::lround(outline * 4)), 0, 255); }

// From the top: 16 bits of font, 8 of outline, 16 of size and 24 of glyph. A size outside 0 to
// 65535 would run into the other fields and mix up letters.
std::uint64_t keyOf(std::uint16_t font, std::uint32_t glyph, int size, int outline) {
  return static_cast<std::uint64_t>(font) << 48 | static_cast<std::uint64_t>(outline) << 40 |
         static_cast<std::uint64_t>(size) << 24 | (glyph & 0xffffff);
}

// Only the newest page is tried, so gaps on older ones stay unused. store relies on this when it
// takes the last index as the letter's page.
Page& pageFor(int width, int height, ShelfPacker::Place& place) {
  auto& pages = letters().pages;
  if (!pages.empty()) {
    if (const auto found = pages.back()->packer.add(width, height)) {
      place = *found;
      return *pages.back();
    }
  }
  pages.push_back(std::make_unique<Page>());
  place = pages.back()->packer.add(width, height).value_or(ShelfPacker::Place{});
  return *pages.back();
}

// Copies a bitmap, whose rows run from the top, onto a page.
DrawnLetter store(const FT_Bitmap& bitmap, int left, int top) {
  const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
  if (width + kGap > kPageSize || height + kGap > kPageSize) return {};  // too wide for a page, as some ligatures are
  ShelfPacker::Place place;
  Page& page = pageFor(width + kGap, height + kGap, place);
  // Turns the picture over: the bitmap's top row 0 lands on the highest of the letter's rows, as
  // pages count from the bottom.
  for (int y = 0; y < height; ++y) {
    std::copy_n(bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch, width,
                page.row(place.x, place.y + height - 1 - y));
  }
  page.changed(place.y, place.y + height);

  DrawnLetter letter;
  letter.page = static_cast<int>(letters().pages.size()) - 1;
  constexpr float kScale = 1.0f / kPageSize;
  letter.uv = {static_cast<float>(place.x) * kScale, static_cast<float>(place.y) * kScale,
               static_cast<float>(width) * kScale, static_cast<float>(height) * kScale};
  // Undoes the stretch, so a bitmap 30 wide is a letter 15 wide. The offset goes from the top edge
  // to the lower one: a top of 12 and a height of 15 give -3, three pixels below the baseline.
  letter.size = {static_cast<float>(width) / kStretch, height};
  letter.offset = {static_cast<float>(left) / kStretch, top - height};
  return letter;
}

DrawnLetter drawOutline(FT_Face face, int pixelSize, std::uint32_t glyphNumber, float outline) {
  FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelSize));
  FT_Glyph glyph = nullptr;
  if (FT_Load_Glyph(face, glyphNumber, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0 ||
      FT_Get_Glyph(face->glyph, &glyph) != 0) {
    return {};
  }
  if (outline > 0) {
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(face->glyph->library, &stroker);
    // The radius is in 64ths of a pixel, so 1.25 becomes 80. The outer border then replaces the
    // glyph, giving a letter that is thicker all round.
    FT_Stroker_Set(stroker, static_cast<FT_Fixed>(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                   0);
    FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
    FT_Stroker_Done(stroker);
  }
  // Stretching comes after the stroke; the other way round the outline would end up half as thick
  // at the sides. FreeType counts 0x10000 as 1 here.
  FT_Matrix stretch{kStretch * 0x10000, 0, 0, 0x10000};
  FT_Glyph_Transform(glyph, &stretch, nullptr);
  DrawnLetter letter;
  // On success the bitmap takes the glyph's place and the old one is freed; on failure the glyph
  // stays. Either way one FT_Done_Glyph is right.
  if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
    const auto bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
    if (bitmap->bitmap.width > 0 && bitmap->bitmap.rows > 0) letter = store(bitmap->bitmap, bitmap->left, bitmap->top);
  }
  FT_Done_Glyph(glyph);
  return letter;
}

Image plainColors(const FT_Bitmap& bitmap) {
  Image image(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
  for (int y = 0; y < image.height; ++y) {
    const unsigned char* from = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
    for (int x = 0; x < image.width; ++x, from += 4) {
      const int alpha = from[3];
      // FreeType's colours are already multiplied by alpha, and this divides it out: 64 at alpha
      // 128 gives 127. Alpha 0 is kept away from the division.
      const auto plain = [alpha](int v) {
        return static_cast<std::uint8_t>(alpha > 0 ? std::min(v * 255 / alpha, 255) : 0);
      };
      image.at(x, y) = {plain(from[2]), plain(from[1]), plain(from[0]), static_cast<std::uint8_t>(alpha)};
    }
  }
  return image;
}

DrawnLetter drawPicture(std::uint16_t font, FT_Face face, int pixelSize, std::uint32_t glyphNumber) {
  if (face->num_fixed_sizes == 0 || FT_Select_Size(face, 0) != 0 ||
      FT_Load_Glyph(face, glyphNumber, FT_LOAD_COLOR) != 0) {
    return {};
  }
  // Belongs to the face and lasts only until its next glyph is loaded.
  const FT_Bitmap& bitmap = face->glyph->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || bitmap.width == 0 || bitmap.rows == 0) return {};
  const float scale = static_cast<float>(pixelSize) / static_cast<float>(face->size->metrics.y_ppem);
  DrawnLetter letter;
  const Vec2 size(bitmap.width, bitmap.rows);
  letter.size = size * scale;
  letter.offset = Vec2(face->glyph->bitmap_left, static_cast<float>(face->glyph->bitmap_top) - size.y) * scale;
  // Size 0 in the key lets all sizes share one picture; only the scaled size and offset differ
  // between letters.
  Sprite& picture = letters().pictures[keyOf(font, glyphNumber, 0, 0)];
  if (!picture) {
    const Image image = plainColors(bitmap);
    // Stored at three quarters of its width and height. The letter's size was taken from the full
    // bitmap, so it isn't affected.
    picture = placeOnPage(image.resized(image.width * 3 / 4, image.height * 3 / 4));
  }
  letter.picture = picture;
  return letter;
}

}  // namespace

// Whole sizes up to 64, at least 6; above that the next multiple of 8, up to 160. So 65 is drawn
// at 72, and 200 at 160.
int drawnSize(float pixels) {
  constexpr int kExact = 64, kLargest = 160;
  const int size = static_cast<int>(std::lround(pixels));
  if (size <= kExact) return std::max(size, 6);
  return std::min((size + 7) / 8 * 8, kLargest);
}

const DrawnLetter* drawnLetter(std::uint16_t font, std::uint32_t glyph, int pixelSize, float outline) {
  if (font == FontSet::kNone) return nullptr;
  const FontFace& face = FontSet::shared().font(font);
  const int steps = face.hasColors ? 0 : outlineSteps(outline);
  // An empty result is kept as well, so a glyph that is blank or fails to load isn't tried again.
  const auto [place, isNew] = letters().drawn.try_emplace(keyOf(font, glyph, pixelSize, steps));
  if (isNew) {
    place->second = face.hasColors ? drawPicture(font, face.face, pixelSize, glyph)
                                   : drawOutline(face.face, pixelSize, glyph, static_cast<float>(steps) / 4);
  }
  return place->second.size.x > 0 ? &place->second : nullptr;
}

GpuTexture* letterPage(int number) {
  if (!gl::ready()) return nullptr;
  auto& pages = letters().pages;
  if (pages.empty()) pages.push_back(std::make_unique<Page>());
  Page& page = *pages[static_cast<std::size_t>(std::clamp(number, 0, static_cast<int>(pages.size()) - 1))];
  // The pixels also stay in memory, so a texture that is no longer valid can be rebuilt without
  // drawing the letters again.
  if (!page.gpu || !page.gpu->valid()) {
    page.gpu = std::make_unique<GpuTexture>(kPageSize, kPageSize, GL_R8);
    page.changed(0, kPageSize);
  }
  if (page.changedTo > page.changedFrom) {
    gl::bindForUpload(page.gpu->id());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // Whole rows are sent even for a narrow letter, as they lie in memory without gaps.
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, page.changedFrom, kPageSize, page.changedTo - page.changedFrom, GL_RED,
                    GL_UNSIGNED_BYTE, page.row(0, page.changedFrom));
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    page.changedFrom = page.changedTo = 0;
  }
  return page.gpu.get();
}

// The middle of the 4 x 4 spot, two pixels from either edge, so that filtering meets only white.
Vec2 whiteSpot() { return Vec2(2.0f / kPageSize); }

int glyphGeneration() { return letters().generation; }

}  // namespace engine
