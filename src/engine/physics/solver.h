#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/ref.h"
#include "engine/physics/collider_tree.h"
#include "engine/physics/rigid_body.h"

namespace engine {

inline constexpr float kLeastMass = 0.001f;

// A rigid body that forces and contacts move, with the colliders that it carries.
struct MovingBody {
  RigidBody* owner = nullptr;
  std::unique_ptr<btCompoundShape> shape;
  std::unique_ptr<btRigidBody> body;
  std::vector<PlacedCollider*> colliders;
  std::vector<std::unique_ptr<btCollisionShape>> hulls;  // in place of meshes, which can't move
  std::uint32_t writtenPose = 0;                         // the object's pose version after the last step
  btVector3 acceleration{0, 0, 0};                       // by forces, in the next step
  float mass = 0;
  bool changed = true;  // the list of colliders

  int depth = 0;  // in the tree; what is above moves first
};

// Moves bodies and finds their contacts.
class Solver {
 public:
  enum Kind { kFixed, kMoving };  // what a collision object's pointer leads to

  Solver();
  ~Solver();

  void add(RigidBody& owner);
  void remove(RigidBody& owner);
  void remove(PlacedCollider& placed);
  // Whether a shape at that place meets the collider.
  bool touches(const PlacedCollider& placed, btConvexShape& shape, const btTransform& pose);
  void step(ColliderTree& tree, Vec3 gravity, float seconds);

 private:
  struct Touch {
    Ref<Collider> a, b;
    Contact contact;  // as a sees it
  };
  using Pair = std::pair<const btCollisionObject*, const btCollisionObject*>;

  void takeColliders(ColliderTree& tree);
  void take(PlacedCollider& placed);
  void moveFixed(PlacedCollider& placed);
  void wakeThoseAt(const btCollisionObject& object);
  void rebuild(MovingBody& moving);
  btCollisionShape* movableShape(MovingBody& moving, const PlacedCollider& placed);
  void readObject(MovingBody& moving, Vec3 gravity, float seconds);
  void writeObjects();
  void findTouches();
  void tellContacts();

  btDefaultCollisionConfiguration configuration_;
  btCollisionDispatcher dispatcher_;
  btDbvtBroadphase broadphase_;
  btSequentialImpulseConstraintSolver constraints_;
  btEmptyShape nothing_;
  std::unique_ptr<btDiscreteDynamicsWorld> world_;
  std::vector<std::unique_ptr<MovingBody>> bodies_;
  // Of the last step, and the pairs of the one before.
  std::vector<Touch> touches_;
  std::vector<Pair> touching_, touchedBefore_;
};

}  // namespace engine
