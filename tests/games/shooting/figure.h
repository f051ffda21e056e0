/*
 * Gives the tests simple actors whose meetings can be counted, without animations or game data. A
 * Kind says what a figure passes for and how much HP it has, Set() turns the figure into that and
 * makes it active at once, and AddEye() supplies the camera that the collision of flying actors
 * relies on.
 */
#pragma once

#include "engine/scene/class_info.h"
#include "engine/scene/world.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_camera.h"

// Bodies and bullets that only count whom they meet.
namespace client {

using Class = eShootingActorClassType;

struct Kind {
  eActorType type = eActorType::Actor;
  Class eClass = Class::Enemy;
  int hp = 10;
};
constexpr Kind kBody, kBullet{eActorType::Bullet, Class::Bullet, -1}, kSoftBullet{eActorType::Bullet, Class::Bullet, 1},
    kLaser{eActorType::Laser, Class::Laser, -1};

struct Figure : ShootingActorBase {
  void Set(eTeam eTeam, const Kind& kKind, const IVector3& vPlace) {
    m_eTeam = eTeam;
    m_eActorType = kKind.type;
    m_eClassType = kKind.eClass;
    m_bExistAnimation = false;
    m_iMaxHP = m_iHP = IFloat::Create(kKind.hp);
    // Two figures therefore touch up to a distance of 2.
    SetCollisionRadius(IFloat::iOne);
    LogicInit(vPlace, IFloat::Zero);
    SpawnInit();
    SetStateValue(eActorState::Active);
  }
  void Kill(ShootingActorBase* kKiller) {
    // Goes past DoDamage(), so the HP and the attacker are all that changes and the state stays as
    // it is.
    SetHP(IFloat::Zero);
    m_kLastAttacker = kKiller;
  }
  bool CheckCollision(ShootingActorBase&, bool) override {
    ++calls;
    // Falls after the call was counted, so the meeting that ends the figure is counted too.
    if (fragile) SetHP(IFloat::Zero);
    return true;
  }
  static void describe(engine::Description& d) { ShootingActorBase::describe(d); }

  int calls = 0;
  bool fragile = false;
};

// Whoever is high above the ground is met where the camera sees them.
inline void AddEye(engine::World& world) {
  // Comes before the first add<>(), which creates components of these classes.
  engine::registerClasses<Figure, ShootingCamera>();
  engine::SceneObject* eye = world.create("Eye");
  eye->setPose({0, 12, -8}, engine::angleAxis(45, engine::kRight));
  eye->add<ShootingCamera>();
}

}  // namespace client
