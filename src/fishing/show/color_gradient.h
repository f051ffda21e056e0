#pragma once

#include <vector>

#include "engine/core/math.h"

namespace engine {
class Description;
}

namespace client {

// Colours from 0 to 1, each at its place.
struct ColorGradient {
  struct Key {
    static void describe(engine::Description& d);
    float at = 0;
    engine::Color color;
  };
  static void describe(engine::Description& d);
  engine::Color Evaluate(float fAt) const;  // white without a colour

  std::vector<Key> keys;
};

}  // namespace client
