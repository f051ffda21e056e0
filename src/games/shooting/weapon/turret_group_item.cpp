/*
 * Three ways to fill a turn: bullets, lasers and shields. Each Fire asks TakeTurn, then spawns
 * through the field and lets the base class count the result. Bullets and lasers use all ways
 * through EachWay, while a shield uses way 0 alone. Described values are plain numbers; they are
 * turned into the fixed types before they reach the field.
 */
#include "games/shooting/weapon/turret_group_item.h"

#include "engine/scene/description.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_field.h"

namespace client {

void TurretGroupItem::describe(engine::Description& d) {
  TurretBase::describe(d);
  using C = TurretGroupItem;
  d.field("m_eBulletMoveType", &C::m_eBulletMoveType).field("m_fBulletSpeed", &C::m_fBulletSpeed);
  d.field("m_fBulletSpeedAcc", &C::m_fBulletSpeedAcc).field("m_fBulletSpeedAccTime", &C::m_fBulletSpeedAccTime);
  d.field("m_fBulletSpeedAccDelay", &C::m_fBulletSpeedAccDelay).field("m_fBulletAngleAcc", &C::m_fBulletAngleAcc);
  d.field("m_fBulletAngleAccMax", &C::m_fBulletAngleAccMax);
  d.field("m_fBulletAngleAccTime", &C::m_fBulletAngleAccTime);
  d.field("m_fBulletAngleAccDelay", &C::m_fBulletAngleAccDelay).field("m_fBulletDamage", &C::m_fBulletDamage);
  d.field("m_iBulletHP", &C::m_iBulletHP).field("m_fBulletDuration", &C::m_fBulletDuration);
}

void TurretGroupItem::onCreate() {
  // The base class has to go first: it reads the turret's place and heading and makes the lists
  // that EachWay fills.
  TurretBase::onCreate();
  // Damage stays empty here because it depends on who shoots; Shoot fills it in.
  m_kBulletData = {.m_eBulletMoveType = m_eBulletMoveType,
                   .m_fSpeed = IFloat::Create(m_fBulletSpeed),
                   .m_fSpeedAcc = IFloat::Create(m_fBulletSpeedAcc),
                   .m_fSpeedAccTime = IFloat::Create(m_fBulletSpeedAccTime),
                   .m_fSpeedAccDelay = IFloat::Create(m_fBulletSpeedAccDelay),
                   .m_fAngleAcc = IFloat::Create(m_fBulletAngleAcc),
                   .m_fAngleAccMax = IFloat::Create(m_fBulletAngleAccMax),
                   .m_fAngleAccTime = IFloat::Create(m_fBulletAngleAccTime),
                   .m_fAngleAccDelay = IFloat::Create(m_fBulletAngleAccDelay),
                   .m_iDamage = {},
                   .m_iHP = IFloat::Create(m_iBulletHP),
                   .m_fDuration = IFloat::Create(m_fBulletDuration),
                   .m_fHitCycle = {}};
  // This is only the starting value: SetBaseDamage can replace it later, and the next shot uses
  // the new one.
  m_fBaseDamage = IFloat::Create(m_fBulletDamage);
}

void TurretGroupItem::Shoot(const TurretShot& kShot, const IVector3& vPos, IFloat fRotationY) {
  // Worked out anew for each shot, so a change in the owner's factor counts at once. A base damage
  // of 10 with a factor of 1.5 gives 15, the same for all ways of this shot.
  m_kBulletData.m_iDamage = m_fBaseDamage * kShot.kOwner.GetDamageFactorValue();
  EachWay(fRotationY, [&](IFloat fWay) { return CreateBullet(kShot, m_kBulletData, vPos, fWay); });
}

bool TurretGroupItem::Fire(const TurretShot& kShot) {
  if (!TakeTurn()) return false;
  Shoot(kShot, GetPosition(kShot), kShot.fRotationY + m_fOriginLocalRotY);
  // True says that the turn was taken, not that a bullet came out: all ways may have been full.
  return true;
}

// Its place isn't turned with the carrier.
bool LaserTurretItem::Fire(const TurretShot& kShot) {
  if (!TakeTurn()) return false;
  // The turret's heading does follow the carrier, and each way gets a laser of its own.
  EachWay(kShot.fRotationY + m_fOriginLocalRotY, [&](IFloat fWay) {
    return ShootingField::current().SpawnLaser(m_strBulletResourceName, kShot.m_eTeam, kShot.vPos + m_vecOriginLocalPos,
                                               fWay, m_strOnFireFXName, &kShot.kOwner);
  });
  return true;
}

void ShieldTurretItem::describe(engine::Description& d) {
  TurretBase::describe(d);
  using C = ShieldTurretItem;
  d.field("m_bFixedHP", &C::m_bFixedHP).field("m_fShieldHP", &C::m_fShieldHP);
  d.field("m_fShieldDuration", &C::m_fShieldDuration);
}

bool ShieldTurretItem::Fire(const TurretShot& kShot) {
  if (!TakeTurn() || !CheckBulletLimitCount(0)) return false;
  IFloat hp = IFloat::Create(m_fShieldHP);
  // Shield points of 50 become 150 at difficulty 3, unless they are fixed.
  if (!m_bFixedHP) hp *= IFloat::Create(ShootingField::ms_iDifficulty);
  // The shield is given its place as an offset from the owner, so the owner's position is taken
  // off again. The offset still holds both the group's mount and the turret's own.
  AddActiveBullet(0, ShootingField::current().SpawnShield(
                         m_strBulletResourceName, kShot.kOwner, hp, GetPosition(kShot) - kShot.kOwner.GetPosition(),
                         kShot.fRotationY + m_fOriginLocalRotY, IFloat::Create(m_fShieldDuration)));
  return true;
}

}  // namespace client
