/*
 * Runs rigid bodies through a Bullet world and keeps them in step with the scene's objects. Each
 * step refreshes the collider tree, sorts its solid colliders into fixed objects and parts of
 * moving bodies, reads poses and settings from the owners, simulates once and writes the poses of
 * awake bodies back. Newly taken colliders only mark their body, and readObject() rebuilds its
 * compound shape before the simulation. Bullet holds bare pointers to these objects and shapes, so
 * they must leave the world before they are destroyed.
 */
#include "engine/physics/solver.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

#include <algorithm>
#include <cmath>

#include "engine/physics/block_contacts.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

constexpr float kBareInertia = 0.004f;  // of a body without colliders: a small ball's
constexpr float kLeap = 0.5f;           // a body that code moves farther at once loses its contacts

void takeSurface(btCollisionObject& object, const Collider& collider) {
  object.setFriction(collider.friction);
  object.setRestitution(collider.bounce);
}

btTransform poseOf(const SceneObject& object) {
  return btTransform(toBullet(object.rotation()), toBullet(object.position()));
}

int depthOf(const SceneObject& object) { return object.parent() ? 1 + depthOf(*object.parent()) : 0; }

// Scenes have few contacts. Those beyond the pools get memory of their own.
btDefaultCollisionConstructionInfo smallPools() {
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 512;
  return info;
}

// The livelier side decides: 0.8 against a floor with 0 gives 0.8, where Bullet's own product
// would give 0.
btScalar strongerBounce(const btCollisionObject* a, const btCollisionObject* b) {
  return std::max(a->getRestitution(), b->getRestitution());
}

bool isMesh(const btCollisionShape& shape) { return shape.getShapeType() == TRIANGLE_MESH_SHAPE_PROXYTYPE; }

// A triangle and those that it shares an edge with.
struct Neighbours final : btTriangleCallback {
  // The middle triangle goes in first and so has index 0, under which findEdges() looks up the
  // result.
  explicit Neighbours(const btTriangleShape& triangle) : middle(triangle) { add(triangle.m_vertices1); }

  void processTriangle(btVector3* corners, int /*part*/, int /*index*/) override {
    const auto isShared = [this](const btVector3& corner) {
      return std::ranges::any_of(middle.m_vertices1,
                                 [&corner](const btVector3& own) { return own.distance2(corner) < kSameCorner; });
    };
    // Two common corners make a common edge. With one the triangles only meet at a point, and with
    // three it is the middle triangle again, which is in the mesh already.
    if (std::count_if(corners, corners + 3, isShared) == 2) add(corners);
  }
  void add(const btVector3* corners) { mesh.addTriangle(corners[0], corners[1], corners[2]); }

  // A squared distance: corners less than 0.0001 apart count as one.
  static constexpr btScalar kSameCorner = 1e-8f;
  const btTriangleShape& middle;
  btTriangleMesh mesh;
};

// Of the touched triangle alone: all those of a place take longer than a frame.
void findEdges(const btCollisionObjectWrapper& side, int triangle) {
  const btCollisionObject& object = *side.getCollisionObject();
  // Only a fixed object has a mesh as its own shape, as moving bodies have compounds; so the user
  // pointer below leads to a PlacedCollider.
  if (!isMesh(*object.getCollisionShape()) || side.getCollisionShape()->getShapeType() != TRIANGLE_SHAPE_PROXYTYPE) {
    return;
  }
  auto& placed = *static_cast<PlacedCollider*>(object.getUserPointer());
  auto& mesh = static_cast<btBvhTriangleMeshShape&>(*placed.solved);
  if (!placed.edges) {
    placed.edges = std::make_unique<btTriangleInfoMap>();
    mesh.setTriangleInfoMap(placed.edges.get());
  }
  if (placed.edges->find(triangle)) return;
  const auto& touched = static_cast<const btTriangleShape&>(*side.getCollisionShape());
  Neighbours neighbours(touched);
  btVector3 min, max;
  touched.getAabb(btTransform::getIdentity(), min, max);
  mesh.processAllTriangles(&neighbours, min, max);
  btBvhTriangleMeshShape around(&neighbours.mesh, true);
  btTriangleInfoMap edges;
  btGenerateInternalEdgeInfo(&around, &edges);
  const btTriangleInfo* found = edges.find(0);
  // A triangle without neighbours isn't in the result. It gets a blank entry all the same, so that
  // it isn't searched for again.
  placed.edges->insert(triangle, found ? *found : btTriangleInfo());
}

// Bodies that slide over a mesh feel its surface, not the edges between its triangles.
bool smoothEdges(btManifoldPoint& point, const btCollisionObjectWrapper* a, int partA, int indexA,
                 const btCollisionObjectWrapper* b, int partB, int indexB) {
  // Either side may be the mesh. The edges must be found before the adjustments, which read them
  // from the mesh's map.
  findEdges(*a, indexA);
  findEdges(*b, indexB);
  btAdjustInternalEdgeContacts(point, a, b, partA, indexA);
  btAdjustInternalEdgeContacts(point, b, a, partB, indexB);
  return true;
}

}  // namespace

Solver::Solver()
    : configuration_(smallPools()),
      dispatcher_(&configuration_),
      world_(std::make_unique<btDiscreteDynamicsWorld>(&dispatcher_, &broadphase_, &constraints_, &configuration_)) {
  gCalculateCombinedRestitutionCallback = strongerBounce;
  gContactAddedCallback = smoothEdges;
  registerBlockContacts(dispatcher_);
  world_->setForceUpdateAllAabbs(false);
}

Solver::~Solver() = default;

// --- who takes part ---

void Solver::add(RigidBody& owner) {
  const SceneObject& object = owner.object();
  const int depth = depthOf(object);
  // Equal depths keep the order in which they came: with 0, 1, 2 in the list, another 1 goes
  // before the 2. Parents are thus posed before what hangs below them.
  const auto place = std::find_if(bodies_.begin(), bodies_.end(), [depth](const auto& b) { return b->depth > depth; });
  MovingBody& moving = **bodies_.insert(place, std::make_unique<MovingBody>());
  moving.owner = &owner;
  moving.depth = depth;
  moving.shape = std::make_unique<btCompoundShape>(false);
  moving.body = std::make_unique<btRigidBody>(btRigidBody::btRigidBodyConstructionInfo(1, nullptr, moving.shape.get()));
  moving.body->setUserIndex(kMoving);
  moving.body->setUserPointer(&moving);
  moving.body->setFlags(BT_DISABLE_WORLD_GRAVITY);
  moving.body->setSleepingThresholds(0.05f, 0.05f);
  moving.body->setWorldTransform(poseOf(object));
  moving.writtenPose = object.poseVersion();
  owner.moving_ = &moving;
  // Colliders that stood by themselves so far are taken anew, as this body's.
  for (const Collider* collider : object.allBelow<Collider>()) {
    // Without a solved shape it is taken again in the next step, when take() finds moving_.
    if (collider->placed_) remove(*collider->placed_);
  }
}

void Solver::remove(RigidBody& owner) {
  // The owner must have been added. The loop ends because each remove() takes a collider off the
  // list.
  MovingBody* moving = std::exchange(owner.moving_, nullptr);
  while (!moving->colliders.empty()) remove(*moving->colliders.back());
  world_->removeRigidBody(moving->body.get());
  std::erase_if(bodies_, [moving](const auto& other) { return other.get() == moving; });
}

void Solver::remove(PlacedCollider& placed) {
  if (MovingBody* carrier = std::exchange(placed.carrier, nullptr)) {
    std::erase(carrier->colliders, &placed);
    // Done at once, since the compound shape points to the shape that is released below.
    rebuild(*carrier);
    carrier->changed = true;  // the others' places may be out of date until the next step
  }
  if (placed.fixed) {
    // Must precede the removal, which deletes the contacts that lead to the bodies.
    wakeThoseAt(*placed.fixed);
    world_->removeCollisionObject(placed.fixed.get());
  }
  placed.fixed.reset();
  placed.solved.reset();
}

// Wakes the bodies that rest on something that goes away; asleep they would stay in the air.
void Solver::wakeThoseAt(const btCollisionObject& object) {
  for (int i = 0; i < dispatcher_.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher_.getManifoldByIndexInternal(i);
    if (manifold.getBody0() == &object) manifold.getBody1()->activate();
    if (manifold.getBody1() == &object) manifold.getBody0()->activate();
  }
}

void Solver::takeColliders(ColliderTree& tree) {
  for (const auto& placed : tree.all()) {
    const bool solid = placed->shape && !placed->collider->trigger;
    if (placed->solved && (!solid || placed->solved != placed->shape)) remove(*placed);
    if (solid && !placed->solved) take(*placed);
    if (placed->fixed) moveFixed(*placed);
    placed->moved = false;
  }
}

void Solver::take(PlacedCollider& placed) {
  placed.solved = placed.shape;
  const RigidBody* body = placed.collider->body();
  if (body && body->moving_) {
    placed.carrier = body->moving_;
    placed.carrier->colliders.push_back(&placed);
    // The rebuild waits for readObject(), so that several colliders taken in one step cost only
    // one.
    placed.carrier->changed = true;
    return;
  }
  placed.fixed = std::make_unique<btCollisionObject>();
  placed.fixed->setUserIndex(kFixed);
  placed.fixed->setUserPointer(&placed);
  placed.fixed->setCollisionShape(placed.solved.get());
  placed.fixed->setWorldTransform(placed.pose);
  placed.fixed->forceActivationState(ISLAND_SLEEPING);
  if (isMesh(*placed.solved)) {
    auto* mesh = static_cast<btBvhTriangleMeshShape*>(placed.solved.get());
    // The mesh lets go of the map before reset() destroys it.
    mesh->setTriangleInfoMap(nullptr);  // drops outdated edge data
    placed.edges.reset();
    // Makes Bullet call smoothEdges() for contacts with this mesh.
    placed.fixed->setCollisionFlags(placed.fixed->getCollisionFlags() | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK);
  }
  takeSurface(*placed.fixed, *placed.collider);
  world_->addCollisionObject(placed.fixed.get(), btBroadphaseProxy::StaticFilter,
                             btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
  // The pose is set already; left true, moveFixed() would wake the object right after.
  placed.moved = false;
}

// What code has moved wakes the bodies that it meets; what stands still costs nothing.
void Solver::moveFixed(PlacedCollider& placed) {
  btCollisionObject& object = *placed.fixed;
  if (placed.moved) {
    object.setWorldTransform(placed.pose);
    // Bullet wakes sleeping bodies that touch a kinematic object only while that is awake, so it
    // takes both the flag and the state.
    object.setCollisionFlags(object.getCollisionFlags() | btCollisionObject::CF_KINEMATIC_OBJECT);
    object.forceActivationState(ACTIVE_TAG);
    world_->updateSingleAabb(&object);
  } else if (object.getActivationState() != ISLAND_SLEEPING) {
    object.forceActivationState(ISLAND_SLEEPING);
  }
}

void Solver::rebuild(MovingBody& moving) {
  moving.changed = false;
  moving.mass = 0;  // the inertia must be found anew
  world_->removeRigidBody(moving.body.get());
  while (moving.shape->getNumChildShapes() > 0) moving.shape->removeChildShapeByIndex(0);
  moving.hulls.clear();
  const btTransform back = poseOf(moving.owner->object()).inverse();
  for (const PlacedCollider* placed : moving.colliders) {
    // From world to body space: a collider at (1, 5, 0) under an unturned body at (0, 5, 0) lands
    // at (1, 0, 0).
    moving.shape->addChildShape(back * placed->pose, movableShape(moving, *placed));
    // A body has one surface, so the last collider's holds.
    takeSurface(*moving.body, *placed->collider);
  }
  if (moving.colliders.empty()) moving.shape->addChildShape(btTransform::getIdentity(), &nothing_);

  btVector3 min, max;
  moving.shape->getAabb(btTransform::getIdentity(), min, max);
  // A body 0.4 thin is swept once it moves more than 0.2 in a step, with a sphere of radius 0.16
  // that fits inside it.
  const float thinnest = (max - min)[(max - min).minAxis()];
  moving.body->setCcdMotionThreshold(thinnest * 0.5f);
  moving.body->setCcdSweptSphereRadius(thinnest * 0.4f);
  world_->addRigidBody(moving.body.get());
}

// Convex shapes serve as they are, a mesh becomes the hull around its points, and other concave
// shapes collide with nothing.
btCollisionShape* Solver::movableShape(MovingBody& moving, const PlacedCollider& placed) {
  if (!placed.solved->isConcave()) return placed.solved.get();
  if (!isMesh(*placed.solved)) return &nothing_;
  auto hull = std::make_unique<btConvexHullShape>();
  for (const Vec3 point : static_cast<const MeshCollider*>(placed.collider)->mesh()->positions) {
    hull->addPoint(toBullet(point * placed.scale), false);
  }
  hull->recalcLocalAabb();
  return moving.hulls.emplace_back(std::move(hull)).get();
}

// --- a step ---

void Solver::step(ColliderTree& tree, Vec3 gravity, float seconds) {
  if (bodies_.empty() || seconds <= 0) return;
  tree.refresh();
  takeColliders(tree);
  for (const auto& moving : bodies_) readObject(*moving, gravity, seconds);
  // With 0 substeps Bullet advances by all of the given time at once, not in fixed slices.
  world_->stepSimulation(seconds, 0);
  writeObjects();
  tellContacts();
}

void Solver::readObject(MovingBody& moving, Vec3 gravity, float seconds) {
  const RigidBody& owner = *moving.owner;
  btRigidBody& body = *moving.body;
  if (moving.changed) rebuild(moving);
  if (moving.mass != owner.mass) {
    moving.mass = owner.mass;
    const float mass = std::max(owner.mass, kLeastMass);
    btVector3 inertia;
    if (moving.colliders.empty()) {
      inertia = btVector3(1, 1, 1) * (mass * kBareInertia);
    } else {
      moving.shape->calculateLocalInertia(mass, inertia);
    }
    body.setMassProps(mass, inertia);
  }
  // Drag 2 over 0.02 s leaves 0.96 of the velocity; the clamp keeps a strong drag from reversing
  // it.
  btVector3 velocity = body.getLinearVelocity() * clamp01(1 - owner.drag * seconds);
  if (owner.object().poseVersion() != moving.writtenPose) {
    const btTransform pose = poseOf(owner.object());
    const btVector3 way = pose.getOrigin() - body.getWorldTransform().getOrigin();
    for (int axis = 0; axis < 3; ++axis) {
      // Only speed against the move is lost: a body falling at 4 and lifted by 0.3 stops falling
      // but keeps its sideways speed.
      if (way[axis] * velocity[axis] < 0) velocity[axis] = 0;
    }
    body.setWorldTransform(pose);
    // An old contact, as with a ceiling through which code has moved the body, would push it back.
    if (way.length() > kLeap) {
      broadphase_.getOverlappingPairCache()->cleanProxyFromPairs(body.getBroadphaseHandle(), &dispatcher_);
    }
  }
  body.setLinearVelocity(velocity);
  body.setAngularVelocity(body.getAngularVelocity() * clamp01(1 - owner.angularDrag * seconds));
  body.setAngularFactor(owner.fixedRotation ? 0.0f : 1.0f);
  // Depends on mass and rotation, both of which may have changed above.
  body.updateInertiaTensor();
  // Gravity is an acceleration to Bullet, so that of the forces joins it: -9.81 and 12 upwards
  // make 2.19. The exchange empties it, so it counts for one step.
  body.setGravity((owner.useGravity ? toBullet(gravity) : btVector3(0, 0, 0)) +
                  std::exchange(moving.acceleration, btVector3(0, 0, 0)));
}

void Solver::writeObjects() {
  for (const auto& moving : bodies_) {
    if (!moving->body->isActive()) continue;
    const btTransform& pose = moving->body->getWorldTransform();
    moving->owner->object().setPose(fromBullet(pose.getOrigin()), fromBullet(pose.getRotation()));
  }
  // In a loop of its own, as posing an object can change the version of those below it; the next
  // readObject() would take that for a move by code.
  for (const auto& moving : bodies_) moving->writtenPose = moving->owner->object().poseVersion();
}

}  // namespace engine
