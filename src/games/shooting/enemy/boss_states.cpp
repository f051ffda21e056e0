/*
 * Runs a boss's life as a chain of states, each of which asks the actor for the next one. Spawn
 * leads to Ready and on to Active, which goes to Phase and back whenever SetPhase() reports a
 * change, and to Dead once the hit points are gone. From there the boss despawns or, if it is one
 * that flees, passes through Escape first. The change mostly sits in Finish(); Active makes it in
 * OnProcess().
 */
#include "games/shooting/enemy/boss_states.h"

#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_actor_state.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/enemy/shooting_boss.h"

namespace client {
namespace {

using Ani = eActorAnimationState;

class BossState : public ShootingActorState<ShootingBoss> {
 public:
  using ShootingActorState::ShootingActorState;

 protected:
  bool IsDoing(Ani eState) const { return m_kActor.GetCurAniStateEnum() == eState; }
  void Show(bool bShow) {
    if (SimpleMaterialControl* look = m_kActor.GetMatController()) look->Show(bShow);
  }
  // Phase changes and death clear bullets alike, around the boss and with its own radius and team.
  void ClearBullets() {
    ShootingField::current().ClearBullet(m_kActor.GetPosition(), m_kActor.GetClearBulletRadius(), true,
                                         m_kActor.GetTeam());
  }
};

class BossState_Spawn : public BossState {
 public:
  using BossState::BossState;
  void OnStart() override {
    m_kActor.object().setActive(true);
    m_kActor.OnSpawn();
    // A boss with an entrance clip stays hidden; Ready shows it later.
    Show(!m_kActor.GetExistSpawnAni());
    OnEnd();
  }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Ready); }
};

// The entrance: unseen until its clip begins, and then until the fight does.
class BossState_Ready : public BossState {
 public:
  using BossState::BossState;
  // A boss that starts hurt is shown and the state ends at once. One without an entrance clip is
  // shown and goes straight to Stand. The others return early, still hidden, with the step at
  // Begin.
  void OnStart() override {
    const bool joins = m_kActor.StartsHurt();
    if (!joins && m_kActor.GetExistSpawnAni()) return;
    Show(true);
    if (joins) return OnEnd();
    m_ePhase = Step::Stand;
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_READY);
  }
  bool OnProcess() override {
    const ShootingField& field = ShootingField::current();
    // The entrance stands still until the field has come to its boss; a wave boss doesn't wait for
    // that.
    if (!field.IsBoss() && !m_kActor.IsWaveBoss()) return true;
    const IFloat elapsed = m_kTimer.GetElapsedTime();
    switch (m_ePhase) {
      case Step::Begin:
        // Restarts the timer, so that the second in Wait counts from the first frame that gets
        // past the check above, not from the making of the state.
        GoTo(Step::Wait);
        break;
      case Step::Wait:
        if (elapsed > IFloat::iOne) StartClip();
        break;
      case Step::Hidden:
        // The clip has been running for more than 0.1 seconds before the boss is seen.
        if (elapsed > IFloat::ZeroDot1) {
          Show(true);
          GoTo(Step::Clip);
        }
        break;
      case Step::Clip:
        if (!IsDoing(Ani::ACTOR_ANISTATE_SPAWN)) GoTo(Step::Stand);
        break;
      case Step::Stand:
        // A stage boss is held here until the field reports BossReady; a wave boss goes on at
        // once.
        if (field.GetGameState() == eGameState::BossReady || m_kActor.IsWaveBoss()) OnEnd();
        break;
    }
    return true;
  }

 protected:
  void Finish() override {
    // The field is told only of a stage boss that enters at full health, not of one that joins
    // hurt.
    const bool full = !m_kActor.StartsHurt() && m_kActor.GetHP() == m_kActor.GetSpawnMaxHP();
    if (full && m_kActor.IsStageBoss()) ShootingField::current().OnActiveBoss();
    m_kActor.ChangeState(eActorState::Active, true);
  }

 private:
  enum class Step { Begin, Wait, Hidden, Clip, Stand };

  void GoTo(Step eStep) {
    m_ePhase = eStep;
    m_kTimer.Reset();
  }
  void StartClip() {
    GoTo(Step::Hidden);
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_SPAWN);
    // If the actor didn't take up the spawn state there is no clip to wait for, so the boss is
    // shown and Hidden and Clip are skipped.
    if (IsDoing(Ani::ACTOR_ANISTATE_SPAWN)) return;
    Show(true);
    GoTo(Step::Stand);
  }

  Step m_ePhase = Step::Begin;
  FrameTimer m_kTimer;
};

class BossState_Active : public BossState {
 public:
  using BossState::BossState;
  void OnStart() override {
    m_kActor.SetFXListSmart();
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_LOCOMOTION);
  }
  bool OnProcess() override {
    // Comes before SetPhase(), so a boss without hit points dies and doesn't enter another phase.
    if (m_kActor.GetIsHpZero()) {
      m_kActor.ChangeState(eActorState::Dead);
    } else if (m_kActor.SetPhase()) {
      m_kActor.ChangeState(eActorState::Phase, true);
    }
    return true;
  }
};

class BossState_Phase : public BossState {
 public:
  using BossState::BossState;
  void OnStart() override {
    ClearBullets();
    m_kActor.DoAnimationPhaseIndex(m_kActor.GetCurrPhase());
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_PHASE);
  }
  // Lasts as long as the clip but at least two seconds: a clip of 3 seconds ends it after 3, one
  // of 1 second after 2.
  bool OnProcess() override { return IsDoing(Ani::ACTOR_ANISTATE_PHASE) || m_kTimer.GetElapsedTime() < IFloat::iTwo; }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Active); }

 private:
  FrameTimer m_kTimer;
};

// Some flee instead.
class BossState_Dead : public BossState {
 public:
  // A boss that flees plays the phase clip in place of the dead one, and Finish() sends it to
  // Escape.
  explicit BossState_Dead(ShootingBoss& kActor)
      : BossState(kActor),
        m_bDead(kActor.GetBossData().m_bDead),
        m_eAni(m_bDead ? Ani::ACTOR_ANISTATE_DEAD : Ani::ACTOR_ANISTATE_PHASE) {}
  void OnStart() override {
    m_kActor.DoDead();
    ClearBullets();
    m_kActor.DoAnimationState(m_eAni);
    SoundManager::PlayUISound(eUISound::Win, true);
    // A boss on the ground keeps its facing; only a flying one is turned and given a new aim.
    if (m_kActor.IsLanding()) return;
    m_kActor.SetRotationY(IFloat::HalfMaxDeg);
    m_kActor.SetTargetingPos(IVector3::Forward * IFloat::iTen);
  }
  bool OnProcess() override {
    // The time limit cuts a long clip short only for a boss that dies; one that flees plays its
    // clip to the end.
    if (m_bDead && m_kActor.HasLimitDeadTime() && m_kTimer.GetElapsedTime() > IFloat::iFive7) return false;
    return IsDoing(m_eAni);
  }

 protected:
  void Finish() override { m_kActor.ChangeState(m_bDead ? eActorState::Despawn : eActorState::Escape); }

 private:
  // Must stay declared before m_eAni, whose initializer reads it.
  bool m_bDead;
  Ani m_eAni;
  FrameTimer m_kTimer;
};

class BossState_Escape : public BossState {
 public:
  using BossState::BossState;
  void OnStart() override {
    m_kActor.SetEscape();
    m_kActor.DoAnimationState(Ani::ACTOR_ANISTATE_LOCOMOTION);
  }
  // Over once the boss is 30 units or more beyond the far limit for bosses.
  bool OnProcess() override { return m_kActor.GetCollisionPos().Z < ShootingLimits::kBoss.m_fLimitFarZ + IFloat::i30; }

 protected:
  void Finish() override { m_kActor.ChangeState(eActorState::Despawn); }
};

class BossState_Despawn : public BossState {
 public:
  using BossState::BossState;
  void OnStart() override {
    constexpr engine::Color kRed{1, 0, 0, 1}, kBlack{0, 0, 0, 1};
    m_kActor.OnDespawnBegin();
    // The fade takes as long as OnProcess() waits; change both together, or the boss goes before
    // it has faded.
    m_kActor.SetFade(IFloat::iOne, m_kActor.IsLanding() ? kRed : kBlack);
  }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < IFloat::iOne; }

 protected:
  // The end of a boss that another one has called doesn't clear the stage.
  void Finish() override {
    if (m_kActor.IsStageBoss()) ShootingField::current().OnBossResultEnd();
    m_kActor.OnDespawn();
  }

 private:
  FrameTimer m_kTimer;
};

}  // namespace

// Makes a new object for each change, so steps and timers start afresh; a state without a class
// gives null.
std::unique_ptr<ProcessBase> CreateBossState(eActorState eState, ShootingBoss& kActor) {
  switch (eState) {
    case eActorState::Spawn:
      return std::make_unique<BossState_Spawn>(kActor);
    case eActorState::Ready:
      return std::make_unique<BossState_Ready>(kActor);
    case eActorState::Active:
      return std::make_unique<BossState_Active>(kActor);
    case eActorState::Phase:
      return std::make_unique<BossState_Phase>(kActor);
    case eActorState::Dead:
      return std::make_unique<BossState_Dead>(kActor);
    case eActorState::Escape:
      return std::make_unique<BossState_Escape>(kActor);
    case eActorState::Despawn:
      return std::make_unique<BossState_Despawn>(kActor);
    default:
      return nullptr;
  }
}

}  // namespace client
