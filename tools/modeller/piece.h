#pragma once

#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "tools/modeller/decal.h"
#include "tools/modeller/picture.h"
#include "tools/modeller/skeleton.h"

namespace content {

// The same thing in other colours, one a channel.
struct Look {
  static void describe(engine::Description& d);

  std::string name;
  std::vector<engine::Color> colors;
};

// A spot on a thing that the client looks for.
struct Spot {
  static void describe(engine::Description& d);

  std::string name;
  engine::Vec3 at{0, 0, 0};
};

// One thing that a figure wears or holds, as content writes it.
struct Piece {
  static void describe(engine::Description& d);

  std::vector<ShapeStep> shape;
  std::vector<Decal> decals;
  std::string ground = "figure";  // the shape on which they lie
  float edge = 0.015f;            // of the triangles
  std::vector<std::string> bones, soft;
  bool rigid = false;  // carried by one bone as a whole
  std::vector<PaintLayer> paint;
  int picture = 256;                  // pixels
  std::vector<engine::Color> colors;  // where no table tells them
  std::vector<Look> looks;
  std::vector<Spot> places;
  std::string tree;  // a template with what else it has and can do
};

struct MadePiece {
  engine::MeshData mesh;
  Pictures pictures;
};

MadePiece makePiece(const Piece& piece, const Skeleton& skeleton, const FindShape& findShape);

// Decals in a sub-mesh of their own, each on its own field of the region; their colours as paint for it.
struct DecalSheet {
  engine::MeshData mesh;
  std::vector<PaintLayer> paint;  // in texture coordinates

  DecalSheet(const std::vector<Decal>& decals, const Shape& ground, const Skeleton& skeleton,
             const engine::Rect& region);
};

}  // namespace content
