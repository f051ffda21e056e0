/*
 * Finds ways across a world's mesh, directly or through a link. Components feed it: an enabled
 * surface sets the mesh, and links join and leave the list as they are switched. findPath() starts
 * with the direct way and lets each link with an end compete against the best so far. A way uses
 * one link at most, as links aren't chained.
 */
#include "engine/navigation/navigation.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world_service.h"

namespace engine {
namespace {

// Complete ways first, then those that end nearer to the goal.
bool better(const NavPath& a, const NavPath& b, Vec3 goal) {
  // Relies on the order of the enum: Invalid, Partial, Complete.
  if (a.status != b.status) return a.status > b.status;
  if (a.status == NavPath::Status::Complete) return a.length() < b.length();
  // The status is tested first because an invalid path may have no corners for back().
  return a.status == NavPath::Status::Partial &&
         glm::distance(a.corners.back(), goal) < glm::distance(b.corners.back(), goal);
}

NavPath throughLink(const NavMesh& mesh, Vec3 from, Vec3 entry, Vec3 exit, Vec3 to) {
  NavPath path = mesh.findPath(from, entry);
  // A link helps only if its entry can really be reached.
  if (path.status != NavPath::Status::Complete) return {};
  const NavPath rest = mesh.findPath(exit, to);
  path.status = rest.status;
  // Joining the corners makes length() count the gap as a straight line: legs of 4 and 3 with a
  // gap of 2 give 9.
  path.corners.insert(path.corners.end(), rest.corners.begin(), rest.corners.end());
  return path;
}

}  // namespace

Navigation& Navigation::of(World& world) { return serviceOf<Navigation>(world); }

NavPath Navigation::findPath(Vec3 from, Vec3 to) const {
  if (!mesh_) return {};
  NavPath best = mesh_->findPath(from, to);
  for (const NavLink& link : links_) {
    if (!link.end) continue;
    const Vec3 start = link.start ? link.start->position() : link.object().position();
    const Vec3 end = link.end->position();
    const auto consider = [&](Vec3 entry, Vec3 exit) {
      NavPath path = throughLink(*mesh_, from, entry, exit, to);
      // Equal ways don't replace each other, so the direct one wins a tie.
      if (better(path, best, to)) best = std::move(path);
    };
    consider(start, end);
    if (link.bothWays) consider(end, start);
  }
  return best;
}

std::optional<Vec3> Navigation::nearest(Vec3 point, float radius) const {
  return mesh_ ? mesh_->nearest(point, radius) : std::nullopt;
}

void NavSurface::describe(Description& d) { d.field("mesh", &NavSurface::mesh); }

void NavSurface::onEnable() { Navigation::of(world()).setMesh(mesh); }

void NavSurface::onDisable() {
  Navigation& navigation = Navigation::of(world());
  // Another surface may have set its own mesh meanwhile, and that one has to stay.
  if (navigation.mesh() == mesh) navigation.setMesh(nullptr);
}

void NavLink::describe(Description& d) {
  d.field("start", &NavLink::start).field("end", &NavLink::end).field("bothWays", &NavLink::bothWays);
}

void NavLink::onEnable() { Navigation::of(world()).links_.join(*this); }
void NavLink::onDisable() { Navigation::of(world()).links_.leave(*this); }

}  // namespace engine
