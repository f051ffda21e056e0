#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {
class Description;
}

namespace content {

class Shape;

// One step of a shape as content writes it:
//
//   {"add": "Ball", "at": [0, 1, 0], "size": [0.2, 0.25, 0.2], "blend": 0.05}
//   {"add": "Tube", "through": [[0.1, 0, 0], [0.1, 0.5, 0]], "radius": [0.05, 0.03], "mirror": true}
//   {"cut": "Box", "at": [0, 2, 0], "size": [1, 0.5, 1], "round": 0.02}
//   {"keep": "Like", "like": "body", "grow": 0.01}
//
// A step adds to what stands already, cuts away from it, or keeps only what lies in both.
struct ShapeStep {
  enum class Form { None, Ball, Box, Tube, Ring, Like };
  static void describe(engine::Description& d);

  Form add{}, cut{}, keep{};
  engine::Vec3 at{0, 0, 0};
  engine::Vec3 turn{0, 0, 0};
  engine::Vec3 size{0.1f, 0.1f, 0.1f};  // half the extent; of a ring its radius and thickness
  float round = 0;                      // of a box' edges
  std::vector<engine::Vec3> through;    // a tube's way
  std::vector<float> radius;            // along it; the last one holds
  float blend = 0;                      // how softly it flows into the rest
  float grow = 0;
  bool mirror = false;  // the same on the other side
  std::string like;     // another shape's name
};
const std::array<const char*, 6>& enumNames(ShapeStep::Form);

using FindShape = std::function<std::shared_ptr<const Shape>(const std::string& name)>;

// A solid made of simple ones that flow into each other.
class Shape {
 public:
  Shape(const std::vector<ShapeStep>& steps, const FindShape& findShape);

  float distance(engine::Vec3 point) const;  // negative inside
  engine::Vec3 normal(engine::Vec3 point) const;
  // The nearest point of the surface, for points that aren't far from it.
  engine::Vec3 onSurface(engine::Vec3 point) const;
  engine::Bounds bounds() const;                           // a box with all of it inside
  const std::string& missing() const { return missing_; }  // a shape that a step names in vain

 private:
  // A ball around something, to see quickly that it is far away.
  struct Around {
    engine::Vec3 center{0};
    float radius = 0;
  };
  struct Part {
    ShapeStep step;
    ShapeStep::Form form;
    engine::Quat unturn;
    std::shared_ptr<const Shape> like;
    Around around;
  };
  static float distance(const Part& part, engine::Vec3 point);
  static Around around(const Part& part);

  std::vector<Part> parts_;
  std::string missing_;
  Around around_;  // what was added
};

}  // namespace content
