/*
 * Declares the hero as the meeting point of two roles: an actor with HP, states and collisions,
 * and the receiver of a player's stick and buttons. Input, clip events and states all act through
 * its methods, and what they leave in the fields is worked off in Simulate. Power decides the
 * phase, and the phase decides weapons and fire clips. An ID of -1 means no player, and a phase
 * level of -1 means no phase reached.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/data/shooting_rows.h"
#include "lockstep/player_base.h"

namespace engine {
class HeadLook;
class ParticleSystem;
}  // namespace engine

namespace client {

class ParticleChanger;
class ShootingChargeShield;
class ShootingUserData;
class ShootingWeapon;
class TurretGroup;
struct ShootingPlayerAniStateProperty;

// From which share of the power on a hero is so strong, and how it then looks when it fires.
struct PlayerPhaseData {
  // One for the ground and one for the air.
  std::string m_strLandingFireClipName, m_strFlyingFireClipName;
  // In percent of the hero's maximum power, not in points.
  std::int32_t m_iPowerMin = 0;

  static void describe(engine::Description& d);
};

// The hero that a player steers. It keeps to a box while the track runs on below it.
class ShootingPlayer : public ShootingActorBase, public PlayerBase {
 public:
  // --- its life ---
  void InitHero(std::int32_t iPlayerID, const HeroData& kData);
  void OnStartStage();
  void SpawnInit() override;
  void OnSpawn() override;
  void OnDespawn() override;
  void DoDead() override;
  void Simulate() override;
  void TransformRender() override;
  // Holds for one tick and is never true together with Lands, so it has to be asked in each tick.
  bool TakesOff() const { return m_bFlyStart; }  // in this game frame the ground has gone
  bool Lands() const { return m_bLandingStart; }
  void ShowJetPack(bool bShow) const;
  // Showing works only in the Active state; hiding works in any.
  void SetHitPoint(bool bShow);
  ShootingUserData* GetUserData() const;

  // --- its player ---
  void SetPlayerID(int iPlayerID) override { m_iPlayerID = iPlayerID; }
  void Action_JoyStickAngle(IFloat iAngle) override;
  void Action_JoyStickStop() override;
  void Action_AButton() override;
  void Action_AButtonPress() override;
  void Action_AButtonRelease() override;
  void Action_BButton() override { DoSKill(); }
  void Input_JoyStickAngle(IFloat iAngle) override;
  void Input_JoyStickStop() override;
  void SetAutoFire(bool bAutoFire);
  void MoveDir(IVector3 vDir);
  void StopMove();

  // --- power and skill ---
  void AddPower(IFloat fAdd) { SetPower(m_fPower + fAdd); }
  void SetPower(IFloat fPower);
  // Index into the phase list, or -1 while the power is below the first phase.
  std::int32_t GetPhaseLevel() const { return m_iLastPhaseLevelID; }
  // Counts what the list holds. The hero's row may allow fewer, so a hero need not be able to
  // reach this level.
  std::int32_t GetMaxPhaseLevel() const { return static_cast<std::int32_t>(m_listPhaseData.size()) - 1; }
  // Null while no phase is reached, so callers must check it.
  const PlayerPhaseData* GetValidPhaseData() const;
  std::int32_t GetMaxSkill() const { return m_iMaxSkill; }
  // The hero's maximum power divided by 100; it does not move with the present power.
  IFloat GetDamageFactorValue() const override { return m_fDamageFactor; }

  // --- fighting ---
  void DoFire();
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;
  bool HeightCollision() const override { return false; }
  void SetHP(IFloat fHP) override;
  IFloat GetSpeed(bool bIgnoreChunkSpeed) const override;
  IFloat GetFireRotationY() const override;

  // --- from its clips ---
  void OnFireStart(const std::string& strClip);
  void FireTurretGroupFunc(std::int32_t iGroupID) const;
  void OnSkillResult();
  void OnSkillAniStateStart() const;
  void OnSkillAniStateEnd();

  // How it leans while it flies.
  enum class MassPoint { None, Left, Right, Along };
  MassPoint GetMassPoint() const { return m_iMassPoint; }
  // Sets only the target of the lean, not the lean itself.
  void SetDestRotationZ(IFloat fRotationZ) { m_fDestRotationZ = fRotationZ; }
  // Null until InitAnimationState has prepared the property.
  ShootingPlayerAniStateProperty* GetPlayerAniProperty() const;
  void InitAnimationState(bool bInitState) override;

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  std::unique_ptr<ProcessBase> CreateState(eActorState eState) override;
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState) override;

 private:
  // Filled by InitHero with the item level already worked in, so the damage needs no further bonus
  // for it.
  struct SkillResultData {
    IFloat m_fSkillDamage, m_fSkillHitCycle, m_fSkillWidth, m_fSkillHeight;
  };

  bool CheckEnable(bool bHurtToo) const;
  void SetPhase();
  void SetLandingCollider() const;
  void DoSKill();
  void SkillResultProcess();
  void ChargeProcess();
  void DropChargeShield();
  void FireByItself();
  // With a duration of zero no fire is ever under way.
  bool IsProcessFire() const { return m_kFireTimer.GetElapsedTime() < m_fFireDuration; }
  void LookAtTarget();
  void SetWeaponBank(IFloat fRotationZ) const;
  void UpdateTransform();
  void UpdateBody();
  IVector3 GetInnerPositionSmooth(const IVector3& vTarget) const;
  void Fall();

  engine::Ref<engine::SceneObject> m_transHitPoint;
  engine::Ref<ShootingCollider> m_kHeroCollider;
  engine::Ref<engine::SceneObject> m_transLandingColliderPos, m_transFlyingColliderPos;
  // SetPhase searches from the end and takes the first phase that the power reaches, so powerMin
  // must not fall along the list.
  std::vector<PlayerPhaseData> m_listPhaseData;  // the weakest first
  engine::Ref<engine::SceneObject> JetPackRoot;
  engine::Ref<ParticleChanger> JetPackParticle;
  engine::Ref<engine::ParticleSystem> m_kFXMove;
  engine::Ref<engine::HeadLook> m_kHeadLook;

  // Both lists are collected from the objects below the hero when it is created; InitHero does not
  // gather them again.
  std::vector<engine::Ref<TurretGroup>> m_listTurretGroup;
  std::vector<engine::Ref<ShootingWeapon>> m_listWeaponObject;
  // Local places for the one collider, which is moved between them when the ground comes or goes.
  IVector3 m_vecLandingColPos, m_vecFlyingColPos;
  // Remembers whether the marker is shown, so that TransformRender can skip moving a hidden one.
  bool m_bHitPointActive = false;

  bool m_bMove = false;
  // Set anew in each tick from the change of the ground; at most one of them is true.
  bool m_bFlyStart = false, m_bLandingStart = false;
  IFloat m_fCurrRot, m_fDestRot, m_fDestRotationZ;
  MassPoint m_iMassPoint = MassPoint::None;
  IFloat m_fDefaultSpeed, m_fChargeSpeed;

  // Found again in each tick, and empty in flight or without a boss.
  engine::Ref<ShootingActorBase> m_kFireTarget;  // of who stands before a boss
  FrameTimer m_kAutoFireDelayTimer, m_kFireTimer;
  IFloat m_fFireDuration;
  bool m_bFireReserve = false, m_bFire = false, m_bAutoFire = false;
  bool m_bChargePress = false;
  FrameTimer m_kChargePressTimer;
  std::int32_t m_iChargeShieldID = 0;
  engine::Ref<ShootingChargeShield> m_kChargeShield;

  // The power stays from zero to the maximum. The factor is one until InitHero derives it.
  IFloat m_fMaxPower, m_fPower, m_fDamageFactor = IFloat::iOne;
  // A count, not an index: 3 allows the levels 0 to 2.
  std::int32_t m_iMaxPhaseLevel = 0;
  // The level that the weapons were last fitted to; SetPhase compares against it.
  std::int32_t m_iLastPhaseLevelID = -1;
  std::int32_t m_iMaxSkill = 0;
  SkillResultData m_kSkillResultData;
  FrameTimer m_kSkillHitTimer;
  std::int32_t m_iSkillHitRemains = 0;
};

}  // namespace client
