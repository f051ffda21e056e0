/*
 * Answers rays, swept balls and overlaps for one world, and drives the solver's fixed step. Each
 * question first asks the collider tree for candidates, drops those of other layers or unwanted
 * triggers, and then tests the exact shape. Rays are worked out by hitByRay, while sweeps and
 * overlaps go through Bullet and the solver. Ray and sweep hits are gathered nearest first in a
 * list of fixed size, and the single-hit forms are the same queries with room for one.
 */
#include "engine/physics/physics.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/physics/collider_tree.h"
#include "engine/physics/solver.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world_service.h"

namespace engine {
namespace {

// Far enough for every scene, and numbers stay exact.
constexpr float kFar = 1e6f;

// Layer 3 gives the mask 8, which layers = 9 lets through and layers = 6 does not.
bool matches(const PlacedCollider& placed, std::uint32_t layers, Triggers triggers) {
  return (layers & layerMask(placed.object->layer())) != 0 && (triggers == Triggers::Hit || !placed.collider->trigger);
}

// Keeps the nearest hits of a list that can't grow.
struct NearestHits {
  // Must not be empty, as a full list reads its last entry; the queries return early for that.
  std::span<RayHit> hits;
  std::size_t count = 0;

  // Once the list is full, only what is nearer than its last hit is worth finding.
  float reach(float length) const { return count == hits.size() ? hits[count - 1].distance : length; }
  // A full list loses its last hit, so the caller must check reach first. With room for two and
  // distances 3 and 7, adding 5 drops the 7, finds 3 not greater and stores 5 second.
  void add(const RayHit& hit) {
    if (count == hits.size()) --count;
    std::size_t place = count++;
    for (; place > 0 && hits[place - 1].distance > hit.distance; --place) hits[place] = hits[place - 1];
    hits[place] = hit;
  }
};

struct SweepResult : btCollisionWorld::ConvexResultCallback {
  btVector3 normal, point;
  btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorld) override {
    // Narrows the sweep, so that later results of the same shape have to be nearer.
    m_closestHitFraction = result.m_hitFraction;
    normal = inWorld ? result.m_hitNormalLocal
                     : result.m_hitCollisionObject->getWorldTransform().getBasis() * result.m_hitNormalLocal;
    point = result.m_hitPointLocal;
    return m_closestHitFraction;
  }
};

}  // namespace

Physics::Physics(World& world)
    : world_(world), tree_(std::make_unique<ColliderTree>()), solver_(std::make_unique<Solver>()) {}

// Stands here because the header only declares the types that the pointers own.
Physics::~Physics() = default;

Physics& Physics::of(World& world) { return serviceOf<Physics>(world, Phase::FixedStep); }

// Gravity is handed over at each step, so a change counts from the next one.
void Physics::update() { solver_->step(*tree_, gravity_, world_.clock().fixedStep()); }

// --- rays ---

std::size_t Physics::raycastAll(const Ray& ray, float length, std::span<RayHit> hits, std::uint32_t layers,
                                Triggers triggers) {
  // With a unit direction, distances along the ray are world lengths, whatever length the caller's
  // direction has.
  const Ray unit{ray.origin, normalizedOrZero(ray.direction)};
  if (unit.direction == Vec3(0) || hits.empty()) return 0;
  // An unlimited length is infinite, and no end point could be computed from it.
  const float reach = std::min(length, kFar);
  NearestHits nearest{hits};
  tree_->alongRay(unit, reach, 0, [&](const PlacedCollider& placed) {
    RayHit hit;
    if (matches(placed, layers, triggers) && hitByRay(placed, unit, nearest.reach(reach), hit)) nearest.add(hit);
  });
  return nearest.count;
}

std::vector<RayHit> Physics::raycastAll(const Ray& ray, float length, std::uint32_t layers, Triggers triggers) {
  // Each candidate adds one hit at most, so this is room enough; the list is then cut to what was
  // found.
  std::vector<RayHit> hits(tree_->all().size());
  hits.resize(raycastAll(ray, length, hits, layers, triggers));
  return hits;
}

std::optional<RayHit> Physics::raycast(const Ray& ray, float length, std::uint32_t layers, Triggers triggers) {
  RayHit hit;
  if (raycastAll(ray, length, {&hit, 1}, layers, triggers) == 0) return std::nullopt;
  return hit;
}

bool Physics::lineHits(Vec3 from, Vec3 to, std::uint32_t layers, Triggers triggers) {
  // Two equal points give no direction, so the answer is false.
  return raycast({from, to - from}, glm::distance(from, to), layers, triggers).has_value();
}

// --- volumes ---

std::size_t Physics::sweepSphereAll(const Ray& ray, float radius, float length, std::span<RayHit> hits,
                                    std::uint32_t layers, Triggers triggers) {
  const Ray unit{ray.origin, normalizedOrZero(ray.direction)};
  if (unit.direction == Vec3(0) || hits.empty()) return 0;
  const float reach = std::min(length, kFar);
  btSphereShape ball(radius);
  NearestHits nearest{hits};
  tree_->alongRay(unit, reach, radius, [&](const PlacedCollider& placed) {
    if (!matches(placed, layers, triggers)) return;
    const btTransform from(btQuaternion::getIdentity(), toBullet(unit.origin));
    const btTransform to(btQuaternion::getIdentity(), toBullet(unit.origin + unit.direction * reach));
    // A ball that already overlaps the collider at its start doesn't hit it.
    if (solver_->touches(placed, ball, from)) return;
    // Carries the pose that SweepResult needs to turn a local normal into the world.
    btCollisionObject object;
    object.setWorldTransform(placed.pose);
    SweepResult result;
    btCollisionWorld::objectQuerySingle(&ball, from, to, &object, placed.shape.get(), placed.pose, result, 0);
    // The fraction is a share of the whole way: 0.25 of a reach of 8 puts the centre at 2. While
    // the list has room, any hit counts.
    if (!result.hasHit() || result.m_closestHitFraction * reach >= nearest.reach(kUnlimited)) return;
    nearest.add(
        {fromBullet(result.point), fromBullet(result.normal), result.m_closestHitFraction * reach, placed.collider});
  });
  return nearest.count;
}

std::optional<RayHit> Physics::sweepSphere(const Ray& ray, float radius, float length, std::uint32_t layers,
                                           Triggers triggers) {
  RayHit hit;
  if (sweepSphereAll(ray, radius, length, {&hit, 1}, layers, triggers) == 0) return std::nullopt;
  return hit;
}

// The tree is asked with the box around the posed shape, which may hold more than the shape
// itself, so each candidate is then tested exactly. Results come in the tree's order, not by
// distance.
template <class Found>
void Physics::eachOverlap(btConvexShape& shape, const btTransform& pose, std::uint32_t layers, Triggers triggers,
                          Found found) {
  btVector3 min, max;
  shape.getAabb(pose, min, max);
  tree_->inBox({fromBullet(min), fromBullet(max)}, [&](PlacedCollider& placed) {
    if (matches(placed, layers, triggers) && solver_->touches(placed, shape, pose)) found(*placed.collider);
  });
}

std::vector<Collider*> Physics::overlaps(btConvexShape& shape, const btTransform& pose, std::uint32_t layers,
                                         Triggers triggers) {
  std::vector<Collider*> all;
  eachOverlap(shape, pose, layers, triggers, [&all](Collider& collider) { all.push_back(&collider); });
  return all;
}

bool Physics::anyInBox(Vec3 center, Vec3 halfSize, const Quat& rotation, std::uint32_t layers, Triggers triggers) {
  btBoxShape box(toBullet(halfSize));
  bool any = false;
  eachOverlap(box, btTransform(toBullet(rotation), toBullet(center)), layers, triggers,
              [&any](Collider&) { any = true; });
  return any;
}

std::vector<Collider*> Physics::overlapBox(Vec3 center, Vec3 halfSize, const Quat& rotation, std::uint32_t layers,
                                           Triggers triggers) {
  btBoxShape box(toBullet(halfSize));
  return overlaps(box, btTransform(toBullet(rotation), toBullet(center)), layers, triggers);
}

std::vector<Collider*> Physics::overlapSphere(Vec3 center, float radius, std::uint32_t layers, Triggers triggers) {
  btSphereShape ball(radius);
  return overlaps(ball, btTransform(btQuaternion::getIdentity(), toBullet(center)), layers, triggers);
}

}  // namespace engine
