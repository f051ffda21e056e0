#pragma once

#include "engine/graphics/mesh.h"
#include "tools/modeller/picture.h"

namespace content {

// Lays a thing on its picture as it is seen from the front, and beside or above that from the back. So a
// picture of it is drawn like two views, and nothing that runs around it is stretched.
struct ViewLayout {
  engine::Rect area;                // of the thing, seen from the front
  engine::Rect region{0, 0, 1, 1};  // of the picture
  float frontShare = 0.5f;
  bool stacked = false;  // for wide things

  engine::Vec2 place(engine::Vec3 point, bool back) const;
  PaintPlace at(engine::Vec2 uv) const;
  // Corners where front and back meet are there twice afterwards.
  void addTo(engine::MeshData& mesh) const;

  static engine::Rect around(const engine::MeshData& mesh);
};

}  // namespace content
