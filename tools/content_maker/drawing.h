#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/image.h"

namespace content {

class Workshop;

// How large a drawing becomes; with neither it keeps its own size.
struct DrawingSize {
  int longerSide = 0, width = 0;  // pixels; the longer side may have more by itself
};

// An SVG drawing as a picture; an empty one where it is broken.
engine::Image drawSvg(std::string_view text, const DrawingSize& size);

// The same for a source file; a broken one is a fault. What is a PNG already stays as it is.
std::string pngOf(Workshop& workshop, const std::string& file, const DrawingSize& size = {});

}  // namespace content
