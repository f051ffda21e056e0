#pragma once

#include <string>
#include <vector>

#include "engine/graphics/image.h"
#include "engine/graphics/mesh.h"
#include "tools/modeller/piece.h"

namespace content {

// A closed form of a body. Its colours lie where their own shapes reach into it.
struct BodyPart {
  static void describe(engine::Description& d);

  std::vector<ShapeStep> shape;
  int channel = 0;                       // one of the body's colours, which differ between its looks
  engine::Color color;                   // instead, where the channel is -1
  std::vector<PaintLayer> paint;         // of a layer its shape, and its channel or colour
  float edge = 0.02f;                    // of the triangles
  std::vector<std::string> bones, soft;  // that move it; none: those that are near
};

// A whole creature as one mesh. It needs no painted picture: each triangle has one colour of a short list.
struct Body {
  static void describe(engine::Description& d);

  std::vector<BodyPart> parts;
  std::vector<engine::Color> colors;
  std::vector<Look> looks;  // in other colours; none: only as it is
  std::vector<Spot> places;
};

struct MadeBody {
  engine::MeshData mesh;
  std::vector<engine::Color> fixedColors;  // that no look changes
};
MadeBody makeBody(const Body& body, const Skeleton& skeleton, const FindShape& findShape);
// The list of colours as a picture.
engine::Image paletteOf(const std::vector<engine::Color>& own, const std::vector<engine::Color>& fixed);

}  // namespace content
