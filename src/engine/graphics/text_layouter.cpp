/*
 * Turns a text into placed glyphs and characters, with HarfBuzz for shaping, FriBidi for writing
 * directions and ICU for line breaks. run reads the text into letters_, picks their fonts and lays
 * each stretch between line breaks as a paragraph. A paragraph is shaped once as a whole, in runs
 * of one font and level; the glyph widths are handed back to the letters, and lines are cut by
 * adding those up. addLine puts the runs of a line into printed order and appends the results to
 * the layout. The steps address letters_ by position, which can differ from the text index.
 */
#include "engine/graphics/text_layouter.h"

#include <fribidi.h>
#include <hb.h>
#include <unicode/brkiter.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>
#include <span>
#include <utility>

#include "engine/core/text.h"
#include "engine/graphics/font_set.h"

namespace engine {
namespace {

bool isLineBreak(char32_t c) { return c == '\n'; }
// Spaces at the end of a line may hang over its edge: lineEnd doesn't break before them and
// widthOf leaves them out.
bool isSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }

// More marks on one letter than any language writes would only pile up over what stands around it.
constexpr int kMostMarks = 4;

bool isMark(char32_t c) { return (U_GET_GC_MASK(static_cast<UChar32>(c)) & (U_GC_MN_MASK | U_GC_ME_MASK)) != 0; }
bool isJoined(char32_t c) {
  return isMark(c) || u_charType(static_cast<UChar32>(c)) == U_FORMAT_CHAR || (c >= 0x1f3fb && c <= 0x1f3ff);
}

bool shownAsPicture(char32_t c, char32_t next) {
  if (next == 0xfe0f) return true;
  return next != 0xfe0e && u_hasBinaryProperty(static_cast<UChar32>(c), UCHAR_EMOJI_PRESENTATION) != 0;
}

bool isWide(char32_t c) {
  const int width = u_getIntPropertyValue(static_cast<UChar32>(c), UCHAR_EAST_ASIAN_WIDTH);
  return width == U_EA_WIDE || width == U_EA_FULLWIDTH;
}

// Made once and kept. If ICU can't make it the result is null, findBreaks marks nothing, and long
// lines break wherever the width ends.
icu::BreakIterator* lineBreaks() {
  static const std::unique_ptr<icu::BreakIterator> iterator = [] {
    UErrorCode status = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), status));
  }();
  return iterator.get();
}

}  // namespace

TextLayouter::TextLayouter() : buffer_(hb_buffer_create()) {}
TextLayouter::~TextLayouter() { hb_buffer_destroy(buffer_); }

void TextLayouter::run(std::string_view text, TextLayout& layout) {
  layout_ = &layout;
  fixed_ = FontSet::shared().fixedWidths();
  const std::string_view seen = withinLines(text);
  readLetters(seen);
  if (!fixed_) chooseFonts();
  // The end mark isn't counted, but the loop runs up to it, so that the last paragraph is laid
  // too: "a\n" gives (0, 1) and the empty (2, 2), two lines.
  const int count = static_cast<int>(letters_.size()) - 1;
  int begin = 0;
  for (int i = 0; i <= count && !layout.cut_; ++i) {
    if (i < count && !isLineBreak(letters_[static_cast<std::size_t>(i)].code)) continue;
    layParagraph(begin, i);
    begin = i + 1;
  }
  layout.cut_ |= seen.size() < text.size();
}

// As much of the text as the lines can hold, were all its letters narrow ones with marks.
std::string_view TextLayouter::withinLines(std::string_view text) const {
  constexpr float kBytesAcrossFontSize = 32;
  const TextOptions& options = layout_->options_;
  if (options.maxLines <= 0 || options.width <= 0) return text;
  // Spares the work on text that the lines can't show. Width 240 at size 24 gives (10 + 4) * 32 =
  // 448 bytes a line, so for two lines at most 896 bytes are looked at.
  const float line = (options.width / options.size + 4) * kBytesAcrossFontSize;
  const float most = line * static_cast<float>(options.maxLines);
  return static_cast<float>(text.size()) > most ? cutAtCharacter(text, static_cast<std::size_t>(most)) : text;
}

// One more letter than the text has marks its end.
void TextLayouter::readLetters(std::string_view text) {
  letters_.clear();
  int index = 0, marks = 0;
  for (const char32_t code : toUtf32(text)) {
    // The index moves on even for marks dropped below, so later letters keep their place in the
    // text. Code points above 0xffff take two UTF-16 units: an emoji between two Latin letters
    // gives 0, 1, 3, and 4 for the end mark.
    const int place = std::exchange(index, index + (code > 0xffff ? 2 : 1));
    marks = code >= 0x300 && isMark(code) ? marks + 1 : 0;
    if (marks > kMostMarks) continue;
    Letter& letter = letters_.emplace_back();
    letter.code = code;
    letter.index = place;
    letter.joined = letters_.size() > 1 && code >= 0x300 && isJoined(code);
  }
  // addLine reads the index of the letter after a line, and chooseFonts the code after the last
  // letter; the end mark makes both valid.
  letters_.emplace_back().index = index;
  layout_->textLength_ = index;
  countWork(0, static_cast<int>(letters_.size()));
}

void TextLayouter::chooseFonts() {
  FontSet& fonts = FontSet::shared();
  for (std::size_t i = 0; i + 1 < letters_.size(); ++i) {
    Letter& letter = letters_[i];
    // The shaper can only merge letters of one run, so what follows a joiner must keep its font.
    const bool afterJoiner = i > 0 && letters_[i - 1].code == 0x200d;
    // Spaces keep a run together, but those of the picture font are too wide.
    const bool plainSpace = i > 0 && letter.code == ' ' && !fonts.font(letters_[i - 1].font).hasColors;
    const bool follows = i > 0 && (letter.joined || afterJoiner || plainSpace);
    letter.font =
        follows ? letters_[i - 1].font
                : fonts.fontFor(letter.code, layout_->options_.bold, shownAsPicture(letter.code, letters_[i + 1].code));
  }
}

void TextLayouter::findDirections(int begin, int end) {
  const auto first = letters_.begin() + begin, last = letters_.begin() + end;
  for (auto letter = first; letter != last; ++letter) letter->level = 0;
  // Below the first script that is written to the left nothing can turn round.
  if (std::none_of(first, last, [](const Letter& l) { return l.code >= 0x590; })) return;
  std::vector<FriBidiChar> codes;
  for (auto letter = first; letter != last; ++letter) codes.push_back(letter->code);
  const auto count = static_cast<FriBidiStrIndex>(codes.size());
  std::vector<FriBidiCharType> types(codes.size());
  std::vector<FriBidiLevel> levels(codes.size());
  fribidi_get_bidi_types(codes.data(), count, types.data());
  // Neutral, so the paragraph's direction comes from its own letters.
  FriBidiParType direction = FRIBIDI_PAR_ON;
  if (fribidi_get_par_embedding_levels_ex(types.data(), nullptr, count, &direction, levels.data()) == 0) return;
  for (std::size_t i = 0; i < levels.size(); ++i)
    first[static_cast<std::ptrdiff_t>(i)].level = static_cast<std::uint8_t>(levels[i]);
}

void TextLayouter::findBreaks(int begin, int end) {
  icu::BreakIterator* breaks = lineBreaks();
  if (breaks == nullptr) return;
  icu::UnicodeString text;
  for (int i = begin; i < end; ++i) text.append(static_cast<UChar32>(letters_[static_cast<std::size_t>(i)].code));
  breaks->setText(text);
  auto letter = letters_.begin() + begin;
  // ICU counts UTF-16 units from the start of this paragraph while letters are code points, so
  // both are walked together. Letter indices wouldn't do, as dropped marks leave gaps in them. In
  // an emoji, a space and "b", place 3 is the third letter.
  int passed = 0;  // UTF-16 units
  for (int place = breaks->first(); place != icu::BreakIterator::DONE; place = breaks->next()) {
    for (; passed < place; ++letter) passed += letter->code > 0xffff ? 2 : 1;
    letter->mayBreak = true;
  }
}

void TextLayouter::layParagraph(int begin, int end) {
  findDirections(begin, end);
  glyphs_.clear();
  runs_.clear();
  for (int i = begin; i < end; ++i) {
    const Letter& letter = letters_[static_cast<std::size_t>(i)];
    if (i == begin || letter.font != letters_[static_cast<std::size_t>(i - 1)].font ||
        letter.level != runs_.back().level) {
      runs_.push_back({i, i, 0, 0, letter.level});
    }
    runs_.back().end = i + 1;
  }
  for (Run& run : runs_) {
    run.firstGlyph = glyphs_.size();
    fixed_ ? measureFixed(run) : shape(run);
    run.lastGlyph = glyphs_.size();
    spreadAdvances(run);
  }

  const float width = layout_->options_.width;
  if (width <= 0 || widthOf(begin, end) <= width) {
    addLine(begin, end);
    return;
  }
  findBreaks(begin, end);
  // lineEnd takes at least one letter, so this ends even when a letter is wider than the line.
  while (begin < end && !layout_->cut_) {
    const int next = lineEnd(begin, end);
    addLine(begin, next);
    begin = next;
  }
}

void TextLayouter::shape(Run& run) {
  countWork(run.begin, run.end);
  const FontFace& font = FontSet::shared().font(letters_[static_cast<std::size_t>(run.begin)].font);
  // From font units to those of the text: at size 24 with 1000 units per em, an advance of 500
  // becomes 12.
  const float scale = layout_->options_.size / font.unitsPerEm;
  hb_buffer_clear_contents(buffer_);
  for (int i = run.begin; i < run.end; ++i) {
    // The position in letters_ goes in as the cluster and comes back with each glyph, which is how
    // glyphs find their letters.
    hb_buffer_add(buffer_, letters_[static_cast<std::size_t>(i)].code, static_cast<unsigned>(i));
  }
  hb_buffer_set_content_type(buffer_, HB_BUFFER_CONTENT_TYPE_UNICODE);
  // Else all pictures that somebody has joined would count as one letter, which no line can break.
  hb_buffer_set_cluster_level(buffer_, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
  // Must be set before the guess, which only fills in what is still open, such as the script. For
  // leftward runs HarfBuzz returns the glyphs in printed order, last letter first, and partOf
  // relies on that.
  hb_buffer_set_direction(buffer_, run.level % 2 != 0 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer_);
  hb_shape(font.shaper, buffer_, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer_, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer_, &count);
  for (unsigned i = 0; i < count; ++i) {
    Glyph& glyph = glyphs_.emplace_back();
    glyph.number = infos[i].codepoint;
    glyph.letter = static_cast<int>(infos[i].cluster);
    glyph.advance = static_cast<float>(places[i].x_advance) * scale;
    glyph.offset = Vec2(places[i].x_offset, places[i].y_offset) * scale;
  }
}

// Stands in for shape without any font: at size 20 a wide letter takes 20, another 10 and a joined
// one 0. These glyphs only carry widths and never reach the layout.
void TextLayouter::measureFixed(Run& run) {
  for (int i = run.begin; i < run.end; ++i) {
    const Letter& letter = letters_[static_cast<std::size_t>(i)];
    const float share = letter.joined ? 0 : isWide(letter.code) ? 1.0f : 0.5f;
    glyphs_.push_back({0, i, share * layout_->options_.size, {}});
  }
}

// Glyphs of several letters share their width among them; marks take none.
void TextLayouter::spreadAdvances(const Run& run) {
  for (int i = run.begin; i < run.end; ++i) letters_[static_cast<std::size_t>(i)].advance = 0;
  for (std::size_t i = run.firstGlyph; i < run.lastGlyph; ++i) {
    letters_[static_cast<std::size_t>(glyphs_[i].letter)].advance += glyphs_[i].advance;
  }
  // Going backwards, next is the nearest later letter with a width of its own; those between have
  // none and share with i. A ligature of three letters, 18 wide, gives each 6, and with letter
  // spacing 2 each ends up at 8.
  int next = run.end;
  for (int i = run.end - 1; i >= run.begin; --i) {
    const auto at = [this](int k) -> Letter& { return letters_[static_cast<std::size_t>(k)]; };
    if (at(i).advance <= 0) continue;
    int sharing = 1;
    for (int k = i + 1; k < next; ++k) sharing += at(k).joined ? 0 : 1;
    const float share = at(i).advance / static_cast<float>(sharing);
    for (int k = i; k < next; ++k) {
      if (k == i || !at(k).joined) at(k).advance = share + layout_->options_.letterSpacing;
    }
    next = i;
  }
}

float TextLayouter::widthOf(int begin, int end) const {
  countWork(begin, end);
  while (end > begin && isSpace(letters_[static_cast<std::size_t>(end - 1)].code)) --end;
  float width = 0;
  for (int i = begin; i < end; ++i) width += letters_[static_cast<std::size_t>(i)].advance;
  return width;
}

int TextLayouter::lineEnd(int begin, int end) const {
  // The margin absorbs rounding, or a text that just fits might be broken.
  const float most = layout_->options_.width + 0.01f;
  int lastBreak = begin;
  float width = 0;
  for (int i = begin; i < end; ++i) {
    countWork(i, i + 1);
    const Letter& letter = letters_[static_cast<std::size_t>(i)];
    if (letter.mayBreak) lastBreak = i;
    width += letter.advance;
    if (width <= most || isSpace(letter.code) || i == begin) continue;
    // With letters 10 wide and a width of 50, "abc defgh" overflows at e; the last break is at d,
    // which begins the next line.
    if (lastBreak > begin) return lastBreak;
    // A word too long for a line is broken anywhere, but not before its marks.
    int whole = i;
    while (whole > begin && letters_[static_cast<std::size_t>(whole)].joined) --whole;
    // If all letters back to the first are joined to it, the break falls before a mark after all,
    // so that the line isn't empty.
    return whole > begin ? whole : i;
  }
  return end;
}

void TextLayouter::addLine(int begin, int end) {
  const TextOptions& options = layout_->options_;
  // A line too many is not stored, only noted, and that stops the loops in run and layParagraph.
  if (options.maxLines > 0 && static_cast<int>(layout_->lines_.size()) == options.maxLines) {
    layout_->cut_ = true;
    return;
  }
  const float height = options.size * (kTextAscent + kTextDescent) + options.lineSpacing;
  TextLine& line = layout_->lines_.emplace_back();
  line.width = widthOf(begin, end);
  line.baseline = -options.size * kTextAscent - height * static_cast<float>(layout_->lines_.size() - 1);
  line.textBegin = letters_[static_cast<std::size_t>(begin)].index;
  line.textEnd = letters_[static_cast<std::size_t>(end)].index;

  lineRuns_.clear();
  std::uint8_t highest = 0;
  // Runs are in text order, so a binary search finds the first one on this line.
  auto run = std::ranges::partition_point(runs_, [begin](const Run& r) { return r.end <= begin; });
  for (; run != runs_.end() && run->begin < end; ++run) {
    lineRuns_.push_back(partOf(*run, begin, end));
    highest = std::max(highest, run->level);
  }
  // From the deepest nesting outwards, neighbours of at least that level change places.
  for (int level = highest; level > 0; --level) {
    const auto nested = [level](const Run& run) { return run.level >= level; };
    for (auto from = lineRuns_.begin(); from != lineRuns_.end();) {
      from = std::find_if(from, lineRuns_.end(), nested);
      const auto to = std::find_if_not(from, lineRuns_.end(), nested);
      // Runs A to E with levels 0 1 2 1 0: level 2 turns C alone, level 1 turns B C D, and A D C B
      // E is printed.
      std::reverse(from, to);
      from = to;
    }
  }

  float x = 0;
  for (const Run& run : lineRuns_) {
    const bool leftwards = run.level % 2 != 0;
    for (int i = 0; i < run.end - run.begin; ++i) {
      // Letters of a leftward run get their places from the last to the first, so x grows in
      // printed order.
      Letter& letter = letters_[static_cast<std::size_t>(leftwards ? run.end - 1 - i : run.begin + i)];
      letter.x = x;
      x += letter.advance;
    }
    if (!fixed_) addGlyphs(run, line.baseline);
  }
  addCharacters(begin, end, line.baseline);
}

// What of a run stands on a line. Its glyphs come in the order of the letters, or the other way round.
TextLayouter::Run TextLayouter::partOf(const Run& run, int begin, int end) const {
  Run part = run;
  part.begin = std::max(run.begin, begin);
  part.end = std::min(run.end, end);
  if (fixed_) return part;
  const bool leftwards = run.level % 2 != 0;
  const std::span glyphs(glyphs_.data() + run.firstGlyph, run.lastGlyph - run.firstGlyph);
  // In rightward runs this finds the first glyph of that letter or a later one, in leftward runs
  // the first of an earlier letter. With glyphs of the letters 5 4 3 2 and a part from 3 up to but
  // not including 5, the search for 5 stops at 4 and the one for 3 at 2, which leaves 4 and 3.
  const auto firstFrom = [&](int letter) {
    const auto isBefore = [&](const Glyph& glyph) { return (glyph.letter < letter) != leftwards; };
    return run.firstGlyph + static_cast<std::size_t>(std::ranges::partition_point(glyphs, isBefore) - glyphs.begin());
  };
  part.firstGlyph = firstFrom(leftwards ? part.end : part.begin);
  part.lastGlyph = firstFrom(leftwards ? part.begin : part.end);
  return part;
}

void TextLayouter::addGlyphs(const Run& run, float baseline) {
  float pen = 0;
  int lastLetter = -1;
  for (std::size_t i = run.firstGlyph; i < run.lastGlyph; ++i) {
    const Glyph& glyph = glyphs_[i];
    // Each letter starts at its own x, which holds shared widths and letter spacing; only further
    // glyphs of the same letter follow by their own advance.
    if (glyph.letter != lastLetter) pen = 0;
    lastLetter = glyph.letter;
    const Letter& letter = letters_[static_cast<std::size_t>(glyph.letter)];
    layout_->glyphs_.push_back(
        {glyph.number, letter.font, letter.index, Vec2(letter.x + pen, baseline) + glyph.offset});
    pen += glyph.advance;
  }
}

void TextLayouter::addCharacters(int begin, int end, float baseline) {
  countWork(begin, end);
  const float size = layout_->options_.size;
  for (int i = begin; i < end; ++i) {
    const Letter& letter = letters_[static_cast<std::size_t>(i)];
    // The list stays in text order even where the writing runs leftwards, and TextLayout::cursorAt
    // depends on that.
    if (letter.joined) continue;
    layout_->characters_.push_back({letter.index,
                                    {letter.x, baseline - size * kTextDescent},
                                    {letter.x + letter.advance, baseline + size * kTextAscent}});
  }
}

}  // namespace engine
