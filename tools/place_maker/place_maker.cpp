/*
 * Turns the description of one place into the contents of its files. The ground is made first,
 * since planting needs its heights and paints. Each planted thing then goes into the drawn meshes,
 * the lamp picture and the solids, while PlaceParts gathers what the template has to list. Scenery
 * ends early, with only a template and a model.
 */
#include "tools/place_maker/place_maker.h"

#include <cmath>

#include "engine/navigation/nav_mesh.h"
#include "tools/place_maker/ground_mesh.h"
#include "tools/place_maker/lamp_picture.h"
#include "tools/place_maker/merged_meshes.h"
#include "tools/place_maker/place_tree.h"
#include "tools/place_maker/planting.h"

namespace content {
namespace {

using engine::Vec2;
using engine::Vec3;

// Writes out the shared points, so that every three corners in a row are one triangle.
Corners cornersOf(const GroundMesh& ground) {
  Corners corners;
  for (const GroundMesh::Triangle& triangle : ground.triangles) {
    for (const std::uint32_t corner : triangle.corners) corners.push_back(ground.points[corner]);
  }
  return corners;
}

// Squares of a unit each, so that waves can run over them. They reach well under the shore.
void addWater(Corners& to, const Water& water, float level) {
  Stroke stroke;
  stroke.line = water.line;
  stroke.area = water.area;
  stroke.width = water.width;
  const Brush brush(stroke);
  const engine::Bounds& bounds = brush.bounds();
  // The brush's bounds are flat: their y is the place's z. Whole numbers keep the squares of all
  // waters on one grid; bounds from 2.3 to 5.1 give squares that start at 1 to 6.
  for (float z = std::floor(bounds.min.y) - 1; z <= bounds.max.y + 1; ++z) {
    for (float x = std::floor(bounds.min.x) - 1; x <= bounds.max.x + 1; ++x) {
      if (brush.distance(Vec2(x, z) + 0.5f) > 1.8f) continue;
      // Both triangles run in the order that makes them face up.
      const Vec3 a(x, level, z), b = a + Vec3(0, 0, 1), c = a + Vec3(1, 0, 1), d = a + Vec3(1, 0, 0);
      to.insert(to.end(), {a, b, c, a, c, d});
    }
  }
}

engine::Image footstepsOf(const Ground& ground, const Palette& palette) {
  constexpr float kPixel = 0.25f;
  const int size = static_cast<int>(ground.reach() * 2 / kPixel);
  engine::Image picture(size, size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      // The top row of the picture is the far end of z. With a reach of 32 the picture is 256
      // pixels wide, and its first pixel lies at x -31.875, z 31.875.
      const Vec2 at = (Vec2(x, size - 1 - y) + 0.5f) * kPixel - ground.reach();
      picture.at(x, y) = palette.footstep(ground.paint(at));
    }
  }
  return picture;
}

}  // namespace

MadePlace makePlace(const std::string& path, const Place& place, const Palette& palette, ThingShelf& things,
                    const ThingShelf::Fault& fault) {
  const Ground ground(place.ground);
  const GroundMesh groundMesh(ground, MergedMeshes::kSquare);
  MergedMeshes drawn(palette, fault);
  drawn.add(groundMesh);

  // Own objects keep their solids; those count for the ways all the same.
  PlaceParts parts;
  parts.path = path;
  parts.hasGround = !ground.empty();
  parts.reach = ground.reach();
  LampPicture lamps;
  // The first becomes the place's shared solids, the second is what the ways are baked from.
  Solids still, all;
  all[static_cast<std::size_t>(Solid::Ground)] = still[static_cast<std::size_t>(Solid::Ground)] = cornersOf(groundMesh);
  for (const Standing& standing : plant(place, ground, things, fault)) {
    drawn.add(standing);
    lamps.add(standing);
    for (std::size_t kind = 0; kind < kSolidKinds; ++kind) {
      const Corners& own = standing.thing->solids[kind];
      addCorners(all[kind], own, standing.matrix);
      if (standing.own == nullptr) {
        addCorners(still[kind], own, standing.matrix);
      } else if (!own.empty()) {
        // Without the matrix, as the template gives the object its position, turn and size, which
        // would otherwise count twice.
        parts.solids[solidName(standing.own->name, static_cast<Solid>(kind))] = joined(own);
      }
    }
    if (standing.own != nullptr) parts.own.push_back({standing.own, Vec3(standing.matrix[3])});
  }
  for (std::size_t kind = 0; kind < kSolidKinds; ++kind) {
    if (!still[kind].empty()) parts.solids[solidName({}, static_cast<Solid>(kind))] = joined(still[kind]);
  }

  // The ground's corners are moved out here, so all may be read only for the other kinds from now
  // on.
  engine::NavGround ways{std::move(all[static_cast<std::size_t>(Solid::Ground)]), {}, place.starts};
  for (const Solid kind : {Solid::Wall, Solid::Prop})
    addCorners(ways.obstacles, all[static_cast<std::size_t>(kind)], engine::Mat4(1));
  // Replaces the whole map, so it has to come before "Water" is added.
  parts.meshes = drawn.meshes();
  // The object stands at the water's level, where its mirror lies.
  parts.waterLevel = place.water.empty() ? 0 : place.water[0].level;
  Corners waters;
  for (const Water& water : place.water) {
    // Drawn water is measured from the first water's level, the ways from zero: levels 2 and 3.5
    // are drawn at 0 and 1.5, but baked at 2 and 3.5.
    addWater(waters, water, water.level - parts.waterLevel);
    addWater(water.swim ? ways.walkable : ways.obstacles, water, water.level);
  }
  if (!waters.empty()) parts.meshes["Water"] = parts.solids["Water"] = joined(waters);

  if (place.scenery) {
    parts.isScenery = true;
    parts.hasGround = false;
    parts.solids.clear();
    return {writePlaceTree(parts), modelOf(parts.meshes), {}, {}, {}, {}};
  }
  // Has to be set before the template is written, which tells the area.
  parts.lamps = lamps.area();
  const auto navigation = engine::bakeNavMesh(ways, place.walkers, path);
  return {writePlaceTree(parts),        modelOf(parts.meshes),
          modelOf(parts.solids),        navigation ? navigation->bytes() : std::string(),
          footstepsOf(ground, palette), lamps.paint()};
}

}  // namespace content
