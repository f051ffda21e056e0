/*
 * Runs a hero's life as a chain of small states, each of which may start an animation and then
 * decides tick by tick whether to go on. OnProcess returns true to stay; the way onward is a
 * ChangeState on the hero, from the tick or from Finish. At a match start Spawn leads through
 * Ready to Active, a later spawn goes straight to Active, and zero HP leads through Dead to
 * Despawn. The states share nothing but the hero, and ask the field anew for game state and stage.
 */
#include "games/shooting/hero/player_states.h"

#include "games/shooting/actor/shooting_actor_state.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/player_ani_states.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

using Ani = eActorAnimationState;

bool IsMatchStart() { return ShootingField::current().GetGameState() == eGameState::Start; }

class PlayerState : public ShootingActorState<ShootingPlayer> {
 public:
  using ShootingActorState::ShootingActorState;

 protected:
  // Asked after DoAnimationState to learn whether the hero really took up the animation, so that
  // no state waits for one that never began.
  bool IsDoing(Ani eState) const { return m_kActor.GetCurAniStateEnum() == eState; }
  void Appear() {
    m_kActor.object().setActive(true);
    m_kActor.OnSpawn();
  }
};

// Walks into the match, until the stage begins.
class PlayerState_NewSpawn : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    Appear();
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_LOCOMOTION);
  }
};

class PlayerState_Spawn : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    Appear();
    if (ShootingPlayerAniStateProperty* property = m_kActor.GetPlayerAniProperty()) {
      property->_bLocomotionImmediateStart = true;
    }
    if (IsMatchStart()) m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_FLYSTART);
    // Outside the match start there is no fly-in to wait for, and the same holds if that animation
    // was not taken up, so the state ends here.
    if (!IsMatchStart() || !IsDoing(Ani::ACTOR_ANISTATE_FLYSTART)) OnEnd();
  }
  bool OnProcess() override { return IsMatchStart() && m_kTimer.GetElapsedTime() < IFloat::iOneHalf; }

 protected:
  void Finish() override { m_kActor.ChangeState(IsMatchStart() ? eActorState::Ready : eActorState::Active); }

 private:
  FrameTimer m_kTimer;
};

class PlayerState_Ready : public PlayerState {
 public:
  using PlayerState::PlayerState;
  // Only the field ends the wait: the state itself always goes on, until the game state is no
  // longer Start.
  bool OnProcess() override {
    if (!IsMatchStart()) m_kActor.ChangeState(eActorState::Active, true);
    return true;
  }
};

class PlayerState_Active : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    // After NewSpawn the hero is already walking, so its state is started afresh and sampled at
    // once instead of being requested again.
    if (IsDoing(Ani::ACTOR_ANISTATE_LOCOMOTION)) {
      m_kActor.GetCurAniState()->Start();
      if (AnimationController* animation = m_kActor.GetAnimation()) animation->Sample(true);
    } else {
      // Clearing the fly-in may already bring locomotion back, which is why it is requested only
      // if it is still not playing.
      if (IsDoing(Ani::ACTOR_ANISTATE_FLYSTART)) m_kActor.ClearCurrentAniState(true);
      if (!IsDoing(Ani::ACTOR_ANISTATE_LOCOMOTION)) m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_LOCOMOTION);
    }
    // Ends the hiding that OnSpawn began, and puts the collider in its ground or flight place.
    m_kActor.SetHitPoint(true);
  }
  bool OnProcess() override {
    // Death comes first, so a hero that dies in the very tick in which the ground goes does not
    // take off any more.
    if (m_kActor.GetIsHpZero()) {
      m_kActor.ChangeState(eActorState::Dead);
    } else if (m_kActor.TakesOff()) {
      m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_FLYSTART);
      m_kActor.ShowJetPack(true);
    } else if (m_kActor.Lands()) {
      m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_FLYLANDING);
      // The lean belongs to flight, so its target goes back to zero.
      m_kActor.SetDestRotationZ(IFloat::Zero);
      m_kActor.ShowJetPack(false);
    }
    return true;
  }
};

class PlayerState_Dead : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    m_kActor.DoDead();
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_DEAD);
    // Without a running death animation there is nothing to wait for.
    if (!IsDoing(Ani::ACTOR_ANISTATE_DEAD)) OnEnd();
  }
  bool OnProcess() override { return IsDoing(Ani::ACTOR_ANISTATE_DEAD); }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Despawn); }
};

// The body of the last life lies there until it is out of sight.
class PlayerState_Despawn : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    ShootingField& field = ShootingField::current();
    // Kept because the field's stage may change while the body lies there.
    m_iDeadStageID = field.GetStageID();
    m_kActor.OnDespawnBegin();
    // Below zero no player is behind the hero: there are no lives to look up and nobody to report.
    // m_bIsLastLife stays false, so the state ends at its second tick.
    if (m_kActor.GetPlayerID() < 0) return;
    const ShootingUserData* user = m_kActor.GetUserData();
    // Judged before the field hears of the despawn, so that what it does with the lives cannot
    // alter the answer. With 0 lives and no continue the body stays; with 1 life left it goes.
    m_bIsLastLife = user && user->GetLife() <= 0 && !user->EnableContinue();
    field.OnPlayerDespawn(m_kActor.GetPlayerID());
  }
  bool OnProcess() override {
    // The first tick goes on whatever the case, so even a hero with lives left ends the state at
    // the second tick at the earliest.
    if (std::exchange(m_bIsFirstTick, false)) return true;
    // All three must hold for the body to stay. A new stage removes it even when it is still
    // inside the bullet limit.
    return m_bIsLastLife && m_iDeadStageID == ShootingField::current().GetStageID() &&
           ShootingLimits::GetBulletLimit().IsOutScreen(m_kActor.GetPosition()) == eLimitSide::None;
  }

 protected:
  void Finish() override { m_kActor.OnDespawn(); }

 private:
  bool m_bIsFirstTick = true;
  bool m_bIsLastLife = false;
  std::int32_t m_iDeadStageID = -1;
};

class PlayerState_Ceremony : public PlayerState {
 public:
  using PlayerState::PlayerState;
  void OnStart() override {
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_CEREMONY);
    // A hero that did not take up the ceremony waits in Ready instead, as OnProcess never ends
    // this state.
    if (!IsDoing(Ani::ACTOR_ANISTATE_CEREMONY)) OnEnd();
  }
  bool OnProcess() override {
    if (ShootingField::current().IsPlaying()) m_kActor.ChangeState(eActorState::Active, true);
    return true;
  }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Ready); }
};

}  // namespace

// Each call builds a new object, so timers and first-tick flags start afresh. A value without a
// state here gives nullptr.
std::unique_ptr<ProcessBase> CreatePlayerState(eActorState eState, ShootingPlayer& kActor) {
  switch (eState) {
    case eActorState::NewSpawn:
      return std::make_unique<PlayerState_NewSpawn>(kActor);
    case eActorState::Spawn:
      return std::make_unique<PlayerState_Spawn>(kActor);
    case eActorState::Ready:
      return std::make_unique<PlayerState_Ready>(kActor);
    case eActorState::Active:
      return std::make_unique<PlayerState_Active>(kActor);
    case eActorState::Dead:
      return std::make_unique<PlayerState_Dead>(kActor);
    case eActorState::Despawn:
      return std::make_unique<PlayerState_Despawn>(kActor);
    case eActorState::Ceremony:
      return std::make_unique<PlayerState_Ceremony>(kActor);
    default:
      return nullptr;
  }
}

}  // namespace client
