#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/enemy/enemy_wave.h"
#include "games/shooting/weapon/enemy_weapon.h"

namespace client {

class ShootingGauge;

// One way to attack, on the ground and in the air. Its movement starts and stops the weapon.
struct EnemyAttackInfo {
  std::int32_t m_iDifficulty = 0;  // from which on it is used
  eActorAnimationDefine m_eLandingAttack = eActorAnimationDefine::ACTOR_ANI_NONE;
  EnemyWeapon m_kLandingAttackWeapon;
  eActorAnimationDefine m_eFlyingAttack = eActorAnimationDefine::ACTOR_ANI_NONE;
  EnemyWeapon m_kFlyingAttackWeapon;

  EnemyWeapon& GetWeapon(bool bLanding) { return bLanding ? m_kLandingAttackWeapon : m_kFlyingAttackWeapon; }
  static void describe(engine::Description& d);
};

// What an enemy fires all the time while its HP lie in a range, in percent.
struct EnemyPhaseData {
  EnemyWeapon m_kPhaseWeapon;
  std::int32_t m_iHPMin = 0, m_iHPMax = 100;

  bool CheckPhase(std::int32_t iHPPer) const { return iHPPer >= m_iHPMin && (m_iHPMax >= 100 || iHPPer < m_iHPMax); }
  static void describe(engine::Description& d);
};

// The ordinary opponent: comes with its group, flies the group's path and then on in its own way.
class ShootingEnemy : public ShootingActorBase {
 public:
  void SetUnitData(const UnitData& kData, const ShootingWaveData* kWaveData, IFloat fGroupSpeed,
                   OnShootingActorCommonFunc funcOnDespawn);
  void SetPhase();
  void StartAttackWeapon(std::int32_t iIndex);
  void StopAttackWeapon(std::int32_t iIndex);  // -1: all
  IFloat GetClearBulletRadius() const;
  engine::Vec3 GetHPLocalPosition() const;  // of its bar
  const UnitData* GetUnitData() const { return m_kUnitData; }
  const EnemyWave& GetWave() const { return m_kWave; }
  eShootingMoveType GetMoveType() const { return m_eMoveType; }
  IFloat GetDefaultMoveSpeed() const { return m_fDefaultMoveSpeed; }
  std::int32_t GetCurrPhase() const { return m_iCurrPhaseIndex; }

  void SpawnInit() override;
  void OnSpawn() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void TransformRender() override;
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;
  bool HeightCollision() const override { return m_kUnitData && m_kUnitData->m_bHeightCollision; }
  IFloat GetDamageFactorValue() const override { return m_fDamageFactor; }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;

 private:
  void ChangePhase(std::int32_t iPhase);
  void DoAttack(std::int32_t iIndex);
  void ReleaseGauge();

  // --- movement. Each gives where to look then, or none where nothing more happens in this game frame ---
  void UpdateTransform();
  std::optional<IFloat> MoveAlongWave();
  std::optional<IFloat> MoveFreely();
  void CheckWaveAttackInfo();
  void SpeedCurveExcute(IFloat fTime);
  IVector3 GetCurveDir(IFloat fTime) const;
  void Dash();
  bool Follow();
  void Hover(IFloat fTime);
  void Fall();
  void IntegrateOnGround();
  IFloat LookAt(const IVector3& vDir) const;
  IFloat LookAtNearHero() const;

  std::int32_t m_iClearBulletRadius = 0;  // hundredths of a unit
  engine::Ref<engine::SceneObject> m_transLandingHPPos, m_transFlyingHPPos;
  bool m_bOnlyFlyDead = false;
  std::vector<EnemyAttackInfo> m_listAttackInfo;
  std::vector<EnemyPhaseData> m_listPhaseData;  // from full HP downwards

  const UnitData* m_kUnitData = nullptr;
  EnemyWave m_kWave;
  IVector3 m_vecSpawnPosition;
  IFloat m_fDefaultMoveSpeed, m_fDefaultAngleY;
  IFloat m_fDamageFactor;
  std::int32_t m_iCurrPhaseIndex = -1;
  eShootingMoveType m_eMoveType = eShootingMoveType::None;
  bool m_bTransformRotate = false;
  IFloat m_fSpeedAccStartTime;
  std::optional<IFloat> m_fStartSpeed;  // of the speed's curve, once it has begun
  std::optional<IVector3> m_vecDashDir;
  engine::Ref<ShootingActorBase> m_kFollowTarget;
  std::optional<IFloat> m_fHoveringStartTick;
  bool m_bHoveringEnd = false;
  ShootingGauge* m_kUIEnemyState = nullptr;  // of the screen, which outlives the match's actors
};

}  // namespace client
