/*
 * Turns a written piece into a mesh with its pictures, in one of two ways. A piece with decals
 * becomes a sheet of them lying on a ground shape; its own shape is then not looked at. Otherwise
 * the shape's surface is made into triangles, split, weighted to bones and laid out in the
 * picture, and the same layout then tells the painter where each pixel lies.
 */
#include "tools/modeller/piece.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/surface.h"
#include "tools/modeller/view_layout.h"

namespace content {

using engine::MeshData;
using engine::Rect;
using engine::Vec2;
using engine::Vec3;

void Look::describe(engine::Description& d) { d.field("name", &Look::name).field("colors", &Look::colors); }
void Spot::describe(engine::Description& d) { d.field("name", &Spot::name).field("at", &Spot::at); }

void Piece::describe(engine::Description& d) {
  d.field("shape", &Piece::shape).field("decals", &Piece::decals).field("ground", &Piece::ground);
  d.field("edge", &Piece::edge).field("bones", &Piece::bones).field("soft", &Piece::soft);
  d.field("rigid", &Piece::rigid).field("paint", &Piece::paint).field("picture", &Piece::picture);
  d.field("colors", &Piece::colors).field("looks", &Piece::looks).field("places", &Piece::places);
  d.field("tree", &Piece::tree);
}

DecalSheet::DecalSheet(const std::vector<Decal>& decals, const Shape& ground, const Skeleton& skeleton,
                       const Rect& region) {
  // The fields form a grid that is nearly square: 5 decals give 3 columns and (5 + 2) / 3 = 2
  // rows. Without decals there are 0 columns, but then the loop that divides by them doesn't run.
  const int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(decals.size()))));
  const int rows = columns > 0 ? (static_cast<int>(decals.size()) + columns - 1) / columns : 1;
  for (std::size_t i = 0; i < decals.size(); ++i) {
    const Decal& decal = decals[i];
    const Vec2 size(region.width / static_cast<float>(columns), region.height / static_cast<float>(rows));
    const Vec2 corner(region.x + size.x * static_cast<float>(static_cast<int>(i) % columns),
                      region.y + size.y * static_cast<float>(static_cast<int>(i) / columns));
    // Both sides use the same field, so a mirrored decal needs no more room in the picture.
    for (const bool mirrored : {false, true}) {
      if (mirrored && !decal.mirror) continue;
      MeshData own = decalMesh(decal, ground, mirrored);
      // Keeps 6% free on each side, so that neighbouring fields don't run into each other. The
      // 0.88 in makePiece is what this leaves.
      const Vec2 margin = size * 0.06f;
      for (Vec2& uv : own.uvs[0]) uv = corner + margin + uv * (size - 2.0f * margin);
      Skeleton::Pull pull{{decal.bone}, decal.soft};
      // The mirrored copy hangs on the bones of the other side.
      for (auto* bones : {&pull.bones, &pull.soft}) {
        if (mirrored) std::ranges::transform(*bones, bones->begin(), otherSide);
      }
      skeleton.addWeights(own, pull);
      append(mesh, own, 0);
      mesh.bindPoses = own.bindPoses;
    }
    PaintLayer layer;
    ShapeStep field;
    // The field as a box in texture coordinates. It lies around z = 0, where Pictures measures its
    // distances.
    field.add = ShapeStep::Form::Box;
    field.at = Vec3(corner + size * 0.5f, 0);
    field.size = Vec3(size * 0.5f, 1);
    layer.shape = {field};
    layer.channel = decal.channel;
    layer.color = decal.color;
    // Colour 0 is what remains without any shares, so it needs no paint.
    if (decal.channel != 0) paint.push_back(layer);
  }
}

MadePiece makePiece(const Piece& piece, const Skeleton& skeleton, const FindShape& findShape) {
  if (!piece.decals.empty()) {
    const std::shared_ptr<const Shape> ground = findShape(piece.ground);
    // One decal fills the whole region, so its texture coordinates run from 0.06 to 0.94. The
    // mapping below takes these to -0.44 * 2 / 0.88 = -1 and to 1.
    DecalSheet sheet(piece.decals, *ground, skeleton, {0, 0, 1, 1});
    // Painted on a square from -1 to 1.
    const auto findPlace = [](Vec2 uv) { return PaintPlace{(uv - 0.5f) * (2 / 0.88f), false, true}; };
    return {std::move(sheet.mesh), Pictures(piece.picture, piece.paint, findPlace, findShape)};
  }
  const Shape shape(piece.shape, findShape);
  MeshData mesh = surfaceOf(shape, piece.edge);
  // This changes the mesh, so it comes before the weights and the layout, which are worked out for
  // the final vertices. Unknown names and bones with nothing above them are passed over.
  for (const std::string& name : piece.soft) {
    const int bone = skeleton.find(name);
    if (bone >= 0 && skeleton.bones()[static_cast<std::size_t>(bone)].above) {
      splitAtHeight(mesh, skeleton.bones()[static_cast<std::size_t>(bone)].at.y);
    }
  }
  ViewLayout layout;
  layout.area = ViewLayout::around(mesh);
  layout.stacked = layout.area.width > layout.area.height;
  if (!piece.rigid) skeleton.addWeights(mesh, {piece.bones, piece.soft});
  layout.addTo(mesh);
  // The layout is held by reference, which is enough because Pictures calls the function only
  // while it is being built.
  return {std::move(mesh), Pictures(
                               piece.picture, piece.paint, [&layout](Vec2 uv) { return layout.at(uv); }, findShape)};
}

}  // namespace content
