#pragma once

#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/image.h"
#include "tools/place_maker/planting.h"

namespace content {

// A place's lamps seen from above: red is how much light there is, green how high the lamps' feet stand (-8 to 24).
class LampPicture {
 public:
  // Nothing where the reach is 0.
  struct Area {
    engine::Vec2 middle{0};
    float reach = 0;
  };

  void add(const Standing& standing);
  Area area() const;
  engine::Image paint() const;

 private:
  struct Lamp {
    engine::Vec2 at{0};
    float foot = 0;
    float reach = 0;
  };
  std::vector<Lamp> lamps_;
};

}  // namespace content
