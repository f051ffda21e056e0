/*
 * Fits a text into its widget and draws it in the colours its marks ask for. Setters that touch
 * the layout call markUnmeasured(); measure() then strips the marks, lays out the printed text
 * and, by the overflow mode, shrinks the letters or resizes the label. setOutline() and showOnly()
 * alter the drawing alone, so they call markChanged() and keep the layout. Readers such as
 * layout() and printedText() ask for size() first, so that a pending measurement is done before
 * its results are read.
 */
#include "engine/ui/label.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/text.h"

namespace engine {
namespace {

constexpr int kSmallestLetters = 8;
constexpr float kTolerance = 0.5f;  // by which a text may stick out

// A line that ends within a word of Latin letters.
bool breaksWord(std::string_view text, const TextLayout& layout) {
  // textEnd lies just behind a line, so a word is broken where the units on both sides of it are
  // letters. Units from 0x250 on don't count, since scripts such as Chinese break between
  // characters. An index outside the text gives 0, which covers the end of the last line.
  if (layout.lines().size() < 2) return false;
  const std::u16string units = toUtf16(text);
  const auto isLetter = [&units](int index) {
    const char16_t unit =
        index >= 0 && index < static_cast<int>(units.size()) ? units[static_cast<std::size_t>(index)] : 0;
    return unit < 0x250 && isWordCharacter(unit);
  };
  return std::any_of(layout.lines().begin(), layout.lines().end(), [&isLetter](const TextLine& line) {
    return isLetter(line.textEnd - 1) && isLetter(line.textEnd);
  });
}

Color multiplied(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

}  // namespace

Label::Label() {
  color_.chosen = false;
  outlineColor_.chosen = false;
}

void Label::describe(Description& d) {
  Widget::describe(d);
  d.field("text", &Label::text_).field("style", &Label::style_).field("fontSize", &Label::fontSize_);
  d.field("overflow", &Label::overflow_).field("align", &Label::align_).field("markup", &Label::markup_);
  d.field("maxLines", &Label::maxLines_).field("outline", &Label::outline_);
  d.field("outlineColor", &Label::outlineColor_);
}

void Label::onCreate() {
  takeLook();
  markUnmeasured();
}

void Label::takeLook() {
  // Copies the style's colour only while none was chosen, so that a later setStyle() keeps a
  // label's own colour.
  look_ = Style::current().text(style_);
  if (!color_.chosen) color_.value = look_.color;
}

void Label::setText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  markUnmeasured();
}

const std::string& Label::printedText() const {
  size();
  return printed();
}

void Label::setStyle(std::string_view name) {
  style_ = name;
  takeLook();
  markUnmeasured();
}

int Label::fontSize() const { return fontSize_ > 0 ? fontSize_ : static_cast<int>(look_.size); }

void Label::setFontSize(int size) {
  fontSize_ = size;
  markUnmeasured();
}

int Label::finalFontSize() const { return static_cast<int>(std::lround(layout().fontSize())); }

void Label::setOverflow(Overflow overflow) {
  overflow_ = overflow;
  markUnmeasured();
}

void Label::setAlign(LabelAlign align) {
  align_ = align;
  markUnmeasured();
}

void Label::setMarkup(bool on) {
  markup_ = on;
  markUnmeasured();
}

void Label::setOutline(float width, const Color& color) {
  outline_ = width;
  outlineColor_ = color;
  markChanged();
}

void Label::showOnly(int characters) {
  if (characters == shown_) return;
  shown_ = characters;
  markChanged();
}

TextAlign Label::alignment() const {
  switch (align_) {
    case LabelAlign::Left:
      return TextAlign::Left;
    case LabelAlign::Center:
      return TextAlign::Center;
    case LabelAlign::Right:
      return TextAlign::Right;
    case LabelAlign::Auto:
      break;
  }
  return pivot().x < 0.4f ? TextAlign::Left : pivot().x > 0.6f ? TextAlign::Right : TextAlign::Center;
}

// What doesn't fit at the smallest size isn't written across what stands below. Before that, a text of three times the
// height shrinks as far as any longer one.
int Label::usefulLines(float fontSize) const {
  constexpr int kAll = std::numeric_limits<int>::max();
  const float line = fontSize * (kTextAscent + kTextDescent), height = size().y;
  const auto linesIn = [line](float room) { return std::max(1, static_cast<int>(room / line)); };
  if (overflow_ == Overflow::Clamp) return linesIn(height);
  if (overflow_ != Overflow::Shrink) return kAll;
  return fontSize > kSmallestLetters ? linesIn(3 * height) + 1 : linesIn(height + kTolerance);
}

void Label::measure() {
  hasMarks_ = markup_ && text_.find('[') != std::string::npos;
  if (hasMarks_) {
    marked_.set(text_);
  } else {
    // Old marks must go, or draw() and characters() would apply them to the new text.
    marked_ = {};
  }
  const Vec2 room = size();
  TextOptions options;
  options.size = static_cast<float>(fontSize());
  options.bold = look_.bold;
  options.align = alignment();
  options.width = overflow_ == Overflow::ResizeFreely ? 0 : room.x;
  const auto lay = [&] {
    const int lines = usefulLines(options.size);
    options.maxLines = maxLines_ > 0 ? std::min(maxLines_, lines) : lines;
    layout_.set(printed(), options);
  };
  lay();

  // A text cut at its line limit or broken within a word counts as too large even if its box fits,
  // so it shrinks on.
  const auto fits = [&] {
    return layout_.size().x <= room.x + kTolerance && layout_.size().y <= room.y + kTolerance && !layout_.cut() &&
           !breaksWord(printed(), layout_);
  };
  while (overflow_ == Overflow::Shrink && options.size > kSmallestLetters && !fits()) {
    // Straight to the size that would fit if the lines stayed as they are, but never far too small.
    const Vec2 over = layout_.size() / glm::max(room, Vec2(1));
    // Width falls with the letter size, height about with its square, since smaller letters also
    // need fewer lines; hence the root. A text 1.25 times too wide goes from size 30 to 30 * 0.8 =
    // 24. The bound of 0.95 and the rounding down take off at least one in each round, so the loop
    // ends even where only a broken word is at fault.
    const float step = std::clamp(1 / std::max(over.x, std::sqrt(over.y)), 0.6f, 0.95f);
    options.size = std::max(std::floor(options.size * step), static_cast<float>(kSmallestLetters));
    lay();
  }
  if (overflow_ == Overflow::ResizeFreely) takeSize(layout_.size());
  if (overflow_ == Overflow::ResizeHeight) takeSize({room.x, layout_.size().y});
}

const TextLayout& Label::layout() const {
  size();
  return layout_;
}

Vec2 Label::printedSize() const { return layout().size(); }

Vec2 Label::textCorner() const {
  const Rect box = area();
  // y grows upwards, so the pivot's share of the spare height is taken off the top edge. A box
  // from 0 to 100, a text 40 high and a pivot of 0.5 give 100 - 60 * 0.5 = 70: the text stands
  // from 70 down to 30.
  return {box.x, box.y + box.height - (box.height - layout_.size().y) * (1 - pivot().y)};
}

std::vector<PlacedCharacter> Label::characters() const {
  std::vector<PlacedCharacter> characters = layout().characters();
  for (PlacedCharacter& character : characters) character.textIndex = marked_.sourceIndex(character.textIndex);
  return characters;
}

void Label::draw(Canvas& canvas) const {
  if (printed().empty()) return;
  TextStyle style;
  style.color = color();
  style.outline = outline();
  style.outlineColor = outlineColor();
  style.outlineColor.a *= alpha();
  style.shadow = {0, -look_.shadowDrop};
  style.shadowColor = look_.shadowColor;
  style.shadowColor.a *= alpha();
  if (shown_ >= 0) style.endIndex = shown_;
  if (!marked_.paints.empty()) {
    colors_.clear();
    colors_.push_back({0, color()});
    for (const MarkedText::Paint& paint : marked_.paints) {
      // A plain mark takes the label's alpha but not its colour. As the tint is in the entries,
      // the style's colour goes back to the default below.
      const Color tint = paint.plain ? Color{1, 1, 1, alpha()} : color();
      colors_.push_back({paint.index, multiplied(paint.color, tint)});
    }
    style.color = Color();
    style.colors = colors_;
  }
  canvas.text(layout_, textCorner(), style);
}

}  // namespace engine
