/*
 * Turns the held button into one of three actions, chosen in GetAction from the target and the
 * selected block type. Digging runs over many updates: the first sets the action, the next locks
 * the target, later ones measure progress until the block gives way. Building and reaching for
 * somebody happen once and then wait for the button to change. Digging and building both end the
 * same way: the owned count changes, then the world through BlockChange, then the same cell and
 * type go out through SendAction.
 */
#include <algorithm>

#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/actors/string_ids.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "net/socket/room_values.h"
#include "tables/string_manager.h"
#include "village/signs/mmo_toast.h"

// What the player does while the action button is held: it digs, builds once, or reaches for somebody once.
namespace client {
namespace {

using Action = eVoxelWorldActor_Action;

constexpr std::int32_t kFullToast = 101;
constexpr float kToastTime = 2;

void Tell(std::int64_t lText) { MMOToast::Toast(StringManager::GetString(lText), kToastTime); }

}  // namespace

// --- the button ---

void VoxelWorldGamePlayer::UpdateAction() {
  // Both pressing and letting go clear the mark, so a new press can build again while a button
  // held on cannot.
  if (m_bAction != m_bActionOld) m_bActionComplete = false;
  if (m_bAction) {
    ProcessAction();
  } else if (m_bActionOld) {
    StopAction();
  }
  m_bActionOld = std::exchange(m_bAction, false);  // the controller says it again as long as it is held
}

VoxelWorldGamePlayer::ePlayerPickType VoxelWorldGamePlayer::GetAction() const {
  switch (m_eTargetType) {
    case eTargetType::None:
      return ePlayerPickType::None;
    case eTargetType::Player:
      return ePlayerPickType::Attack;
    case eTargetType::Block:
      break;
  }
  // For the same target block, the selected type alone decides between building and digging.
  return m_eSelectBlockType != BlockVoxel_BlockType::Nothing ? ePlayerPickType::Create : ePlayerPickType::Dig;
}

void VoxelWorldGamePlayer::ProcessAction() {
  if (m_bActionComplete) return;
  // Stopping sets the current action to None, so a dig that damage breaks off starts from zero
  // afterwards.
  if (m_bOnDamage) return StopAction();
  const ePlayerPickType action = GetAction();
  const bool isNew = m_eCurrAction != action;
  // Only the change to None stops the action. While the button stays held with no target, later
  // updates end in the None case below and don't report the end again.
  if (isNew && action == ePlayerPickType::None) return StopAction();
  m_eCurrAction = action;
  switch (action) {
    case ePlayerPickType::None:
      return;
    case ePlayerPickType::Dig:
      // The first update only notes the action and resets the timer. The target is locked in the
      // next one.
      if (isNew) return m_kActionTimer.Reset();
      UpdateAction_Dig();
      // UpdateAction_Dig may have stopped the action, so it is checked again. m_bPlayAttack holds
      // back the next swing until OnFinishShoveling clears it.
      if (m_eCurrAction == ePlayerPickType::Dig && !m_bPlayAttack) DoShoveling();
      return;
    case ePlayerPickType::Create:
      // Set before the attempt, so a build that fails also counts as done and its toast comes once
      // a press, not every update.
      m_bActionComplete = true;
      return StartAction_Create();
    case ePlayerPickType::Attack:
      m_bActionComplete = true;
      return StartAction_Attack();
  }
}

void VoxelWorldGamePlayer::StopAction() {
  m_eCurrAction = ePlayerPickType::None;
  m_bPlayAttack = false;
  // With the locked target emptied, the next dig has to lock anew and takes over no progress.
  m_kAttackTarget = {};
  VoxelGame::current().OnEndPlayerAction();
}

// --- digging ---

void VoxelWorldGamePlayer::UpdateAction_Dig() {
  if (m_kTarget.m_eBlockType == BlockVoxel_BlockType::Nothing) return StopAction();
  // Looking at another block gives up the progress on the last one.
  if (m_kAttackTarget != m_kTarget) return LockDigTarget();
  const BlockInfo* block = VoxelWorldDataManager::GetBlock(m_kTarget.m_eBlockType);
  if (!m_kTarget.m_bEnableDestroy || !block) return;
  const float strength = m_kDefault.fDamage + m_kParam.fDamage;
  // With a strength of 2 and 4 hit points, an elapsed time of 1 gives 0.5, and 2 gives 1, which
  // breaks the block. Blocks without hit points break at once, which also avoids dividing by zero.
  const float progress = block->m_fHP > 0 ? m_kActionTimer.GetElapsedTime() * strength / block->m_fHP : 1;
  VoxelGame::current().OnProcessPlayerAction(progress);
  if (progress < 1) return;
  if (CheckEnableActionDig(block->m_eRewardType)) return DigOut(*block);
  // The toast's ID shows that it is still up, so holding the button doesn't stack further ones.
  if (MMOToast::GetToastID() != kFullToast) {
    const std::string text = StringManager::GetString(string_id::MostBlocks);
    MMOToast::Toast(engine::fill(text, {std::to_string(m_iBlockOwnMaxCount)}), kToastTime, nullptr, kFullToast);
  }
  // The block stays, and its progress climbs from zero again as long as the button is held.
  m_kActionTimer.Reset();
}

void VoxelWorldGamePlayer::LockDigTarget() {
  // Targets that can't be destroyed are locked too. Otherwise each update would come back here
  // instead of stopping at the check in UpdateAction_Dig.
  m_kAttackTarget = m_kTarget;
  m_kActionTimer.Reset();
  if (!m_kTarget.m_bEnableDestroy) return VoxelGame::current().OnEndPlayerAction();
  VoxelGame::current().OnStartPlayerAction(m_kTarget.m_vecCoord);
  const BlockInfo* block = VoxelWorldDataManager::GetBlock(m_kTarget.m_eBlockType);
  // The full toast goes away as soon as the new target's reward can be taken again.
  if (block && CheckEnableActionDig(block->m_eRewardType) && MMOToast::GetToastID() == kFullToast) MMOToast::Close();
}

// Below the water's level the hole fills.
void VoxelWorldGamePlayer::DigOut(const BlockInfo& kBlock) {
  const IVec3 cell = m_kTarget.m_vecCoord;
  const bool floods = static_cast<float>(cell.y) < VoxelGame::current().GetWaterPositionY(engine::Vec3(cell));
  // With the water at 5.5, a hole at height 5 fills and one at 6 stays dry.
  const BlockVoxel_BlockType left = floods ? BlockVoxel_BlockType::Water : BlockVoxel_BlockType::Air;
  if (kBlock.m_eRewardType != BlockVoxel_BlockType::Nothing) {
    VoxelGame::current().AddOwnBlockCount(*this, kBlock.m_eRewardType, kBlock.m_iRewardCount);
  }
  VoxelGame::current().BlockChange(cell, left, this);
  SendAction(Action::ChangeBlock, cell, static_cast<int>(left));
}

bool VoxelWorldGamePlayer::CheckEnableActionDig(BlockVoxel_BlockType eReward) const {
  // A maximum of zero or less means no limit, and blocks without a reward can be dug even with
  // full pockets. With a maximum of 99, owning 98 passes and 99 doesn't.
  return m_iBlockOwnMaxCount <= 0 || eReward == BlockVoxel_BlockType::Nothing ||
         GetOwnBlockCount(eReward) < m_iBlockOwnMaxCount;
}

void VoxelWorldGamePlayer::DoShoveling() {
  VoxelWorldActorBase::DoShoveling();
  m_bPlayAttack = true;
  // Sends the locked cell, which the remote figure keeps as the place for its hit effect.
  SendAction(Action::PickBlock, m_kAttackTarget.m_vecCoord);
}

void VoxelWorldGamePlayer::OnFinishShoveling() {
  VoxelWorldActorBase::OnFinishShoveling();
  m_bPlayAttack = false;
}

void VoxelWorldGamePlayer::HitBlock() {
  // StopAction empties the locked target, so a blow that lands after the button is let go shows no
  // effect.
  if (m_kAttackTarget.m_eBlockType == BlockVoxel_BlockType::Nothing) return;
  PlayHitEffect(m_kAttackTarget.m_vecCoord, engine::Vec3(m_kAttackTarget.m_vecFace));
}

// --- building ---

void VoxelWorldGamePlayer::StartAction_Create() {
  const BlockVoxel_BlockType type = m_eSelectBlockType;
  if (GetOwnBlockCount(type) <= 0) {
    Tell(string_id::NoSuchBlock);
    // Without a selected type, the next press on a block digs instead of failing here again.
    return VoxelGame::current().SelectCreateBlock(BlockVoxel_BlockType::Nothing);
  }
  const IVec3 cell = m_kTarget.m_vecCoord;
  // GetCreateTarget falls back to an occupied cell when it finds nothing better, so the cell has
  // to be checked here as well.
  if (IsOccupied(cell)) return Tell(string_id::NoRoomToBuild);
  DoPick();
  VoxelGame::current().AddOwnBlockCount(*this, type, -1);
  VoxelGame::current().BlockChange(cell, type, this);
  SendAction(Action::ChangeBlock, cell, static_cast<int>(type));
  // The count is already lowered here, so placing the last block of a type also deselects it.
  if (GetOwnBlockCount(type) <= 0) VoxelGame::current().SelectCreateBlock(BlockVoxel_BlockType::Nothing);
}

void VoxelWorldGamePlayer::DoPick() {
  VoxelWorldActorBase::DoPick();
  SendAction(Action::Pick);
}

BlockVoxel_BlockType VoxelWorldGamePlayer::SetSelectBlockType(BlockVoxel_BlockType eType) {
  if (m_bPlayAttack) StopAction();
  // Choosing the selected type a second time deselects it. The return value tells what is selected
  // in the end, which may differ from what was asked for.
  if (eType == m_eSelectBlockType) eType = BlockVoxel_BlockType::Nothing;
  if (eType != BlockVoxel_BlockType::Nothing && GetOwnBlockCount(eType) <= 0) {
    Tell(string_id::NoSuchBlock);
    eType = BlockVoxel_BlockType::Nothing;
  }
  return m_eSelectBlockType = eType;
}

int VoxelWorldGamePlayer::AddOwnBlockCount(BlockVoxel_BlockType eType, int iCount) {
  // The type is the index and isn't checked here, so callers must pass a real one. The count stops
  // at zero: 2 owned and -5 added leave 0.
  int& count = m_arrOwnBlock[static_cast<std::size_t>(eType)];
  return count = std::max(count + iCount, 0);
}

}  // namespace client
