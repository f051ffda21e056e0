#pragma once

#include <string>
#include <vector>

#include "engine/navigation/nav_baker.h"
#include "tools/place_maker/ground.h"

namespace content {

// Something that is set by hand.
struct Placed {
  static void describe(engine::Description& d);

  std::string thing;
  engine::Vec2 at{0, 0};          // x and z
  float lift = 0;                 // above the ground
  float level = Stroke::kAsItIs;  // at this height, whatever lies below
  float turn = 0;
  engine::Vec3 size{1, 1, 1};
  Names colors;
  std::string name;  // with one it stays an object of its own, to which a scene can add components
};

// The same thing one after the other along a line, as fences and kerbs; each leans with the ground.
struct Row {
  static void describe(engine::Description& d);

  std::string thing;
  std::vector<engine::Vec2> line;
  bool sharp = true;
  float every = 1;  // about: the line is divided evenly
  float lift = 0;
  Names colors;
};

// Strewn over an area, never nearer to each other and to anything placed than told.
struct Strewn {
  static void describe(engine::Description& d);

  std::string things;              // "pine birch birch": one is chosen each time
  std::vector<engine::Vec2> area;  // none: the whole ground
  std::string on = "grass";        // only where the ground has one of these colours
  float every = 3;                 // about how far apart
  engine::Vec2 size{0.85f, 1.2f};  // from and to
  bool crowd = false;              // may stand close to other things, as flowers do
  int seed = 1;
};

// Water lies over everything lower than it inside its border.
struct Water {
  static void describe(engine::Description& d);

  std::vector<engine::Vec2> line, area;  // as of a stroke
  float width = 1;
  float level = 0;
  bool swim = true;  // else nobody can go there
};

// A whole place as content writes it.
struct Place {
  static void describe(engine::Description& d);

  GroundSource ground;
  std::vector<Water> water;
  std::vector<Placed> things;
  std::vector<Row> rows;
  std::vector<Strewn> strewn;
  std::vector<engine::Vec3> starts;  // where people arrive: what can't be reached from there isn't walked on
  bool scenery = false;              // only looked at, and may move: nothing solid, no ways
  engine::NavSettings walkers{
      .radius = 0.2f, .height = 1.1f, .climb = 0.26f, .slope = 45, .cellSize = 0.1f, .cellHeight = 0.05f};
};

}  // namespace content
