/*
 * Chooses and times the animation clips of opponents. CreateShootingAniState turns an
 * eActorAnimationState into a state object that the caller owns; the object keeps references to
 * the property block and the actor, so both must outlive it. Start picks a clip from what the
 * actor is at that moment (flying, riding, a boss) and from the clips it has, and Process returns
 * true for as long as the state goes on. Locomotion is the one that chooses anew in each Process,
 * while the others settle on their clip in Start.
 */
#include "games/shooting/actor/shooting_ani_states.h"

#include "games/shooting/actor/shooting_actor_base.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

using Motion = eActorAnimationDefine;
using State = eActorAnimationState;

constexpr std::int32_t kChanceHalf = 50;

// Sorts the clips that locomotion may replace at any moment from those it lets finish. A new
// movement clip has to be listed here as well, or Process would wait for it to stop playing before
// choosing another.
bool IsLocomotion(Motion eMotion) {
  switch (eMotion) {
    case Motion::ACTOR_ANI_FLY:
    case Motion::ACTOR_ANI_FLY_L:
    case Motion::ACTOR_ANI_FLY_R:
    case Motion::ACTOR_ANI_IDLE1:
    case Motion::ACTOR_ANI_RUN:
    case Motion::ACTOR_ANI_WALK_BACK:
    case Motion::ACTOR_ANI_WALK_FRONT:
    case Motion::ACTOR_ANI_WALK_LEFT:
    case Motion::ACTOR_ANI_WALK_RIGHT:
      return true;
    default:
      return false;
  }
}

class Idle : public ShootingAniState {
 public:
  using ShootingAniState::ShootingAniState;
  bool Start() override {
    // The result is dropped, so the state starts even if the actor has no such clip.
    PlayImm(Motion::ACTOR_ANI_IDLE1);
    if (_kProperty._kAni) _kProperty._kAni->Sample(true);
    return true;
  }
};

class Spawn : public ShootingAniState {
 public:
  using ShootingAniState::ShootingAniState;
  bool Start() override {
    // The flying entrance needs all three: a boss, the flying flag and the clip. A flying opponent
    // that is no boss uses the ordinary spawn clip.
    const bool flies = m_kActor.IsBoss() && _kProperty._bFly && HasClip(Motion::ACTOR_ANI_FLY_SPAWN);
    // Here a missing clip makes Start return false, unlike in Idle, Despawn, Ready and Dead.
    return PlayImm(flies ? Motion::ACTOR_ANI_FLY_SPAWN : Motion::ACTOR_ANI_SPAWN);
  }
  bool Process() override { return !IsCurClipOver(IFloat::ZeroDot8); }
};

class Despawn : public ShootingAniState {
 public:
  using ShootingAniState::ShootingAniState;
  bool Start() override {
    PlayImm(Motion::ACTOR_ANI_DESPAWN);
    return true;
  }
};

class Ready : public ShootingAniState {
 public:
  using ShootingAniState::ShootingAniState;
  bool Start() override {
    // Riding counts as being on the ground, so a flying actor that is carried stands idle instead
    // of playing its flight.
    PlayImm(IsOnGround() ? Motion::ACTOR_ANI_IDLE1 : Motion::ACTOR_ANI_FLY);
    return true;
  }
};

// Opponents in the air die in one of several ways, drawn alike on all devices.
class Dead : public ShootingAniState {
 public:
  using ShootingAniState::ShootingAniState;
  bool Start() override {
    // This test also vouches for ACTOR_ANI_FLY_DEAD in the branches below, which is why
    // DieInTheAir can fall back on it without asking again.
    if (!_kProperty._bFly || !HasClip(Motion::ACTOR_ANI_FLY_DEAD)) {
      PlayImm(Motion::ACTOR_ANI_DEAD);
    } else if (m_kActor.IsBoss()) {
      PlayImm(Motion::ACTOR_ANI_FLY_DEAD);
    } else {
      DieInTheAir();
    }
    return true;
  }

 private:
  // Each call draws a number from the actor, so devices stay alike only if they make the same
  // draws in the same order. A 49 gives false, a 50 gives true.
  bool Draw() { return m_kActor.RandomInRange(0, 100) >= kChanceHalf; }
  // A first draw of 70 means a fall: with the ground clip, or, if _bOnlyFlyDead is set, with
  // ACTOR_ANI_FLY_DEAD2 where it exists. A first draw of 20 plays ACTOR_ANI_FLY_DEAD and draws
  // again: 30 adds the fall effect after all, 80 leaves it out.
  void DieInTheAir() {
    bool falls = Draw();
    if (falls && !static_cast<ShootingAniStateProperty&>(_kProperty)._bOnlyFlyDead) {
      PlayImm(Motion::ACTOR_ANI_DEAD);
    } else if (falls && HasClip(Motion::ACTOR_ANI_FLY_DEAD2)) {
      PlayImm(Motion::ACTOR_ANI_FLY_DEAD2);
    } else {
      PlayImm(Motion::ACTOR_ANI_FLY_DEAD);
    }
    // The second draw happens only after a first one that missed, and its sense is turned round:
    // here a low number means the fall.
    if (!falls) falls = !Draw();
    if (falls) m_kActor.PlayEffectAni("fall", 0);
  }
};

// A boss's movement when a phase begins. Before the first phase it only idles for the length of a clip.
class Phase : public ShootingAniState {
 public:
  // The phase index is copied when the state is made, so a later change of the property doesn't
  // alter which branch Start takes.
  Phase(State eState, ShootingAniStateProperty& kProperty, ShootingActorBase& kActor)
      : ShootingAniState(eState, kProperty, kActor), m_iPhaseIndex(kProperty._iPhaseIndex) {}
  bool Start() override {
    const bool fly = _kProperty._bFly;
    // The index is tested first, so phase 0 never plays a prepare clip. If that clip is missing in
    // a later phase, PlayImm fails and the timed wait below takes its place.
    if (m_iPhaseIndex > 0 && PlayImm(fly ? Motion::ACTOR_ANI_FLY_PREPARE : Motion::ACTOR_ANI_PREPARE)) return true;
    const AnimationStateController* clip =
        DoAnimationLegacy(fly ? Motion::ACTOR_ANI_FLY : Motion::ACTOR_ANI_IDLE1, IFloat::iOne, IFloat::ZeroDot3);
    // Without a clip the wait is zero, and the first Process ends the state.
    m_fWaitTime = clip ? clip->GetLength() : IFloat::Zero;
    m_bWait = true;
    m_kTimer.Reset();
    return true;
  }
  // The timed wait replaces the base's own check; after a prepare clip m_bWait is still false and
  // the base decides when the state is over.
  bool Process() override { return m_bWait ? m_kTimer.GetElapsedTime() < m_fWaitTime : ShootingAniState::Process(); }

 private:
  std::int32_t m_iPhaseIndex;
  bool m_bWait = false;
  IFloat m_fWaitTime;
  FrameTimer m_kTimer;
};

}  // namespace

std::unique_ptr<ActorAniStateBase> CreateShootingAniState(State eState, ShootingAniStateProperty& kProperty,
                                                          ShootingActorBase& kActor) {
  switch (eState) {
    case State::ACTOR_ANISTATE_IDLE:
      return std::make_unique<Idle>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_LOCOMOTION:
      return std::make_unique<ShootingActorAniState_Locomotion>(kProperty, kActor);
    case State::ACTOR_ANISTATE_SPAWN:
      return std::make_unique<Spawn>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_DESPAWN:
      return std::make_unique<Despawn>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_DEAD:
      return std::make_unique<Dead>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_PHASE:
      return std::make_unique<Phase>(eState, kProperty, kActor);
    case State::ACTOR_ANISTATE_READY:
      return std::make_unique<Ready>(eState, kProperty, kActor);
    // Callers must expect null for any state not listed above.
    default:
      return nullptr;
  }
}

bool ShootingAniState::IsOnGround() const { return !_kProperty._bFly || m_kActor.IsRiding(); }

// --- locomotion ---

ShootingActorAniState_Locomotion::ShootingActorAniState_Locomotion(ShootingAniStateProperty& kProperty,
                                                                   ShootingActorBase& kActor)
    : AniStateBase_Blend(State::ACTOR_ANISTATE_LOCOMOTION, kProperty),
      m_kActor(kActor),
      m_bExistFlyLeft(GetAniStateController(Motion::ACTOR_ANI_FLY_L) != nullptr),
      m_bExistSpawn(GetAniStateController(Motion::ACTOR_ANI_SPAWN) != nullptr) {}

// Start and Process both ask this, so an actor that leaves Active and Escape ends its locomotion
// at the next Process.
bool ShootingActorAniState_Locomotion::CanMove() const {
  return m_kActor.IsState(eActorState::Active) || m_kActor.IsState(eActorState::Escape);
}

bool ShootingActorAniState_Locomotion::Start() {
  if (!CanMove()) return false;
  const Motion motion = !_kProperty._bFly || m_kActor.IsRiding() ? Motion::ACTOR_ANI_IDLE1 : Motion::ACTOR_ANI_FLY;
  if (m_bExistSpawn) {
    DoAnimationLegacy(motion, IFloat::iOne, IFloat::Zero4995);
  } else {
    // True is the same immediate start that PlayImm asks for; the branch above passes a number
    // instead and so picks the other overload.
    DoAnimationLegacy(motion, IFloat::iOne, true);
  }
  return true;
}

bool ShootingActorAniState_Locomotion::Process() {
  if (!CanMove()) return false;
  AniStateBase_Blend::Process();
  if (_kCurAniController && !IsLocomotion(_eCurMotion)) {  // an attack runs to its end
    if (_kCurAniController->IsPlaying()) return true;
    // Forgetting the finished clip lets the choice below go back to movement within this same
    // call.
    _eCurMotion = Motion::ACTOR_ANI_NONE;
  }
  // Flying is asked first, so walking is left to actors on the ground. One that rides, or has
  // locomotion switched off, stands idle.
  if (_kProperty._bFly) {
    Fly();
  } else if (_kProperty._bLocomotion && !m_kActor.IsRiding()) {
    Walk();
  } else {
    DoAnimationLegacy(Motion::ACTOR_ANI_IDLE1, IFloat::iOne, false);
  }
  return true;
}

// Compares the cosine between facing and velocity with that of 45 degrees, about 0.707. 0.8 is
// Front, -0.8 is Back, and anything strictly between the limits is sideways. Facing (0, 0, 1) and
// moving along (1, 0, 0) gives 0, and the cross product's Y of 1 makes it Right.
ShootingActorAniState_Locomotion::Way ShootingActorAniState_Locomotion::GetWay() const {
  const IVector3 facing = m_kActor.GetForward(), way = m_kActor.GetVelocity().Normalized();
  const IFloat ahead = IVector3::Dot(facing, way);
  const IFloat slant = IFloat::Cos(IFloat::i45 * IFloat::Deg2Rad);
  if (-slant < ahead && ahead < slant) {
    return IVector3::Cross(facing, way).Y < IFloat::Zero ? Way::Left : Way::Right;
  }
  return ahead >= IFloat::Zero ? Way::Front : Way::Back;
}

void ShootingActorAniState_Locomotion::Fly() {
  Motion motion = Motion::ACTOR_ANI_FLY;
  // Only the left clip was looked up, so an actor that has it must bring the right one too. Front
  // and Back both keep the plain flying clip.
  if (m_bExistFlyLeft && _kProperty._bLocomotion) {
    const Way way = GetWay();
    if (way == Way::Left) motion = Motion::ACTOR_ANI_FLY_L;
    if (way == Way::Right) motion = Motion::ACTOR_ANI_FLY_R;
  }
  DoAnimationLegacy(motion, IFloat::iOne, IFloat::Zero4995);
}

void ShootingActorAniState_Locomotion::Walk() {
  constexpr IFloat m_fRunSpeedFactor{16384};  // a quarter
  // The clip's rate follows the actor's speed so that the steps fit the ground covered: a move
  // speed of 4 gives 1, a speed of 8 gives 2.
  DoAnimationLegacy(Motion::ACTOR_ANI_RUN, _kProperty._fMoveSpeed * m_fRunSpeedFactor, false);
}

}  // namespace client
