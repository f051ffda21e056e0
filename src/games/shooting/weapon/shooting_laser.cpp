/*
 * Deals damage in ticks to whatever its beam reaches. SetLaserData fixes team and damage,
 * SpawnInit resets the clock, and Simulate waits out the delay and then marks single game frames
 * as ticks. CheckCollision hits only in such a frame, so Simulate has to run before the collisions
 * of that frame are tested.
 */
#include "games/shooting/weapon/shooting_laser.h"

#include "engine/scene/description.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/weapon/projectile_states.h"

namespace client {

void ShootingLaser::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingLaser;
  d.field("m_fSettingWidth", &C::m_fSettingWidth).field("m_fSettingHeight", &C::m_fSettingHeight);
  d.field("m_fSettingTotalDuration", &C::m_fSettingTotalDuration).field("m_fSettingDelay", &C::m_fSettingDelay);
  d.field("m_fSettingDamage", &C::m_fSettingDamage).field("m_fSettingTick", &C::m_fSettingTick);
  d.field("m_fSettingDuration", &C::m_fSettingDuration).field("m_strHitFXName", &C::m_strHitFXName);
}

void ShootingLaser::onCreate() {
  m_eClassType = eShootingActorClassType::Laser;
  m_eActorType = eActorType::Laser;
  m_bExistAnimation = false;
  // The scene's floats are turned into IFloat once, and the simulation uses only these.
  m_fWidth = IFloat::Create(m_fSettingWidth);
  m_fHeight = IFloat::Create(m_fSettingHeight);
  m_fTotalDuration = IFloat::Create(m_fSettingTotalDuration);
  m_fDelay = IFloat::Create(m_fSettingDelay);
  m_iDamage = IFloat::Create(m_fSettingDamage);
  m_fTick = IFloat::Create(m_fSettingTick);
  m_fDamageDuration = IFloat::Create(m_fSettingDuration);
  m_iMaxHP = IFloat::iMinusOne;
  m_listTrail = FindTrails(object());
  ShootingActorBase::onCreate();
}

std::unique_ptr<ProcessBase> ShootingLaser::CreateState(eActorState eState) {
  return CreateProjectileState(eState, *this);
}

// --- its life ---

void ShootingLaser::SetLaserData(eTeam eTeam, ShootingActorBase* kOwner) {
  m_eTeam = eTeam;
  SetOwner(kOwner);
  // The owner's factor is taken now, so later changes to it don't reach this beam. The base damage
  // stays untouched for the next use.
  m_fResultDamage = kOwner ? m_iDamage * kOwner->GetDamageFactorValue() : m_iDamage;
}

void ShootingLaser::SpawnInit() {
  ShootingActorBase::SpawnInit();
  m_kLaserTimer.Reset();
  m_bDelayEnd = m_bDamageEnd = m_bDamageTick = false;
  m_fNextTickTime = IFloat::Zero;
  StartTrails(m_listTrail);
}

void ShootingLaser::DoDead() {
  ShootingActorBase::DoDead();
  PlayDeadPhase();
}

void ShootingLaser::OnDespawn() {
  ShootingActorBase::OnDespawn();
  StopTrails(m_listTrail);
  object().setActive(false);
}

void ShootingLaser::Simulate() {
  ShootingActorBase::Simulate();
  if (!IsState(eActorState::Active) || m_bDamageEnd) return;
  const IFloat elapsed = m_kLaserTimer.GetElapsedTime();
  if (!m_bDelayEnd) {
    if (elapsed < m_fDelay) return;
    m_bDelayEnd = true;
    // The clock restarts here, so ticks and damage duration count from the end of the delay. The
    // first tick can come in the next game frame.
    m_kLaserTimer.Reset();
    return;
  }
  m_bDamageEnd = elapsed >= m_fDamageDuration;
  m_bDamageTick = !m_bDamageEnd && m_fNextTickTime <= elapsed;
  // Steps from the planned time, not from the elapsed one, so ticks don't drift. With a tick of
  // 0.5 and a duration of 1.2 they fall due at 0, 0.5 and 1.
  if (m_bDamageTick) m_fNextTickTime += m_fTick;
}

// --- its hits ---

bool ShootingLaser::EnableCollision() const { return IsState(eActorState::Active) && !IsInvalid() && m_bDamageTick; }

bool ShootingLaser::Reaches(const ShootingActorBase& kOther) const {
  constexpr IFloat kEndless = IFloat::iTwenty;
  const IVector3 tip = ShootingCamera::GetPositionFromHeight(m_vPosition + GetForward() * m_fHeight);
  const IVector3 beam = tip - GetCollisionPos(), way = kOther.GetCollisionPos() - GetCollisionPos();
  const IVector3 toOther = way.Normalized();
  const IFloat ahead = IVector3::Dot(beam.Normalized(), toOther);
  // A negative value means the other's centre lies behind the start of the beam.
  if (ahead > IFloat::iOne || ahead < IFloat::Zero) return false;
  // The cross product over the beam's length is the distance from its axis. For a beam of 10
  // straight ahead and a target 2 aside and 5 ahead, that is 20 / 10 = 2; width 2 and radius 1
  // just reach it.
  const IFloat aside = IFloat::DivideOrZero(IVector3::Cross(beam, way).Magnitude(), m_fHeight);
  if (aside > m_fWidth * IFloat::iHalf + kOther.GetRadius()) return false;
  // From a height of 20 on, the length no longer limits the beam.
  if (m_fHeight >= kEndless) return true;
  // Measures to the target's near edge: a beam of 10 still touches a target of radius 1 that is 11
  // ahead. Squares spare the roots.
  return (way - toOther * kOther.GetRadius()).SqrMagnitude() <= beam.SqrMagnitude();
}

bool ShootingLaser::CheckCollision(ShootingActorBase& kOther, bool) {
  // Beams pass through each other, and damage goes one way: the beam takes none back.
  if (kOther.GetActorType() == eActorType::Laser || !m_bDamageTick || m_eTeam == kOther.GetTeam()) return false;
  if (!Reaches(kOther)) return false;
  ShootingFXPlayer::Instance().PlayFX(m_strHitFXName, kOther.GetCollisionPos(), GetRotation());
  kOther.DoDamage(m_fResultDamage, this, IFloat::Zero, IsArmorBreaker());
  return true;
}

}  // namespace client
