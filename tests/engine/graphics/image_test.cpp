#include "engine/graphics/image.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/random.h"

namespace engine {
namespace {

Image ramp(int width, int height) {
  Image image(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      image.at(x, y) = {static_cast<std::uint8_t>(x * 4), static_cast<std::uint8_t>(y * 4), 90, 255};
    }
  }
  return image;
}

TEST(Image, SurvivesItsFileForms) {
  Image image = ramp(40, 30);
  image.at(3, 5).a = 7;
  const DecodedImage png = decodeImage(encodePng(image));
  ASSERT_TRUE(png) << png.error;
  EXPECT_EQ(png.image.pixels, image.pixels);

  const DecodedImage jpeg = decodeImage(encodeJpeg(image, 95));
  ASSERT_TRUE(jpeg) << jpeg.error;
  ASSERT_EQ(jpeg.image.width, 40);
  for (int y = 0; y < 30; ++y) EXPECT_LT(std::abs(jpeg.image.at(20, y).g - y * 4), 8);
  EXPECT_LT(encodeJpeg(image, 10).size(), encodeJpeg(image, 95).size());
}

TEST(Image, RefusesBrokenFilesWithAReason) {
  const std::string png = encodePng(ramp(64, 64)), jpeg = encodeJpeg(ramp(64, 64));
  for (const std::string& bytes : {std::string(), std::string("GIF89a"), png.substr(0, 60), jpeg.substr(0, 20)}) {
    const DecodedImage result = decodeImage(bytes);
    EXPECT_FALSE(result);
    EXPECT_FALSE(result.error.empty());
  }
  EXPECT_EQ(decodeImage(png, 64 * 63).error, "too many pixels");
  EXPECT_EQ(decodeImage(jpeg, 64 * 63).error, "too many pixels");

  // Whatever the damage is, it ends in a picture or a reason.
  Random random(7);
  for (const std::string& whole : {png, jpeg}) {
    for (int i = 0; i < 400; ++i) {
      std::string bytes = whole;
      for (int k = 0; k < 3; ++k) {
        bytes[static_cast<std::size_t>(random.range(3, static_cast<int>(bytes.size())))] =
            static_cast<char>(random.next());
      }
      const DecodedImage result = decodeImage(bytes, 1 << 20);
      EXPECT_NE(result.image.empty(), result.error.empty());
    }
  }
}

TEST(Image, ResizesCropsAndPastes) {
  Image half(4, 2, {200, 100, 0, 255});
  half.at(0, 0) = half.at(0, 1) = {0, 0, 0, 0};
  // Clear pixels thin the colour out but don't darken it.
  const Color32 mixed = half.resized(1, 1).at(0, 0);
  EXPECT_EQ(mixed.r, 200);
  EXPECT_LT(mixed.a, 255);

  const Image image = ramp(40, 30);
  const Image part = image.cropped(30, 25, 100, 100);
  EXPECT_EQ(part.width, 10);
  EXPECT_EQ(part.height, 5);
  EXPECT_EQ(part.at(0, 0), image.at(30, 25));
  Image target(8, 8);
  target.paste(part, -2, 6);
  EXPECT_EQ(target.at(0, 7), part.at(2, 1));
  EXPECT_TRUE(image.cropped(50, 50, 5, 5).empty());
}

}  // namespace
}  // namespace engine
