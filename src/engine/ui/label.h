#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/graphics/canvas.h"
#include "engine/graphics/text_layout.h"
#include "engine/ui/markup.h"
#include "engine/ui/widget.h"

namespace engine {

// What happens to a text that is larger than its label.
enum class Overflow : std::uint8_t {
  Shrink,        // smaller letters
  Clamp,         // what doesn't fit is cut off
  ResizeFreely,  // the label takes the text's size
  ResizeHeight   // the label takes the height of the lines that its width allows
};
inline constexpr const char* kOverflowNames[] = {"Shrink", "Clamp", "ResizeFreely", "ResizeHeight"};
inline const auto& enumNames(Overflow) { return kOverflowNames; }

enum class LabelAlign : std::uint8_t { Auto, Left, Center, Right };  // Auto: as the pivot lies
inline constexpr const char* kLabelAlignNames[] = {"Auto", "Left", "Center", "Right"};
inline const auto& enumNames(LabelAlign) { return kLabelAlignNames; }

// Letters. The pivot decides where a text stands that is smaller than its label.
class Label : public Widget {
 public:
  Label();

  const std::string& text() const { return text_; }
  void setText(std::string_view text);
  const std::string& printedText() const;  // without marks
  void setStyle(std::string_view name);    // from the style's texts
  int fontSize() const;                    // wished
  void setFontSize(int size);
  int finalFontSize() const;  // after shrinking
  void setOverflow(Overflow overflow);
  void setAlign(LabelAlign align);
  void setMarkup(bool on);

  float outline() const { return outline_ >= 0 ? outline_ : look_.outline; }
  const Color& outlineColor() const { return outlineColor_.chosen ? outlineColor_ : look_.outlineColor; }
  void setOutline(float width, const Color& color);

  Vec2 printedSize() const;
  // One entry a printed character, measured from the upper left corner of the label, y negative
  // downwards; its text index counts UTF-16 units of the text with its marks.
  std::vector<PlacedCharacter> characters() const;
  const TextLayout& layout() const;
  Vec2 textCorner() const;  // the upper left one, in the label's space
  // How many UTF-16 units of the printed text show, from its beginning; negative: all.
  void showOnly(int characters);

  static void describe(Description& d);
  void onCreate() override;

 protected:
  void draw(Canvas& canvas) const override;
  void measure() override;
  void onResize() override { markUnmeasured(); }

 private:
  void takeLook();
  TextAlign alignment() const;
  const std::string& printed() const { return hasMarks_ ? marked_.text : text_; }
  int usefulLines(float fontSize) const;

  std::string text_;
  std::string style_ = "body";
  int fontSize_ = 0;  // 0: the style's
  Overflow overflow_ = Overflow::Shrink;
  LabelAlign align_ = LabelAlign::Auto;
  bool markup_ = true;
  int maxLines_ = 0;
  float outline_ = -1;  // below 0: the style's
  StyleColor outlineColor_;

  TextLook look_;
  MarkedText marked_;  // empty for a text without marks
  bool hasMarks_ = false;
  TextLayout layout_;
  int shown_ = -1;
  mutable std::vector<TextColor> colors_;
};

}  // namespace engine
