/*
 * Splits a marked text into what is printed, the colour changes and the marks taken out.
 * MarkedText::set() walks the text once from '[' to '[' and notes positions in UTF-16 units of the
 * printed text. With the noted marks, sourceIndex() leads a printed position back to the marked
 * text.
 */
#include "engine/ui/markup.h"

#include <algorithm>
#include <optional>

namespace engine {
namespace {

constexpr std::size_t kLongestMark = 10;  // [RRGGBBAA]

std::optional<Color> colorIn(std::string_view mark) {
  if (mark.size() != 6 && mark.size() != 8) return std::nullopt;
  // Six letters alone make no colour: "facade" is one, while "planet" stays text with its
  // brackets.
  const bool hex = std::all_of(mark.begin(), mark.end(), [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f') || (c >= 'A' && c <= 'F');
  });
  return hex ? std::optional(parseColor(mark)) : std::nullopt;
}

bool isStyleMark(std::string_view mark) {
  constexpr std::string_view kMarks[] = {"b", "/b", "i", "/i", "u", "/u", "s", "/s", "sub", "/sub", "sup", "/sup"};
  return std::find(std::begin(kMarks), std::end(kMarks), mark) != std::end(kMarks);
}

int utf16Units(std::string_view utf8) {
  int units = 0;
  for (const char c : utf8) {
    const auto byte = static_cast<unsigned char>(c);
    // Continuation bytes don't count; a lead byte from 0xF0 on starts a character of two UTF-16
    // units.
    if ((byte & 0xC0) != 0x80) units += byte >= 0xF0 ? 2 : 1;
  }
  return units;
}

}  // namespace

void MarkedText::set(std::string_view marked) {
  text.clear();
  paints.clear();
  marks.clear();
  std::vector<Color> open;
  bool plain = false;
  int index = 0;
  while (!marked.empty()) {
    const std::size_t begin = marked.find('[');
    const std::string_view before = marked.substr(0, begin);
    text += before;
    index += utf16Units(before);
    if (begin == std::string_view::npos) return;
    marked.remove_prefix(begin);

    const std::size_t end = marked.substr(0, kLongestMark).find(']');
    const std::string_view mark = end == std::string_view::npos ? std::string_view() : marked.substr(1, end - 1);
    bool known = true;
    if (const auto color = colorIn(mark)) {
      open.push_back(*color);
    } else if (mark == "-") {
      if (!open.empty()) open.pop_back();
    } else if (mark == "c" || mark == "/c") {
      plain = mark == "c";
    } else {
      known = isStyleMark(mark);
    }
    if (!known) {
      text += '[';
      ++index;
      marked.remove_prefix(1);
      continue;
    }
    paints.push_back({index, open.empty() ? Color() : open.back(), plain && !open.empty()});
    marks.push_back({index, static_cast<int>(mark.size()) + 2});
    // A mark without its ']' is empty and so not known, which means that end is a real position
    // here.
    marked.remove_prefix(end + 1);
  }
}

int MarkedText::sourceIndex(int printedIndex) const {
  int source = printedIndex;
  for (const Mark& mark : marks) {
    // "A[FF0000]B[-]C" has the marks {1, 8} and {2, 3}, so B goes from 1 to 9 and C from 2 to 13.
    if (mark.index <= printedIndex) source += mark.length;
  }
  return source;
}

std::string stripMarkup(std::string_view text) {
  MarkedText marked;
  marked.set(text);
  return marked.text;
}

}  // namespace engine
