#pragma once

#include <string>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/weapon/trails.h"

namespace client {

// A beam that stays where it was placed. After a moment it hurts all that stand in it, again and again for a while.
class ShootingLaser : public ShootingActorBase {
 public:
  void SetLaserData(eTeam eTeam, ShootingActorBase* kOwner);
  bool IsOver() const { return GetSpawnElapsedTime() > m_fTotalDuration; }

  void SpawnInit() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void DoDamage(IFloat, ShootingActorBase*, IFloat, bool) override {}
  bool EnableCollision() const override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;

 private:
  bool Reaches(const ShootingActorBase& kOther) const;

  float m_fSettingWidth = 0, m_fSettingHeight = 0, m_fSettingTotalDuration = 0, m_fSettingDelay = 0;
  float m_fSettingDamage = 0, m_fSettingTick = 0, m_fSettingDuration = 0;
  std::string m_strHitFXName;

  IFloat m_fWidth, m_fHeight, m_fTotalDuration, m_fDelay, m_fTick, m_fDamageDuration;
  Trails m_listTrail;
  FrameTimer m_kLaserTimer;
  bool m_bDelayEnd = false, m_bDamageEnd = false;
  bool m_bDamageTick = false;  // it hurts in this game frame
  IFloat m_fNextTickTime;
  IFloat m_fResultDamage;
};

}  // namespace client
