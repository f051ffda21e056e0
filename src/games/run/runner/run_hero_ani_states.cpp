/*
 * Holds the animation states of a runner's model, which follow the player and never steer him.
 * Each reads him through the shared property: Start chooses the first motion, and Process moves on
 * as he lands, falls or gets up, returning false when the state is over. Clips are played at the
 * game speed, so that they keep pace with the run. RunHero asks the factory at the end for a state
 * and turns to its base class where it gets null.
 */
#include "games/run/runner/run_hero_ani_states.h"

#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_timer.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"
#include "games/run/runner/run_skill.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

using State = eActorAnimationState;
using Motion = eActorAnimationDefine;

// Only running and lying dead go on below another state; all else makes way for the next one.
class RunHeroAniState_Base : public ActorAniStateBase {
 public:
  RunHeroAniState_Base(State eState, RunHeroAniStateProperty& kProperty)
      : ActorAniStateBase(eState, kProperty), m_kPlayer(*kProperty._kPlayer) {
    // Asked in the constructor, while the actor still reports the state that this one is to
    // follow.
    const State present = kProperty._kParentActor->GetCurAniStateEnum();
    _bClearPrev = present != State::ACTOR_ANISTATE_NONE && present != State::ACTOR_ANISTATE_LOCOMOTION &&
                  present != State::ACTOR_ANISTATE_DEAD;
  }

 protected:
  void Play(Motion eMotion, IFloat fFadeLength, IFloat fSpeed = IFloat::iOne) {
    DoAnimationLegacy(eMotion, RunTimer::ms_fGameSpeed * fSpeed, fFadeLength);
  }
  void Say(eRunSFXIndex eFirst, std::int32_t iStep) const {
    RunUtil::PlaySFX(OfHero(eFirst, m_kPlayer.GetHeroType(), iStep), &m_kPlayer);
  }

  RunPlayer& m_kPlayer;
};

class RunHeroAniState_Locomotion : public RunHeroAniState_Base {
 public:
  using RunHeroAniState_Base::RunHeroAniState_Base;
  bool Start() override {
    PlayLocomotionAnimation();
    return true;
  }
  bool Process() override {
    PlayLocomotionAnimation();
    return true;
  }

 private:
  void PlayLocomotionAnimation() {
    const RunLocomotionInfo& wanted = m_kPlayer.GetLocomotion();
    // Looked at every frame, but a clip is started only when the motion changes, or it would begin
    // again each time. If just the speed differs, the running clip is adjusted: a wanted 1.2 at
    // game speed 1.5 gives 1.8, the same product that Play uses.
    if (GetCurMotion() != wanted.m_eAnimation) {
      Play(wanted.m_eAnimation, wanted.m_fFadeLength, wanted.m_fSpeed);
    } else if (GetCurClipSpeed() != wanted.m_fSpeed * RunTimer::ms_fGameSpeed) {
      SetCurClipSpeed(wanted.m_fSpeed * RunTimer::ms_fGameSpeed);
    }
  }
};

class RunHeroAniState_Jump : public RunHeroAniState_Base {
 public:
  using RunHeroAniState_Base::RunHeroAniState_Base;

  bool Start() override {
    const std::int32_t jump = m_kPlayer.GetJumpStep();
    // With two jumps allowed, step 1 takes the first take-off and step 2 the second; a dead runner
    // gets the second as well.
    m_bPlayJump2Animation = m_kPlayer.IsDead() || (jump > 1 && jump <= m_kPlayer.GetMaxJumpStep());
    // No jump step means that he fell off something. There is no take-off to show, so he begins in
    // the air loop.
    m_bFallingStart = jump <= 0;
    if (m_bFallingStart) {
      m_eStep = Step::Air;
      Play(Motion::ACTOR_ANI_JUMP_LOOP, IFloat::ZeroDot1);
    } else {
      Play(m_bPlayJump2Animation ? Motion::ACTOR_ANI_JUMP_START2 : Motion::ACTOR_ANI_JUMP_START, IFloat::ZeroDot1);
    }
    return true;
  }

  bool Process() override {
    // Both are needed: a runner who merely falls has no jump step either, yet he is still in the
    // air.
    const bool landed = m_kPlayer.GetJumpStep() <= 0 && !m_kPlayer.IsFalling();
    switch (m_eStep) {
      case Step::Start:
        // A short hop can land before the take-off clip is over, so the loop is skipped and the
        // landing plays at its slowest speed.
        if (landed) {
          Land(IFloat::ZeroDot7);
        } else if (IsCurClipOver(IFloat::ZeroDot8)) {
          Play(m_bPlayJump2Animation ? Motion::ACTOR_ANI_JUMP_LOOP2 : Motion::ACTOR_ANI_JUMP_LOOP, IFloat::Zero2);
          m_eStep = Step::Air;
        }
        return true;
      case Step::Air:
        if (landed) Land(m_bFallingStart ? IFloat::ZeroDot8 : IFloat::ZeroDot9);
        return true;
      case Step::End:
        break;
    }
    // Reached only after landing. Anything else that he does cuts the landing short; otherwise it
    // ends when the clip is 0.8 through.
    const bool busy = m_kPlayer.IsSliding() || m_kPlayer.IsFlying() || m_kPlayer.IsDashing() || m_kPlayer.IsDead();
    return !busy && !IsCurClipOver(IFloat::ZeroDot8);
  }

 private:
  enum class Step { Start, Air, End };
  void Land(IFloat fSpeed) {
    Play(Motion::ACTOR_ANI_JUMP_END, IFloat::ZeroDot1, fSpeed);
    m_eStep = Step::End;
  }

  Step m_eStep = Step::Start;
  bool m_bPlayJump2Animation = false, m_bFallingStart = false;
};

class RunHeroAniState_Damage : public RunHeroAniState_Base {
 public:
  using RunHeroAniState_Base::RunHeroAniState_Base;
  bool Start() override {
    Play(Motion::ACTOR_ANI_DAMAGE, IFloat::ZeroDot05);
    m_kTimer.Reset();
    return true;
  }
  // Ends by game time and not with the clip, so the length of the motion doesn't matter.
  bool Process() override { return m_kTimer.GetElapsedTime() < IFloat::Zero2; }

 private:
  RunTimer m_kTimer;
};

// Waits until the body has fallen.
class RunHeroAniState_Dead : public RunHeroAniState_Base {
 public:
  using RunHeroAniState_Base::RunHeroAniState_Base;
  bool Process() override {
    const Motion lying = m_kPlayer.IsKilledByObstacle() ? Motion::ACTOR_ANI_DEAD : Motion::ACTOR_ANI_DEAD2;
    // Once he lies there, the base class decides how long the state lasts. Until then the motion
    // differs, and it is started on the first update in which he no longer falls, so he doesn't
    // lie down in mid-air.
    if (GetCurMotion() == lying) return ActorAniStateBase::Process();
    if (!m_kPlayer.IsFalling()) Play(lying, IFloat::ZeroDot1);
    return true;
  }
};

class RunHeroAniState_Revive : public RunHeroAniState_Base {
 public:
  using RunHeroAniState_Base::RunHeroAniState_Base;
  bool Start() override {
    // A runner who is falling has no ground to get up from, so he begins with the second half.
    m_bStands = m_kPlayer.IsFalling();
    if (m_bStands) {
      Begin(Motion::ACTOR_ANI_REVIVE2_STEP2, eRunSFXIndex::Voice_Revival_Step2_Hero1);
    } else {
      // Getting up has to match the way he lay, so the cause of death chooses the motion here as
      // it does in the dead state.
      Begin(m_kPlayer.IsKilledByObstacle() ? Motion::ACTOR_ANI_REVIVE_STEP1 : Motion::ACTOR_ANI_REVIVE2_STEP1,
            eRunSFXIndex::Voice_Revival_Step1_Hero1);
    }
    return true;
  }
  bool Process() override {
    // Each half counts as over at 0.9 of its clip. After the first the second begins; after the
    // second the state ends.
    if (!IsCurClipOver(IFloat::ZeroDot9)) return true;
    if (m_bStands) return false;
    m_bStands = true;
    Begin(m_kPlayer.IsKilledByObstacle() ? Motion::ACTOR_ANI_REVIVE_STEP2 : Motion::ACTOR_ANI_REVIVE2_STEP2,
          eRunSFXIndex::Voice_Revival_Step2_Hero1);
    return true;
  }

 private:
  void Begin(Motion eMotion, eRunSFXIndex eVoice) {
    DoAnimationLegacy(eMotion, RunTimer::ms_fGameSpeed, true);
    Say(eVoice, 2);
  }

  bool m_bStands = false;  // the second half
};

class RunHeroAniState_Skill : public RunHeroAniState_Base {
 public:
  RunHeroAniState_Skill(State eState, RunHeroAniStateProperty& kProperty)
      : RunHeroAniState_Base(eState, kProperty), m_kSkill(kProperty._kSkill) {}
  bool Start() override {
    // The same test as for going on: without a skill, or with one that no longer plays, the state
    // refuses to start and no clip is begun.
    if (!Process()) return false;
    Play(Motion::ACTOR_ANI_SKILL_LOOP, IFloat::Zero2);
    return true;
  }
  bool Process() override { return m_kSkill && m_kSkill->IsPlaying(); }

 private:
  const RunSkill* m_kSkill;
};

}  // namespace

// The property must already hold the player, as each constructor binds a reference to him.
std::unique_ptr<ActorAniStateBase> CreateRunHeroAniState(State eState, RunHeroAniStateProperty& kProperty) {
  switch (eState) {
    case State::ACTOR_ANISTATE_LOCOMOTION:
      return std::make_unique<RunHeroAniState_Locomotion>(eState, kProperty);
    case State::ACTOR_ANISTATE_JUMP:
      return std::make_unique<RunHeroAniState_Jump>(eState, kProperty);
    case State::ACTOR_ANISTATE_DAMAGE:
      return std::make_unique<RunHeroAniState_Damage>(eState, kProperty);
    case State::ACTOR_ANISTATE_DEAD:
      return std::make_unique<RunHeroAniState_Dead>(eState, kProperty);
    case State::ACTOR_ANISTATE_REVIVE:
      return std::make_unique<RunHeroAniState_Revive>(eState, kProperty);
    case State::ACTOR_ANISTATE_SKILL:
      return std::make_unique<RunHeroAniState_Skill>(eState, kProperty);
    default:
      return nullptr;
  }
}

}  // namespace client
