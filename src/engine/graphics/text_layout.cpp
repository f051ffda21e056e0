/*
 * Keeps the finished layout of a text and answers questions about it. TextLayouter fills the lists
 * with each line starting at x = 0; set then measures the whole and shifts the lines for their
 * alignment. indexAt and cursorAt only read those lists, one from a point to a text index, the
 * other back.
 */
#include "engine/graphics/text_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/text_layouter.h"

namespace engine {

void TextLayout::set(std::string_view text, const TextOptions& options) {
  // One layouter serves all layouts, to reuse its memory, so calls of set must not overlap.
  static TextLayouter layouter;
  options_ = options;
  size_ = Vec2(0);
  lines_.clear();
  glyphs_.clear();
  characters_.clear();
  cut_ = false;
  layouter.run(text, *this);

  for (const TextLine& line : lines_) size_.x = std::max(size_.x, line.width);
  // The distance of two baselines already holds the extra line spacing, which isn't added below
  // the last line: three lines of size 10 with spacing 2 are 12.8 + 2 * 14.8 = 42.4 high.
  const float lineHeight = lines_.size() > 1 ? lines_[0].baseline - lines_[1].baseline : 0;
  const float oneLine = options.size * (kTextAscent + kTextDescent);
  size_.y = lines_.empty() ? 0 : oneLine + lineHeight * static_cast<float>(lines_.size() - 1);
  align();
}

std::uint64_t lettersWorkedOn() { return TextLayouter::lettersWorkedOn; }

void TextLayout::align() {
  if (options_.align == TextAlign::Left) return;
  const float room = options_.width > 0 ? options_.width : size_.x;
  std::size_t glyph = 0, character = 0;
  for (TextLine& line : lines_) {
    line.left = (room - line.width) * (options_.align == TextAlign::Center ? 0.5f : 1.0f);
    // Glyphs are in printed order within a line, but the lines follow each other, so one pass over
    // the list serves them all.
    for (; glyph < glyphs_.size() && glyphs_[glyph].textIndex < line.textEnd &&
           glyphs_[glyph].textIndex >= line.textBegin;
         ++glyph) {
      glyphs_[glyph].origin.x += line.left;
    }
    for (; character < characters_.size() && characters_[character].textIndex < line.textEnd; ++character) {
      characters_[character].lowerLeft.x += line.left;
      characters_[character].upperRight.x += line.left;
    }
  }
}

int TextLayout::indexAt(Vec2 point) const {
  if (lines_.empty()) return 0;
  const TextLine* line = &lines_.front();
  for (const TextLine& other : lines_) {
    // The lowest line that passes wins; a point above the text stays in the first line.
    if (point.y < other.baseline + options_.size) line = &other;
  }
  int best = line->textBegin;
  float nearest = std::abs(point.x - line->left);
  for (const PlacedCharacter& c : characters_) {
    if (c.textIndex < line->textBegin || c.textIndex >= line->textEnd) continue;
    if (std::abs(point.x - c.lowerLeft.x) < nearest) {
      nearest = std::abs(point.x - c.lowerLeft.x);
      best = c.textIndex;
    }
    if (std::abs(point.x - c.upperRight.x) < nearest) {
      nearest = std::abs(point.x - c.upperRight.x);
      best = &c == &characters_.back() ? textLength_ : (&c + 1)->textIndex;
    }
  }
  return best;
}

Vec2 TextLayout::cursorAt(int textIndex) const {
  for (const PlacedCharacter& c : characters_) {
    if (c.textIndex >= textIndex) return c.lowerLeft;
  }
  if (lines_.empty()) return {0, -options_.size * (kTextAscent + kTextDescent)};
  const TextLine& line = lines_.back();
  // After a final line break the last character belongs to an earlier line, so the cursor goes to
  // the start of the empty last one.
  const bool atItsEnd = !characters_.empty() && characters_.back().textIndex >= line.textBegin;
  const float x = atItsEnd ? characters_.back().upperRight.x : line.left;
  return {x, line.baseline - options_.size * kTextDescent};
}

}  // namespace engine
