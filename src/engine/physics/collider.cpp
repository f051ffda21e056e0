/*
 * Connects collider components to the collision world. Enabling one gives it an entry in the
 * world's ColliderTree, and disabling takes that away again. Setters only store their value and
 * mark the entry through changeShape(); the tree calls makeShape() with the object's world scale
 * when it next refreshes. Questions about a collider go through placed(), which forces that
 * refresh first.
 */
#include "engine/physics/collider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/log.h"
#include "engine/physics/collider_tree.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/solid_surface.h"
#include "engine/physics/solver.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/shared_asset.h"

namespace engine {
namespace {

constexpr float kThinnest = 0.0005f;

// Drops the sign of mirrored scales and keeps flat shapes from having no thickness at all.
float extent(float value) { return std::max(std::abs(value), kThinnest); }

// Of a mesh: shares its triangles and their tree, but no knowledge of edges.
struct MeshShape final : btBvhTriangleMeshShape {
  explicit MeshShape(std::shared_ptr<const SolidMesh> solid)
      : btBvhTriangleMeshShape(&solid->surface()->triangles, true, false), mesh(std::move(solid)) {
    setOptimizedBvh(mesh->surface()->whole.getOptimizedBvh());
    setMargin(kThinnest);
  }
  // Keeps alive the triangles and the tree, to which the base holds only pointers.
  std::shared_ptr<const SolidMesh> mesh;
};

}  // namespace

// --- every collider ---

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::describe(Description& d) {
  d.field("trigger", &Collider::trigger).field("friction", &Collider::friction).field("bounce", &Collider::bounce);
  d.field("center", &Collider::center_);
}

void Collider::onEnable() { placed_ = &Physics::of(world()).tree().add(*this); }

void Collider::onDisable() {
  if (!placed_) return;
  Physics& physics = Physics::of(world());
  // The solver has to let go first, because removal from the tree destroys the entry.
  physics.solver().remove(*placed_);
  physics.tree().remove(*std::exchange(placed_, nullptr));
}

void Collider::changeShape() {
  // While disabled there is nothing to mark: enabling makes a new entry, whose shape is built from
  // the current values.
  if (placed_) placed_->tree->reshape(*placed_);
}

PlacedCollider* Collider::placed() const {
  // Brings every waiting collider of the tree up to date, not just this one. The result is null
  // while disabled, and its shape may be missing.
  if (placed_) placed_->tree->refresh();
  return placed_;
}

void Collider::setCenter(Vec3 center) {
  center_ = center;
  changeShape();
}

Bounds Collider::worldBounds() const {
  const PlacedCollider* place = placed();
  Bounds bounds;
  // Without a shape the bounds come back as they were constructed, with nothing added.
  if (!place || !place->shape) return bounds;
  btVector3 min, max;
  place->shape->getAabb(place->pose, min, max);
  bounds.add(fromBullet(min));
  bounds.add(fromBullet(max));
  return bounds;
}

std::optional<RayHit> Collider::raycast(const Ray& ray, float length) const {
  const PlacedCollider* place = placed();
  RayHit hit;
  // With a direction of length 1, length counts in world units however long the caller's vector
  // is. A zero direction hits nothing.
  const Ray unit{ray.origin, normalizedOrZero(ray.direction)};
  if (!place || unit.direction == Vec3(0) || !hitByRay(*place, unit, length, hit)) return std::nullopt;
  return hit;
}

RigidBody* Collider::body() const { return object().getAbove<RigidBody>(); }

// --- shapes ---

void BoxCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("size", &BoxCollider::size_);
}

void BoxCollider::setSize(Vec3 size) {
  size_ = size;
  changeShape();
}

std::unique_ptr<btCollisionShape> BoxCollider::makeShape(Vec3 scale) const {
  // Bullet takes half sizes: (2, 0, 1) at scale 1 becomes (1, 0.0005, 0.5).
  const Vec3 half = size_ * scale * 0.5f;
  return std::make_unique<btBoxShape>(btVector3(extent(half.x), extent(half.y), extent(half.z)));
}

void SphereCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("radius", &SphereCollider::radius_);
}

void SphereCollider::setRadius(float radius) {
  radius_ = radius;
  changeShape();
}

std::unique_ptr<btCollisionShape> SphereCollider::makeShape(Vec3 scale) const {
  // A sphere can't be stretched, so the largest scale counts: radius 0.5 at scale (1, -3, 2) gives
  // 1.5.
  return std::make_unique<btSphereShape>(extent(radius_) *
                                         std::max({extent(scale.x), extent(scale.y), extent(scale.z)}));
}

void CapsuleCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("radius", &CapsuleCollider::radius_).field("height", &CapsuleCollider::height_);
  d.field("axis", &CapsuleCollider::axis_);
}

void CapsuleCollider::setRadius(float radius) {
  radius_ = radius;
  changeShape();
}

void CapsuleCollider::setHeight(float height) {
  height_ = height;
  changeShape();
}

void CapsuleCollider::setAxis(Axis axis) {
  axis_ = axis;
  changeShape();
}

std::unique_ptr<btCollisionShape> CapsuleCollider::makeShape(Vec3 scale) const {
  // The described field is a plain int, so it may hold a number that is no Axis.
  const int axis = std::clamp(static_cast<int>(axis_), 0, 2);
  const float radius = extent(radius_) * std::max(extent(scale[(axis + 1) % 3]), extent(scale[(axis + 2) % 3]));
  // The height includes both round ends, while Bullet wants only the part between their centres.
  // Radius 0.5 and height 2 along Y at scale (1, 2, 1) leave 4 - 1 = 3; a height below twice the
  // radius leaves 0, which is a sphere.
  const float straight = std::max(std::abs(height_ * scale[axis]) - 2 * radius, 0.0f);
  if (axis == X) return std::make_unique<btCapsuleShapeX>(radius, straight);
  if (axis == Z) return std::make_unique<btCapsuleShapeZ>(radius, straight);
  return std::make_unique<btCapsuleShape>(radius, straight);
}

void MeshCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("mesh", &MeshCollider::mesh_);
}

void MeshCollider::setMesh(std::vector<Vec3> positions, std::vector<std::uint32_t> triangles) {
  setMesh(std::make_shared<const SolidMesh>(std::string(), std::move(positions), std::move(triangles)));
}

void MeshCollider::setMesh(std::shared_ptr<const SolidMesh> mesh) {
  mesh_ = std::move(mesh);
  changeShape();
}

std::unique_ptr<btCollisionShape> MeshCollider::makeShape(Vec3 scale) const {
  if (!mesh_ || mesh_->triangles.empty()) return nullptr;
  // Checked before a shape is made, as Bullet would follow the triangles' indices without checking
  // them.
  if (!mesh_->fits()) {
    logWarning(object().path() + ": a mesh collider's triangles don't fit its corners; it stays empty");
    return nullptr;
  }
  // Unscaled colliders with the same mesh share one surface. Any other scale costs a copy of the
  // corners and a mesh of its own, again each time the world scale changes.
  if (scale == Vec3(1)) return std::make_unique<MeshShape>(mesh_);
  std::vector<Vec3> scaled = mesh_->positions;
  for (Vec3& position : scaled) position *= scale;
  return std::make_unique<MeshShape>(
      std::make_shared<const SolidMesh>(mesh_->name, std::move(scaled), mesh_->triangles));
}

}  // namespace engine
