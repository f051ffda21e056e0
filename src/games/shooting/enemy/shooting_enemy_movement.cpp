/*
 * Moves an enemy by one tick at a time. UpdateTransform picks the mover: the dead fall, an enemy
 * with a wave follows its points, and the rest go by m_eMoveType. The living ones' movers set the
 * velocity, step over X and Z and return a heading, which is applied last. MoveAlongWave hands
 * over to MoveFreely by clearing the wave, and Follow to Dash by changing the move type. Start
 * times, start speed and dash direction are remembered between ticks.
 */
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/track/track_motion.h"

// How enemies move. Only their way over the ground counts; their height follows from the track's.
namespace client {
namespace {

// As a share of the angle left: with a tick of 0.05 LookAt takes 10 * 0.05 of it, so 40 degrees
// shrink to 20.
constexpr IFloat kTurn = IFloat::iTen;  // a second
constexpr IFloat kGravity = IFloat::Gravity * IFloat::iFive;

IFloat CurveAt(const engine::Curve& kCurve, IFloat fTime) { return IFloat::Create(kCurve.evaluate(fTime.AsFloat())); }

IVector3 Flat(IVector3 v) {
  v.Y = IFloat::Zero;
  return v;
}

}  // namespace

void ShootingEnemy::UpdateTransform() {
  if (GetHP() <= IFloat::Zero) {
    if (!m_bIsLanding) Fall();
    // Tested anew after Fall, so a body that Fall has brought to the ground is set on the track in
    // the same tick.
    if (m_bIsLanding) StayOnTrack();
    return;
  }
  const std::optional<IFloat> heading = m_kWave ? MoveAlongWave() : MoveFreely();
  if (!heading) return;
  if (m_bIsLanding) {
    StayOnTrack();
  } else {
    m_vPosition.Y = TrackMotion::Now().IsOnGround() ? IFloat::iOne : IFloat::Zero;
  }
  if (m_bTransformRotate) m_fRotationY = *heading;
}

void ShootingEnemy::IntegrateOnGround() {
  m_vPosition.X += m_vecVelocity.X * FrameTimer::ms_fOneFrameTick;
  m_vPosition.Z += m_vecVelocity.Z * FrameTimer::ms_fOneFrameTick;
}

IFloat ShootingEnemy::LookAt(const IVector3& vDir) const {
  return vDir.IsZero() ? m_fRotationY : LerpAngle(m_fRotationY, GetYaw(vDir), kTurn * FrameTimer::ms_fOneFrameTick);
}

IFloat ShootingEnemy::LookAtNearHero() const {
  const ShootingActorBase* hero = ShootingField::current().FindNearActor(eActorType::Actor, m_vPosition, eTeam::Player);
  return hero ? LookAt(hero->GetCollisionPos() - GetCollisionPos()) : m_fRotationY;
}

// --- the group's path ---

std::optional<IFloat> ShootingEnemy::MoveAlongWave() {
  using Rotation = eShootingWaveRotationType;
  const Rotation rotation = m_kWave.IsPaused() ? Rotation::LookNearPlayer : m_kWave.GetRotationType();
  if (const std::optional<IVector3> point = m_kWave.Advance()) {
    const IVector3 way = Flat(*point + m_vecSpawnPosition - m_vPosition);
    // The velocity that covers the whole way in one tick: 3 units at a tick of 0.05 give 60, and
    // IntegrateOnGround makes 3 of it again. The way starts at the present position, so a step
    // left out for a ground attack is made up by the next point.
    m_vecVelocity = way * (IFloat::iOne / FrameTimer::ms_fOneFrameTick);
    m_fSpeed = m_vecVelocity.Magnitude();
  } else if (!m_kWave.HasPoints()) {
    m_vecVelocity = IVector3::Zero;
    m_fSpeed = IFloat::Zero;
  }
  CheckWaveAttackInfo();
  IntegrateOnGround();
  // Taken after CheckWaveAttackInfo, which may have snapped the rotation to a hero. LookForward
  // keeps that turn too, as the velocity is zero then.
  IFloat heading = m_fRotationY;
  if (rotation == Rotation::LookNearPlayer) heading = LookAtNearHero();
  if (rotation == Rotation::LookForward) heading = LookAt(m_vecVelocity);
  // The speed's clock starts at the handover, not at spawn. With None there is no move to hand
  // over to, so the wave is kept.
  if (m_kWave.IsOver() && m_eMoveType != eShootingMoveType::None) {
    m_fSpeedAccStartTime = GetSpawnElapsedTime();
    m_kWave.Clear();
  }
  return heading;
}

// On the ground it stands still while it attacks.
void ShootingEnemy::CheckWaveAttackInfo() {
  using Motion = eActorAnimationDefine;
  if (m_kWave.IsPaused()) {
    const ActorAniStateBase* running = GetCurAniState();
    const bool attacks = running && (running->GetCurMotion() == Motion::ACTOR_ANI_ATTACK1 ||
                                     running->GetCurMotion() == Motion::ACTOR_ANI_ATTACK2);
    if (running && !attacks) m_kWave.Resume();
    return;
  }
  while (const std::optional<std::int32_t> attack = m_kWave.TakeDueAttack()) {
    if (m_bIsLanding) {
      m_kWave.Pause();
      m_vecVelocity = IVector3::Zero;
      m_fSpeed = IFloat::Zero;
      const ShootingActorBase* hero = ShootingField::current().FindNearUserActor(m_vPosition, 0);
      if (hero) m_fRotationY = GetYaw(hero->GetCollisionPos() - GetCollisionPos());
    }
    DoAttack(*attack);
  }
}

// --- on its own ---

std::optional<IFloat> ShootingEnemy::MoveFreely() {
  const IFloat time = GetSpawnElapsedTime();
  if (m_eMoveType == eShootingMoveType::Stop) {
    m_vecVelocity = IVector3::Zero;
    m_fSpeed = IFloat::Zero;
    return LookAtNearHero();
  }
  if (m_eMoveType == eShootingMoveType::None) return std::nullopt;
  // Comes before the switch because the moves multiply their direction by m_fSpeed.
  SpeedCurveExcute(time - m_fSpeedAccStartTime);
  switch (m_eMoveType) {
    case eShootingMoveType::Curve:
      m_vecVelocity = GetCurveDir(time) * m_fSpeed;
      break;
    case eShootingMoveType::Dash:
    case eShootingMoveType::DashToEnemy:
      Dash();
      break;
    case eShootingMoveType::Follow:
      if (!Follow()) return std::nullopt;
      break;
    case eShootingMoveType::Hovering:
      Hover(time);
      break;
    default:
      return std::nullopt;
  }
  IntegrateOnGround();
  return LookAt(m_vecVelocity);
}

void ShootingEnemy::SpeedCurveExcute(IFloat fTime) {
  // Kept once, because m_fSpeed is overwritten below and would give the blend a moving start. From
  // 4 to an end of 8 over 2 seconds without a curve, second 1 gives 6.
  if (!m_fStartSpeed) m_fStartSpeed = m_fSpeed;
  const UnitData& unit = *m_kUnitData;
  const IFloat end = m_fDefaultMoveSpeed + unit.m_fMoveAccMax, duration = unit.m_fAccDuration;
  if (duration <= IFloat::Zero || (fTime > duration && !unit.m_bMoveAccPingpong)) {
    m_fSpeed = end;
    return;
  }
  IFloat share = fTime / duration;
  if (!unit.m_kMoveAccCurve.empty()) {
    share = CurveAt(unit.m_kMoveAccCurve, unit.m_bMoveAccPingpong ? IFloat::PingPong(fTime, duration) : share);
  }
  m_fSpeed = IFloat::Lerp(*m_fStartSpeed, end, share);
}

// After a second one that doesn't swing goes on in its last direction, and without a curve straight along the track.
IVector3 ShootingEnemy::GetCurveDir(IFloat fTime) const {
  const UnitData& unit = *m_kUnitData;
  if (unit.m_fAngleSpeed <= IFloat::Zero) return IVector3::Forward;
  const bool over = !unit.m_bAnglePingpong && fTime > IFloat::iOne;
  if (unit.m_kAngleCurve.empty()) return over ? IVector3::Forward : GetRotation(m_fDefaultAngleY) * IVector3::Forward;
  // At an angle speed of 2, 0.75 seconds make a way of 1.5, which swings back to 0.5 with
  // ping-pong and stops at 1 without.
  const IFloat way = fTime * unit.m_fAngleSpeed;
  const IFloat share = over                    ? IFloat::iOne
                       : unit.m_bAnglePingpong ? IFloat::PingPong(way, IFloat::iOne)
                                               : IFloat::Min(way, IFloat::iOne);
  const IFloat turn = IFloat::Lerp(unit.m_fAngleMin, unit.m_fAngleMax, CurveAt(unit.m_kAngleCurve, share));
  return GetRotation(m_fDefaultAngleY + turn) * IVector3::Forward;
}

void ShootingEnemy::Dash() {
  // The direction is chosen on the first tick and then held, so a dash doesn't bend after a moving
  // hero; its speed may still change.
  if (!m_vecDashDir) {
    m_vecDashDir = GetForward();
    const ShootingActorBase* hero =
        m_eMoveType == eShootingMoveType::Dash
            ? nullptr
            : ShootingField::current().FindNearActor(eActorType::Actor, m_vPosition, eTeam::Player);
    if (hero) m_vecDashDir = (hero->GetCollisionPos() - GetCollisionPos()).Normalized();
  }
  m_vecVelocity = *m_vecDashDir * m_fSpeed;
}

// Turns towards a hero until it is near, and then goes straight on.
bool ShootingEnemy::Follow() {
  // Compared with a squared length, so the chase ends within 3 units.
  constexpr IFloat ms_fFollowEndDistance = IFloat::Create(9);
  if (!m_kFollowTarget) {
    m_kFollowTarget = ShootingField::current().FindNearActor(eActorType::Actor, m_vPosition, eTeam::Player);
  }
  const bool there = m_kFollowTarget && m_kFollowTarget->IsState(eActorState::Active);
  IVector3 way = there ? Flat(m_kFollowTarget->GetCollisionPos() - GetCollisionPos()) : IVector3::Zero;
  if (!there || way.SqrMagnitude() < ms_fFollowEndDistance) {
    // Takes effect on the next tick, when Dash aims at the hero nearest then; this tick passes
    // without a step.
    m_eMoveType = eShootingMoveType::DashToEnemy;
    return false;
  }
  way.Normalize();
  const IVector3 now = Flat(m_vecVelocity).Normalized();
  const IFloat ahead = IVector3::Dot(now, way);
  IFloat turn;
  if (ahead < IFloat::iOne) {
    const IFloat angle = IFloat::Min(IFloat::iTen, IFloat::Acos(ahead) * IFloat::Rad2Deg);
    // The rate climbs from 5 to 15 during the first two seconds after spawn. At second 1 it is 10,
    // so a tick of 0.05 takes half of an angle capped at 10 degrees, a turn of 5.
    const IFloat rate = IFloat::iFive + IFloat::iTen * IFloat::Clamp01(GetSpawnElapsedTime() / IFloat::iTwo);
    const bool left = IVector3::Cross(now, way).Y < IFloat::Zero;
    turn = LerpAngle(IFloat::Zero, left ? -angle : angle, FrameTimer::ms_fOneFrameTick * rate);
  }
  m_vecVelocity = GetRotation(turn) * m_vecVelocity.Normalized() * m_fSpeed;
  return true;
}

// Drifts on a small circle, then leaves away from the nearest hero, faster and faster.
void ShootingEnemy::Hover(IFloat fTime) {
  if (!m_fHoveringStartTick) {
    m_fHoveringStartTick = fTime;
    m_vecVelocity = IVector3::Zero;
    m_bTransformRotate = false;
  }
  const IFloat elapsed = fTime - *m_fHoveringStartTick;
  if (m_bHoveringEnd) {
    m_vecVelocity = *m_vecDashDir * (m_fSpeed * elapsed);
  } else if (elapsed < m_kUnitData->m_fMoveVal) {
    // A right angle a second at half a unit a second closes the circle in 4 seconds, with a radius
    // of about 0.32.
    m_vecVelocity = GetRotation(elapsed * IFloat::RightAngle) * IVector3::Forward * IFloat::iHalf;
  } else {
    // Restarted so that the departure begins near zero: with an m_fSpeed of 5 it reaches 10 after
    // 2 seconds.
    m_fHoveringStartTick = fTime;
    m_bHoveringEnd = true;
    const ShootingActorBase* hero = ShootingField::current().FindNearUserActor(m_vPosition, 0);
    m_vecDashDir = hero ? Flat(m_vPosition - hero->GetPosition()).Normalized() : IVector3::Forward;
    m_fRotationY = GetYaw(*m_vecDashDir);
  }
}

// --- after its death ---

void ShootingEnemy::Fall() {
  // Done on the first tick of the fall only; each repeat would halve the velocity again and refill
  // the bounces.
  if (!std::exchange(m_bDrop, true)) {
    m_iBoundCount = ms_iDropBoundCount;
    m_vecVelocity *= IFloat::iHalf;
  }
  m_vecVelocity.Y += kGravity * FrameTimer::ms_fOneFrameTick;
  Integrate();
  if (ComesToRest()) m_vecVelocity = IVector3::Zero;
}

}  // namespace client
