/*
 * Holds a boss's fight as a list of phases chosen by HP, with the weapons, moves and flags that
 * its steps work on. Field code spawns it, gives it its data through InitBossData and asks for the
 * phase with SetPhase; the steps in ProcessBossPhase then steer it through the calls grouped for
 * them. Pointers and references run between the members: the present phase points into the boss's
 * own data, and the steps refer to that same phase. Whatever replaces that data must therefore end
 * the phase first.
 */
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/data/shooting_rows.h"
#include "games/shooting/data/stage_data.h"
#include "games/shooting/enemy/process_boss_phase.h"
#include "games/shooting/enemy/shooting_boss_move.h"
#include "games/shooting/weapon/enemy_weapon.h"
#include "lockstep/process_change_value.h"

namespace client {

// The large opponent at a stage's end, who may call others that share its HP; or one that passes through.
class ShootingBoss : public ShootingActorBase {
 public:
  void InitBossData(const BossData& kData, ShootingBoss* kSummoner);
  void SetWaveBossData(const WaveBossData& kWaveBossData);
  // False also where a wave boss has just started its reserved phase, where the phase stays the
  // same, and where no HP is left.
  bool SetPhase();  // true where another one begins
  const BossData& GetBossData() const { return *m_kBossData; }
  std::int32_t GetCurrPhase() const { return m_iCurrPhaseIndex; }
  // Not null once a phase has started, even after it was reset: the ended steps are kept until the
  // next phase replaces them.
  const ProcessBossPhase* GetPhaseSteps() const { return m_processPhase ? &*m_processPhase : nullptr; }
  bool IsWaveBoss() const { return m_bWaveBoss; }
  bool IsStageBoss() const;
  bool IsPhaseLanding() const { return m_bPhaseLanding; }
  bool StartsHurt() const { return m_fStartHP != m_iMaxHPValue; }  // called by one that is
  bool GetExistFlyDeadAni() const { return m_bExistFlyDead; }
  // A boss with a clip for dying in flight counts as having an entrance too, even without a spawn
  // clip.
  bool GetExistSpawnAni() const { return m_bExistSpawn || m_bExistFlyDead; }
  bool HasLimitDeadTime() const { return LimitDeadTime; }
  // The range is given in hundredths: 250 becomes a radius of 2.5.
  IFloat GetClearBulletRadius() const { return m_kBossData->m_fBulletClearRange * IFloat::ZeroDot01; }

  // --- for its steps ---
  const IVector3& GetBossStartPos() const { return m_vecBossStartPos; }
  void SetBossStartPos(const IVector3& vPos) { m_vecBossStartPos = vPos; }
  const ShootingBossMoveData* GetMoveData(std::int32_t iID) const;
  // Sets m_fSpeed to the vector's length as well, which drives the walking animation.
  void SetVelocity(const IVector3& vVelocity);
  void SetLanding(bool bLanding);
  void SetTargetingPos(const IVector3& vTarget);  // straight there, in a second
  // Stops the boss and marks it as leaving. A living boss only moves away if DoForceEscape was
  // called as well.
  void SetEscape();
  void DoForceEscape();

  // The values index the lists in GetWeapon, so both must keep the same order.
  enum Weapons { Main, Pattern, Phase };
  EnemyWeapon* GetWeapon(Weapons eWeapons,
                         std::int32_t iID);  // none for one that isn't there, or while it may not fire
  void SwitchWeaponPos();
  engine::SceneObject* GetFXAnchor(std::int32_t iAnchor) const;  // 1 to 6

  void LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) override;
  void SpawnInit() override;
  void OnSpawn() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void TransformRender() override;
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;
  void SetHP(IFloat fHP) override;
  IFloat GetDamageFactorValue() const override { return m_fDamageFactor; }

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState) override;

 private:
  void ResetPhase();
  void StartPhase(const BossPhaseInfo& kPhase, bool bOneShot);
  void SummonBosses(const BossPhaseInfo& kPhase);
  static void PlayPhaseMusic(const BossPhaseInfo& kPhase);
  void SetWaveBoss(const WaveBossData& kData);
  void DoBossDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak);
  template <class Call>
  void EachWeapon(Call call);
  void Flash();
  bool IsFighting() const;
  void UpdateTransform();
  void UpdateTransform_Escape();
  void UpdateTransform_Dead();
  void Fall();

  float m_fDropGravityScale = 1;
  engine::Ref<engine::SceneObject> LeftHand, RightHand, LeftFoot, RightFoot, FXTarget5, FXTarget6;
  engine::Ref<engine::SceneObject> WeaponPos1, WeaponPos2, WeaponObj;
  bool m_bWeaponSwitched = false;
  bool LimitDeadTime = true;
  std::vector<EnemyWeapon> m_listMainWeapon, m_listPatternWeapon, m_listPhaseWeapon;

  const BossData* m_kBossData = nullptr;
  // m_kCurrPhase points into this list, so it may only be replaced after ResetPhase.
  std::vector<BossPhaseInfo> m_listPhaseInfo;  // with the HP of this match
  std::map<std::int32_t, ShootingBossMoveData> m_dicMoveData;
  // While set, HP is copied from this boss and damage goes to it.
  engine::Ref<ShootingBoss> m_kSummoner;
  IVector3 m_vecBossStartPos;
  IFloat m_fStartHP, m_fDamageFactor;
  bool m_bExistFlyDead = false, m_bExistSpawn = false;

  // Points into m_listPhaseInfo, or to m_kWavePhase for a wave boss; null means there is no fight
  // to step.
  const BossPhaseInfo* m_kCurrPhase = nullptr;
  // Stays -1 for a wave boss, whose phase isn't in the list.
  std::int32_t m_iCurrPhaseIndex = -1;
  std::optional<ProcessBossPhase> m_processPhase;
  bool m_bPhaseLanding = false;
  std::optional<ProcessChangeValue> m_processLanding;  // leads its way up or down

  // Waits here from SetWaveBossData until SetPhase takes it, so the data must live that long.
  const WaveBossData* m_kReserveWaveBossData = nullptr;
  // A member and not a local, because the running steps refer to it.
  BossPhaseInfo m_kWavePhase;
  bool m_bWaveBoss = false;
  // While false, GetWeapon hands out no weapon at all.
  bool m_bFire = true;

  bool m_bEscape = false, m_bForceEscape = false;
  bool m_bTargetingPos = false;
  // The two ends of the straight way, which is covered by the timer's share and not by velocity.
  IVector3 m_vTargetingSrcPos, m_vTargetingDestPos;
  FrameTimer m_kTargetingTimer;
};

}  // namespace client
