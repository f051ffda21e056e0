/*
 * Turns the solver's contact manifolds into events and answers a direct overlap question for two
 * shapes. After a step, tellContacts has findTouches rebuild the list of touching pairs, then
 * tells both sides of each pair in turn. The pairs of the previous step are kept so that a new
 * touch can be told from a lasting one. Listeners may destroy objects in between, so references
 * are checked again before each use.
 */
#include <utility>

#include "engine/core/find.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/solver.h"
#include "engine/scene/scene_object.h"

// What touches what: asked at any time, and told after each step.
namespace engine {
namespace {

constexpr float kTouching = 0.01f;

// The user index decides what the user pointer is, so both must be set together. A part that is
// out of range, such as -1, counts as part 0; the list of a moving body must not be empty.
Collider* colliderOf(const btCollisionObject& object, int part) {
  if (object.getUserIndex() == Solver::kFixed) return static_cast<PlacedCollider*>(object.getUserPointer())->collider;
  const auto& colliders = static_cast<MovingBody*>(object.getUserPointer())->colliders;
  return colliders[part > 0 && part < static_cast<int>(colliders.size()) ? static_cast<std::size_t>(part) : 0]
      ->collider;
}

// A listener may add or remove components or destroy the object, so the size is read again each
// turn and no iterator is held.
void tellObject(SceneObject& object, const Contact& contact) {
  const Ref<SceneObject> alive(&object);
  for (std::size_t i = 0; alive && i < object.components().size(); ++i) {
    if (auto* listener = dynamic_cast<ContactListener*>(object.components()[i].get())) listener->onContact(contact);
  }
}

// The collider's own object first, then the one whose body it is a part of.
void tell(const Contact& contact) {
  // Held before the first listener runs: if it destroys either collider, the body is not told.
  const Ref<Collider> mine(contact.mine), other(contact.other);
  SceneObject& object = contact.mine->object();
  tellObject(object, contact);
  const RigidBody* body = mine && other ? mine->body() : nullptr;
  if (body && &body->object() != &object) tellObject(body->object(), contact);
}

struct TouchResult : btCollisionWorld::ContactResultCallback {
  bool touches = false;
  btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                           const btCollisionObjectWrapper*, int, int) override {
    // Only real overlap counts here, without the margin of kTouching.
    touches |= point.getDistance() < 0;
    return 0;
  }
};

}  // namespace

bool Solver::touches(const PlacedCollider& placed, btConvexShape& shape, const btTransform& pose) {
  btCollisionObject a, b;
  a.setCollisionShape(&shape);
  a.setWorldTransform(pose);
  b.setCollisionShape(placed.shape.get());
  b.setWorldTransform(placed.pose);
  TouchResult result;
  world_->contactPairTest(&a, &b, result);
  return result.touches;
}

void Solver::findTouches() {
  btDispatcher& dispatcher = *world_->getDispatcher();
  touches_.clear();
  // Last step's pairs become the ones to compare with, and the old list's memory is used again.
  std::swap(touching_, touchedBefore_);
  touching_.clear();
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    const btManifoldPoint* first = nullptr;
    btVector3 impulse(0, 0, 0);
    for (int k = 0; k < manifold.getNumContacts(); ++k) {
      const btManifoldPoint& point = manifold.getContactPoint(k);
      if (point.getDistance() > kTouching) continue;
      if (!first) first = &point;
      // Points from b towards a, so the sum is the push on a; the turned contact negates it for b.
      impulse += point.m_normalWorldOnB * point.getAppliedImpulse();
    }
    if (!first) continue;
    const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
    if (!dispatcher.needsResponse(&a, &b)) continue;
    const Pair pair(&a, &b);
    // Pairs are of whole collision objects, so a body that shifts its weight from one part to
    // another doesn't begin anew.
    const bool began = !contains(touchedBefore_, pair);
    touching_.push_back(pair);
    Collider *mine = colliderOf(a, first->m_index0), *other = colliderOf(b, first->m_index1);
    touches_.push_back({mine,
                        other,
                        {mine, other, fromBullet(first->getPositionWorldOnB()), fromBullet(first->m_normalWorldOnB),
                         fromBullet(impulse), began}});
  }
}

void Solver::tellContacts() {
  findTouches();
  // Listeners may destroy what touches.
  for (const Touch& touch : touches_) {
    if (touch.a && touch.b) tell(touch.contact);
    // Asked again because the first telling may have destroyed one of the two.
    if (!touch.a || !touch.b) continue;
    Contact turned = touch.contact;
    std::swap(turned.mine, turned.other);
    turned.normal = -turned.normal;
    turned.impulse = -turned.impulse;
    tell(turned);
  }
}

}  // namespace engine
