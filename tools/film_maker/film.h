#pragma once

#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/value_type.h"

namespace content {

inline constexpr int kFilmWidth = 640, kFilmHeight = 360, kFilmRate = 25;  // pictures a second

// A picture that moves. Each list holds moments, [second, value]; between two of them the value changes evenly, or
// where it is soft, slowly at both ends.
struct FilmLayer {
  static void describe(engine::Description& d);

  std::string picture;                     // from content/pictures: "scenery/sun.svg"; or "films/..."
  float width = 100;                       // in a film of 640 x 360
  std::vector<engine::Vec3> at{};          // [second, x, y]: to the right and up from the middle
  std::vector<engine::Vec3> around{};      // [second, degrees, distance]: on a circle about that place
  std::vector<engine::Vec2> turn{};        // degrees to the left
  std::vector<engine::Vec2> size{{0, 1}};  // 1: as wide as told
  std::vector<engine::Vec2> alpha{{0, 1}};
  bool soft = false;
  bool mirror = false;  // flipped left to right

  // A picture that holds a movement a row, each of so many steps.
  int steps = 1, rows = 1;
  int row = 0;
  float rate = 12;  // steps a second
};

// A film as content writes it, the farthest layer first.
struct Film {
  static void describe(engine::Description& d);

  float seconds = 1;
  engine::Color background;
  std::vector<FilmLayer> layers;
};

// Where a layer is at a moment.
struct LayerPose {
  engine::Vec2 at{0};
  float turn = 0, size = 1, alpha = 1;
};
LayerPose poseAt(const FilmLayer& layer, float time);

}  // namespace content
