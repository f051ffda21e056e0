#pragma once

#include <string>
#include <vector>

#include "engine/core/math.h"
#include "tools/place_maker/names.h"

namespace content {

// One stroke over the ground, as with a wide brush: along a line, on a spot or over an area, raising it,
// levelling it or giving it another colour. Later strokes go over earlier ones.
//
//   {"line": [[-9, 2], [0, 4], [8, 1]], "width": 1.4, "paint": "path", "rim": "pathEdge"}
//   {"line": [[12, 12]], "width": 6, "slope": 8, "raise": 3}
//   {"area": [[2, 2], [8, 2], [8, 7], [2, 7]], "level": -0.5, "slope": 1.5}
struct Stroke {
  static void describe(engine::Description& d);

  std::vector<engine::Vec2> line;  // x and z; one point is a round spot
  std::vector<engine::Vec2> area;  // its corners
  bool sharp = false;              // straight from corner to corner; else a soft curve
  float width = 1;                 // of a line or spot, over all
  float grow = 0;                  // of an area, beyond its corners
  float uneven = 0;                // how far its border wavers

  float raise = 0;
  float level = kAsItIs;  // to this height
  float slope = 1;        // how far beyond the border the height runs out

  std::string paint;  // "none" cuts the ground out
  std::string rim;    // along the border, inside
  float rimWidth = 0.12f;

  static constexpr float kAsItIs = -1000;
};

// A stroke that can be asked how far away it is.
class Brush {
 public:
  explicit Brush(const Stroke& stroke);
  float distance(engine::Vec2 at) const;  // negative inside; only a lower bound where that is far
  const Stroke& stroke() const { return stroke_; }
  const engine::Bounds& bounds() const { return bounds_; }  // x and y

 private:
  Stroke stroke_;
  std::vector<engine::Vec2> points_;
  engine::Bounds bounds_;
};

struct GroundSource {
  static void describe(engine::Description& d);

  int size = 0;       // along each side: 16, 32, 64, 128 ...; 0: no ground, as indoors
  float cell = 0.5f;  // how fine it may get
  std::string paint = "grass";
  float rolling = 0;  // height of gentle waves all over
  std::vector<Stroke> strokes;
};

// The ground's heights and colours around the place's middle.
class Ground {
 public:
  explicit Ground(const GroundSource& source);

  bool empty() const { return points_ == 0; }
  int points() const { return points_; }  // along each side, `cell` apart
  float cell() const { return cell_; }
  float reach() const { return static_cast<float>(points_ - 1) * cell_ / 2; }  // from the middle to a side
  const std::string& basePaint() const { return basePaint_; }
  const std::vector<Brush>& brushes() const { return brushes_; }

  engine::Vec2 place(int x, int z) const;
  float heightOf(int x, int z) const;   // of a grid's point; beyond the edge the nearest one's
  float height(engine::Vec2 at) const;  // between the grid's points
  float exactHeight(engine::Vec2 at) const;
  const std::string& paint(engine::Vec2 at) const;

 private:
  int points_ = 0;
  float cell_ = 1;
  float rolling_ = 0;
  std::string basePaint_;
  std::vector<Brush> brushes_;
  std::vector<float> heights_;
};

}  // namespace content
