/*
 * Moves a boss once a game frame by picking a single way of moving and leaving the others out.
 * UpdateTransform asks in a fixed order: forced escape, riding on the track, a straight way to a
 * target, death, and last its own velocity. The setters above it only store state, such as
 * velocity, flags and timers, which takes effect when UpdateTransform runs.
 */
#include "engine/core/find.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/track/track_motion.h"

// How bosses move.
namespace client {

const ShootingBossMoveData* ShootingBoss::GetMoveData(std::int32_t iID) const {
  return engine::findKey(m_dicMoveData, iID);
}

void ShootingBoss::SetVelocity(const IVector3& vVelocity) {
  m_vecVelocity = vVelocity;
  m_fSpeed = vVelocity.Magnitude();
}

// Goes up or down by the track's height in a second.
void ShootingBoss::SetLanding(bool bLanding) {
  // A dead boss keeps its present mode, which decides whether it falls or stays on the track.
  if (GetHP() <= IFloat::Zero) return;
  m_bPhaseLanding = bLanding;
  if (m_bIsLanding == bLanding) return;
  m_bIsLanding = bLanding;
  const IFloat way = bLanding ? TrackMotion::Now().GetPositionY() : TrackMotion::Now().m_fHeight;
  // The velocity runs from twice the way down to zero in one second, so its mean equals the way:
  // for a height of 6 it starts at 12, averages 6 and covers 6.
  m_processLanding.emplace(way * IFloat::iTwo, IFloat::Zero, IFloat::iOne,
                           [this](IFloat fVelocity) { m_vecVelocity.Y = fVelocity; });
  m_processLanding->OnStart();
}

void ShootingBoss::SetTargetingPos(const IVector3& vTarget) {
  m_bTargetingPos = true;
  m_vTargetingSrcPos = m_vPosition;
  m_vTargetingDestPos = vTarget;
  m_kTargetingTimer.Reset();
}

void ShootingBoss::SetEscape() {
  m_bEscape = true;
  // A flying boss gathers speed from here, so its escape starts from rest.
  m_fSpeed = IFloat::Zero;
  m_vecVelocity = IVector3::Zero;
  m_fRotationY = m_kBossData->m_fDefaultAngle;
}

void ShootingBoss::DoForceEscape() {
  m_bForceEscape = true;
  ChangeState(eActorState::Escape, true);
}

// --- a game frame ---

void ShootingBoss::UpdateTransform() {
  // Comes before the rest, so that neither the track nor a target place can hold back a boss that
  // was told to leave.
  if (m_bForceEscape && m_bEscape) return UpdateTransform_Escape();
  if (!ShootingField::current().IsBoss() && !m_bWaveBoss) {  // comes with the track
    StayOnTrack();
    if (!m_bIsLanding) m_vPosition.Y = IFloat::Zero;
    return;
  }
  if (m_bTargetingPos) {
    // Capped at 1, so the last step lands exactly on the target and clears the flag in the same
    // frame.
    const IFloat share = IFloat::Min(m_kTargetingTimer.GetElapsedTime(), IFloat::iOne);
    m_bTargetingPos = share < IFloat::iOne;
    m_vPosition = IVector3::Lerp(m_vTargetingSrcPos, m_vTargetingDestPos, share);
    return;
  }
  if (GetHP() <= IFloat::Zero) return UpdateTransform_Dead();
  Integrate();
  // Until the change of height is over, the lines below would overwrite Y and cancel it.
  if (IsState(eActorState::Active) && m_processLanding && !m_processLanding->IsEnd()) return;
  if (m_bIsLanding) return StayOnTrack();
  m_vPosition.Y = TrackMotion::Now().IsOnGround() ? IFloat::iOne : IFloat::Zero;
}

void ShootingBoss::UpdateTransform_Escape() {
  if (m_bIsLanding) {
    m_fRotationY = IFloat::Zero;
    // On the ground it leaves at a steady 20. In the air it gains 20 per second, so it has 10
    // after half a second.
    m_fSpeed = IFloat::iTwenty;
  } else {
    m_fRotationY = m_kBossData->m_fDefaultAngle;
    m_fSpeed += IFloat::iTwenty * FrameTimer::ms_fOneFrameTick;
  }
  m_vecVelocity = IVector3::Forward * m_fSpeed;
  Integrate();
}

void ShootingBoss::UpdateTransform_Dead() {
  // A boss whose data doesn't let it die stays where it is at zero HP until it is set to escape.
  if (!m_kBossData->m_bDead) {
    if (m_bEscape) UpdateTransform_Escape();
  } else if (m_bExistFlyDead) {
    // The clip itself carries it.
  } else if (m_bIsLanding) {
    // The exchange makes this happen once, in the first frame after death.
    if (!std::exchange(m_bDrop, true)) m_fRotationY = m_kBossData->m_fDefaultAngle;
    m_vecVelocity = IVector3::Zero;
    StayOnTrack();
  } else {
    Fall();
  }
}

void ShootingBoss::Fall() {
  if (!std::exchange(m_bDrop, true)) {
    m_iBoundCount = ms_iDropBoundCount;
    // Keeps the speed it had but points it along the default heading, so it goes on forward while
    // it falls.
    m_vecVelocity = GetRotation(m_kBossData->m_fDefaultAngle) * IVector3::Forward * m_vecVelocity.Magnitude();
  }
  // A scale of 1 means five times normal gravity.
  const IFloat gravity = IFloat::Create(m_fDropGravityScale) * (IFloat::Gravity * IFloat::iFive);
  m_vecVelocity.Y += FrameTimer::ms_fOneFrameTick * gravity;
  Integrate();
  ComesToRest();
}

}  // namespace client
