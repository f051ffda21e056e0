#pragma once

#include <BulletCollision/CollisionShapes/btTriangleInfoMap.h>

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/physics/bullet.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"

namespace engine {

class ColliderTree;
struct MovingBody;

// An active collider as it stands in space.
struct PlacedCollider final : PoseWatcher {
  ColliderTree* tree = nullptr;
  Collider* collider = nullptr;
  const SceneObject* object = nullptr;
  std::shared_ptr<btCollisionShape> shape;  // none where there is nothing to hit
  btTransform pose;
  Vec3 scale{0};
  btDbvtNode* leaf = nullptr;
  bool outdated = false;

  void poseChanged() override;

  // The solver's part: the body that carries it, or an object of its own, or neither for triggers.
  MovingBody* carrier = nullptr;
  std::unique_ptr<btCollisionObject> fixed;
  std::shared_ptr<btCollisionShape> solved;  // the shape that either was made with
  std::unique_ptr<btTriangleInfoMap> edges;  // of a mesh
  bool moved = false;                        // since the solver looked
};

// Finds colliders by place. Before each question it takes in what has moved.
class ColliderTree {
 public:
  PlacedCollider& add(Collider& collider);
  void remove(PlacedCollider& placed);
  void reshape(PlacedCollider& placed);
  void refresh();
  const std::vector<std::unique_ptr<PlacedCollider>>& all() const { return placed_; }

  // Calls visit(placed) for each collider whose box the ray meets, widened by a margin.
  template <class Visit>
  void alongRay(const Ray& ray, float length, float margin, Visit visit);
  template <class Visit>
  void inBox(const Bounds& bounds, Visit visit);

 private:
  friend struct PlacedCollider;
  void refresh(PlacedCollider& placed);

  std::vector<std::unique_ptr<PlacedCollider>> placed_;
  std::vector<PlacedCollider*> outdated_;
  btDbvt tree_;
  btAlignedObjectArray<const btDbvtNode*> stack_;
};

bool hitByRay(const PlacedCollider& placed, const Ray& ray, float length, RayHit& hit);

template <class Visit>
struct LeafVisitor : btDbvt::ICollide {
  explicit LeafVisitor(Visit& function) : visit(function) {}
  void Process(const btDbvtNode* leaf) override { visit(*static_cast<PlacedCollider*>(leaf->data)); }
  Visit& visit;
};

template <class Visit>
void ColliderTree::alongRay(const Ray& ray, float length, float margin, Visit visit) {
  refresh();
  const auto inverse = [](float value) { return value == 0 ? btScalar(BT_LARGE_FLOAT) : 1 / value; };
  const btVector3 direction(inverse(ray.direction.x), inverse(ray.direction.y), inverse(ray.direction.z));
  unsigned signs[3] = {direction.x() < 0, direction.y() < 0, direction.z() < 0};
  const btVector3 from = toBullet(ray.origin), around(margin, margin, margin);
  LeafVisitor<Visit> visitor(visit);
  tree_.rayTestInternal(tree_.m_root, from, from, direction, signs, length, -around, around, stack_, visitor);
}

template <class Visit>
void ColliderTree::inBox(const Bounds& bounds, Visit visit) {
  refresh();
  LeafVisitor<Visit> visitor(visit);
  tree_.collideTV(tree_.m_root, btDbvtVolume::FromMM(toBullet(bounds.min), toBullet(bounds.max)), visitor);
}

}  // namespace engine
