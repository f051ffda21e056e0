#pragma once

#include <string>
#include <utility>
#include <vector>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/data/shooting_rows.h"
#include "games/shooting/weapon/trails.h"

namespace client {

class AutoTurretGroup;

// Flies on until it hits, its time is over or it is out of sight. Some go through several targets, follow one, or shoot
// themselves.
class ShootingBullet : public ShootingActorBase {
 public:
  void SetBulletData(const BulletData& kData, eTeam eTeam, ShootingActorBase* kOwner);
  void SetForceFollowTarget(ShootingActorBase& kTarget);  // of several the nearest counts
  bool IsOver() const;
  bool IsKilled() const { return m_bKilled; }
  const BulletData& GetBulletData() const { return m_kBulletData; }
  void PlayHitFX() const;  // where it is

  void SpawnInit() override;
  void OnSpawn() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void TransformRender() override;
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;

 private:
  bool CheckDuration() const;
  bool MayHitAgain(ShootingActorBase& kOther);
  void UpdateTransform();
  void FollowTarget();
  void ChangeSpeed();
  void ChangeAngle();
  int GetSFXChannel() const;

  bool m_bPlayDeadPhaseOnKilled = false;
  bool m_bPenetration = false;
  std::vector<engine::Ref<AutoTurretGroup>> m_listTurret;
  std::string m_strHitFXName, m_strStartSFXName, m_strHitSFXName;
  float StartVolume = 0.3f, HitVolume = 1;
  std::int32_t SFXChannel = 0;
  bool SFXPlayingCheck = false;
  bool m_bTransformRotate = true;

  BulletData m_kBulletData;
  IFloat m_fDefaultSpeed, m_fSpeedAcc;
  IFloat m_fDefaultAngle, m_fAngleAcc;
  engine::Ref<ShootingActorBase> m_kTargetActor;
  bool m_bTargetCheck = true;
  bool m_bForceTarget = false;
  IFloat m_fForceTargetDistance;
  bool m_bKilled = false;  // by something that was sent out, too
  Trails m_listTrail;
  std::vector<std::pair<engine::Ref<ShootingActorBase>, FrameTimer>> m_dicLastPenetration;
};

}  // namespace client
