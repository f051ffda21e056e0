#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

// Plain pixels, rows from the top. Colours aren't multiplied by their alpha.
struct Image {
  int width = 0;
  int height = 0;
  std::vector<Color32> pixels;

  Image() = default;
  Image(int width, int height, Color32 fill = {0, 0, 0, 0});

  bool empty() const { return pixels.empty(); }
  Color32& at(int x, int y) { return pixels[index(x, y)]; }
  const Color32& at(int x, int y) const { return pixels[index(x, y)]; }

  Image resized(int newWidth, int newHeight) const;
  Image halved() const;  // as devices do it: quick, and only for pictures that bleed their edges
  // What lies outside is left out.
  Image cropped(int x, int y, int cropWidth, int cropHeight) const;
  // Copies another picture in; what falls outside is cut off.
  void paste(const Image& part, int x, int y);
  // With its outermost pixels repeated around it, so many times.
  Image framed(int border) const;
  // Gives clear pixels the colour of their neighbours, so that scaled edges don't darken.
  void bleedEdges();

 private:
  std::size_t index(int x, int y) const {
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x);
  }
};

struct DecodedImage {
  Image image;        // empty where the bytes were refused
  std::string error;  // why
  explicit operator bool() const { return !image.empty(); }
};

inline constexpr std::size_t kMaxImagePixels = 8192 * 4096;

// PNG or JPEG, told apart by their first bytes.
DecodedImage decodeImage(std::string_view bytes, std::size_t maxPixels = kMaxImagePixels);
std::string encodePng(const Image& image);
std::string encodeJpeg(const Image& image, int quality = 75);

}  // namespace engine
