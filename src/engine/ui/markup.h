#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

// A text with its marks taken out. Marks: [RRGGBB] or [RRGGBBAA] up to [-] for another colour, [c] up to
// [/c] for colours as they are, without the label's own; [b] [i] [u] [s] and their ends print nothing.
// Marks needn't be closed; what is no mark is text.
struct MarkedText {
  struct Paint {
    int index = 0;  // in the printed text, from here on
    Color color;
    bool plain = false;  // not tinted by the label
  };
  struct Mark {
    int index = 0;  // in the printed text
    int length = 0;
  };

  std::string text;
  std::vector<Paint> paints;
  std::vector<Mark> marks;

  void set(std::string_view marked);
  int sourceIndex(int printedIndex) const;  // both count UTF-16 units
};

std::string stripMarkup(std::string_view text);

}  // namespace engine
