/*
 * Checks that images survive being written and read as PNG and JPEG, that bad input ends in a
 * reason, and that small files can't cause huge work. Most pictures come from ramp, whose colours
 * tell where a pixel was. The costly files are put together by hand from chunks and segments, and
 * the peak memory of the process shows whether the decoder unpacked what it should skip.
 */
#include "engine/graphics/image.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <zlib.h>

#include <cstdlib>
#include <string>

#include "engine/core/random.h"

namespace engine {
namespace {

// Red grows by 4 per column and green by 4 per row. Up to 64 pixels a side this fits in a byte (63
// * 4 = 252); beyond that the values would start again at 0.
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
  // One nearly clear pixel shows whether PNG keeps alpha, and the colour beneath it, exactly.
  image.at(3, 5).a = 7;
  const DecodedImage png = decodeImage(encodePng(image));
  ASSERT_TRUE(png) << png.error;
  EXPECT_EQ(png.image.pixels, image.pixels);

  const DecodedImage jpeg = decodeImage(encodeJpeg(image, 95));
  ASSERT_TRUE(jpeg) << jpeg.error;
  ASSERT_EQ(jpeg.image.width, 40);
  // JPEG loses detail, so the green ramp may be off by less than two rows' worth.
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
  // The picture has 4096 pixels and the limit is 4032.
  EXPECT_EQ(decodeImage(png, 64 * 63).error, "too many pixels");
  EXPECT_EQ(decodeImage(jpeg, 64 * 63).error, "too many pixels");

  // Whatever the damage is, it ends in a picture or a reason.
  Random random(7);
  for (const std::string& whole : {png, jpeg}) {
    for (int i = 0; i < 400; ++i) {
      std::string bytes = whole;
      for (int k = 0; k < 3; ++k) {
        // The first three bytes stay whole; they tell the formats apart, and without them the
        // decoder would give up before it meets the damage.
        bytes[static_cast<std::size_t>(random.range(3, static_cast<int>(bytes.size())))] =
            static_cast<char>(random.next());
      }
      const DecodedImage result = decodeImage(bytes, 1 << 20);
      // Exactly one of the two is there: a picture without an error, or an error without a
      // picture.
      EXPECT_NE(result.image.empty(), result.error.empty());
    }
  }
}

// A few bytes may stand for minutes of work or gigabytes.
TEST(Image, RefusesWorkWithoutEnd) {
  // Builds a PNG chunk: the length with its highest byte first, the name, the content and a
  // checksum. The length covers the content alone, the checksum name and content.
  const auto part = [](std::string_view name, const std::string& content) {
    const auto big = [](std::size_t number) {
      std::string bytes;
      for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
      return bytes;
    };
    const std::string named = std::string(name) + content;
    return big(content.size()) + named + big(crc32(0, reinterpret_cast<const Bytef*>(named.data()), named.size()));
  };
  const std::string plain(7'900'000, 'x');
  std::string packed(compressBound(plain.size()), '\0');
  // Goes in as the room available and comes back as the length used, which is why packed is cut to
  // it below.
  uLongf size = packed.size();
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(plain.data()), plain.size());
  const std::string text = part("zTXt", std::string("a\0\0", 3) + packed.substr(0, size));
  const std::string png = encodePng(ramp(8, 8));
  constexpr std::size_t kHead = 33;
  std::string talkative = png.substr(0, kHead);
  // Forty texts of 7.9 million letters would unpack to 316 MB, far above the 100 MB allowed below.
  // They stand between the header and the picture data.
  for (int i = 0; i < 40; ++i) talkative += text;

  // A grey progressive picture, with scans that add nothing to it.
  const auto segment = [](char kind, const std::string& content) {
    // The length counts its own two bytes, and its high byte is fixed at 0, so the content may
    // have at most 253 bytes.
    return std::string{'\xff', kind, '\0', static_cast<char>(content.size() + 2)} + content;
  };
  const std::string oneCode = std::string("\1", 1) + std::string(15, '\0');
  std::string jpeg = "\xff\xd8" + segment('\xdb', '\0' + std::string(64, '\x10')) +
                     segment('\xc2', std::string("\x08\x02\0\x02\0\x01\x01\x11\0", 9)) +
                     segment('\xc4', '\0' + oneCode + '\0') + segment('\xc4', '\x10' + oneCode + '\xc0') +
                     segment('\xda', std::string("\x01\x01\0\0\0\0", 6)) + std::string(512, '\0');
  const std::string scan = segment('\xda', std::string("\x01\x01\0\x01\x3f\0", 6)) + std::string("\0\7", 2);
  // A scan takes 12 bytes, so 20,000 of them make a file of just about 240 KB.
  for (int i = 0; i < 20'000; ++i) jpeg += scan;

  // This is the highest use since the process began, in kilobytes on Linux, and it can't fall. The
  // test data must be built before the first reading, or it would count as the decoder's.
  const auto mostMegabytes = [] {
    rusage use{};
    getrusage(RUSAGE_SELF, &use);
    return use.ru_maxrss / 1000;
  };
  const long before = mostMegabytes();
  EXPECT_EQ(decodeImage(talkative + png.substr(kHead)).image.pixels, ramp(8, 8).pixels);
  EXPECT_EQ(decodeImage(jpeg + "\xff\xd9").error, "too many scans");
  EXPECT_LT(mostMegabytes() - before, 100) << "nobody unpacks the texts";
}

TEST(Image, ResizesCropsAndPastes) {
  Image half(4, 2, {200, 100, 0, 255});
  half.at(0, 0) = half.at(0, 1) = {0, 0, 0, 0};
  // Clear pixels thin the colour out but don't darken it.
  const Color32 mixed = half.resized(1, 1).at(0, 0);
  // Two of the eight pixels are clear black. A plain average would give 150, so colours have to be
  // weighted by their alpha.
  EXPECT_EQ(mixed.r, 200);
  EXPECT_LT(mixed.a, 255);

  const Image image = ramp(40, 30);
  // The size asked for reaches beyond the image and is cut to the 10 x 5 pixels that exist.
  const Image part = image.cropped(30, 25, 100, 100);
  EXPECT_EQ(part.width, 10);
  EXPECT_EQ(part.height, 5);
  EXPECT_EQ(part.at(0, 0), image.at(30, 25));
  Image target(8, 8);
  // Two columns hang over the left edge and three rows over the other end; they are dropped. Pixel
  // (2, 1) of the part lands on (0, 7).
  target.paste(part, -2, 6);
  EXPECT_EQ(target.at(0, 7), part.at(2, 1));
  EXPECT_TRUE(image.cropped(50, 50, 5, 5).empty());
}

}  // namespace
}  // namespace engine
