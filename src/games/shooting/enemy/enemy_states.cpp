/*
 * Runs the life of a common enemy through four states: Spawn, Active, Dead and Despawn, in this
 * order. Spawn and Dead last as long as their clips, Active until the hit points are gone, and
 * Despawn for the half second of its fade.
 */
#include "games/shooting/enemy/enemy_states.h"

#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_actor_state.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_enemy.h"

namespace client {
namespace {

using Ani = eActorAnimationState;

class EnemyState : public ShootingActorState<ShootingEnemy> {
 public:
  using ShootingActorState::ShootingActorState;

 protected:
  bool IsDoing(Ani eState) const { return m_kActor.GetCurAniStateEnum() == eState; }
  // Looks at the state after asking for it: if the actor didn't take it up, there is no clip to
  // wait for and the state ends at once.
  void DoOrEnd(Ani eState) {
    m_kActor.DoAnimationState(eState);
    if (!IsDoing(eState)) OnEnd();
  }
};

class EnemyState_Spawn : public EnemyState {
 public:
  using EnemyState::EnemyState;
  void OnStart() override {
    m_kActor.object().setActive(true);
    m_kActor.OnSpawn();
    DoOrEnd(Ani::ACTOR_ANISTATE_SPAWN);
  }
  bool OnProcess() override { return IsDoing(Ani::ACTOR_ANISTATE_SPAWN); }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Active); }
};

class EnemyState_Active : public EnemyState {
 public:
  using EnemyState::EnemyState;
  void OnStart() override { m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_LOCOMOTION); }
  bool OnProcess() override {
    if (m_kActor.GetIsHpZero()) {
      m_kActor.ChangeState(eActorState::Dead);
    } else {
      // A phase change happens in passing: unlike a boss, the enemy stays in Active.
      m_kActor.SetPhase();
    }
    return true;
  }
};

class EnemyState_Dead : public EnemyState {
 public:
  using EnemyState::EnemyState;
  // The death and the clearing of bullets are done once, here; OnProcess() only waits for the
  // clip.
  void OnStart() override {
    m_kActor.DoDead();
    ShootingField::current().ClearBullet(m_kActor.GetPosition(), m_kActor.GetClearBulletRadius(), true,
                                         m_kActor.GetTeam());
    DoOrEnd(Ani::ACTOR_ANISTATE_DEAD);
  }
  bool OnProcess() override { return IsDoing(Ani::ACTOR_ANISTATE_DEAD); }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Despawn); }
};

class EnemyState_Despawn : public EnemyState {
 public:
  using EnemyState::EnemyState;
  void OnStart() override {
    constexpr engine::Color kRed{1, 0, 0, 1};
    m_kActor.OnDespawnBegin();
    // As long as OnProcess() waits; change both together.
    m_kActor.SetFade(IFloat::iHalf, kRed);
  }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < IFloat::iHalf; }

 protected:
  void Finish() override { m_kActor.OnDespawn(); }

 private:
  FrameTimer m_kTimer;
};

}  // namespace

// Values without a class here, such as Ready, Phase and Escape, give null, so the caller must be
// prepared for it.
std::unique_ptr<ProcessBase> CreateEnemyState(eActorState eState, ShootingEnemy& kActor) {
  switch (eState) {
    case eActorState::Spawn:
      return std::make_unique<EnemyState_Spawn>(kActor);
    case eActorState::Active:
      return std::make_unique<EnemyState_Active>(kActor);
    case eActorState::Dead:
      return std::make_unique<EnemyState_Dead>(kActor);
    case eActorState::Despawn:
      return std::make_unique<EnemyState_Despawn>(kActor);
    default:
      return nullptr;
  }
}

}  // namespace client
