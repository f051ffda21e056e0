/*
 * Turrets that differ in what they make: bullets, lasers or shields. All rely on TurretBase for
 * turns and limits and override Fire. Only the bullet turret prepares data ahead, in onCreate.
 */
#pragma once

#include "games/shooting/weapon/turret_base.h"

namespace client {

// A turret for bullets.
class TurretGroupItem : public TurretBase {
 public:
  bool Fire(const TurretShot& kShot) override;
  // Can be written to, and changes last for later shots. Damage is the exception, as Shoot sets it
  // before each one.
  BulletData& GetBulletData() { return m_kBulletData; }

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void Shoot(const TurretShot& kShot, const IVector3& vPos, IFloat fRotationY);

  std::int32_t m_iBulletHP = -1;
  BulletData m_kBulletData;

 private:
  eBulletMoveType m_eBulletMoveType = eBulletMoveType::Direction;
  float m_fBulletSpeed = 0, m_fBulletSpeedAcc = 0, m_fBulletSpeedAccTime = 1, m_fBulletSpeedAccDelay = 0;
  float m_fBulletAngleAcc = 0, m_fBulletAngleAccMax = 0, m_fBulletAngleAccTime = 1, m_fBulletAngleAccDelay = 0;
  float m_fBulletDamage = 0;
  float m_fBulletDuration = -1;
};

class LaserTurretItem : public TurretBase {
 public:
  bool Fire(const TurretShot& kShot) override;

  static void describe(engine::Description& d) { TurretBase::describe(d); }
};

class ShieldTurretItem : public TurretBase {
 public:
  bool Fire(const TurretShot& kShot) override;
  // The only place where a shield turret forgets its shields and resets its timer, since
  // ResetTurret does nothing here.
  void FireReady() override { TurretBase::ResetTurret(); }
  void ResetTurret() override {}  // shields of earlier shots still count

  static void describe(engine::Description& d);

 private:
  bool m_bFixedHP = false;  // else they grow with the difficulty
  float m_fShieldHP = 0;
  float m_fShieldDuration = 0;
};

}  // namespace client
