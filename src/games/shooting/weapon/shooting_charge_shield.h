#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/data/shooting_rows.h"

namespace engine {
class Material;
class MeshRenderer;
class ParticleSystem;
}  // namespace engine

namespace client {

class TurretGroup;

// Stands before its owner and takes what comes. A hero's grows while the button is held and ends with a shot that is as
// strong as what is left; an opponent's has its HP and its time.
class ShootingChargeShield : public ShootingActorBase {
 public:
  void InitChargeShield(ShootingActorBase& kOwner, const ChargeShieldData& kData);
  void InitShield(ShootingActorBase& kOwner, IFloat fHP, const IVector3& vOffset, IFloat fOffsetRotY, IFloat fDuration);
  void SetCharging(bool bCharging);
  bool IsCharging() const { return m_bIsCharging; }
  bool IsChargeShield() const { return m_bIsChargeShield; }
  bool IsOwnerActive() const { return GetOwner() && GetOwner()->IsState(eActorState::Active); }
  bool CheckDuration() const { return m_fDuration <= IFloat::Zero || GetSpawnElapsedTime() < m_fDuration; }
  void DoFire();

  void SpawnInit() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;
  void SetHP(IFloat fHP) override;
  IFloat GetFireRotationY() const override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;

 private:
  void Init(ShootingActorBase& kOwner, IFloat fMaxHP, IFloat fHP);
  void FollowOwner();
  void RefreshMaterial(float fSeconds);
  void PlaySFX(const std::string& strSound, int iChannel, bool bCheckPlaying = false) const;
  int GetPlayerChannel() const { return GetOwner() ? GetOwner()->GetPlayerID() : 0; }

  engine::Ref<engine::MeshRenderer> m_kShieldRenderer;  // with the shield's material and that of a hit
  engine::Ref<engine::ParticleSystem> m_kChargeParticle;
  float m_kHitWaveSizeBase = 8;
  engine::Curve m_kHitWaveSizeCurve = engine::Curve::lines({{0, 0}, {1, 1}});
  std::string ChargingSFX, FireSFX, HitSFX;

  std::shared_ptr<engine::Material> m_kShieldMaterial, m_kShieldHitMaterial;
  std::vector<engine::Ref<TurretGroup>> m_arrTurretGroups;  // the shots, from weak to strong
  IVector3 m_vLandingOffset, m_vFlyingOffset;
  IFloat m_fOffsetRotY;
  IFloat m_fChargeAmountPerSec, m_fBulletDamageMultiplier, m_fHitCycle, m_fDuration;
  bool m_bIsChargeShield = false;
  bool m_bIsCharging = false;
  FrameTimer m_kChargingSFXTimer;
  float m_fTempHP = 0;  // as shown

  struct Hit {
    engine::Ref<ShootingActorBase> kActor;
    engine::Vec3 vPlace{0};
    double dTime = -1;  // real seconds; below 0: none yet
  };
  Hit m_kHit;
};

}  // namespace client
