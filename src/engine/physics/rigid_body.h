#pragma once

#include <memory>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {

class Collider;
class Description;
struct MovingBody;

enum class ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 };

// Moves its object by forces and contacts. A position written by code moves the body at once and takes
// away only the speed that led away from it.
class RigidBody : public Component {
 public:
  RigidBody();
  ~RigidBody() override;

  float mass = 1;
  float drag = 0;  // share of the speed lost a second
  float angularDrag = 0.05f;
  bool useGravity = true;
  bool fixedRotation = false;

  bool kinematic() const { return kinematic_; }
  void setKinematic(bool kinematic);  // moved by code alone

  Vec3 velocity() const;
  void setVelocity(Vec3 velocity);
  void setAngularVelocity(Vec3 velocity);
  // A force counts for the next step, an impulse at once.
  void addForce(Vec3 force, ForceMode mode = ForceMode::Force);
  void sleep();
  void wakeUp();
  bool sleeping() const;

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  friend class Solver;
  void startMoving();
  void stopMoving();

  bool kinematic_ = false;
  Vec3 velocity_{0};  // while there is no moving body
  Vec3 angularVelocity_{0};
  MovingBody* moving_ = nullptr;  // the solver's
};

struct Contact {
  Collider* mine;
  Collider* other;
  Vec3 point;
  Vec3 normal;   // of the first touching point, towards me
  Vec3 impulse;  // that stopped me in this step
  bool began;    // in this step
};

// A component on an object whose collider or body touches another, asked after each fixed step.
class ContactListener {
 public:
  virtual ~ContactListener() = default;
  virtual void onContact(const Contact& contact) = 0;
};

}  // namespace engine
