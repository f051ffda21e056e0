#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/component.h"
#include "games/voxel/actors/animator_layers.h"
#include "games/voxel/actors/move_effects.h"
#include "games/voxel/blocks/block_type.h"
#include "net/socket/voxel_receiver.h"
#include "records/mmo_user_custom_data.h"
#include "village/common/figure_sounds.h"

namespace engine {
class Collider;
class Description;
class RigidBody;
}  // namespace engine

namespace client {

class MMOCustomActor;

// The movements of the whole body; the animator's states have the same names.
enum class eMotion : std::uint8_t {
  None,
  Idle,
  Swim_Idle,
  Run_Forward,
  Run_RightForward,
  Run_Right,
  Run_RightBackward,
  Run_Backward,
  Run_LeftBackward,
  Run_Left,
  Run_LeftForward,
  Swim,
  Jump_Start,
  Jump_Loop,
  Die,
  Win,
  Lose,
  Count
};

// A figure in a land of blocks: how it looks, stands, runs, falls, swims and dies, and what one hears of that.
class VoxelWorldActorBase : public engine::Component, public VoxelActor {
 public:
  enum class State : std::uint8_t { None, Idle, Move, Jump, Drop, Die };
  enum Channel { kStepLeft, kStepRight, kBody, kSurroundings, kBlocks, kChannelCount };  // of its sounds
  static constexpr float ms_fMinPitch = -70, ms_fMaxPitch = 80;
  static void describe(engine::Description& d);

  // --- who it is ---
  void SetIdx(std::int64_t lIdx) { m_lIDX = lIdx; }
  std::int64_t GetIdx() const { return m_lIDX; }
  void SetName(std::string strName) { m_strName = std::move(strName); }
  const std::string& GetName() const { return m_strName; }
  void SetUserIndex(std::int32_t iUserIndex) { m_iUserIndex = iUserIndex; }
  std::int32_t GetUserIndex() const { return m_iUserIndex; }  // its seat in the room
  void SetDead(bool bDead) override { m_bDead = bDead; }
  bool GetDead() const { return m_bDead; }  // out of the match

  // --- how it looks: as in the village, or in the costume of the match ---
  void SetCustomData(const MMOUserCustomData& kData, bool bVillageLook);
  void ApplyCustomData(bool bVillageLook);
  const MMOUserCustomData& GetVillageLook() const;
  void SetSelection(bool bSelect);        // an outline
  void CameraOnEye(bool bOn);             // hides the head while the camera looks out of its eyes
  engine::Vec3 GetEyePosition() const;    // in the actor's space, as high as it stands
  engine::Vec3 GetShownPosition() const;  // where one sees it: physics moves it in steps

  // --- life ---
  void SetSpawnPosition(engine::Vec3 vPosition) { m_vecSpawnPosition = vPosition; }
  engine::Vec3 GetSpawnPosition() const { return m_vecSpawnPosition; }
  void SpawnActor() override;
  void ChangeState(State eState, bool bForce = false);
  State GetState() const { return m_eState; }
  bool IsActive() const { return m_eState != State::None && m_eState != State::Die; }
  void SetActiveObject(bool bActive);
  void UsePhysics(bool bUse);
  void PlayMotion(eMotion eWanted, float fCrossFade, bool bForce = false);

  // --- strength: what a role adds to everybody's own ---
  struct Stats {
    float fSpeed = 0, fJump = 0, fDamage = 0, fRange = 0, fAttackRange = 0;
    static void describe(engine::Description& d);
  };
  void SetParamStats(const Stats& kParam);
  float GetTotalRange() const { return m_kDefault.fRange + m_kParam.fRange; }
  float GetTotalAttackRange() const { return m_kDefault.fAttackRange + m_kParam.fAttackRange; }
  bool IsInAttackRange(const VoxelWorldActorBase& kTarget) const;

  // --- where it looks, in degrees ---
  float GetRotationYaw() const { return m_fRotateYaw; }
  void SetRotateYaw(float fYaw) { m_fRotateYaw = fYaw; }
  void SetCameraRotatePitch(float fPitch);
  void SetCameraRotateYaw(float fYaw) override { m_fCameraYaw = fYaw; }
  float GetCameraRotatePitch() const { return m_fCameraPitch; }
  float GetCameraRotateYaw() const { return m_fCameraYaw; }

  // --- what a controller wants ---
  virtual void MoveDir(int /*iAngle*/) {}
  virtual void DoMoveStop();
  virtual void Action1() {}
  virtual void Action2() {}
  bool IsMove() const { return m_bMove; }

  // --- what it does ---
  virtual void DoPick();
  virtual void DoShoveling();
  virtual void DoAttack();
  virtual void DoDamage(int iDamage);
  virtual void DoDie();

  // --- what its movements tell ---
  void OnFinishPick() { m_kLayers.Fade(eAnimatorLayer::Pick, 0, kActionFade); }
  virtual void HitBlock() {}
  virtual void OnFinishShoveling() { m_kLayers.Fade(eAnimatorLayer::Shoveling, 0, kActionFade); }
  virtual void OnFinishAttack() { m_kLayers.Fade(eAnimatorLayer::Attack, 0, kActionFade); }
  void OnFinishJumpStart() {
    if (m_eState == State::Jump) ChangeState(State::Drop);
  }
  virtual void OnFinishDamage() { m_kLayers.Fade(eAnimatorLayer::Damage, 0); }
  void OnFinishDie();
  void PlayFootStep(int iChannel);
  void Play3DAudio(std::string_view strClip, int iChannel, bool bKeepPlaying = true) {
    m_kSounds.Play(strClip, iChannel, bKeepPlaying);
  }

  // --- the game socket: only remote ones follow it ---
  message::Pose GetPose() const override;
  void SetPose(const message::Pose& kPose) override;
  void StartRecvSyncTransform(const engine::Vec3&, const engine::Vec3&, const engine::Quat&) override {}
  void UpdateRecvSyncPosition(const engine::Vec3&, const engine::Quat&) override {}
  void EndRecvSyncTransform(const engine::Vec3&, const engine::Quat&) override {}
  void DoAction(const message::RoomAction&) override {}

  void onCreate() override;
  void onFrame() override;
  void onFixedStep() override;
  void onDisable() override;

 protected:
  static constexpr float kActionFade = 20;

  virtual void TransformUpdate();
  virtual void OnDropDamage() {}
  // To others in the room.
  virtual void SendMoveStart() {}
  virtual void SendMoveStop() {}
  virtual void SendTransform() {}

  void MeasureHeight();
  void UpdateState();
  void DoMove();
  void DoJump() { ChangeState(State::Jump); }
  void ShowAside(engine::Vec3 vAside);  // of where the body is
  bool CheckOnGround() const;
  void CrossSurface(bool bIntoWater);
  engine::Animator* GetAnimator() const;
  // Where somebody who looks along the way digs or builds: at the middle of the face.
  void PlayHitEffect(IVec3 vCell, engine::Vec3 vNormal);

  MoveEffects m_kMoveEffects;
  AnimatorLayers m_kLayers;
  FigureSounds m_kSounds;
  engine::Ref<engine::RigidBody> m_kRigidbody;
  engine::Ref<engine::Collider> m_kCollider;

  State m_eState = State::None;
  bool m_bMove = false;
  bool m_bAir = false;
  bool m_bOnWater = false, m_bOnMagma = false;
  float m_fPositionYDelta = 0;  // in the last physics step, in hundredths
  float m_fRotateYaw = 0;       // to where it turns
  Stats m_kDefault{.fSpeed = 2, .fJump = 5, .fDamage = 1, .fRange = 1, .fAttackRange = 1};
  Stats m_kParam;
  BlockVoxel_BlockType m_eCurrFootBlockType = BlockVoxel_BlockType::Air;

 private:
  void Land();
  eMotion GetRunMotion() const;
  void PlayAction(eAnimatorLayer eLayer, std::string_view strState, float fFade);
  void PlayStep(std::string_view strStep, int iChannel);  // by the ground
  void CreateShovel();

  engine::Ref<MMOCustomActor> m_kCustomActor;
  engine::Ref<engine::SceneObject> m_objShovel;

  std::int64_t m_lIDX = -1;
  std::string m_strName;
  std::int32_t m_iUserIndex = -1;
  bool m_bDead = false;
  std::optional<MMOUserCustomData> m_kMMOCustomData, m_kPlayCustomData;
  bool m_bSelect = false;
  engine::Vec3 m_vecShownAside{0};
  float m_fCameraPitch = 0, m_fCameraYaw = 0;

  engine::Vec3 m_vecSpawnPosition{0};
  engine::Vec3 m_vecLastPosition{0};
  float m_fLastPositionY = 0;
  float m_fDirectionAngle = 0;  // of the way, from where the body looks
  eMotion m_eMotion = eMotion::None;
};

}  // namespace client
