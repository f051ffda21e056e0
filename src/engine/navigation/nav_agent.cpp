/*
 * Walks an object along the corners of a path that Navigation finds. setDestination() stores the
 * path, and onFrame() moves on by speed until stopDistance before its end. corner_ links them:
 * once it is behind the last corner, the agent stands still.
 */
#include "engine/navigation/nav_agent.h"

#include "engine/navigation/navigation.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

void NavAgent::describe(Description& d) {
  d.field("speed", &NavAgent::speed).field("stopDistance", &NavAgent::stopDistance);
}

bool NavAgent::setDestination(Vec3 goal) {
  NavPath path = Navigation::of(world()).findPath(object().position(), goal);
  // On failure the agent goes on along its old path.
  if (path.corners.size() < 2) return false;
  path_ = std::move(path);
  // Corner 0 is where the path starts.
  corner_ = 1;
  destination_ = goal;
  return true;
}

void NavAgent::stop() {
  path_ = {};
  corner_ = 0;
  velocity_ = Vec3(0);
}

void NavAgent::onDisable() { stop(); }

Vec3 NavAgent::nextPosition() const { return object().position(); }

float NavAgent::remainingDistance() const {
  float distance = 0;
  Vec3 from = object().position();
  for (std::size_t i = corner_; i < path_.corners.size(); ++i) {
    distance += glm::distance(from, path_.corners[i]);
    from = path_.corners[i];
  }
  return distance;
}

// Takes the height of the mesh below, since there may be hills between two corners of the path. On a link there is no
// mesh, and the position stays.
Vec3 NavAgent::onMesh(Vec3 position) const {
  constexpr float kReach = 1, kAside = 0.05f;
  const std::optional<Vec3> found = Navigation::of(world()).nearest(position, kReach);
  const bool below = found && glm::distance(flat(*found), flat(position)) < kAside;
  return below ? Vec3(position.x, found->y, position.z) : position;
}

void NavAgent::onFrame() {
  const float seconds = world().clock().deltaTime();
  if (corner_ >= path_.corners.size() || seconds <= 0) {
    velocity_ = Vec3(0);
    return;
  }
  const Vec3 start = object().position();
  Vec3 position = start;
  // Zero or less within stopDistance, and then the loop is skipped.
  float way = std::min(speed * seconds, remainingDistance() - stopDistance);
  while (way > 0 && corner_ < path_.corners.size()) {
    const Vec3 corner = path_.corners[corner_];
    const float distance = glm::distance(position, corner);
    position = moveTowards(position, corner, way);
    way -= distance;
    // What is left of the step goes towards the next corner: with 0.07 to go and a corner 0.05
    // away, 0.02 remain.
    if (way >= 0) ++corner_;
  }
  position = onMesh(position);
  velocity_ = (position - start) / seconds;
  object().setPosition(position);
}

}  // namespace engine
