/*
 * A group's turret that can aim or turn by itself and speeds its bullets up from shot to shot.
 * onCreate keeps the bullet data as the default, ResetTurret scales that default afresh for a
 * cycle, and Fire works on the changed copy. Simulate turns the turret, and Aim joins its angle
 * with that of the shot.
 */
#include "games/shooting/weapon/auto_turret_group_item.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_field.h"

namespace client {

// With middle 0, range 90 and duration 2, the angle is -45 at 0, 0 at 1, 45 at 2 and 0 again at 3.
IFloat PingpongAngle(IFloat fMiddle, IFloat fRange, IFloat fElapsedTime, IFloat fDuration) {
  const IFloat share = IFloat::DivideOrZero(IFloat::PingPong(fElapsedTime, fDuration), fDuration);
  return fMiddle - fRange * IFloat::iHalf + share * fRange;
}

void AutoTurretGroupItem::describe(engine::Description& d) {
  TurretGroupItem::describe(d);
  using C = AutoTurretGroupItem;
  d.field("m_bIgnoreBulletSpeedScale", &C::m_bIgnoreBulletSpeedScale);
  d.field("m_fBulletFireAddSpeed", &C::m_fBulletFireAddSpeed);
  d.field("m_eTurretRotationType", &C::m_eTurretRotationType).field("m_fRotationValue", &C::m_fRotationValue);
  d.field("m_fRotationDuration", &C::m_fRotationDuration);
}

void AutoTurretGroupItem::onCreate() {
  TurretGroupItem::onCreate();
  m_fRotValue = IFloat::Create(m_fRotationValue);
  m_fRotDuration = IFloat::Create(m_fRotationDuration);
  m_fFireAddSpeed = IFloat::Create(m_fBulletFireAddSpeed);
  m_fBaseHP = IFloat::Create(m_iBulletHP);
  // An HP of 0 becomes -1, which ShootingBullet::DoDead takes as the sign of a plain bullet.
  if (m_fBaseHP.IsZero()) m_kBulletData.m_iHP = IFloat::iMinusOne;
  m_fLocalRotY = m_fOriginLocalRotY;
  m_kDefault = m_kBulletData;
}

// --- where it points ---

void AutoTurretGroupItem::Simulate() {
  TurretGroupItem::Simulate();
  if (m_eTurretRotationType == eTurretBaseRotation::PingpongY) {
    m_fLocalRotY = PingpongAngle(m_fOriginLocalRotY, m_fRotValue, m_fElapsedTime, m_fRotDuration);
  } else if (m_eTurretRotationType == eTurretBaseRotation::RotationY) {
    // The value is degrees a second here; the duration isn't used.
    m_fLocalRotY += m_fRotValue * FrameTimer::ms_fOneFrameTick;
  }
  m_fElapsedTime += FrameTimer::ms_fOneFrameTick;
}

void AutoTurretGroupItem::TransformRender() {
  if (m_eTurretRotationType != eTurretBaseRotation::PingpongY &&
      m_eTurretRotationType != eTurretBaseRotation::RotationY) {
    return;
  }
  object().setLocalEuler({0, m_fLocalRotY.AsFloat(), 0});
}

void AutoTurretGroupItem::FireReady() {
  m_fElapsedTime = IFloat::Zero;
  m_fLocalRotY = m_fOriginLocalRotY;
}

// Without a target it keeps its last aim.
IFloat AutoTurretGroupItem::Aim(const TurretShot& kShot, const IVector3& vPos) {
  const bool byGroup = m_eTurretRotationType == eTurretBaseRotation::LookOtherTeam_Group;
  // Fixed is the final yaw; the rotation of the shot isn't added.
  if (m_eTurretRotationType == eTurretBaseRotation::Fixed) return m_fRotValue;
  if (byGroup || m_eTurretRotationType == eTurretBaseRotation::LookOtherTeam_Turret) {
    const eTeam other = kShot.m_eTeam == eTeam::Player ? eTeam::Enemy : eTeam::Player;
    if (const auto yaw = ShootingActorBase::GetYawToNearActor(byGroup ? kShot.vPos : vPos, other)) {
      // Kept relative to the shot: yaw 200 at rotation 180 keeps 20, and if the target is lost, a
      // shot at 190 goes to 210.
      m_fLocalRotY = *yaw - kShot.fRotationY;
      return *yaw;
    }
  }
  return kShot.fRotationY + m_fLocalRotY;
}

// --- its bullets ---

void AutoTurretGroupItem::ResetTurret() {
  TurretGroupItem::ResetTurret();
  const IFloat scale = m_bIgnoreBulletSpeedScale ? IFloat::iOne : ShootingField::ms_fBulletSpeedScale;
  m_kBulletData.m_fSpeed = m_kDefault.m_fSpeed * scale;
  m_kBulletData.m_fSpeedAcc = m_kDefault.m_fSpeedAcc * scale;
  // Twice the speed takes half the time, so the bullet speeds up over the same distance.
  m_kBulletData.m_fSpeedAccTime = IFloat::DivideOrZero(m_kDefault.m_fSpeedAccTime, scale);
  m_kBulletData.m_fSpeedAccDelay = IFloat::DivideOrZero(m_kDefault.m_fSpeedAccDelay, scale);
}

bool AutoTurretGroupItem::Fire(const TurretShot& kShot) {
  if (!TakeTurn()) return false;
  const IVector3 place = GetPosition(kShot);
  // Reckoned from the base each time, so the factor doesn't pile up.
  if (m_fBaseHP > IFloat::Zero) m_kBulletData.m_iHP = m_fBaseHP * kShot.kOwner.GetDamageFactorValue();
  Shoot(kShot, place, Aim(kShot, place));
  // Raised after the shot: with a speed of 10 and 2 to add, the shots have 10, 12 and 14 until
  // ResetTurret.
  m_kBulletData.m_fSpeed +=
      m_bIgnoreBulletSpeedScale ? m_fFireAddSpeed : m_fFireAddSpeed * ShootingField::ms_fBulletSpeedScale;
  return true;
}

}  // namespace client
