/*
 * Runs each phase of a runner's life as a process: OnStart enters it, OnProcess goes on while it
 * returns true, and OnEnd chooses what follows. Spawn leads to Active, death to Dead and then
 * Despawn, and Revive or Escape back to Active. The states hold little more than timers and steps;
 * position, health and skills belong to the RunPlayer, whose methods do the work.
 */
#include "games/run/runner/run_player_states.h"

#include "engine/core/recycled.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/runner/run_hero.h"

namespace client {
namespace {

using PlayerState = RunPlayer::ePlayerState;
using Motion = eActorAnimationState;

// Holds the player by reference, so he has to outlive his state.
class RunPlayerState : public ProcessBase, public engine::Recycled {
 public:
  explicit RunPlayerState(RunPlayer& kPlayer) : m_kPlayer(kPlayer) {}

 protected:
  void Show(Motion eState) const {
    if (RunHero* model = m_kPlayer.GetActor()) model->DoAnimationState(eState);
  }
  // With the protection that somebody has who comes back.
  void Return() const {
    // The change has to come first, because SetInvalid does nothing for a runner who counts as
    // dead.
    m_kPlayer.ChangeState(PlayerState::Active);
    m_kPlayer.SetInvalid();
    m_kPlayer.SetPreventFall();
  }

  RunPlayer& m_kPlayer;
};

class RunPlayerState_Spawn : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override { m_kPlayer.OnSpawn(); }
  // Doesn't end by itself: the change to Active replaces it once the field has started.
  bool OnProcess() override {
    if (RunField::current().HasStarted()) m_kPlayer.ChangeState(PlayerState::Active);
    return true;
  }
};

// Walks in. No match asks for it.
class RunPlayerState_Ready : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override {
    m_fStartX = m_kPlayer.GetPosition().X;
    m_kTimer.Reset();
    Show(Motion::ACTOR_ANISTATE_LOCOMOTION);
    m_kPlayer.SetMoveSpeed(m_kPlayer.GetGlobalData().PLAYER_READY_SPEED, false);
  }
  bool OnProcess() override {
    const RunGlobalData& global = m_kPlayer.GetGlobalData();
    // The timer runs from the start of the walk, not from the arrival, so after a walk longer than
    // the delay he doesn't wait at all.
    if (m_bIsThere) return m_kTimer.GetElapsedTime() < global.PLAYER_READY_DELAY;
    m_kPlayer.UpdatePosition(false, false, true);
    // The start point's X is taken as a negative distance: with -3 he walks until he is 3 further
    // than where he began.
    m_bIsThere = m_kPlayer.GetPosition().X >= m_fStartX - global.PLAYER_START_POINT.X;
    return true;
  }
  void OnEnd() override {
    m_bEnd = true;
    // The inverse of the factor from OnStart, which brings back his usual speed.
    m_kPlayer.SetMoveSpeed(IFloat::iOne / m_kPlayer.GetGlobalData().PLAYER_READY_SPEED, false);
    m_kPlayer.ChangeState(PlayerState::Active);
  }

 private:
  IFloat m_fStartX;
  bool m_bIsThere = false;
  RunTimer m_kTimer;
};

class RunPlayerState_Active : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override { Show(Motion::ACTOR_ANISTATE_LOCOMOTION); }
  bool OnProcess() override { return m_kPlayer.UpdateActive(); }
  void OnEnd() override {
    m_bEnd = true;
    m_kPlayer.ChangeState(PlayerState::Dead);
  }
};

class RunPlayerState_Dead : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override { m_kPlayer.OnDead(); }
  // Ends when he has fallen out of the field, or lies on the ground and his clip is over.
  bool OnProcess() override { return m_kPlayer.UpdateDead(); }
  void OnEnd() override {
    m_bEnd = true;
    m_kPlayer.ChangeState(PlayerState::Despawn);
  }
};

// Lies there until somebody takes his death: a skill, an item, or his player.
class RunPlayerState_Despawn : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override {
    m_kPlayer.DieHandler.Handle();
    // A handler may have brought him back by now, and then nobody is to hear of his death.
    if (m_kPlayer.GetState() == PlayerState::Despawn) m_kPlayer.onDead.run(m_kPlayer);
  }
  bool OnProcess() override { return true; }
};

class RunPlayerState_Escape : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override { m_kPlayer.DoJumpEscape(false); }
  // Lasts only while he rises; at the top of the jump he is Active again and comes down under his
  // own control.
  bool OnProcess() override { return m_kPlayer.UpdateEscape(); }
  void OnEnd() override {
    m_bEnd = true;
    Return();
  }
};

// Who has fallen is thrown up first.
class RunPlayerState_Revive : public RunPlayerState {
 public:
  using RunPlayerState::RunPlayerState;
  void OnStart() override {
    // Below zero he lies in a gap: he loses what health is left and stays in Step::Wait until he
    // is thrown up. Anybody else skips that and goes straight to Land.
    if (m_kPlayer.GetPosition().Y < IFloat::Zero) {
      m_kPlayer.LoseHP(m_kPlayer.GetHP());
    } else {
      m_eStep = Step::Land;
    }
    m_kTimer.Reset();
    m_kPlayer.onRevived.run(m_kPlayer);
  }

  bool OnProcess() override {
    m_kPlayer.UpdateEffect();
    switch (m_eStep) {
      case Step::Wait:
        if (m_kTimer.GetElapsedTime() > IFloat::iHalf) {
          m_kPlayer.DoJumpEscape(true);
          m_eStep = Step::Land;
        }
        return true;
      case Step::Land:
        // Neither floor nor wall is checked, so that he can rise through the track from below.
        m_kPlayer.UpdatePosition(false, false, false);
        if (IsThere()) StandUp();
        return true;
      case Step::StandUp:
        break;
    }
    const RunHero* model = m_kPlayer.GetActor();
    // Without a model there is no clip to wait for, and he is back at once.
    return model && !model->IsCurClipOver();
  }

  void OnEnd() override {
    m_bEnd = true;
    Return();
    m_kPlayer.ChargeSkill(eRunSkillChargeMethod::Revival, IFloat::iOne);
    m_kPlayer.StartCommonSkill(eRunCommonSkillID::Revive);
  }

 private:
  enum class Step { Wait, Land, StandUp };

  bool IsThere() const {
    // As no floor catches him in this step, a height of at most 0.3 on the way down counts as
    // landed. The test for downwards keeps him from standing up while he still rises through that
    // height.
    const bool down = m_kPlayer.GetVelocity() < IFloat::Zero && m_kPlayer.GetPosition().Y <= IFloat::ZeroDot3;
    return !m_kPlayer.IsFalling() || down;
  }
  void StandUp() {
    // The amount was worked out by RunPlayer::Revive before this state began.
    m_kPlayer.SetHP(m_kPlayer.GetRevivalHP());
    m_kPlayer.SetPreventFall();
    Show(Motion::ACTOR_ANISTATE_REVIVE);
    m_kPlayer.StartCommonSkill(eRunCommonSkillID::Revive_FX);
    RunUtil::PlaySFX(eRunSFXIndex::Revival, &m_kPlayer);
    m_eStep = Step::StandUp;
  }

  Step m_eStep = Step::Wait;
  RunTimer m_kTimer;
};

}  // namespace

// Gives the caller a new process that he owns, or null for None.
std::unique_ptr<ProcessBase> CreateRunPlayerState(PlayerState eState, RunPlayer& kPlayer) {
  switch (eState) {
    case PlayerState::Spawn:
      return std::make_unique<RunPlayerState_Spawn>(kPlayer);
    case PlayerState::Ready:
      return std::make_unique<RunPlayerState_Ready>(kPlayer);
    case PlayerState::Active:
      return std::make_unique<RunPlayerState_Active>(kPlayer);
    case PlayerState::Dead:
      return std::make_unique<RunPlayerState_Dead>(kPlayer);
    case PlayerState::Despawn:
      return std::make_unique<RunPlayerState_Despawn>(kPlayer);
    case PlayerState::Revive:
      return std::make_unique<RunPlayerState_Revive>(kPlayer);
    case PlayerState::Escape:
      return std::make_unique<RunPlayerState_Escape>(kPlayer);
    case PlayerState::None:
      break;
  }
  return nullptr;
}

}  // namespace client
