#pragma once

#include <string>

#include "engine/graphics/image.h"
#include "tools/place_maker/made_thing.h"
#include "tools/place_maker/palette.h"
#include "tools/place_maker/place.h"

namespace content {

// The files of one place.
struct MadePlace {
  std::string tree;         // the template that a scene includes
  std::string model;        // what is drawn, in squares that can be left out
  std::string solids;       // what one stands on and runs against
  std::string ways;         // where one can walk
  engine::Image footsteps;  // the ground's kinds, seen from above
  engine::Image lamplight;  // where lamps reach; see lamp_picture.h
};

// Files name each other by the place's path: "places/Village".
MadePlace makePlace(const std::string& path, const Place& place, const Palette& palette, ThingShelf& things,
                    const ThingShelf::Fault& fault);

}  // namespace content
