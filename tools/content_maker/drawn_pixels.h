#pragma once

#include "engine/graphics/image.h"

namespace content {

// What drawing libraries hand out: rows of blue, green, red and alpha, with the colours multiplied by the alpha.
engine::Image imageFromDrawn(const unsigned char* pixels, int width, int height, int bytesPerRow);

}  // namespace content
