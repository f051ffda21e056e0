/*
 * Plays one phase of a boss: after a start delay it works through the phase's list of patterns and
 * starts over at its end, or has the boss escape if the phase is to run once. OnProcess() takes
 * the next pattern when none is running and lets RunStep() move, attack or wait until
 * ResetPattern() ends it. A set m_kPatternData means that a pattern is running. m_kTimer serves
 * the start delay, the approach and the pattern in turn, so it is reset between them.
 */
#include "games/shooting/enemy/process_boss_phase.h"

#include "foundation/bezier.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "lockstep/actor/animation_state_controller.h"

namespace client {
namespace {

using Action = PatternData::eActionType;

}  // namespace

void ProcessBossPhase::OnStart() {
  m_bStartDelayOk = m_kPhaseInfo.m_fPatternStartDelay <= IFloat::Zero;
  // TakeNextStep() indexes the list without a check, so an empty one must not get that far.
  if (m_kPhaseInfo.m_listPatternID.empty()) OnEnd();
}

bool ProcessBossPhase::OnProcess() {
  if (!Begin()) return true;
  if (m_kPatternData == nullptr) {
    // The index stays on the pattern played last: in a list of 3, index 2 with nothing running
    // means that all have had their turn.
    const bool played = m_uPatternIndex && *m_uPatternIndex + 1 == m_kPhaseInfo.m_listPatternID.size();
    if (played && m_bOneShot) {
      m_kActor.DoForceEscape();
      return false;
    }
    // Unset before the first pattern; in a list of 3 it runs 0, 1, 2, 0.
    m_uPatternIndex = !m_uPatternIndex || played ? 0 : *m_uPatternIndex + 1;
    // A pattern that has nothing to run uses up this frame; the index stays on it, so the next
    // frame moves past it.
    if (!TakeNextStep()) {
      ResetPattern();
      return true;
    }
  }
  // For weapons with a delay, once a pattern; TakeNextStep() has started those without one.
  if (!m_bAutoTurretDelayOk && m_kAutoTurretTimer.GetElapsedTime() >= m_kPatternData->m_fAutoTurretDelay) {
    StartAutoTurret();
  }
  RunStep();
  return true;
}

// The phase itself: its weapon, whether it is flown, and how fast the track runs.
bool ProcessBossPhase::Begin() {
  if (!m_bStartDelayOk) {
    if (m_kTimer.GetElapsedTime() < m_kPhaseInfo.m_fPatternStartDelay) return false;
    if (EnemyWeapon* weapon = m_kActor.GetWeapon(ShootingBoss::Phase, m_kPhaseInfo.m_iPhaseWeaponID)) {
      weapon->StartWeapon();
    }
    m_bStartDelayOk = true;
    // Keeps the start delay from counting as time of the first pattern.
    m_kTimer.Reset();
  }
  // The exchange returns the old flag, so the lines below run once, in the first frame after the
  // delay.
  if (std::exchange(m_bBegun, true)) return true;
  m_kActor.SetLanding(!m_kPhaseInfo.m_bFly);
  // kSameChunkSpeed leaves the track as fast as it is.
  if (m_kPhaseInfo.m_fChunkSpeed != BossPhaseInfo::kSameChunkSpeed) {
    ShootingField::current().ChangeChunkSpeed(m_kPhaseInfo.m_fChunkSpeed, IFloat::ZeroDot1);
  }
  return true;
}

// --- steps ---

void ProcessBossPhase::ResetPattern() {
  if (m_kPatternData) {
    if (EnemyWeapon* weapon = m_kActor.GetWeapon(ShootingBoss::Pattern, m_kPatternData->m_iAutoTurretID)) {
      weapon->StopWeapon();
    }
    m_kActor.SetVelocity(IVector3::Zero);
  }
  m_kPatternData = nullptr;
  m_bAutoTurretDelayOk = m_bCheckAttackAni = false;
  m_kMoveData = nullptr;
  m_kAni = nullptr;
  m_kApproach.reset();
  m_kTimer.Reset();
  m_kAutoTurretTimer.Reset();
}

// False means that there is nothing to run: no such pattern, a mere switch of the phase weapon, or
// a move that can't or needn't start.
bool ProcessBossPhase::TakeNextStep() {
  if (m_kPhaseInfo.m_dicPatternData == nullptr) return false;
  const auto found = m_kPhaseInfo.m_dicPatternData->find(m_kPhaseInfo.m_listPatternID[*m_uPatternIndex]);
  if (found == m_kPhaseInfo.m_dicPatternData->end()) return false;
  m_kPatternData = &found->second;
  if (m_kPatternData->m_ePatternType == Action::PhaseWeaponEnable) {
    const EnemyWeapon* weapon = m_kActor.GetWeapon(ShootingBoss::Phase, m_kPhaseInfo.m_iPhaseWeaponID);
    // A value of 0 pauses the weapon, any other resumes it; the pattern is done with that.
    if (weapon) m_kPatternData->m_fValue.IsZero() ? weapon->PauseWeapon() : weapon->ResumeWeapon();
    return false;
  }
  // An attack starts its clip later, in RunAttack().
  if (m_kPatternData->m_ePatternType != Action::Attack) m_kAni = PlayClip(false);
  if (m_kPatternData->m_ePatternType == Action::Move && !StartMove()) return false;
  if (m_kPatternData->m_fAutoTurretDelay <= IFloat::Zero) StartAutoTurret();
  return true;
}

void ProcessBossPhase::StartAutoTurret() {
  m_bAutoTurretDelayOk = true;
  EnemyWeapon* weapon = m_kActor.GetWeapon(ShootingBoss::Pattern, m_kPatternData->m_iAutoTurretID);
  if (weapon) weapon->StartWeapon();
}

// Chooses by whether the boss is on the ground, so Begin() must have called SetLanding() before.
// Null means no clip to wait for.
AnimationStateController* ProcessBossPhase::PlayClip(bool bImm) const {
  const eActorAnimationDefine motion =
      m_kActor.IsLanding() ? m_kPatternData->m_eLandingAni : m_kPatternData->m_eFlyingAni;
  ActorAniStateBase* running = m_kActor.GetCurAniState();
  if (motion == eActorAnimationDefine::ACTOR_ANI_NONE || running == nullptr) return nullptr;
  return running->DoAnimationLegacy(motion, m_kPatternData->m_fClipSpeed, bImm);
}

void ProcessBossPhase::RunStep() {
  // Moves end themselves, because their m_fValue is the number of the move and not a time.
  if (m_kPatternData->m_ePatternType == Action::Move) return m_kApproach ? RunApproach() : RunPath();
  if (m_kPatternData->m_ePatternType == Action::Attack) {
    // An attack lasts until its clip is over and m_fValue has passed: a clip of 2 seconds with a
    // value of 3 takes 3.
    if (!RunAttack()) return;
  } else if (m_kAni == nullptr) {
    TurnTo(m_kActor.GetBossData().m_fDefaultAngle);
  }
  if (m_kTimer.GetElapsedTime() >= m_kPatternData->m_fValue) ResetPattern();
}

// One without a clip has nothing to wait for.
bool ProcessBossPhase::RunAttack() {
  if (!std::exchange(m_bCheckAttackAni, true)) m_kAni = PlayClip(true);
  return m_kAni == nullptr || !m_kAni->IsPlaying();
}

// --- moves ---

void ProcessBossPhase::TurnTo(IFloat fAngle) {
  // Turns by a share of the angle that is left, so it slows down towards the end: a tick of 0.02
  // gives 10 * 0.02 = a fifth each frame.
  m_kActor.SetRotationY(
      ShootingActorBase::LerpAngle(m_kActor.GetRotationY(), fAngle, IFloat::iTen * FrameTimer::ms_fOneFrameTick));
}

// The first case that fits decides. A path with absolute places needs half a second to reach its
// first point; a relative one begins where the boss is, without an approach.
bool ProcessBossPhase::StartMove() {
  m_kMoveData = m_kActor.GetMoveData(m_kPatternData->m_fValue.AsInt());
  if (m_kMoveData == nullptr) return false;
  m_vecMoveStartPos = m_kActor.GetPosition();
  if (m_kMoveData->m_bToStartPos) {
    StartApproach(m_kActor.GetBossStartPos() + m_kMoveData->m_vecStartPosOffset, m_kMoveData->m_fDuration);
  } else if (!m_kMoveData->m_bRelativePos && !m_kMoveData->m_listPosition.empty()) {
    StartApproach(m_kActor.GetBossStartPos() + m_kMoveData->m_listPosition.front(), IFloat::iHalf);
  } else if (m_kMoveData->m_bToEnemy) {
    return ApproachHero();
  }
  return true;
}

void ProcessBossPhase::StartApproach(const IVector3& vTarget, IFloat fDuration) {
  m_kApproach = Approach{vTarget, fDuration};
  // 6 units in 2 seconds give a speed of 3. A duration of 0 gives no velocity, and RunApproach()
  // puts the boss on the target at once.
  m_kActor.SetVelocity((vTarget - m_vecMoveStartPos) * IFloat::DivideOrZero(IFloat::iOne, fDuration));
}

// False where it is near enough already.
bool ProcessBossPhase::ApproachHero() {
  const ShootingActorBase* hero =
      ShootingField::current().FindNearActor(eActorType::Actor, m_vecMoveStartPos, eTeam::Player);
  // Still a valid move; with no approach set, RunPath() runs it.
  if (hero == nullptr) return true;
  const IVector3 aim = ShootingCamera::GetPositionFromHeight(hero->GetCollisionPos(), m_vecMoveStartPos.Y);
  const IVector3 way = aim - m_vecMoveStartPos;
  if (way.Magnitude() < m_kMoveData->m_fToEnemyOffset) return false;
  // Stops short of the hero: at a distance of 10 and an offset of 3 the boss covers 7.
  StartApproach(aim - way.Normalized() * m_kMoveData->m_fToEnemyOffset, m_kMoveData->m_fDuration);
  return true;
}

void ProcessBossPhase::RunApproach() {
  const IFloat own = m_kActor.GetBossData().m_fDefaultAngle;
  const bool looks = m_kMoveData->m_bToEnemy && !m_kActor.GetVelocity().IsZero();
  TurnTo(looks ? ShootingActorBase::GetYaw(m_kActor.GetVelocity()) : own);
  if (m_kTimer.GetElapsedTime() < m_kApproach->fDuration) return;
  // Velocity alone may miss the target by part of a frame's way, so the place is set outright.
  m_kActor.SetPosition(m_kApproach->vTarget);
  if (!m_kMoveData->m_bToEnemy) m_kActor.SetRotationY(own);
  // Only the approach to a path goes on from here: without m_kApproach, RunStep() turns to
  // RunPath(), and the fresh timer gives the path its full duration.
  if (m_kMoveData->m_bToStartPos || m_kMoveData->m_bToEnemy) return ResetPattern();
  m_kApproach.reset();
  m_kTimer.Reset();
}

// The velocity that leads to the path's next place within this game frame.
void ProcessBossPhase::RunPath() {
  const IFloat share = IFloat::DivideOrZero(m_kTimer.GetElapsedTime(), m_kMoveData->m_fDuration);
  IVector3 place = m_kActor.GetPosition(), velocity;
  if (!m_kMoveData->m_listPosition.empty()) {
    const IVector3& base = m_kMoveData->m_bRelativePos ? m_vecMoveStartPos : m_kActor.GetBossStartPos();
    place = GameUtil::CalculateGenericBezierPoint(share, m_kMoveData->m_listPosition) + base;
    velocity = (place - m_kActor.GetPosition()) / FrameTimer::ms_fOneFrameTick;
    // The path steers only X and Z; height is left alone.
    velocity.Y = IFloat::Zero;
  }
  m_kActor.SetVelocity(velocity);
  TurnOnPath(place, velocity, share);
  // For a duration of 0 the share stays 0, so the second test is what ends such a move.
  if (share >= IFloat::iOne || m_kMoveData->m_fDuration <= IFloat::Zero) ResetPattern();
}

void ProcessBossPhase::TurnOnPath(const IVector3& vPlace, const IVector3& vVelocity, IFloat fShare) {
  const IFloat own = m_kActor.GetBossData().m_fDefaultAngle;
  // Listed angles take precedence over the rotation type and are set directly, without easing.
  if (!m_kMoveData->m_listRotation.empty()) {
    return m_kActor.SetRotationY(GetAngle(m_kMoveData->m_listRotation, fShare));
  }
  switch (m_kMoveData->m_eRotationType) {
    case eShootingWaveRotationType::LookForward:
      return TurnTo(vVelocity.IsZero() ? own : ShootingActorBase::GetYaw(vVelocity));
    case eShootingWaveRotationType::LookNearPlayer: {
      const auto* hero = ShootingField::current().FindNearActor(eActorType::Actor, vPlace, eTeam::Player);
      if (hero) TurnTo(ShootingActorBase::GetYaw(hero->GetCollisionPos() - m_kActor.GetCollisionPos()));
      return;
    }
    case eShootingWaveRotationType::LookStartRotation:
      return TurnTo(own);
    case eShootingWaveRotationType::None:
      return;
  }
}

IFloat ProcessBossPhase::GetAngle(const std::vector<IFloat>& listAngle, IFloat fShare) {
  if (listAngle.empty()) return IFloat::Zero;
  if (listAngle.size() == 1) return listAngle.front();
  // Angles are spread evenly: 5 of them make 4 pieces of 0.25, so a share of 0.6 lies in piece 2,
  // (0.6 - 0.5) / 0.25 = 0.4 of the way from the third angle to the fourth.
  const IFloat piece = IFloat::iOne / static_cast<std::int32_t>(listAngle.size() - 1);
  const std::int32_t index = (fShare / piece).AsInt();
  const auto place = static_cast<std::size_t>(index);
  // From a share of 1 on there is no next angle to blend with, so the last one holds.
  if (place + 1 >= listAngle.size()) return listAngle.back();
  return ShootingActorBase::LerpAngle(listAngle[place], listAngle[place + 1], (fShare - piece * index) / piece);
}

}  // namespace client
