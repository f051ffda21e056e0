/*
 * Flies a bullet, lets it hit and gives it back to the pool. SetBulletData fills in the values of
 * a shot, SpawnInit takes them as the starting speed and angle, and Simulate moves the bullet
 * while it is Active. CheckCollision trades damage through Exchange, and DoDamage wears the bullet
 * down until IsOver sends it to Dead. One that leaves the screen goes straight to Despawn. Since
 * objects are used again, SetBulletData and SpawnInit have to clear what the last shot left.
 */
#include "games/shooting/weapon/shooting_bullet.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "foundation/object_pooling_manager.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/projectile_states.h"

namespace client {

void ShootingBullet::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingBullet;
  d.field("m_bPlayDeadPhaseOnKilled", &C::m_bPlayDeadPhaseOnKilled).field("m_bPenetration", &C::m_bPenetration);
  d.field("m_listTurret", &C::m_listTurret).field("m_strHitFXName", &C::m_strHitFXName);
  d.field("m_strStartSFXName", &C::m_strStartSFXName).field("m_strHitSFXName", &C::m_strHitSFXName);
  d.field("StartVolume", &C::StartVolume).field("HitVolume", &C::HitVolume).field("SFXChannel", &C::SFXChannel);
  d.field("SFXPlayingCheck", &C::SFXPlayingCheck).field("m_bTransformRotate", &C::m_bTransformRotate);
}

void ShootingBullet::onCreate() {
  m_eClassType = eShootingActorClassType::Bullet;
  m_eActorType = eActorType::Bullet;
  m_bExistAnimation = false;
  m_listTrail = FindTrails(object());
  for (const auto& group : m_listTurret) group->SetAutoTurret(*this);
  ShootingActorBase::onCreate();
}

std::unique_ptr<ProcessBase> ShootingBullet::CreateState(eActorState eState) {
  return CreateProjectileState(eState, *this);
}

// --- its life ---

void ShootingBullet::SetBulletData(const BulletData& kData, eTeam eTeam, ShootingActorBase* kOwner) {
  m_kBulletData = kData;
  m_eTeam = eTeam;
  m_fSpeed = kData.m_fSpeed;
  m_iDamage = kData.m_iDamage;
  m_iMaxHP = m_iHP = kData.m_iHP;
  m_kTargetActor.reset();
  m_bTargetCheck = true;
  SetOwner(kOwner);
}

void ShootingBullet::SpawnInit() {
  ShootingActorBase::SpawnInit();
  m_fDefaultSpeed = m_fSpeed;
  m_fDefaultAngle = m_fRotationY;
  m_fSpeedAcc = m_fAngleAcc = IFloat::Zero;
  // Started here but stepped only while the bullet is Active and in the screen, so their delays
  // count from then.
  for (const auto& group : m_listTurret) group->StartAutoTurret();
  StartTrails(m_listTrail);
  m_bForceTarget = m_bKilled = false;
  m_dicLastPenetration.clear();
}

void ShootingBullet::OnSpawn() {
  ShootingActorBase::OnSpawn();
  ShootingField::current().OnSpawnBullet(*this);
  // With SFXChannel 0 this gives 0 for the first player, 4 for the one with ID 1 and 1 for
  // opponents.
  SoundManager::PlaySFX(m_strStartSFXName, GetSFXChannel() * 4 + (m_eTeam == eTeam::Enemy ? 1 : 0), SFXPlayingCheck,
                        StartVolume);
}

void ShootingBullet::OnDespawn() {
  ShootingActorBase::OnDespawn();
  ShootingField::current().OnDespawnBullet(*this);
  // Needed for bullets that leave the screen and so skip DoDead; for the others a second stop does
  // nothing.
  for (const auto& group : m_listTurret) group->StopAutoTurret();
  StopTrails(m_listTrail);
  m_kTargetActor.reset();
  // Comes last, as the object may be used again once the pool has it.
  ObjectPoolingManager::DeactiveObject(object(), ePool::ShootingBullet);
}

bool ShootingBullet::CheckDuration() const {
  return m_kBulletData.m_fDuration > IFloat::Zero && GetSpawnElapsedTime() > m_kBulletData.m_fDuration;
}

bool ShootingBullet::IsOver() const {
  return GetIsHpZero() || (m_bPenetration && m_iDamage.IsZero()) || CheckDuration();
}

void ShootingBullet::DoDead() {
  ShootingActorBase::DoDead();
  for (const auto& group : m_listTurret) group->StopAutoTurret();
  const bool plain = m_kBulletData.m_iHP < IFloat::Zero;
  // The dead phase is played by a bullet whose time is up, by a plain one with negative HP, and by
  // a killed one if m_bPlayDeadPhaseOnKilled is set; others go without it.
  if (!CheckDuration() && !plain && !(m_bPlayDeadPhaseOnKilled && m_bKilled)) return;
  PlayDeadPhase();
  PlayHitFX();
}

void ShootingBullet::PlayHitFX() const {
  ShootingFXPlayer::Instance().PlayFX(m_strHitFXName, m_vPosition, GetRotation());
}

// --- its way ---

void ShootingBullet::Simulate() {
  constexpr IFloat kTimeToComeIn = IFloat::iFive;
  ShootingActorBase::Simulate();
  if (!IsState(eActorState::Active)) return;
  const bool out = ShootingLimits::GetBulletLimit().IsOutScreen(GetCollisionPos()) != eLimitSide::None;
  // A bullet may start outside. It counts as in the screen once it has been inside or after 5
  // seconds, and only from then on does being outside remove it, so one that never comes in is
  // gone after 5 seconds.
  if (!m_bInScreen) m_bInScreen = !out || GetSpawnElapsedTime() > kTimeToComeIn;
  if (m_bInScreen && out) return ChangeState(eActorState::Despawn);
  UpdateTransform();
  if (!m_bInScreen) return;
  for (const auto& group : m_listTurret) group->Simulate();
}

void ShootingBullet::TransformRender() {
  ShootingActorBase::TransformRender();
  if (!IsState(eActorState::Active) || !m_bInScreen) return;
  for (const auto& group : m_listTurret) group->TransformRender();
}

void ShootingBullet::UpdateTransform() {
  const bool follows = m_kBulletData.m_eBulletMoveType == eBulletMoveType::LookEnemy;
  if (follows) FollowTarget();
  ChangeSpeed();
  // ChangeAngle sets the rotation from the starting angle and would undo the turn of FollowTarget.
  if (!follows) ChangeAngle();
  m_fSpeed = m_fDefaultSpeed + m_fSpeedAcc;
  m_vPosition += GetForward() * m_fSpeed * FrameTimer::ms_fOneFrameTick;
}

// Opponents' bullets look for somebody once, those of heroes again and again.
void ShootingBullet::FollowTarget() {
  constexpr IFloat kMostDegrees = IFloat::iTwenty;
  const auto isThere = [this] { return m_kTargetActor && m_kTargetActor->IsState(eActorState::Active); };
  if (m_bTargetCheck && !isThere()) {
    m_bTargetCheck = m_eTeam == eTeam::Player;
    m_kTargetActor = ShootingField::current().FindNearActor(eActorType::Actor, m_vPosition, GetOtherTeam());
  }
  if (!isThere()) return m_kTargetActor.reset();
  IVector3 facing = GetForward(), way = m_kTargetActor->GetCollisionPos() - GetCollisionPos();
  facing.Y = way.Y = IFloat::Zero;
  way.Normalize();
  const IFloat ahead = IVector3::Dot(facing, way);
  // Already straight ahead; rounding may even exceed 1, which has no arc cosine.
  if (ahead >= IFloat::iOne) return;
  const IFloat angle = IFloat::Min(IFloat::Acos(ahead) * IFloat::Rad2Deg, kMostDegrees);
  const bool left = IVector3::Cross(facing, way).Y < IFloat::Zero;
  // The share of the turn grows with the bullet's age: a target 60 degrees aside is cut to 20, and
  // at an age of 0.5 the bullet turns 10 of them in this frame.
  m_fRotationY += LerpAngle(IFloat::Zero, left ? -angle : angle, GetSpawnElapsedTime() + FrameTimer::ms_fOneFrameTick);
}

void ShootingBullet::SetForceFollowTarget(ShootingActorBase& kTarget) {
  // -1 marks a distance not measured yet. The first target is taken as it comes and measured when
  // a second one does; then only a nearer one wins: after 8 and 5, one at 6 is refused.
  if (m_bForceTarget) {
    const auto distance = [this](const ShootingActorBase& kActor) {
      return IVector3::SqrtDistance(kActor.GetPosition(), m_vPosition);
    };
    if (m_fForceTargetDistance < IFloat::Zero && m_kTargetActor) m_fForceTargetDistance = distance(*m_kTargetActor);
    if (m_kTargetActor && distance(kTarget) >= m_fForceTargetDistance) return;
    m_fForceTargetDistance = distance(kTarget);
  } else {
    m_fForceTargetDistance = IFloat::iMinusOne;
  }
  m_bForceTarget = true;
  // Stops the bullet's own search, so if this target is gone it flies straight on.
  m_bTargetCheck = false;
  m_kTargetActor = &kTarget;
  m_kBulletData.m_eBulletMoveType = eBulletMoveType::LookEnemy;
}

void ShootingBullet::ChangeSpeed() {
  const BulletData& data = m_kBulletData;
  if (data.m_fSpeedAcc.IsZero() || GetSpawnElapsedTime() < data.m_fSpeedAccDelay) return;
  // A gain of 6 in a time of 2 adds 3 a second; without a time it is all there at once. It is then
  // cut off at the full gain, compared without signs so that slowing down works too.
  m_fSpeedAcc += data.m_fSpeedAccTime.IsZero()
                     ? data.m_fSpeedAcc
                     : data.m_fSpeedAcc * (FrameTimer::ms_fOneFrameTick / data.m_fSpeedAccTime);
  if (IFloat::Abs(m_fSpeedAcc) > IFloat::Abs(data.m_fSpeedAcc)) m_fSpeedAcc = data.m_fSpeedAcc;
}

void ShootingBullet::ChangeAngle() {
  const BulletData& data = m_kBulletData;
  if (!data.m_fAngleAcc.IsZero() && GetSpawnElapsedTime() >= data.m_fAngleAccDelay) {
    m_fAngleAcc += data.m_fAngleAcc * IFloat::DivideOrZero(FrameTimer::ms_fOneFrameTick, data.m_fAngleAccTime);
    // The sign of the limit tells which way it holds, and 0 means none: 90 a second with a limit
    // of 45 stops turning after half a second.
    if (data.m_fAngleAccMax < IFloat::Zero) m_fAngleAcc = IFloat::Max(m_fAngleAcc, data.m_fAngleAccMax);
    if (data.m_fAngleAccMax > IFloat::Zero) m_fAngleAcc = IFloat::Min(m_fAngleAcc, data.m_fAngleAccMax);
  }
  if (m_bTransformRotate) m_fRotationY = m_fDefaultAngle + m_fAngleAcc;
}

// --- its hits ---

bool ShootingBullet::MayHitAgain(ShootingActorBase& kOther) {
  const auto known = std::ranges::find(m_dicLastPenetration, &kOther, [](const auto& hit) { return hit.first.get(); });
  if (known == m_dicLastPenetration.end()) {
    m_dicLastPenetration.emplace_back(&kOther, FrameTimer());
    return true;
  }
  // A refused try doesn't restart the clock: with a cycle of 0.5, hits at 0 and 0.5 count and one
  // at 0.3 doesn't.
  if (known->second.GetElapsedTime() < m_kBulletData.m_fHitCycle) return false;
  known->second.Reset();
  return true;
}

bool ShootingBullet::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  // Asked only after a real collision, because MayHitAgain notes the hit.
  if (m_bPenetration && !MayHitAgain(kOther)) return false;
  const bool body = kOther.GetActorType() == eActorType::Actor;
  // A body costs a piercing bullet as much as the HP it has now, so this is read before Exchange.
  const IFloat taken = body && m_bPenetration ? kOther.GetHP() : kOther.GetDamage();
  const IFloat invalid = body && kOther.GetTeam() == eTeam::Player ? IFloat::ZeroDot1 : IFloat::Zero;
  Exchange(kOther, taken, IFloat::Zero, GetDamage(), invalid);
  return true;
}

// One that pierces loses damage with every target; any other is gone when it meets a body.
void ShootingBullet::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  if (!IsState(eActorState::Active) || IsInvalid()) return;
  const IFloat change = TakenFrom(fDamage, bArmorBreak);
  if (change.IsZero()) return;
  const bool byBody = kAttacker && kAttacker->GetActorType() == eActorType::Actor;
  if (m_bPenetration) {
    // With a damage of 30 and a change of -10 it goes on with 20; at 0 IsOver ends it.
    m_iDamage = IFloat::Max(m_iDamage + change, IFloat::Zero);
    if (m_iDamage.IsZero()) SetHP(IFloat::Zero);
    AddHP(change);
  } else if (byBody) {
    SetHP(IFloat::Zero);
  } else {
    AddHP(change);
  }
  m_kLastAttacker = kAttacker && kAttacker->GetOwner() ? kAttacker->GetOwner() : kAttacker;
  const bool lives = GetHP() > IFloat::Zero || (m_bPenetration && m_iDamage > IFloat::Zero);
  if (lives && fInvalidTime > IFloat::Zero) SetInvalid(fInvalidTime, true);
  if (kAttacker) {
    const IFloat height = kAttacker->GetPosition().Y + kAttacker->GetRadius();
    ShootingFXPlayer::Instance().PlayFX(m_strHitFXName, ShootingCamera::GetPositionFromHeight(m_vPosition, height),
                                        GetRotation());
  }
  const bool firstPlayer = m_eTeam == eTeam::Player && GetSFXChannel() == 0;
  SoundManager::PlaySFX(m_strHitSFXName, firstPlayer ? 2 : 3, SFXPlayingCheck, HitVolume);
  // DoDead reads this: a bullet stopped by a body doesn't count as killed.
  if (GetHP() <= IFloat::Zero && !byBody) m_bKilled = true;
}

int ShootingBullet::GetSFXChannel() const {
  const bool second = m_eTeam == eTeam::Player && GetOwner() && GetOwner()->GetPlayerID() == 1;
  return SFXChannel + (second ? 1 : 0);
}

}  // namespace client
