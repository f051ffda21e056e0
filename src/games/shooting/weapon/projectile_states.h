/*
 * Holds the states a projectile passes through: Spawn, Active, Dead and Despawn. The short ones
 * call a hook of the projectile as they start and lead on as they finish, while Active asks IsOver
 * in every step. CreateProjectileState builds the object for a state, so a projectile's
 * CreateState can simply pass its call on.
 */
#pragma once

#include <memory>

#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_actor_state.h"
#include "games/shooting/data/shooting_types.h"

// Whatever is sent out comes, works, ends and goes; all but the work take one game frame.
namespace client {

// kNext lets a projectile enter another state than Active after its spawn; CreateProjectileState
// keeps the default.
template <class Projectile, eActorState kNext = eActorState::Active>
class ProjectileState_Spawn : public ShortActorState<Projectile> {
 public:
  using ShortActorState<Projectile>::ShortActorState;
  void OnStart() override {
    // Switched on before OnSpawn, so the hook meets an active object.
    this->m_kActor.object().setActive(true);
    this->m_kActor.OnSpawn();
  }

 protected:
  void Finish() override { this->m_kActor.ChangeState(kNext); }
};

template <class Projectile>
class ProjectileState_Dead : public ShortActorState<Projectile> {
 public:
  using ShortActorState<Projectile>::ShortActorState;
  void OnStart() override { this->m_kActor.DoDead(); }

 protected:
  void Finish() override { this->m_kActor.ChangeState(eActorState::Despawn); }
};

template <class Projectile>
class ProjectileState_Despawn : public ShortActorState<Projectile> {
 public:
  using ShortActorState<Projectile>::ShortActorState;
  void OnStart() override { this->m_kActor.OnDespawnBegin(); }

 protected:
  // The end of the chain, without a next state: ShootingBullet::OnDespawn gives its object back to
  // the pool here.
  void Finish() override { this->m_kActor.OnDespawn(); }
};

// Works until the projectile itself says that it is over.
template <class Projectile>
class ProjectileState_Active : public ShootingActorState<Projectile> {
 public:
  using ShootingActorState<Projectile>::ShootingActorState;
  bool OnProcess() override {
    if (this->m_kActor.IsOver()) this->m_kActor.ChangeState(eActorState::Dead);
    return true;
  }
};

template <class Projectile>
std::unique_ptr<ProcessBase> CreateProjectileState(eActorState eState, Projectile& kActor) {
  switch (eState) {
    case eActorState::Spawn:
      return std::make_unique<ProjectileState_Spawn<Projectile>>(kActor);
    case eActorState::Active:
      return std::make_unique<ProjectileState_Active<Projectile>>(kActor);
    case eActorState::Dead:
      return std::make_unique<ProjectileState_Dead<Projectile>>(kActor);
    case eActorState::Despawn:
      return std::make_unique<ProjectileState_Despawn<Projectile>>(kActor);
    default:
      // States outside the chain have no object here.
      return nullptr;
  }
}

}  // namespace client
