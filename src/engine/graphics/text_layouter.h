#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/graphics/text_layout.h"

struct hb_buffer_t;

namespace engine {

// Turns one text into lines and glyphs. Its lists are kept from text to text.
class TextLayouter {
 public:
  TextLayouter();
  ~TextLayouter();

  void run(std::string_view text, TextLayout& layout);
  inline static std::uint64_t lettersWorkedOn = 0;

 private:
  static void countWork(int begin, int end) { lettersWorkedOn += static_cast<std::uint64_t>(end - begin); }

  // One code point of the text.
  struct Letter {
    char32_t code = 0;
    int index = 0;  // in UTF-16 units
    std::uint16_t font = 0;
    std::uint8_t level = 0;  // of the writing direction; odd: to the left
    bool joined = false;     // belongs to the letter before it
    bool mayBreak = false;   // a line may begin here
    float advance = 0;
    float x = 0;
  };
  struct Glyph {
    std::uint32_t number = 0;
    int letter = 0;
    float advance = 0;
    Vec2 offset{0};
  };
  // Letters of one font and direction.
  struct Run {
    int begin = 0, end = 0;
    std::size_t firstGlyph = 0, lastGlyph = 0;
    std::uint8_t level = 0;
  };

  std::string_view withinLines(std::string_view text) const;
  void readLetters(std::string_view text);
  void chooseFonts();
  void findDirections(int begin, int end);
  void findBreaks(int begin, int end);
  void layParagraph(int begin, int end);
  void shape(Run& run);
  void measureFixed(Run& run);
  void spreadAdvances(const Run& run);
  int lineEnd(int begin, int end) const;
  float widthOf(int begin, int end) const;  // without spaces at the end
  void addLine(int begin, int end);
  Run partOf(const Run& run, int begin, int end) const;
  void addGlyphs(const Run& run, float baseline);
  void addCharacters(int begin, int end, float baseline);

  TextLayout* layout_ = nullptr;
  hb_buffer_t* buffer_ = nullptr;
  bool fixed_ = false;
  std::vector<Letter> letters_;
  std::vector<Glyph> glyphs_;
  std::vector<Run> runs_;
  std::vector<Run> lineRuns_;
};

}  // namespace engine
