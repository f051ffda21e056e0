/*
 * Links a component to the moving body that the solver keeps for it. That body exists only while
 * the component is enabled and not kinematic; startMoving and stopMoving are where it comes and
 * goes. While it exists, its own speed is the true one, and the fields here hold what was set
 * without it.
 */
#include "engine/physics/rigid_body.h"

#include <algorithm>

#include "engine/physics/physics.h"
#include "engine/physics/solver.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::describe(Description& d) {
  d.field("mass", &RigidBody::mass).field("drag", &RigidBody::drag).field("angularDrag", &RigidBody::angularDrag);
  d.field("useGravity", &RigidBody::useGravity).field("fixedRotation", &RigidBody::fixedRotation);
  // Names the field itself, not setKinematic, so no body is started or stopped by it; onEnable
  // looks at the value.
  d.field("kinematic", &RigidBody::kinematic_);
}

void RigidBody::onEnable() {
  if (!kinematic_) startMoving();
}

void RigidBody::onDisable() { stopMoving(); }

void RigidBody::setKinematic(bool kinematic) {
  if (kinematic_ == kinematic) return;
  kinematic_ = kinematic;
  if (kinematic) {
    stopMoving();
  } else if (activeAndEnabled()) {
    // While inactive only the flag changes, and onEnable starts the body later.
    startMoving();
  }
}

void RigidBody::startMoving() {
  // Must come first, as it sets moving_. Speeds set before there was a body are then passed on.
  Physics::of(world()).solver().add(*this);
  moving_->body->setLinearVelocity(toBullet(velocity_));
  moving_->body->setAngularVelocity(toBullet(angularVelocity_));
}

void RigidBody::stopMoving() {
  if (!moving_) return;
  // A body that starts again begins at rest, unless a speed is set in the meantime.
  velocity_ = angularVelocity_ = Vec3(0);
  Physics::of(world()).solver().remove(*this);
}

Vec3 RigidBody::velocity() const { return moving_ ? fromBullet(moving_->body->getLinearVelocity()) : velocity_; }

void RigidBody::setVelocity(Vec3 velocity) {
  velocity_ = velocity;
  if (!moving_) return;
  moving_->body->setLinearVelocity(toBullet(velocity));
  // A speed of zero wakes nothing, which sleep relies on.
  if (velocity != Vec3(0)) wakeUp();
}

void RigidBody::setAngularVelocity(Vec3 velocity) {
  angularVelocity_ = velocity;
  if (!moving_) return;
  moving_->body->setAngularVelocity(toBullet(velocity));
  if (velocity != Vec3(0)) wakeUp();
}

void RigidBody::addForce(Vec3 force, ForceMode mode) {
  // Without a moving body the push is lost, not kept for later.
  if (!moving_) return;
  wakeUp();
  const bool massCounts = mode == ForceMode::Force || mode == ForceMode::Impulse;
  // With mass 2, a Force or Impulse of 10 becomes 5; the other modes take 10 as it is. The least
  // mass keeps the division away from zero.
  const btVector3 change = toBullet(massCounts ? force / std::max(mass, kLeastMass) : force);
  if (mode == ForceMode::Impulse || mode == ForceMode::VelocityChange) {
    moving_->body->setLinearVelocity(moving_->body->getLinearVelocity() + change);
  } else {
    // Calls before the same step add up.
    moving_->acceleration += change;
  }
}

void RigidBody::sleep() {
  if (!moving_) return;
  setVelocity(Vec3(0));
  setAngularVelocity(Vec3(0));
  moving_->body->forceActivationState(ISLAND_SLEEPING);
}

void RigidBody::wakeUp() {
  if (moving_) moving_->body->activate(true);
}

bool RigidBody::sleeping() const { return moving_ && !moving_->body->isActive(); }

}  // namespace engine
