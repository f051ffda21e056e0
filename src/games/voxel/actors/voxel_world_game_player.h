#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <limits>

#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "foundation/time_helper.h"
#include "games/voxel/actors/voxel_world_actor_base.h"

namespace client {

struct BlockInfo;

// The player's own figure: where it looks one digs, builds or reaches for somebody. Others are told what it does.
class VoxelWorldGamePlayer : public VoxelWorldActorBase, public engine::ContactListener {
 public:
  enum class eTargetType : std::uint8_t { None, Block, Player };
  enum class ePlayerPickType : std::uint8_t { None, Dig, Create, Attack };
  using CheckPositionLimit = std::function<void(engine::Vec3& vPosition)>;

  // --- where it may be ---
  void SetCheckPositionLimitFunc(CheckPositionLimit func) { m_funcCheckPositionLimit = std::move(func); }
  void SetCheckPositionLimit(bool bCheck) { m_bCheckPositionLimit = bCheck; }

  // --- its blocks ---
  int AddOwnBlockCount(BlockVoxel_BlockType eType, int iCount);  // what it has then
  int GetOwnBlockCount(BlockVoxel_BlockType eType) const { return m_arrOwnBlock[static_cast<std::size_t>(eType)]; }
  void SetBlockOwnMaxCount(int iCount) { m_iBlockOwnMaxCount = iCount; }  // of each kind; 0: any
  // To build with; Nothing to dig. Choosing it twice gives it up. What is chosen then.
  virtual BlockVoxel_BlockType SetSelectBlockType(BlockVoxel_BlockType eType);
  BlockVoxel_BlockType GetSelectBlockType() const { return m_eSelectBlockType; }
  eTargetType GetTargetType() const { return m_eTargetType; }
  int GetHP() const { return m_iHP; }

  // Tells the others. Each game has codes of its own.
  template <class Code>
  void SendAction(Code eAction, IVec3 vCell = IVec3(0), int iBlock = 0, std::int64_t lParam = 0) const {
    SendActionCode(static_cast<std::uint8_t>(eAction), vCell, iBlock, lParam);
  }

  void SpawnActor() override;
  void MoveDir(int iAngle) override;
  void DoMoveStop() override;
  void Action1() override { m_bAction = true; }
  void Action2() override;
  void DoPick() override;
  void DoShoveling() override;
  void DoDamage(int iDamage) override;
  void DoDie() override;
  void HitBlock() override;
  void OnFinishShoveling() override;
  void OnFinishDamage() override;
  void SetCameraRotateYaw(float fYaw) override;

  void onFrame() override;
  void onFixedStep() override;
  void onContact(const engine::Contact& kContact) override;

 protected:
  void TransformUpdate() override;
  void OnDropDamage() override;
  void SendMoveStart() override;
  void SendMoveStop() override;
  void SendTransform() override;

  // What hide-and-seek sees differently.
  virtual void UpdateTarget();
  virtual ePlayerPickType GetAction() const;
  virtual void StartAction_Attack() { DoAttack(); }
  virtual void DoDamageFunc(int iDamage);
  virtual void DoDieFunc() {}
  virtual void OnChangeTargetType() {}
  virtual bool IsHurtByBlocks() const { return true; }

  engine::Ray GetSight() const;  // from the eye to where the camera looks
  // The nearest thing on the way that isn't the player.
  std::optional<engine::RayHit> Pick(float fLength, std::uint32_t iLayers) const;
  bool TakeBlockTarget(const engine::RayHit& kHit);  // false where nothing can be done there
  void SetTargetType(eTargetType eType);             // shows it, too
  void StopAction();

 private:
  struct ChunkTarget {
    BlockVoxel_BlockType m_eBlockType = BlockVoxel_BlockType::Nothing;  // none
    IVec3 m_vecCoord{0};
    IVec3 m_vecFace{0};
    bool m_bEnableDestroy = false;
    friend bool operator==(const ChunkTarget&, const ChunkTarget&) = default;
  };

  // --- voxel_world_game_player.cpp ---
  void SendActionCode(std::uint8_t byAction, IVec3 vCell, int iBlock, std::int64_t lParam) const;
  void ShowBetweenSteps();
  void UpdatePosition();
  void RescueFromFall();
  engine::Routine ProcessRescue(engine::Vec3 vPosition);
  void UpdateMagmaDamage();
  void MoveBody();
  void CheckLimitPosition();
  void LeapUp();
  float GetFallForce() const;

  // --- voxel_world_game_player_room.cpp ---
  bool IsWalledIn() const;  // blocks leave no room for it
  void GiveWay();           // to the nearest free place

  // --- voxel_world_game_player_water.cpp ---
  void SwimUp();
  bool IsWading() const;  // water reaches its knees
  bool IsAshore() const;
  bool IsBeforeBank() const;
  void LeapAshore();

  // --- voxel_world_game_player_target.cpp ---
  ChunkTarget GetDigTarget(const engine::RayHit& kHit) const;
  ChunkTarget GetCreateTarget(const engine::RayHit& kHit) const;
  bool IsOccupied(IVec3 vCell) const;  // by somebody

  // --- voxel_world_game_player_action.cpp ---
  void UpdateAction();
  void ProcessAction();
  void UpdateAction_Dig();
  void LockDigTarget();
  void DigOut(const BlockInfo& kBlock);
  bool CheckEnableActionDig(BlockVoxel_BlockType eReward) const;
  void StartAction_Create();

  int m_iHP = 0;
  float m_fDropForce = 0;    // of the landing
  float m_fHighest = 0;      // since it left the ground
  bool m_bOnDamage = false;  // it can't do anything meanwhile
  TimeHelper m_kMagmaDamageTimer{true};
  TimeHelper m_kPacketTimer{true};

  engine::Vec3 m_vecVelocity{0};
  engine::Vec3 m_vecStepStart{0};  // where the last step of physics found it
  IVec2 m_vLastCell{std::numeric_limits<int>::max()};
  CheckPositionLimit m_funcCheckPositionLimit;
  bool m_bCheckPositionLimit = false;
  bool m_bOnTargetPosition = false;  // it fell out of the world and is on its way back

  std::array<int, kBlockTypeCount> m_arrOwnBlock{};
  int m_iBlockOwnMaxCount = 0;
  BlockVoxel_BlockType m_eSelectBlockType = BlockVoxel_BlockType::Nothing;

  eTargetType m_eTargetType = eTargetType::None;
  ChunkTarget m_kTarget;        // that is looked at
  ChunkTarget m_kAttackTarget;  // that is being dug
  ePlayerPickType m_eCurrAction = ePlayerPickType::None;
  bool m_bAction = false, m_bActionOld = false;  // the button is held, was held
  bool m_bActionComplete = false;                // this press has done what it can
  bool m_bPlayAttack = false;                    // the shovel is being swung
  TimeHelper m_kActionTimer{true};
};

}  // namespace client
