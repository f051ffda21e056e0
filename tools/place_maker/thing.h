#pragma once

#include <array>
#include <string>
#include <vector>

#include "tools/modeller/shape.h"
#include "tools/place_maker/names.h"

namespace content {

// What stops whom: one walks on ground, a wall also stops the camera, and props are all that stands about.
enum class Solid { None, Ground, Wall, Prop };
inline constexpr std::size_t kSolidKinds = 4;
const std::array<const char*, kSolidKinds>& enumNames(Solid);

// One part of a thing as content writes it: a form, its place, its colour, and whether it is solid.
//
//   {"box": [2, 1.4, 1.6], "color": "cream", "solid": "Wall"}
//   {"turned": [[0.2, 0], [0.1, 0.5]], "at": [1, 0, 0], "color": "wood"}
//   {"thing": "window", "at": [-0.6, 0.5, -0.8], "repeat": 2, "step": [1.2, 0, 0]}
//
// A solid part without a colour isn't seen.
struct Part {
  static void describe(engine::Description& d);

  // One of these forms, see forms.h.
  engine::Vec3 box{0, 0, 0};
  engine::Vec3 ball{0, 0, 0};
  std::vector<engine::Vec2> turned;
  std::vector<engine::Vec2> outline;
  std::vector<engine::Vec3> tube;
  std::vector<ShapeStep> soft;  // forms that flow into each other
  std::string thing;            // another thing with all its parts

  float edge = 0.03f;         // cut off a box; of a soft form's triangles
  int sides = 0;              // of a round one
  float depth = 0.1f;         // of an outline
  std::vector<float> radius;  // of a tube

  engine::Vec3 at{0, 0, 0}, turn{0, 0, 0};
  engine::Vec3 size{1, 1, 1};
  int repeat = 1;
  engine::Vec3 step{0, 0, 0};  // from one to the next
  bool around = false;         // repeated evenly around the thing's middle
  bool mirror = false;         // the same on the other side

  std::string color;  // of the palette, or one of the thing's own
  std::string top;    // another one towards its upper end
  bool glow = false;  // shines by itself
  float light = 0;    // how far it lights up what is around it at night
  Names colors;       // of the other thing
  Solid solid{};
};

struct Thing {
  static void describe(engine::Description& d);

  Names colors;  // its own colours: of several one is chosen for each that stands somewhere: {"roof": "red blue"}
  std::vector<Part> parts;
  bool detail = false;  // small: seen from near only, and without a shadow
  bool wall = false;    // of a room, or hung on one: not drawn before a camera that looks in
};

}  // namespace content
