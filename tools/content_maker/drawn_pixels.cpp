/*
 * Converts rows of premultiplied pixels to an image with plain colours.
 */
#include "tools/content_maker/drawn_pixels.h"

#include <algorithm>

namespace content {

engine::Image imageFromDrawn(const unsigned char* pixels, int width, int height, int bytesPerRow) {
  engine::Image image(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const unsigned char* pixel = pixels + y * bytesPerRow + x * 4;
      // At least 1, or a clear pixel would divide by zero.
      const int alpha = std::max<int>(pixel[3], 1);
      // At alpha 128 a stored 64 becomes 64 * 255 / 128 = 127.
      const auto plain = [alpha](int c) { return static_cast<std::uint8_t>(std::min(255, c * 255 / alpha)); };
      image.at(x, y) = {plain(pixel[2]), plain(pixel[1]), plain(pixel[0]), pixel[3]};
    }
  }
  image.bleedEdges();
  return image;
}

}  // namespace content
