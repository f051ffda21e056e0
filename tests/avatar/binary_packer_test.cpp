/*
 * Checks where BinaryPacker::Fit places equal blocks, and that a block without room has a null
 * fit.
 */
#include "avatar/binary_packer.h"

#include <gtest/gtest.h>

#include <vector>

namespace client {
namespace {

TEST(BinaryPacker, FillsStripsFromTheCorner) {
  const auto pack = [](int width, int height, int count) {
    std::vector<BinaryPacker::Block> blocks(static_cast<std::size_t>(count), {256, 256, nullptr});
    BinaryPacker packer(width, height);
    packer.Fit(blocks);
    std::vector<std::pair<int, int>> places;
    for (const auto& block : blocks) {
      if (block.fit != nullptr) places.emplace_back(block.fit->x, block.fit->y);
    }
    return places;
  };
  using Places = std::vector<std::pair<int, int>>;
  // Four blocks of 256 fill 512 x 512, so the fifth gets no place. At a width of 1024 a row takes
  // four, and the fifth starts the next at y 256.
  EXPECT_EQ(pack(512, 512, 5), (Places{{0, 0}, {256, 0}, {0, 256}, {256, 256}}));
  EXPECT_EQ(pack(1024, 512, 5), (Places{{0, 0}, {256, 0}, {512, 0}, {768, 0}, {0, 256}}));
}

}  // namespace
}  // namespace client
