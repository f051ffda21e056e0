#pragma once

#include <algorithm>
#include <optional>
#include <vector>

namespace engine {

// Finds places for small rectangles on a page: in rows as high as their first one.
class ShelfPacker {
 public:
  struct Place {
    int x = 0;
    int y = 0;
  };

  ShelfPacker(int width, int height) : width_(width), height_(height) {}

  std::optional<Place> add(int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves_) {
      const bool fits = height <= shelf.height && shelf.used + width <= width_;
      // A low thing in a high row would waste the room above it.
      if (fits && height * 4 >= shelf.height * 3 && (best == nullptr || shelf.height < best->height)) best = &shelf;
    }
    if (best == nullptr) {
      if (width > width_ || top_ + height > height_) return std::nullopt;
      best = &shelves_.emplace_back(Shelf{top_, height, 0});
      top_ += height;
    }
    const Place place{best->used, best->top};
    best->used += width;
    return place;
  }

 private:
  struct Shelf {
    int top;
    int height;
    int used;
  };
  int width_;
  int height_;
  int top_ = 0;
  std::vector<Shelf> shelves_;
};

}  // namespace engine
