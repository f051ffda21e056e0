/*
 * Opens baked bytes with Detour and answers path and nearest point questions on them. load()
 * builds the object in place and hands it out only after open() has checked mark and sum and
 * started the query. Both questions go through placeOf(), which moves a free point onto a polygon.
 * A path search writes to the query's node pool although findPath() is const, so one mesh serves
 * one search at a time.
 */
#include "engine/navigation/nav_mesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>

#include "engine/core/log.h"
#include "engine/data/hash.h"

namespace engine {
namespace {

constexpr std::string_view kMark = "NAVMESH1";
constexpr std::size_t kSumLength = 32;
constexpr int kNodes = 8192;        // looked at for one path
constexpr int kMaxPolygons = 1024;  // of one path
constexpr float kReach = 1;         // how far a path's end may lie beside the mesh
constexpr float kReachUp = 2;

struct Place {
  dtPolyRef polygon = 0;
  Vec3 point{0};
};

// The reach extends to both sides on each axis. A polygon of 0, Detour's null reference, means
// that nothing was found.
Place placeOf(const dtNavMeshQuery& query, Vec3 point, Vec3 reach) {
  const dtQueryFilter filter;
  Place place;
  query.findNearestPoly(&point.x, &reach.x, &filter, &place.polygon, &place.point.x);
  return place;
}

}  // namespace

float NavPath::length() const {
  float sum = 0;
  for (std::size_t i = 1; i < corners.size(); ++i) sum += glm::distance(corners[i - 1], corners[i]);
  return sum;
}

NavMesh::NavMesh(std::string bytes)
    : bytes_(std::move(bytes)),
      mesh_(dtAllocNavMesh(), dtFreeNavMesh),
      query_(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {}

NavMesh::~NavMesh() = default;

std::string NavMesh::pack(std::string_view baked) {
  return std::string(kMark) + contentHash(baked) + std::string(baked);
}

// The sum finds damage that the pathfinder couldn't survive.
bool NavMesh::open() {
  // 8 + 32 = 40 bytes come before the tile, so 40 bytes or fewer hold none.
  const std::size_t start = kMark.size() + kSumLength;
  if (bytes_.size() <= start || !bytes_.starts_with(kMark)) return false;
  tile_ = bytes_.substr(start);
  if (contentHash(tile_) != std::string_view(bytes_).substr(kMark.size(), kSumLength)) return false;
  // With flags 0 Detour takes no ownership and goes on using this memory, so tile_ must stay
  // unchanged and outlive mesh_.
  auto* data = reinterpret_cast<unsigned char*>(tile_.data());
  return dtStatusSucceed(mesh_->init(data, static_cast<int>(tile_.size()), 0)) &&
         dtStatusSucceed(query_->init(mesh_.get(), kNodes));
}

std::shared_ptr<const NavMesh> NavMesh::load(std::string bytes, std::string_view name) {
  const auto mesh = std::make_shared<NavMesh>(std::move(bytes));
  mesh->name = name;
  if (mesh->open()) return mesh;
  logWarning("\"" + std::string(name) + "\" is no navigation mesh");
  return nullptr;
}

NavPath NavMesh::findPath(Vec3 from, Vec3 to) const {
  const Vec3 reach(kReach, kReachUp, kReach);
  const Place start = placeOf(*query_, from, reach);
  Place end = placeOf(*query_, to, reach);
  if (!start.polygon || !end.polygon) return {};

  const dtQueryFilter filter;
  std::array<dtPolyRef, kMaxPolygons> polygons;
  int count = 0;
  query_->findPath(start.polygon, end.polygon, &start.point.x, &end.point.x, &filter, polygons.data(), &count,
                   kMaxPolygons);
  if (count == 0) return {};
  NavPath path;
  path.status = NavPath::Status::Complete;
  // Where the goal is out of reach, Detour's way ends in the polygon nearest to it. The end point
  // has to move there too.
  if (polygons[static_cast<std::size_t>(count) - 1] != end.polygon) {
    path.status = NavPath::Status::Partial;
    const Vec3 wanted = end.point;
    query_->closestPointOnPoly(polygons[static_cast<std::size_t>(count) - 1], &wanted.x, &end.point.x, nullptr);
  }
  // Detour writes straight into the vector, so it gets its full size first and is cut to the real
  // count afterwards.
  path.corners.resize(kMaxPolygons);
  int corners = 0;
  query_->findStraightPath(&start.point.x, &end.point.x, polygons.data(), count, &path.corners[0].x, nullptr, nullptr,
                           &corners, kMaxPolygons);
  path.corners.resize(static_cast<std::size_t>(corners));
  return path;
}

std::optional<Vec3> NavMesh::nearest(Vec3 point, float radius) const {
  // The box reaches farther than the radius at its corners: with radius 1, a place off by 0.9 in x
  // and z is 1.27 away and refused.
  const Place place = placeOf(*query_, point, Vec3(radius));
  if (!place.polygon || glm::distance(place.point, point) > radius) return std::nullopt;
  return place.point;
}

}  // namespace engine
