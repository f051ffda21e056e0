/*
 * Checks where a TextLayout places characters, how it breaks and cuts lines, and how it copes with
 * long or odd texts. With fixed letter widths, positions can be worked out by hand: at size 20 a
 * letter is 10 wide. The tests of real shaping turn that switch off, as it holds for the whole
 * program. Indices into a text count UTF-16 units, not bytes.
 */
#include "engine/graphics/text_layout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>
#include <string>

#include "engine/graphics/fonts.h"

namespace engine {
namespace {

std::vector<int> indices(const TextLayout& layout) {
  std::vector<int> result;
  for (const PlacedCharacter& c : layout.characters()) result.push_back(c.textIndex);
  return result;
}

class FixedWidths : public testing::Test {
 protected:
  // Set for the whole program, so the destructor must take it back before tests with real fonts
  // run.
  FixedWidths() { useFixedLetterWidths(true); }
  ~FixedWidths() override { useFixedLetterWidths(false); }
};

TEST_F(FixedWidths, TellWherePrintedCharactersAre) {
  // One placeholder of an emoji, a real emoji (two units of UTF-16), a mark that joins its letter.
  const TextLayout layout("a\u2001\U0001F600e\u0301\nb", {.size = 20});
  // The emoji takes 2 and 3, the mark 5 and the line break 6. Mark and break get no character of
  // their own, so those indices are missing.
  EXPECT_EQ(indices(layout), (std::vector<int>{0, 1, 2, 4, 7}));
  // The width of the longer line; the "b" on the second one adds nothing.
  EXPECT_EQ(layout.size().x, 10 + 10 + 20 + 10);
  const PlacedCharacter& second = layout.characters()[1];
  EXPECT_EQ(second.lowerLeft.x, 10);
  EXPECT_EQ(second.upperRight.x, 20);
  // Heights run downwards from 0 at the top, so places in the text have negative y.
  EXPECT_LE(second.upperRight.y, 0);
  EXPECT_LT(second.lowerLeft.y, second.upperRight.y);
  EXPECT_GE(second.lowerLeft.y, -layout.size().y);
}

TEST_F(FixedWidths, WrapLinesAtWordsAndCutLongOnes) {
  struct Case {
    const char* text;
    std::vector<int> lineEnds;
  };
  // Ten letters fit on a line.
  for (const Case& c : {Case{"one two three four", {8, 18}}, Case{"abcdefghijklmno", {10, 15}},
                        Case{"ab\n\ncd", {2, 3, 6}}, Case{"0123456789 x", {11, 12}}, Case{"", {0}}}) {
    const TextLayout layout(c.text, {.size = 20, .width = 100});
    std::vector<int> ends;
    for (const TextLine& line : layout.lines()) ends.push_back(line.textEnd);
    EXPECT_EQ(ends, c.lineEnds) << c.text;
  }
  const TextLayout cut("one two three four", {.size = 20, .width = 100, .align = TextAlign::Right, .maxLines = 1});
  EXPECT_TRUE(cut.cut());
  ASSERT_EQ(cut.lines().size(), 1u);
  // The space after "one two" doesn't count for the alignment: seven letters are 70 wide, which
  // leaves 30 on the left.
  EXPECT_EQ(cut.lines()[0].left, 100 - 70);
  // 21 units into the line is just inside the third letter, which starts at 20.
  EXPECT_EQ(cut.indexAt({100 - 70 + 21, -5}), 2);
  EXPECT_EQ(cut.cursorAt(2).x, 100 - 70 + 20);
}

// Takes the difference of a running counter. Unlike a time, it doesn't depend on how busy the
// machine is.
std::uint64_t layoutWork(const std::string& text) {
  const std::uint64_t before = lettersWorkedOn();
  const TextLayout layout(text, {.size = 20, .width = 400});
  return lettersWorkedOn() - before;
}

// Texts come from others, too: ten times as long may take ten times as much, whatever they are made of.
TEST(TextLayout, WorksInStepWithTheLength) {
  useFixedLetterWidths(false);
  for (const char* part : {"word ", "x", "\u0301", "\U0001F600", "\n", "\U0001F3FB", "مرحبا ", "สวัสดี"}) {
    std::string text = "a";
    while (text.size() < 4'000) text += part;
    const std::uint64_t once = layoutWork(text);
    // Doubled three times, the text is 8 times as long and may cost 8.5 times the work. Work that
    // grew with the square would be 64 times as much.
    for (int i = 0; i < 3; ++i) text += text;
    EXPECT_LT(layoutWork(text), 8 * once + once / 2) << part;
  }
}

TEST(TextLayout, PilesUpFewMarks) {
  useFixedLetterWidths(false);
  std::string text = "o";
  for (int i = 0; i < 50; ++i) text += "\u0301";
  const TextLayout layout(text + "p", {.size = 20});
  for (const PlacedGlyph& glyph : layout.glyphs()) EXPECT_LT(glyph.origin.y, 20) << "above the line";
  // The 50 marks join the "o" at 0, so the next character is the "p" at 51.
  EXPECT_EQ(indices(layout), (std::vector<int>{0, 51}));
}

TEST(TextLayout, BreaksRowsOfJoinedPictures) {
  useFixedLetterWidths(false);
  std::string text;
  // The joiner after each picture ties it to the next, so the row offers no ordinary place to
  // break and still has to stay within the width.
  for (int i = 0; i < 50; ++i) text += "\U0001F468\u200D";
  const TextLayout layout(text, {.size = 20, .width = 200});
  for (const PlacedGlyph& glyph : layout.glyphs()) EXPECT_LE(glyph.origin.x, 200);
}

TEST(TextLayout, ShapesMixedScripts) {
  useFixedLetterWidths(false);
  const TextLayout latin("Hello", {.size = 20});
  // Without fonts there are no glyphs at all, and the checks below would say nothing about
  // shaping.
  if (latin.glyphs().empty()) GTEST_SKIP() << "no fonts here";
  const TextLayout mixed("Hi 안녕 สวัสดี \U0001F600 مرحبا", {.size = 20});
  std::vector<std::uint16_t> fonts;
  for (const PlacedGlyph& glyph : mixed.glyphs()) {
    // Glyph 0 is what a font gives for a letter it lacks.
    EXPECT_NE(glyph.glyph, 0u) << "no letter for text index " << glyph.textIndex;
    // Notes a font when it differs from the one before, so this counts changes of font, not
    // different fonts.
    if (fonts.empty() || fonts.back() != glyph.font) fonts.push_back(glyph.font);
  }
  EXPECT_GE(fonts.size(), 5u);
  // Arabic runs to the left: its first letter stands farthest to the right.
  const auto& characters = mixed.characters();
  // Characters stand in the order of the text, not of the screen, so the last five are the Arabic
  // word from its first letter on.
  EXPECT_GT(characters[characters.size() - 5].lowerLeft.x, characters.back().lowerLeft.x);
  // Thai has no spaces, yet lines break between its words.
  const TextLayout thai("ยินดีต้อนรับสู่หมู่บ้านของเรา", {.size = 20, .width = 120});
  EXPECT_GE(thai.lines().size(), 2u);
  // The extra 0.1 leaves room for rounding.
  for (const TextLine& line : thai.lines()) EXPECT_LE(line.width, 120.1f);
}

}  // namespace
}  // namespace engine
