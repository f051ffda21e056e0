#pragma once

#include <array>
#include <optional>
#include <vector>

#include "foundation/callbacks.h"
#include "net/socket/village_receiver.h"
#include "records/mmo_user_custom_data.h"
#include "village/actors/mmo_actor_base.h"
#include "village/common/figure_sounds.h"

namespace engine {
class Collider;
class NavAgent;
}  // namespace engine

namespace client {

class FishingActor;
class MMOActorNetProp;
class MMOActorPetBase;
class MMOIceFX;
class MMOLocalProp;
class MMOPropButton;
class MMOUserName;
class MMOUserSpeech;
class PSControl;
struct Data_Item;
enum class eGetOffType : std::int32_t;
enum class eMMOActorPetEvent : std::int32_t;

// An avatar of the village, also a pet. All clients let their copy of it walk to the targets that the server echoes.
class MMOActorPlayer : public MMOActorBase, public VillageActor {
 public:
  static constexpr float LOCAL_PROP_CHECK_RANGE_MIN = 0.1f;  // closer to a seat, no walk is needed
  static constexpr float LOCAL_PROP_CHECK_RANGE_MAX = 3;     // farther from it, it isn't taken
  static constexpr float kJumpPitch = 70;
  static constexpr float kActionsAtOnce = 10, kActionsASecond = 4;  // of another user's avatar; more are passed over
  static constexpr engine::Vec3 ms_vPlayerOffset{0, 2, 0};          // from where one looks down on the ground ahead

  engine::CallbackList<std::int32_t, bool> m_onEffectChanged;  // an effect's id, on or off
  engine::CallbackList<std::int32_t> m_onEquipItem;            // what the right hand holds, 0: nothing
  engine::CallbackList<std::int32_t> onFishingStateChanged;

  // --- walking ---
  bool SetAgentTargetPos(const engine::Vec3& vTarget, bool bRun) override;
  void DoMoveDir(const engine::Vec3& vDir, bool bRotUpdate, bool bRotImmediate, bool bKeepVertical);
  void DoMoveStop();
  void DoMoveStopAndStopPathFind() override;
  void SetPlayerRotate(const engine::Vec3& vDir, bool bImmediate);
  void SetPlayerRotate(const engine::Quat& qRot, bool bImmediate);
  virtual void SetMoveSpeed(float fSpeed);
  float GetMoveSpeed() const { return m_fMoveSpeed; }
  bool IsMove() const { return m_bNewMoving && m_bOldMoving; }
  bool GetIsEnableMove() const;
  bool IsOnWater() const { return m_bOnWater; }
  bool GetIsFreeze() const { return m_bFreeze; }
  engine::Vec3 GetCenter() const;

  // --- jumps and pushes ---
  void DoJump(const engine::Vec3& vDir, float fPitch);
  bool IsJump() const { return m_bJump; }
  void SetJumpClear() override;
  void LeaveSeat() override;
  float GetJumpPower() const { return m_fJumpPower; }
  const engine::Vec3& GetJumpVelocity() const { return m_vJumpVelocity; }
  // The speed and what it loses a second.
  void DoForce(const engine::Vec3& vDir, float fPitch, float fPower, float fDrag, bool bUseGravity);

  // --- actions ---
  bool MayAct() override;
  void PlayAction(std::uint8_t byAction, const engine::Vec3& vDir, std::int32_t iParam) override;
  bool IsPlayingActionAni() const;

  // --- things of the scene ---
  void DoLocalPropPlay(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) override;
  void DoRideLocalProp(MMOLocalProp& kProp, engine::SceneObject& transSeat);
  bool DoRideLocalProp(std::int32_t iPropIdx, std::int32_t iSeat);
  void DoGetOffLocalProp();
  void DoJumpLocalProp(eGetOffType eType, const engine::Vec3& vPropDir, float fPower,
                       eMMOActorAnimationState eAnimation);
  void ClearTargetLocalProp() override;
  bool IsRidingLocalProp() const;
  MMOLocalProp* GetRidingLocalProp() const;
  void SetPropButton(MMOPropButton* kButton);
  void ExcutePropButton();
  virtual bool OnRideNetProp(MMOActorNetProp* kProp);
  virtual bool OnUnrideNetProp();
  MMOActorNetProp* GetRidingNetProp() const;
  bool IsOnDeck() const override;
  // The nearest one to a place that lies at most so far beside the deck.
  std::optional<engine::Vec3> GetPlaceOnDeck(const engine::Vec3& vPos, float fBeside) const;
  void DoNetPropShoot(std::int64_t lPropIdx, const engine::Vec3& vDir, bool bShoot) override;

  // --- pet ---
  bool SpawnPet(std::int64_t lIdx, std::int32_t iPetID, std::string_view strName, bool bCollider, bool bProgress);
  void SpawnPet(std::int32_t iPetID, std::string_view strName) override { SpawnPet(-1, iPetID, strName, false, false); }
  void DespawnPet() override;
  void GrowUpPet() override;
  MMOActorPetBase* GetPet() const;
  void SetHungry(bool bHungry);
  bool IsHungry() const { return m_bHungry; }

  // --- looks ---
  void SetViewActor(MMOCustomActor* kView) override;
  void SetUserCustomData(const MMOUserCustomData& kData) override;
  const MMOUserCustomData& GetUserCustomData() const override;
  void EquipItem(std::uint8_t byBone, std::int32_t iItemID) override;
  const Data_Item* GetEquipWeaponData() const { return m_kEquipWeaponData; }
  void PlayFX(std::int32_t iEffect) override;
  void SetFootStepFX(std::vector<engine::Ref<PSControl>> arrControl) { m_kPS = std::move(arrControl); }
  void EnableCollider(bool bEnable);

  // --- above the head ---
  void SetUserName(std::string_view strName, bool bProgress);
  void SetUserName(std::string_view strName) override { SetUserName(strName, false); }
  std::string GetUserName() const override;
  MMOUserName* GetNamePlate() const;
  void SetSpeech(const std::string& strText, float fSeconds) override;
  void SetEmoji(std::int32_t iID, float fSeconds) override;
  void SetNotice(const std::string& strIcon, float fSeconds, CommonCallBack funcClick);
  engine::SceneObject& GetUnitUI();

  void Play3DAudio(std::string_view strClip, int iChannel, bool bKeepPlaying);

  // --- as the game socket sees it ---
  message::Pose GetRenderPose() const override { return {m_vRenderPos, m_qRenderRot}; }
  float GetHeight() const override;
  void SetPosImm(const engine::Vec3& vPos) override;
  void SetRotImm(const engine::Quat& qRot) override { MMOActorBase::SetRotImm(qRot); }
  void SetPosImm3(const engine::Vec3& vPos) override;
  void SetRotImm3(const engine::Quat& qRot) override { MMOActorBase::SetRotImm3(qRot); }
  void SetActionPos(const engine::Vec3& vPos) override;

  void onFrame() override;
  void onLate() override;

 protected:
  void InitUnit() override;
  void Terminate() override;
  void OnFirstUpdate() override;
  void OnCheckGround(engine::SceneObject* transHit) override;
  void OnActionEnd() override;
  void TransformUpdate(float fDelta) override;
  void ChangeIdle(bool bPlay) override;
  std::uint32_t GetGroundArea() const override;
  engine::NavPath GetWayTo(const engine::Vec3& vTarget) const override;

  virtual void InitPlayer();
  virtual void OnNavAgentStart() {}
  virtual void OnNavAgentStop();
  virtual void OnArriveTargetLocalProp(MMOLocalProp& /*kProp*/, std::uint8_t /*bySeat*/, bool /*bCheckRange*/) {}
  virtual void SyncNowPos() {}  // the user's own avatar tells the server where it is
  virtual void SyncTargetPos(const engine::Vec3& /*vPos*/, const engine::Quat& /*qRot*/) {}
  virtual void OnUpdate() {}
  virtual void PlaceUnitUI();  // what shows above its head

  // A frame's movement alone, for subclasses whose frames differ in all else.
  void MoveProcess(float fDelta);
  void UpdateFootStep();

  bool m_bOut = false;  // fallen out of the world
  engine::Ref<MMOPropButton> m_kPropButton;
  engine::Ref<MMOUserName> m_kName;
  engine::Ref<MMOUserSpeech> m_kSpeech;
  engine::Ref<engine::SceneObject> m_transGroupUnitUI;
  std::vector<engine::Ref<PSControl>> m_kPS;  // by the type of the ground
  int m_iLastFootStepIndex = -1;
  engine::Vec3 m_vModelRot{0};

  engine::Vec3 m_vMoveVelocity{0};
  engine::Vec3 m_vJumpVelocity{0};
  engine::Vec3 m_vVelocity{0};  // from gravity
  engine::Vec3 m_vForceDir{0};
  engine::Vec3 m_vGlide{0};  // the way that is left to where it acts
  float m_fGlideTime = 0;
  bool m_bGlidesOffSeat = false;  // to the floor: in between there is nothing to stand on
  float m_fMoveSpeed = 1;
  float m_fForce = 0;
  float m_fForceDrag = 0;
  bool m_bForceUseGravity = false;
  bool m_bJump = false;
  enum eGait { kNoGait = -1, kWalk, kRun, kSwim };
  int m_iRunFlag = kNoGait;  // the gait that shows
  int m_iRunTargetFlag = kNoGait;
  float m_fJumpPower = 7;
  bool m_bAgentLocomotion = false;
  engine::Ref<engine::NavAgent> m_kPathAgent;
  bool m_bNewMoving = false;
  bool m_bOldMoving = false;

  engine::Ref<MMOLocalProp> m_kTargetLocalProp;
  int m_iTargetLocalPropPlayPos = -1;
  engine::Ref<MMOLocalProp> m_kRidingLocalProp;
  bool m_bJumpLocalProp = false;
  engine::Ref<MMOActorNetProp> m_kRidingNetProp;
  engine::Mat4 m_mtxActorPropStart{0.0f};
  double m_fLastRidingNetPropSyncTime = 0;

  float m_fActionsLeft = kActionsAtOnce;
  double m_fLastActionTime = 0;
  bool m_bOnWater = false;
  bool m_bFreeze = false;
  bool m_bHungry = false;
  bool m_bNeedUpdateUnitUIPosition = false;
  double m_dStandsFrom = 0;
  FigureSounds m_kSounds;
  engine::Ref<engine::Collider> m_kCollider;
  std::array<std::int32_t, kClothSlotCount> m_arrEquipFashionID{};
  const Data_Item* m_kEquipWeaponData = nullptr;
  engine::Ref<MMOIceFX> m_kIceFX;
  engine::Ref<FishingActor> m_kFishingActor;
  engine::Ref<MMOActorPetBase> m_kPet;

 private:
  void PathFindProcess();
  void StandProcess();
  void StepOnGround();
  void LiftOnDeck();
  void Land();
  engine::Vec3 GetStep(float fDelta);
  void Move(engine::Vec3 vStep, const engine::Vec3& vGlide);
  engine::Vec3 LimitJump(engine::Vec3 vStep);
  void ChangeRunProcess();
  void GlideTo(const engine::Vec3& vPos, float fTime);
  engine::Vec3 TakeGlide(float fDelta);
  bool IsGettingUp() const { return m_bGlidesOffSeat && m_vGlide != engine::Vec3(0); }
  void EndFall();
  void BeginJump();
  static engine::Vec3 TurnUp(const engine::Vec3& vDir, float fDegrees);  // in the upright plane that holds it

  void EnableAgent(bool bEnable);
  bool IsAgentWalking() const;
  void NavAgentUpdate();

  void LocalPropProcess();
  void LeaveLocalProp(bool bJump);
  engine::Vec3 GetFloorBeside() const;
  void DoLocalPropPlayReal();
  bool WalkToSeat(const engine::Vec3& vSeat, bool bRun);
  void RideNetPropProcess();
  std::optional<engine::Vec3> GetDeckAt(const engine::Vec3& vPos) const;
  void MoveWayWithDeck(const engine::Mat4& mtxMoved);

  void Rest(eMMOActorAnimationState eDown, eMMOActorAnimationState eOther);
  void ShowIce(bool bShow);
  void ShootWater(std::int32_t iProjectile);
  bool TellPet(eMMOActorPetEvent eKind, std::int32_t iAction = 0);  // false without one, too

  void RefreshWeapon();
  void DoCustomEffect();
  void SwitchEffect(std::int32_t iEffectID, bool bOn);
  PSControl* GetFootStep(int iGround) const;
  MMOUserSpeech* ProvideSpeech();
};

}  // namespace client
