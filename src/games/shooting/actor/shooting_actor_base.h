#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "fixed/frame_timer.h"
#include "games/shooting/actor/actor_processes.h"
#include "games/shooting/data/shooting_limit.h"
#include "games/shooting/data/shooting_types.h"
#include "lockstep/actor/actor.h"
#include "lockstep/process_slot.h"

namespace engine {
class ClipPlayer;
}

namespace client {

class ShootingCollider;
class SimpleMaterialControl;
struct ShootingAniStateProperty;
enum class eHeroDefine : std::int32_t;

// Everything that takes part in the shooting game: heroes, opponents and whatever they send out. It is always about one
// thing, its state, and meets others on the ground as the camera sees it.
class ShootingActorBase : public Actor {
 public:
  using OnShootingActorCommonFunc = std::function<void(ShootingActorBase& kActor)>;
  static constexpr std::int32_t ms_iDropBoundCount = 2;               // how often a fallen body bounces
  static constexpr IFloat ms_fLandingPosOffsetY = IFloat::ZeroDot05;  // above the track

  // --- its life ---
  void LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) override;
  void SpawnInit() override;
  virtual void OnSpawn();
  virtual void OnDespawnBegin();
  virtual void OnDespawn();
  virtual void DoDead();
  void PlayDeadPhase();  // the burst that it leaves, if any
  void Simulate() override;
  void AddState(StateHash& kHash) const override;
  virtual eActorState GetState() const { return m_eState; }
  virtual void ChangeState(eActorState eState, bool bForce = false, bool bPrevCallEnd = false);
  bool IsState(eActorState eState) const { return GetState() == eState; }
  IFloat GetSpawnElapsedTime() const { return m_kSpawnTimer.GetElapsedTime(); }

  // --- what it is ---
  eShootingActorClassType GetClassType() const { return m_eClassType; }
  eActorType GetActorType() const { return m_eActorType; }
  eTeam GetTeam() const { return m_eTeam; }
  eTeam GetOtherTeam() const { return m_eTeam == eTeam::Player ? eTeam::Enemy : eTeam::Player; }
  eHeroDefine GetHeroType() const { return m_eHeroType; }
  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  bool IsBoss() const { return m_bIsBoss; }
  bool IsLanding() const { return m_bIsLanding; }
  bool IsArmorBreaker() const { return m_bArmorBreaker; }
  ShootingActorBase* GetOwner() const { return m_kOwnerActor.get(); }
  ShootingActorBase* GetOwnerBody() const;  // the first one that sent it out and is a body
  void SetOwner(ShootingActorBase* kOwner) { m_kOwnerActor = kOwner; }
  ShootingActorBase* GetLastAttacker() const { return m_kLastAttacker.get(); }

  // --- hit points ---
  virtual void AddHP(IFloat fAdd) { SetHP(m_iHP + fAdd); }
  virtual void SetHP(IFloat fHP);
  virtual IFloat GetHP() const { return m_iHP; }
  virtual IFloat GetMaxHP() const { return m_iMaxHP; }
  bool GetIsHpZero() const { return GetHP().IsZero(); }
  IFloat GetHPShare() const { return IFloat::DivideOrZero(GetHP(), GetMaxHP()); }
  IFloat GetSpawnMaxHP() const { return m_iMaxHPValue; }  // below 0: a bullet that nothing shoots down
  virtual IFloat GetDamage() const { return m_iDamage; }
  virtual IFloat GetDamageFactorValue() const { return IFloat::iOne; }  // of what it sends out
  virtual void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak);
  virtual bool IsInvalid() const { return !m_kProcessInvalid.IsEnd(); }
  void SetInvalid(IFloat fTime, bool bEffect) { m_kProcessInvalid.Play(fTime, bEffect); }

  // --- meeting others ---
  virtual bool EnableCollision() const;
  // Without the base check somebody else has found out already that they touch.
  virtual bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck);
  virtual bool HeightCollision() const { return true; }
  bool HasCollision() const { return !m_fCollisionRadius.IsZero(); }
  const IVector3& GetCollisionPos() const { return m_vecCollisionPos; }  // on the ground, as the camera sees it
  IFloat GetRadius() const { return m_fRadius; }                         // also as the camera sees it
  ShootingActorBase* FindNearestCollider(const ShootingActorBase& kActor);
  static IFloat GetSqrtDistance(const ShootingActorBase& kA, const ShootingActorBase& kB);
  static IFloat GetSqrtDistance(const ShootingActorBase& kActor, const IVector3& vPos);  // less its radius

  // --- movement ---
  virtual IFloat GetSpeed(bool bIgnoreChunkSpeed) const;
  const IVector3& GetVelocity() const { return m_vecVelocity; }
  virtual IFloat GetFireRotationY() const { return m_fRotationY; }
  static IFloat GetLandPosY();
  static IFloat GetYaw(const IVector3& vDir);  // 0 for no direction
  // From a place to the nearest body of a team, as the camera sees them.
  static std::optional<IFloat> GetYawToNearActor(const IVector3& vFrom, eTeam eTeam);
  static IFloat LerpAngle(IFloat fFrom, IFloat fTo, IFloat fTime);  // the short way round; the result isn't wrapped

  // --- its look ---
  SimpleMaterialControl* GetMatController();
  void SetColorChange(IFloat fTime, const engine::Color& kFactor) { m_kProcessColorChange.Play(fTime, kFactor); }
  void SetFade(IFloat fTime, const engine::Color& kEndColor) { m_kProcessFade.Play(fTime, kEndColor); }
  void SetFXOnActive(bool bActive) const;
  void SetFXListSmart() const { SetFXOnActive(!m_bIsLanding); }  // only while it flies
  bool PlayEffectAni(std::string_view strClip, std::int32_t iIndex) const;
  void EffectAniObjectShow(bool bShow, std::int32_t iIndex) const;
  engine::SceneObject* GetFXAttachTarget(std::int32_t iIndex) const;
  bool IsRiding() const { return static_cast<bool>(m_objRider); }
  void InitAnimationState(bool bInitState) override;
  ShootingAniStateProperty* GetShootingAniProperty() const;
  void DoAnimationPhaseIndex(std::int32_t iIndex);

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  virtual std::unique_ptr<ProcessBase> CreateState(eActorState /*eState*/) { return nullptr; }
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState) override;
  void SetStateValue(eActorState eState) { m_eState = eState; }  // without a state to run
  void SetCollisionRadius(IFloat fRadius) { m_fCollisionRadius = fRadius; }
  void SetCollision();
  void CallOnDespawn();
  IFloat TakenFrom(IFloat fDamage, bool bArmorBreak) const;  // HP change of a hit
  // Both hurt each other, this one first.
  void Exchange(ShootingActorBase& kOther, IFloat fTaken, IFloat fTakenInvalid, IFloat fGiven, IFloat fGivenInvalid);
  void Integrate() { m_vPosition += m_vecVelocity * FrameTimer::ms_fOneFrameTick; }
  void StayOnTrack();  // which carries it along
  bool ComesToRest();  // a fallen body, after its last bounce

  eShootingActorClassType m_eClassType = eShootingActorClassType::None;
  eActorType m_eActorType = eActorType::Actor;
  eHeroDefine m_eHeroType{};
  std::int32_t m_iPlayerID = -1;
  bool m_bExistAnimation = true;
  bool m_bIsBoss = false;
  bool m_bIsLanding = false;
  bool m_bInScreen = false;
  bool m_bArmorBreaker = false;
  IFloat m_iMaxHP, m_iHP, m_iDamage, m_fSpeed, m_fArmor;
  IFloat m_iMaxHPValue;
  std::int32_t m_iDeadScore = 0;
  IVector3 m_vecVelocity;
  bool m_bDrop = false;
  std::int32_t m_iBoundCount = 0;
  engine::Ref<ShootingActorBase> m_kOwnerActor, m_kLastAttacker;
  OnShootingActorCommonFunc m_funcOnDespawn;
  std::vector<engine::Ref<ShootingCollider>> m_arrCollider;
  FrameTimer m_kSpawnTimer;

 private:
  std::int32_t m_iCollisionRadius = 0;  // in hundredths of a unit
  eCollisionShape m_eCollisionShape = eCollisionShape::Sphere;
  std::string m_strDeadPhase;
  std::int32_t m_iDeadPhaseValidDifficulty = 0;
  std::string m_strDeadFXName;
  engine::Ref<engine::SceneObject> m_transDeadFXPosition, m_objRider;
  std::vector<engine::Ref<engine::SceneObject>> m_listFX, m_listFXAttachTarget;
  std::vector<engine::Ref<engine::ClipPlayer>> m_kEffectAnimations;
  float m_fLimitDamageFromAttack = 0;

  IVector3 m_vecDeadFXPos;
  IFloat m_fLimitDamage;
  IFloat m_fCollisionRadius, m_fRadius;
  IVector3 m_vecCollisionPos;
  engine::Ref<SimpleMaterialControl> m_kMatController;
  eActorState m_eState = eActorState::None;
  ProcessSlot m_kActorState;
  ProcessInvalid m_kProcessInvalid{*this};
  ProcessColorChange m_kProcessColorChange{*this};
  ProcessFade m_kProcessFade{*this};
};

}  // namespace client
