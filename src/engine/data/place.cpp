/*
 * Turns a byte offset into a one-based line and column by counting the newlines before it; an
 * offset past the end counts as the end.
 */
#include "engine/data/place.h"

#include <algorithm>

namespace engine {

std::string placeIn(std::string_view text, std::size_t offset) {
  const std::string_view before = text.substr(0, std::min(offset, text.size()));
  const auto line = 1 + std::count(before.begin(), before.end(), '\n');
  const std::size_t start = before.rfind('\n');
  // Columns count bytes: in "ab\ncd" offset 4 leaves "ab\nc", whose newline is at 2, so the column
  // is 4 - 3 + 1 = 2.
  const std::size_t column = before.size() - (start == std::string_view::npos ? 0 : start + 1) + 1;
  return "line " + std::to_string(line) + ", column " + std::to_string(column);
}

}  // namespace engine
