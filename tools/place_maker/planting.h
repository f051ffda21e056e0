#pragma once

#include <string>
#include <vector>

#include "tools/place_maker/made_thing.h"
#include "tools/place_maker/place.h"

namespace content {

// One thing where it stands, with its colours chosen.
struct Standing {
  const MadeThing* thing = nullptr;
  engine::Mat4 matrix{1};
  Names colors;
  float light = 1;              // how bright they are: no two trees look alike
  const Placed* own = nullptr;  // where it stays an object of its own
};

// Everything that stands in a place.
std::vector<Standing> plant(const Place& place, const Ground& ground, ThingShelf& things,
                            const ThingShelf::Fault& fault);

}  // namespace content
