#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

// Which unit cells of a space are filled, the first one around the origin. One row of cells more lies on each side:
// they belong to a neighbour and only tell where a surface goes on.
class BlockGrid {
 public:
  BlockGrid(int width, int height, int depth)
      : size_{width, height, depth},
        bits_((static_cast<std::size_t>(width + 2) * static_cast<std::size_t>(height + 2) *
                   static_cast<std::size_t>(depth + 2) +
               63) /
              64) {}

  bool innerFaces = false;  // rays also hit the faces between two filled cells

  int size(int axis) const { return size_[axis]; }
  void fill(int x, int y, int z) {
    const std::size_t place = placeOf(x, y, z);
    bits_[place / 64] |= std::uint64_t{1} << (place % 64);
  }
  bool filled(int x, int y, int z) const {
    const std::size_t place = placeOf(x, y, z);
    return (bits_[place / 64] >> (place % 64) & 1) != 0;
  }

 private:
  std::size_t placeOf(int x, int y, int z) const {
    return static_cast<std::size_t>(x + 1 + (size_[0] + 2) * (y + 1 + (size_[1] + 2) * (z + 1)));
  }

  int size_[3];
  std::vector<std::uint64_t> bits_;
};

}  // namespace engine
