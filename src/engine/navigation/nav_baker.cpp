/*
 * Bakes triangles into a navigation mesh, with Recast for the geometry and Detour for the finished
 * tile. The World version of bakeNavMesh() gathers triangles from colliders and passes them to the
 * other, which sets up the grid and runs the Baker. Each of its steps reads what the one before
 * left in the members, so their order is fixed and the first failure ends the run. Where no tile
 * results, a warning is logged and null returned.
 */
#include "engine/navigation/nav_baker.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/log.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_triangles.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

constexpr int kCorners = 6;      // a polygon has at most
constexpr int kMaxCells = 4000;  // along one side
constexpr std::uint16_t kWalkable = 1;

// Recast and Detour objects have to go back through their own free functions, so each pointer
// carries its one along.
template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

rcConfig makeConfig(const NavGround& ground, const NavSettings& settings) {
  Bounds bounds;
  for (const Vec3 corner : ground.walkable) bounds.add(corner);
  const Vec3 size = bounds.size();
  rcConfig config{};
  // A large world is looked at more coarsely.
  config.cs = std::max({settings.cellSize, 0.01f, std::max(size.x, size.z) / kMaxCells});
  // Recast keeps heights in 13 bits, so at most 8191 steps; dividing by 8000 stays below that.
  config.ch = std::max({settings.cellHeight, 0.01f, size.y / 8000});
  config.walkableSlopeAngle = settings.slope;
  // From here on sizes count in cells. Height and radius are rounded up and climb down, so that
  // rounding never lets an agent through where it doesn't fit: a radius of 0.5 in cells of 0.2
  // becomes 3, a climb of 0.5 in steps of 0.2 becomes 2. Recast wants a height of at least 3.
  config.walkableHeight = std::max(static_cast<int>(std::ceil(settings.height / config.ch)), 3);
  config.walkableClimb = static_cast<int>(std::floor(settings.climb / config.ch));
  config.walkableRadius = static_cast<int>(std::ceil(settings.radius / config.cs));
  config.maxEdgeLen = static_cast<int>(12 / config.cs);
  config.maxSimplificationError = 1.3f;
  config.minRegionArea = 64;
  config.mergeRegionArea = 400;
  config.maxVertsPerPoly = kCorners;
  config.detailSampleDist = config.cs * 6;
  config.detailSampleMaxError = config.ch;
  std::copy_n(&bounds.min.x, 3, config.bmin);
  std::copy_n(&bounds.max.x, 3, config.bmax);
  // The bounds come from the walkable triangles alone. This room above the highest of them lets
  // obstacles standing there into the grid, which would otherwise cut them off.
  config.bmax[1] += settings.height;
  rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
  return config;
}

// From triangles to cells, to regions, to polygons.
class Baker {
 public:
  explicit Baker(const rcConfig& config) : config_(config) {}

  bool run(const NavGround& ground) { return cells(ground) && regions() && polygons(ground.starts); }
  std::string tile(const NavSettings& settings);

 private:
  bool cells(const NavGround& ground);
  bool addTriangles(const std::vector<Vec3>& triangles, bool walkable);
  bool regions();
  bool polygons(const std::vector<Vec3>& starts);
  int polygonAt(Vec3 point) const;
  void keepReachable(const std::vector<Vec3>& starts);

  rcConfig config_;
  rcContext context_{false};
  Owned<rcHeightfield> solid_{rcAllocHeightfield(), rcFreeHeightField};
  Owned<rcCompactHeightfield> open_{rcAllocCompactHeightfield(), rcFreeCompactHeightfield};
  Owned<rcContourSet> contours_{rcAllocContourSet(), rcFreeContourSet};
  Owned<rcPolyMesh> mesh_{rcAllocPolyMesh(), rcFreePolyMesh};
  Owned<rcPolyMeshDetail> detail_{rcAllocPolyMeshDetail(), rcFreePolyMeshDetail};
};

bool Baker::addTriangles(const std::vector<Vec3>& triangles, bool walkable) {
  if (triangles.size() < 3) return true;
  const int corners = static_cast<int>(triangles.size()), count = corners / 3;
  std::vector<int> indices(triangles.size());
  // The points are a plain list, three to a triangle, but Recast wants indices: 0, 1, 2 and so on.
  // With 7 points there are 2 triangles, and the last point is left out.
  std::iota(indices.begin(), indices.end(), 0);
  // Area 0 means not walkable. Only triangles no steeper than the slope are marked otherwise, and
  // obstacles all stay at 0.
  std::vector<unsigned char> areas(static_cast<std::size_t>(count), 0);
  const float* points = &triangles[0].x;
  if (walkable) {
    rcMarkWalkableTriangles(&context_, config_.walkableSlopeAngle, points, corners, indices.data(), count,
                            areas.data());
  }
  // An obstacle is never joined with the ground below it, or a low one would be walked on.
  return rcRasterizeTriangles(&context_, points, corners, indices.data(), areas.data(), count, *solid_,
                              walkable ? config_.walkableClimb : 0);
}

bool Baker::cells(const NavGround& ground) {
  if (!rcCreateHeightfield(&context_, *solid_, config_.width, config_.height, config_.bmin, config_.bmax, config_.cs,
                           config_.ch) ||
      !addTriangles(ground.walkable, true)) {
    return false;
  }
  // Has to run before the obstacles are added: it makes low steps above walkable ground walkable,
  // and would do the same to the tops of low obstacles.
  rcFilterLowHangingWalkableObstacles(&context_, config_.walkableClimb, *solid_);
  if (!addTriangles(ground.obstacles, false)) return false;
  // These two need the obstacles in place, which take away headroom. They drop cells beside a drop
  // deeper than the climb, and cells with too little room above.
  rcFilterLedgeSpans(&context_, config_.walkableHeight, config_.walkableClimb, *solid_);
  rcFilterWalkableLowHeightSpans(&context_, config_.walkableHeight, *solid_);
  return rcBuildCompactHeightfield(&context_, config_.walkableHeight, config_.walkableClimb, *solid_, *open_);
}

bool Baker::regions() {
  // The area shrinks by the agent's radius first, so that its centre may later go right up to the
  // edge of the mesh. The regions then grow from the distance field, which has to be built before
  // them.
  return rcErodeWalkableArea(&context_, config_.walkableRadius, *open_) && rcBuildDistanceField(&context_, *open_) &&
         rcBuildRegions(&context_, *open_, 0, config_.minRegionArea, config_.mergeRegionArea) &&
         rcBuildContours(&context_, *open_, config_.maxSimplificationError, config_.maxEdgeLen, *contours_);
}

bool Baker::polygons(const std::vector<Vec3>& starts) {
  if (!rcBuildPolyMesh(&context_, *contours_, config_.maxVertsPerPoly, *mesh_) || mesh_->npolys == 0) return false;
  // Recast leaves the flags at 0, and a Detour filter passes only polygons that share a flag with
  // it. Setting a flag back to 0 thus closes a polygon without rebuilding the mesh.
  std::fill_n(mesh_->flags, mesh_->npolys, kWalkable);
  if (!starts.empty()) keepReachable(starts);
  return rcBuildPolyMeshDetail(&context_, *mesh_, *open_, config_.detailSampleDist, config_.detailSampleMaxError,
                               *detail_);
}

// The polygon under or over a point, -1 where there is none; of several floors the nearest.
int Baker::polygonAt(Vec3 point) const {
  int found = -1;
  float nearest = kUnlimited;
  for (int polygon = 0; polygon < mesh_->npolys; ++polygon) {
    // Each polygon takes 2 * nvp entries, first its corners and then its neighbours. One with
    // fewer corners is filled up with RC_MESH_NULL_IDX.
    const std::uint16_t* corners = &mesh_->polys[polygon * mesh_->nvp * 2];
    int count = 0;
    while (count < mesh_->nvp && corners[count] != RC_MESH_NULL_IDX) ++count;
    // Turns a corner from cells into world units. The remainder leads from the last corner back to
    // the first and so closes the outline.
    const auto at = [&](int corner) {
      const std::uint16_t* v = &mesh_->verts[corners[corner % count] * 3];
      return Vec3(v[0], v[1], v[2]) * Vec3(mesh_->cs, mesh_->ch, mesh_->cs) +
             Vec3(mesh_->bmin[0], mesh_->bmin[1], mesh_->bmin[2]);
    };
    // Each edge votes for the side on which the point lies. The polygons are convex, so inside all
    // votes agree, whichever way the corners run: 5 edges give 5 or -5, while a single vote
    // against makes it 3 or -3.
    int inside = 0;
    for (int i = 0; i < count; ++i) {
      const Vec3 edge = at(i + 1) - at(i), way = point - at(i);
      inside += edge.x * way.z - edge.z * way.x >= 0 ? 1 : -1;
    }
    const float height = std::abs(at(0).y - point.y);
    if (std::abs(inside) != count || height >= nearest) continue;
    nearest = height;
    found = polygon;
  }
  return found;
}

// Closes all polygons and then opens again those that can be reached from a start, going from
// neighbour to neighbour. A flag already set also marks a polygon as visited, so circles come to
// an end.
void Baker::keepReachable(const std::vector<Vec3>& starts) {
  std::fill_n(mesh_->flags, mesh_->npolys, std::uint16_t{0});
  std::vector<int> open;
  for (const Vec3 start : starts) open.push_back(polygonAt(start));
  while (!open.empty()) {
    const int polygon = open.back();
    open.pop_back();
    // A start beside the mesh came in as -1 and is passed over.
    if (polygon < 0 || mesh_->flags[polygon] != 0) continue;
    mesh_->flags[polygon] = kWalkable;
    // The second half of the polygon's entries: with 6 corners at most, polygon 2 has its corners
    // from 24 on and its neighbours from 30 on.
    const std::uint16_t* neighbours = &mesh_->polys[(polygon * 2 + 1) * mesh_->nvp];
    for (int i = 0; i < mesh_->nvp; ++i) {
      // An edge with nothing behind it holds a number beyond the polygon count.
      if (neighbours[i] < mesh_->npolys) open.push_back(neighbours[i]);
    }
  }
}

std::string Baker::tile(const NavSettings& settings) {
  dtNavMeshCreateParams params{};
  params.verts = mesh_->verts;
  params.vertCount = mesh_->nverts;
  params.polys = mesh_->polys;
  params.polyAreas = mesh_->areas;
  params.polyFlags = mesh_->flags;
  params.polyCount = mesh_->npolys;
  params.nvp = mesh_->nvp;
  params.detailMeshes = detail_->meshes;
  params.detailVerts = detail_->verts;
  params.detailVertsCount = detail_->nverts;
  params.detailTris = detail_->tris;
  params.detailTriCount = detail_->ntris;
  // World units again, unlike the cell counts in config_. The cell sizes below do come from
  // config_, since makeConfig() may have made them coarser than the settings.
  params.walkableHeight = settings.height;
  params.walkableRadius = settings.radius;
  params.walkableClimb = settings.climb;
  std::copy_n(mesh_->bmin, 3, params.bmin);
  std::copy_n(mesh_->bmax, 3, params.bmax);
  params.cs = config_.cs;
  params.ch = config_.ch;
  params.buildBvTree = true;
  unsigned char* data = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&params, &data, &size)) return {};
  // Detour allocated the block, so dtFree() releases it. The string has copied the bytes by then.
  const Owned<unsigned char> owned(data, [](unsigned char* bytes) { dtFree(bytes); });
  return {reinterpret_cast<const char*>(data), static_cast<std::size_t>(size)};
}

}  // namespace

void NavSettings::describe(Description& d) {
  d.field("radius", &NavSettings::radius).field("height", &NavSettings::height).field("climb", &NavSettings::climb);
  d.field("slope", &NavSettings::slope).field("cellSize", &NavSettings::cellSize);
  d.field("cellHeight", &NavSettings::cellHeight);
}

std::shared_ptr<const NavMesh> bakeNavMesh(const NavGround& ground, const NavSettings& settings,
                                           std::string_view name) {
  if (ground.walkable.size() >= 3) {
    Baker baker(makeConfig(ground, settings));
    const std::string tile = baker.run(ground) ? baker.tile(settings) : std::string();
    if (!tile.empty()) return NavMesh::load(NavMesh::pack(tile), name);
  }
  logWarning("Navigation mesh \"" + std::string(name) + "\": there is nothing to walk on");
  return nullptr;
}

std::shared_ptr<const NavMesh> bakeNavMesh(World& world, std::uint32_t layers, const NavSettings& settings,
                                           std::string_view name) {
  NavGround ground;
  for (const Collider* collider : world.findAll<Collider>()) {
    const bool chosen = (layers & layerMask(collider->object().layer())) != 0;
    // Everything goes in as walkable and the slope sorts out the walls. Obstacles and starts stay
    // empty, so no part is closed for being out of reach.
    if (chosen && !collider->trigger && collider->enabled()) addColliderTriangles(*collider, ground.walkable);
  }
  return bakeNavMesh(ground, settings, name);
}

}  // namespace engine
