/*
 * Supplies the hero's animation states. CreatePlayerAniState makes one object for a state; its
 * Start plays the first clip, its Process returns true for as long as the state should last, and
 * End puts back or reports what Start changed. The states read the flags in the shared property to
 * choose between ground and air, and call the player for the hit mark and the skill's start and
 * end. Locomotion also uses up the one-time flags for attack and damage.
 */
#include "games/shooting/hero/player_ani_states.h"

#include <array>
#include <utility>

#include "games/shooting/hero/shooting_player.h"
#include "lockstep/actor/actor_ani_states.h"
#include "lockstep/actor/animation_state_controller.h"

namespace client {
namespace {

using Motion = eActorAnimationDefine;
using State = eActorAnimationState;
using Property = ShootingPlayerAniStateProperty;

class PlayerAniState : public ActorAniStateBase {
 public:
  PlayerAniState(State eState, Property& kProperty, ShootingPlayer& kActor)
      : ActorAniStateBase(eState, kProperty), m_kShootingActor(kActor) {}

 protected:
  // Cuts to the clip without a blend, unlike Locomotion, which normally blends over 0.3. Gives
  // null where there is no such clip, which OneClip relies on.
  AnimationStateController* PlayImm(Motion eMotion, IFloat fSpeed = IFloat::iOne) {
    return DoAnimationLegacy(eMotion, fSpeed, true);
  }

  ShootingPlayer& m_kShootingActor;
  FrameTimer m_kTimer;
};

class Locomotion : public AniStateBase_Blend {
 public:
  Locomotion(Property& kProperty, ShootingPlayer& kActor)
      : AniStateBase_Blend(State::ACTOR_ANISTATE_LOCOMOTION, kProperty),
        m_kShootingPlayerProperty(kProperty),
        m_kShootingActor(kActor) {}

  bool Start() override {
    const Motion motion = _kProperty._bFly ? Motion::ACTOR_ANI_FLY : Motion::ACTOR_ANI_IDLE1;
    // Reading the flag clears it, so one request gives one immediate start and later ones blend
    // again.
    if (std::exchange(m_kShootingPlayerProperty._bLocomotionImmediateStart, false)) {
      DoAnimationLegacy(motion, IFloat::iOne, true);
    } else {
      DoAnimationLegacy(motion, IFloat::iOne, IFloat::ZeroDot3);
    }
    return true;
  }

  bool Process() override {
    AniStateBase_Blend::Process();
    // Leaves before the flags below are read, so an attack or a hit noted in another state of the
    // actor stays pending.
    if (!m_kShootingActor.IsState(eActorState::Active) && !m_kShootingActor.IsState(eActorState::NewSpawn)) return true;
    // Chosen anew on each tick, so running, stopping or leaning to a side in flight shows without
    // a change of state.
    DoAnimationLegacy(GetMotion(), IFloat::iOne, IFloat::ZeroDot3);
    // Cleared even if there is no valid phase, so the shot's clip is dropped then and not played
    // late.
    if (std::exchange(_kProperty._bAttackStart, false)) {
      if (const PlayerPhaseData* phase = m_kShootingActor.GetValidPhaseData()) {
        DoBlendAnimationLegacy(
            std::string_view(_kProperty._bFly ? phase->m_strFlyingFireClipName : phase->m_strLandingFireClipName));
      }
    }
    if (std::exchange(_kProperty._bDamage, false)) {
      DoBlendAnimationLegacy(_kProperty._bFly ? Motion::ACTOR_ANI_FLY_DAMAGE : Motion::ACTOR_ANI_DAMAGE);
    }
    return true;
  }

 private:
  Motion GetMotion() const {
    static constexpr std::array kFlying{Motion::ACTOR_ANI_FLY, Motion::ACTOR_ANI_FLY_L, Motion::ACTOR_ANI_FLY_R,
                                        Motion::ACTOR_ANI_FLY_ATTACK_IDLE};
    // The mass point is the index, so the order of kFlying has to match its values, and they have
    // to stay within 0 to 3.
    if (_kProperty._bFly) return kFlying[static_cast<std::size_t>(m_kShootingActor.GetMassPoint())];
    return _kProperty._bLocomotion ? Motion::ACTOR_ANI_RUN : Motion::ACTOR_ANI_IDLE1;
  }

  Property& m_kShootingPlayerProperty;
  ShootingPlayer& m_kShootingActor;
};

// The mark of where it can be hit is away while it takes off and lands.
class FlyStart : public PlayerAniState {
 public:
  using PlayerAniState::PlayerAniState;
  bool Start() override {
    PlayImm(Motion::ACTOR_ANI_JUMP_START, IFloat::iTwo);
    m_kShootingActor.SetHitPoint(false);
    return true;
  }
  bool Process() override {
    // The timer isn't reset when the loop begins, so this second also counts the start clip.
    if (m_bLoop) return m_kTimer.GetElapsedTime() < IFloat::iOne;
    if (IsCurClipOver(IFloat::ZeroDot8)) {
      PlayImm(Motion::ACTOR_ANI_JUMP_LOOP, IFloat::iTwo);
      m_bLoop = true;
    }
    return true;
  }
  // The mark comes back here and not in Process, so it doesn't depend on how far the clips got.
  void End() override {
    PlayerAniState::End();
    m_kShootingActor.SetHitPoint(true);
  }

 private:
  bool m_bLoop = false;
};

class FlyLanding : public PlayerAniState {
 public:
  using PlayerAniState::PlayerAniState;
  bool Start() override {
    PlayImm(Motion::ACTOR_ANI_JUMP_END);
    m_kShootingActor.SetHitPoint(false);
    return true;
  }
  bool Process() override { return !IsCurClipOver(IFloat::ZeroDot8); }
  void End() override {
    PlayerAniState::End();
    m_kShootingActor.SetHitPoint(true);
  }
};

class Skill : public PlayerAniState {
 public:
  // The duration is copied when the state is made; a later change of the property doesn't touch a
  // skill under way.
  Skill(State eState, Property& kProperty, ShootingPlayer& kActor)
      : PlayerAniState(eState, kProperty, kActor), m_fLoopEndTime(kProperty._fSkillDuration) {}
  bool Start() override {
    PlayStep(0);
    m_kShootingActor.OnSkillAniStateStart();
    return true;
  }
  bool Process() override {
    switch (m_iPhase) {
      case 0:
        if (!IsCurClipOver(IFloat::ZeroDot9)) return true;
        // Reset before the start clip, so the duration covers that clip and the loop together:
        // with 3 seconds and a start step of 1, the loop gets 2. If the start step takes longer
        // than the duration, the loop is left at its first check.
        m_kTimer.Reset();
        break;
      case 1:
        if (!IsCurClipOver(IFloat::ZeroDot9)) return true;
        break;
      case 2:
        if (m_kTimer.GetElapsedTime() < m_fLoopEndTime) return true;
        break;
      default:
        return !IsCurClipOver(IFloat::ZeroDot8);
    }
    // The phase is also the index of the clip. Phase 3 is handled by the default case, which
    // returns before this line, so the index can't pass the last clip.
    PlayStep(++m_iPhase);
    return true;
  }
  void End() override {
    PlayerAniState::End();
    m_kShootingActor.OnSkillAniStateEnd();
  }

 private:
  void PlayStep(std::size_t iStep) {
    static constexpr std::array kGround{Motion::ACTOR_ANI_SKILL_CASTING, Motion::ACTOR_ANI_SKILL_START,
                                        Motion::ACTOR_ANI_SKILL_LOOP, Motion::ACTOR_ANI_SKILL_END};
    static constexpr std::array kAir{Motion::ACTOR_ANI_FLY_SKILL_CASTING, Motion::ACTOR_ANI_FLY_SKILL_START,
                                     Motion::ACTOR_ANI_FLY_SKILL_LOOP, Motion::ACTOR_ANI_FLY_SKILL_END};
    // Ground or air is looked up at each step, so a skill that changes between them goes on with
    // the other set from its next step.
    PlayImm((_kProperty._bFly ? kAir : kGround)[iStep]);
  }

  std::size_t m_iPhase = 0;
  IFloat m_fLoopEndTime;
};

class Dead : public PlayerAniState {
 public:
  // Fixed at creation, so the clip suits where the hero was then, whatever happens to the landing
  // flag before Start.
  Dead(State eState, Property& kProperty, ShootingPlayer& kActor)
      : PlayerAniState(eState, kProperty, kActor), m_bLanding(kActor.IsLanding()) {}
  bool Start() override {
    PlayImm(m_bLanding ? Motion::ACTOR_ANI_DEAD : Motion::ACTOR_ANI_FLY_DEAD);
    return true;
  }
  // Lasts until both are done, the base state's Process and the minimum time, so a short clip
  // doesn't end it early.
  bool Process() override { return PlayerAniState::Process() || m_kTimer.GetElapsedTime() < IFloat::iOneHalf; }

 private:
  bool m_bLanding;
};

// One clip, for those who have it.
class OneClip : public PlayerAniState {
 public:
  OneClip(State eState, Property& kProperty, ShootingPlayer& kActor, Motion eMotion)
      : PlayerAniState(eState, kProperty, kActor), m_eMotion(eMotion) {}
  // A hero without a spawn clip fails to start that state, while the despawn state starts even
  // with nothing to play.
  bool Start() override { return PlayImm(m_eMotion) != nullptr || m_eMotion == Motion::ACTOR_ANI_DESPAWN; }

 private:
  Motion m_eMotion;
};

}  // namespace

std::unique_ptr<ActorAniStateBase> CreatePlayerAniState(State eState, Property& kProperty, ShootingPlayer& kActor) {
  switch (eState) {
    case State::ACTOR_ANISTATE_LOCOMOTION:
      return std::make_unique<Locomotion>(kProperty, kActor);
    case State::ACTOR_ANISTATE_FLYSTART:
      return std::make_unique<FlyStart>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_FLYLANDING:
      return std::make_unique<FlyLanding>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_SPAWN:
      return std::make_unique<OneClip>(eState, kProperty, kActor, Motion::ACTOR_ANI_SPAWN);
    case State::ACTOR_ANISTATE_DESPAWN:
      return std::make_unique<OneClip>(eState, kProperty, kActor, Motion::ACTOR_ANI_DESPAWN);
    case State::ACTOR_ANISTATE_DEAD:
      return std::make_unique<Dead>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_SKILL:
      return std::make_unique<Skill>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_DAMAGE:
      return std::make_unique<ActorAniState_Damage>(kProperty);
    default:
      // The caller has to expect null for a state that isn't listed here.
      return nullptr;
  }
}

}  // namespace client
