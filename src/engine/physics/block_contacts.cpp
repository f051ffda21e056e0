/*
 * Replaces Bullet's usual convex-against-triangles handling for ground of cubes. For each pair,
 * BlockContacts runs through the six ways a face can look, feeding the faces near the body to a
 * Bullet triangle callback for that way. The touches found pass through FaceTouches, which lets
 * the shape correct or reject their direction before they reach the real result.
 */
#include "engine/physics/block_contacts.h"

#include <BulletCollision/CollisionDispatch/btConvexConcaveCollisionAlgorithm.h>

#include <array>
#include <cstddef>
#include <memory>
#include <new>
#include <optional>

#include "engine/physics/block_shape.h"

namespace engine {
namespace {

// Takes what touches the triangles and passes it on as touches of the faces.
class FaceTouches final : public btManifoldResult {
 public:
  FaceTouches(btManifoldResult& result, const btCollisionObjectWrapper& ground)
      : btManifoldResult(result.getBody0Wrap(), result.getBody1Wrap()),
        result_(result),
        pose_(ground.getWorldTransform()),
        shape_(static_cast<const BlockShape&>(*ground.getCollisionShape())) {
    // The base starts with a threshold of its own, so the caller's has to be carried over for
    // touches to be found at the same distance.
    m_closestPointDistanceThreshold = result.m_closestPointDistanceThreshold;
  }
  // Only the ground's triangles have numbers, whether the ground is shape A or B.
  void setShapeIdentifiersA(int, int face) override { face_ = face; }
  void setShapeIdentifiersB(int, int face) override { face_ = face; }
  // Turns point and normal into the ground's space, where cells are aligned with the axes, and the
  // corrected push back into the world's. It relies on the face number having been set just
  // before; a touch without a push is dropped.
  void addContactPoint(const btVector3& normal, const btVector3& point, btScalar depth) override {
    const btMatrix3x3& turn = pose_.getBasis();
    const std::optional<btVector3> push = shape_.pushOf(face_, pose_.invXform(point), turn.transpose() * normal);
    if (push) result_.addContactPoint(turn * *push, point, depth);
  }

 private:
  btManifoldResult& result_;
  const btTransform& pose_;
  const BlockShape& shape_;
  int face_ = 0;
};

// The library remembers four points for a pair. A wall would push out those of the floor, so each way in which faces
// look has its own.
class BlockContacts final : public btCollisionAlgorithm {
 public:
  BlockContacts(const btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* body,
                const btCollisionObjectWrapper* ground)
      : btCollisionAlgorithm(info) {
    // Each callback gets a manifold from the dispatcher and gives it back when destroyed, so
    // contacts last from step to step as long as this object.
    for (auto& way : ways_) way = std::make_unique<btConvexTriangleCallback>(m_dispatcher, body, ground, false);
  }

  void processCollision(const btCollisionObjectWrapper* body, const btCollisionObjectWrapper* ground,
                        const btDispatcherInfo& info, btManifoldResult* result) override {
    const auto& shape = static_cast<const BlockShape&>(*ground->getCollisionShape());
    FaceTouches touches(*result, *ground);
    for (std::size_t way = 0; way < ways_.size(); ++way) {
      btConvexTriangleCallback& triangles = *ways_[way];
      // Both results need this way's manifold: the triangle tests work with that of touches, while
      // accepted points are stored through result.
      result->setPersistentManifold(triangles.m_manifoldPtr);
      touches.setPersistentManifold(triangles.m_manifoldPtr);
      // Also works out the body's box in the ground's space, which the next line reads, so the two
      // can't be swapped.
      triangles.setTimeStepAndCounters(shape.getMargin(), info, body, ground, &touches);
      shape.eachFace(triangles, static_cast<int>(way), triangles.getAabbMin(), triangles.getAabbMax());
      // The callback outlives this call, but the wrappers it was given don't.
      triangles.clearWrapperData();
    }
  }
  btScalar calculateTimeOfImpact(btCollisionObject*, btCollisionObject*, const btDispatcherInfo&,
                                 btManifoldResult*) override {
    // The whole step may pass: these pairs set no earlier time of impact.
    return 1;
  }
  void getAllContactManifolds(btManifoldArray& manifolds) override {
    // Every way is listed, even one that has no points at the moment.
    for (const auto& way : ways_) manifolds.push_back(way->m_manifoldPtr);
  }

 private:
  std::array<std::unique_ptr<btConvexTriangleCallback>, BlockShape::kWays> ways_;
};

struct MakeBlockContacts final : btCollisionAlgorithmCreateFunc {
  btCollisionAlgorithm* CreateCollisionAlgorithm(btCollisionAlgorithmConstructionInfo& info,
                                                 const btCollisionObjectWrapper* body,
                                                 const btCollisionObjectWrapper* ground) override {
    // Bullet destroys algorithms in place and returns their memory to the dispatcher, so it has to
    // come from there and not from plain new.
    void* place = info.m_dispatcher1->allocateCollisionAlgorithm(sizeof(BlockContacts));
    return new (place) BlockContacts(info, body, ground);
  }
};

}  // namespace

void registerBlockContacts(btCollisionDispatcher& dispatcher) {
  // Static because the dispatcher keeps only the pointer.
  static MakeBlockContacts make;
  // Bodies are made of these; the library always names them first.
  for (const int shape :
       {BOX_SHAPE_PROXYTYPE, SPHERE_SHAPE_PROXYTYPE, CAPSULE_SHAPE_PROXYTYPE, CONVEX_HULL_SHAPE_PROXYTYPE}) {
    dispatcher.registerCollisionCreateFunc(shape, BlockShape::kType, &make);
  }
}

}  // namespace engine
