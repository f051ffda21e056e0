#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/image.h"
#include "tools/modeller/shape.h"

namespace content {

// Paints a shape's cross-section in one of a garment's colours, or in a colour that stays as it is.
struct PaintLayer {
  enum class Side { Both, Front, Back };
  static void describe(engine::Description& d);

  std::vector<ShapeStep> shape;  // empty: everywhere
  int channel = -1;              // 0 to 3
  engine::Color color;           // without a channel
  float cover = 1;
  float soft = 0;  // width of the edge
  Side side = Side::Both;
};
const std::array<const char*, 3>& enumNames(PaintLayer::Side);

// Where a place of the picture lies on the thing that wears it; z counts for nothing.
struct PaintPlace {
  engine::Vec2 point{0};
  bool back = false;
  bool used = true;
};
using FindPlace = std::function<PaintPlace(engine::Vec2 uv)>;

struct Pictures {
  engine::Image details;   // fixed colours over the others
  engine::Image channels;  // shares of the colours 1 to 3; the rest is colour 0
  bool hasDetails = false;
  bool hasChannels = false;

  Pictures() = default;
  void takeDetails(engine::Image image);  // instead of the painted ones; an empty image changes nothing
  Pictures(int size, const std::vector<PaintLayer>& layers, const FindPlace& findPlace, const FindShape& findShape);
};

}  // namespace content
