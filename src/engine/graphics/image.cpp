/*
 * Resizes, halves, cuts, pastes and frames pictures in memory. Resizing is done in two passes,
 * columns and then rows, with weights from tapsFor and colours multiplied by alpha in between. The
 * other operations work directly on the stored bytes. Except for paste and bleedEdges, which
 * change the picture in place, they return a new one.
 */
#include "engine/graphics/image.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

// The source pixels that one resized pixel covers, with their shares.
struct Taps {
  // The weights belong to consecutive source pixels from here on and add up to 1.
  int first = 0;
  std::vector<float> weights;
};

// Weights fall off linearly from the centre. Going from 8 pixels to 4, place 1 has its centre at
// 2.5 and a reach of 2, so pixels 1 to 4 get 0.125, 0.375, 0.375 and 0.125.
Taps tapsFor(int place, int newSize, int oldSize) {
  const float scale = static_cast<float>(oldSize) / static_cast<float>(newSize);
  // At least 1, so that enlarging still blends neighbouring pixels.
  const float reach = std::max(scale, 1.0f);
  const float center = (static_cast<float>(place) + 0.5f) * scale - 0.5f;
  Taps taps;
  taps.first = std::max(0, static_cast<int>(std::ceil(center - reach)));
  const int last = std::min(oldSize - 1, static_cast<int>(std::floor(center + reach)));
  float sum = 0;
  for (int i = taps.first; i <= last; ++i) {
    const float weight = std::max(0.0f, 1 - std::abs(static_cast<float>(i) - center) / reach);
    taps.weights.push_back(weight);
    sum += weight;
  }
  // Taps beyond the border were left out, so the rest is scaled up to 1; otherwise edges would
  // darken.
  for (float& weight : taps.weights) weight /= sum;
  return taps;
}

// Colours count by their alpha, so that clear pixels don't shine through.
Vec4 premultiplied(Color32 c) {
  const float a = static_cast<float>(c.a) / 255.0f;
  return {static_cast<float>(c.r) * a, static_cast<float>(c.g) * a, static_cast<float>(c.b) * a, c.a};
}

// Undoes premultiplied. Red 200 with alpha 51 was kept as 40, and 255 / 51 = 5 brings it back to
// 200.
Color32 plain(Vec4 c) {
  // Such an alpha would round to zero anyway, and leaving here avoids dividing by it.
  if (c.a < 0.5f) return {0, 0, 0, 0};
  const float scale = 255.0f / c.a;
  const auto byte = [](float v) { return static_cast<std::uint8_t>(std::clamp(v + 0.5f, 0.0f, 255.0f)); };
  return {byte(c.r * scale), byte(c.g * scale), byte(c.b * scale), byte(c.a)};
}

}  // namespace

// The pixel count uses the members width and height, already raised to zero, so a negative size
// gives an empty picture. This relies on their being declared before pixels.
Image::Image(int imageWidth, int imageHeight, Color32 fill)
    : width(std::max(imageWidth, 0)),
      height(std::max(imageHeight, 0)),
      pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), fill) {}

Image Image::resized(int newWidth, int newHeight) const {
  if (empty() || newWidth <= 0 || newHeight <= 0) return {};
  if (newWidth == width && newHeight == height) return *this;

  // Has the new width but still the old height. Floats carry the sums over to the second pass, so
  // rounding happens once, in plain.
  std::vector<Vec4> rows(static_cast<std::size_t>(newWidth) * static_cast<std::size_t>(height));
  for (int x = 0; x < newWidth; ++x) {
    const Taps taps = tapsFor(x, newWidth, width);
    for (int y = 0; y < height; ++y) {
      Vec4 sum(0);
      for (std::size_t i = 0; i < taps.weights.size(); ++i) {
        sum += premultiplied(at(taps.first + static_cast<int>(i), y)) * taps.weights[i];
      }
      rows[static_cast<std::size_t>(y) * static_cast<std::size_t>(newWidth) + static_cast<std::size_t>(x)] = sum;
    }
  }

  Image result(newWidth, newHeight);
  for (int y = 0; y < newHeight; ++y) {
    const Taps taps = tapsFor(y, newHeight, height);
    for (int x = 0; x < newWidth; ++x) {
      Vec4 sum(0);
      for (std::size_t i = 0; i < taps.weights.size(); ++i) {
        const std::size_t row = static_cast<std::size_t>(taps.first) + i;
        sum += rows[row * static_cast<std::size_t>(newWidth) + static_cast<std::size_t>(x)] * taps.weights[i];
      }
      result.at(x, y) = plain(sum);
    }
  }
  return result;
}

// Averages blocks of four without regard to alpha. Odd sizes lose their last row or column: 5
// becomes 2. At a size of 1 the same pixel is read twice. The picture mustn't be empty, since the
// result has at least one pixel.
Image Image::halved() const {
  Image result(std::max(width / 2, 1), std::max(height / 2, 1));
  for (int y = 0; y < result.height; ++y) {
    const int below = std::min(2 * y + 1, height - 1);
    for (int x = 0; x < result.width; ++x) {
      const int right = std::min(2 * x + 1, width - 1);
      const Color32 a = at(2 * x, 2 * y), b = at(right, 2 * y), c = at(2 * x, below), d = at(right, below);
      // Adding 2 rounds to nearest: a sum of 10 gives 3.
      const auto mean = [](int sum) { return static_cast<std::uint8_t>((sum + 2) / 4); };
      result.at(x, y) = {mean(a.r + b.r + c.r + d.r), mean(a.g + b.g + c.g + d.g), mean(a.b + b.b + c.b + d.b),
                         mean(a.a + b.a + c.a + d.a)};
    }
  }
  return result;
}

// Both edges are clamped, so the result can be smaller than asked for: x = -2 with a width of 5
// gives columns 0 to 2. A range wholly outside gives an empty picture.
Image Image::cropped(int x, int y, int cropWidth, int cropHeight) const {
  const int left = std::clamp(x, 0, width), top = std::clamp(y, 0, height);
  const int right = std::clamp(x + cropWidth, left, width), bottom = std::clamp(y + cropHeight, top, height);
  Image result(right - left, bottom - top);
  for (int row = top; row < bottom; ++row) {
    std::copy_n(pixels.begin() + static_cast<std::ptrdiff_t>(index(left, row)), result.width,
                result.pixels.begin() + static_cast<std::ptrdiff_t>(result.index(0, row - top)));
  }
  return result;
}

// Overwrites pixels, alpha included, without blending. A part 8 wide at x = -3 lands on columns 0
// to 4, read from its own column 3 onwards.
void Image::paste(const Image& part, int x, int y) {
  const int left = std::max(x, 0), right = std::min(x + part.width, width);
  if (left >= right) return;
  for (int row = std::max(y, 0); row < std::min(y + part.height, height); ++row) {
    std::copy_n(part.pixels.begin() + static_cast<std::ptrdiff_t>(part.index(left - x, row - y)), right - left,
                pixels.begin() + static_cast<std::ptrdiff_t>(index(left, row)));
  }
}

// Needs at least one pixel to repeat. With a width of 4 and a border of 2, columns 0 and 1 repeat
// the first pixel, and 6 and 7 the last.
Image Image::framed(int border) const {
  Image result(width + 2 * border, height + 2 * border);
  for (int y = 0; y < result.height; ++y) {
    const int fromY = std::clamp(y - border, 0, height - 1);
    for (int x = 0; x < result.width; ++x) {
      result.at(x, y) = at(std::clamp(x - border, 0, width - 1), fromY);
    }
  }
  return result;
}

void Image::bleedEdges() {
  constexpr int kReach = 2;  // as far as filtering looks
  for (int step = 0; step < kReach; ++step) {
    // Changes wait here until the whole picture is scanned. Applied at once, a colour would run
    // along the scan direction and go further than one pixel a step.
    std::vector<std::pair<std::size_t, Color32>> found;
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        const Color32 own = at(x, y);
        if (own.a != 0 || own.r != 0 || own.g != 0 || own.b != 0) continue;
        int sum[3] = {}, count = 0;
        for (const auto& [dx, dy] : {std::pair(-1, 0), std::pair(1, 0), std::pair(0, -1), std::pair(0, 1)}) {
          const int nx = x + dx, ny = y + dy;
          if (nx < 0 || ny < 0 || nx >= width || ny >= height) continue;
          const Color32 c = at(nx, ny);
          // A clear pixel that has a colour does count, which lets the second step build on the
          // first.
          if (c.a == 0 && c.r == 0 && c.g == 0 && c.b == 0) continue;
          sum[0] += c.r, sum[1] += c.g, sum[2] += c.b, ++count;
        }
        if (count == 0) continue;
        const auto mean = [count](int total) { return static_cast<std::uint8_t>(total / count); };
        // Alpha stays zero, so the pixel remains invisible and just lends its colour to filtering.
        found.emplace_back(index(x, y), Color32{mean(sum[0]), mean(sum[1]), mean(sum[2]), 0});
      }
    }
    for (const auto& [place, color] : found) pixels[place] = color;
  }
}

}  // namespace engine
