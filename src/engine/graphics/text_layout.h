#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

enum class TextAlign : std::uint8_t { Left, Center, Right };

struct TextOptions {
  float size = 24;
  bool bold = false;
  float width = 0;  // lines are wrapped and aligned in it; 0: as wide as the text
  TextAlign align = TextAlign::Left;
  int maxLines = 0;         // 0: all
  float letterSpacing = 0;  // added to every letter
  float lineSpacing = 0;    // added to every line

  friend bool operator==(const TextOptions&, const TextOptions&) = default;
};

struct PlacedGlyph {
  std::uint32_t glyph = 0;  // number in its font
  std::uint16_t font = 0;
  int textIndex = 0;
  Vec2 origin{0};  // on the base line
};

// The place of one printed character.
struct PlacedCharacter {
  int textIndex = 0;
  Vec2 lowerLeft{0};
  Vec2 upperRight{0};
};

struct TextLine {
  float left = 0;
  float width = 0;
  float baseline = 0;
  int textBegin = 0;
  int textEnd = 0;
};

// Shares of the font size above and below the base line, the same for all scripts.
inline constexpr float kTextAscent = 0.98f;
inline constexpr float kTextDescent = 0.30f;

// A text broken into lines and letters. Everything is measured from the upper left corner, y
// negative downwards, in the units of the font size. Text indices count UTF-16 units.
class TextLayout {
 public:
  TextLayout() = default;
  TextLayout(std::string_view text, const TextOptions& options) { set(text, options); }

  void set(std::string_view text, const TextOptions& options);

  Vec2 size() const { return size_; }  // what is printed
  float fontSize() const { return options_.size; }
  const std::vector<TextLine>& lines() const { return lines_; }
  const std::vector<PlacedGlyph>& glyphs() const { return glyphs_; }
  // In the order of the text; line breaks aren't printed.
  const std::vector<PlacedCharacter>& characters() const { return characters_; }
  bool cut() const { return cut_; }  // more lines than allowed

  // The place between characters that is nearest to a point, as a text index.
  int indexAt(Vec2 point) const;
  // Lower end of the cursor before that character.
  Vec2 cursorAt(int textIndex) const;

 private:
  friend class TextLayouter;

  void align();

  TextOptions options_;
  Vec2 size_{0};
  std::vector<TextLine> lines_;
  std::vector<PlacedGlyph> glyphs_;
  std::vector<PlacedCharacter> characters_;
  int textLength_ = 0;
  bool cut_ = false;
};

// How many letters all layouts have gone through, each as often as they did: the work that texts have made so far.
std::uint64_t lettersWorkedOn();

}  // namespace engine
