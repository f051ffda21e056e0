/*
 * Loads land as the player moves, puts him on the ground when he is moved or comes back to life,
 * and passes block changes on to the world and the HUD. The long jobs are routines: they ask
 * m_kWorld for chunks, wait frame by frame for the callback, and only then measure the ground or
 * place the player. The world must exist before they run, and so must the own player where a
 * routine moves or follows him. The HUD may be missing; its calls are then left out.
 */
#include <cmath>
#include <utility>

#include "engine/graphics/material.h"
#include "engine/physics/physics.h"
#include "foundation/awaited_call.h"
#include "foundation/effects/game_fx_player.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/match/panel_voxel_world_hud.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "games/voxel/match/voxel_world_dig_process.h"
#include "games/voxel/match/voxel_world_game_manager.h"
#include "games/voxel/world/block_voxel_world.h"
#include "ui/show_object.h"

// The land around the player, and what he does in it.
namespace client {
namespace {

using engine::Vec3;

constexpr engine::Color kOutlineColor{1, 0.5f, 0, 1};

}  // namespace

// --- the land follows the player ---

bool VoxelWorldGameManager::HasLeftChunk(Vec3 vPosition) const {
  const WorldData& data = m_kWorld->GetWorldData();
  // The sides are measured from the middle of the chunk, the height from its lower end. With a
  // chunkSize of 16 the player has left after more than 8 blocks along x or z, and upwards or
  // downwards after more than one chunkHeight.
  const Vec3 way = glm::abs(vPosition - m_vecCurChunkCenter);
  const float half = static_cast<float>(data.chunkSize) / 2;
  return way.x > half || way.z > half || way.y > static_cast<float>(data.chunkHeight);
}

engine::Routine VoxelWorldGameManager::CheckIfShouldLoadNextPosition() {
  const auto centerOf = [this](Vec3 vPosition) {
    const WorldData& data = m_kWorld->GetWorldData();
    const float half = static_cast<float>(data.chunkSize) / 2;
    return Vec3(data.ChunkPositionFromBlockCoords(GetStandingBlock(vPosition))) + Vec3(half, 0, half);
  };
  // No load is asked for here: the land around the player's first place counts as made already.
  m_vecCurChunkCenter = centerOf(GetOwnPlayer()->object().position());
  while (true) {
    co_await engine::waitSeconds(m_fWorldUpdateTime);
    const Vec3 position = GetOwnPlayer()->object().position();
    // A load that somebody else has asked for is waited out; the distance is checked again after
    // the next pause.
    if (!m_bCheckCurPos || m_kWorld->IsLoadingChunks() || !HasLeftChunk(position)) continue;
    const AwaitedCall drawn;
    // Not additional, so chunks far from the new place are forgotten with this request.
    m_kWorld->LoadAdditionalChunkRequest(position, drawn, false);
    while (!drawn.Came()) co_await engine::nextFrame();
    // The centre comes from the place that was loaded, not from where the player is by now. If he
    // walked on during the load, the next check notices it.
    m_vecCurChunkCenter = centerOf(position);
  }
}

engine::Routine VoxelWorldGameManager::ProcessGround(Vec3 vPosition) {
  // Only the chunk under the place is checked; where it is drawn, the routine ends without a
  // request.
  if (m_kWorld->IsDrawn(GetStandingBlock(vPosition))) co_return;
  const AwaitedCall drawn;
  // Additional, so the land where the player still stands isn't taken away while the new place is
  // made.
  m_kWorld->LoadAdditionalChunkRequest(vPosition, drawn, true);
  while (!drawn.Came()) co_await engine::nextFrame();
}

bool VoxelWorldGameManager::GetSurfacePosition(Vec3& vPosition, float fOffset) const {
  const auto height = static_cast<float>(m_kWorld->GetWorldData().chunkHeight);
  // The ray starts 100 chunk heights up and meets the ground layer only, so leaves and other
  // things outside that layer don't count as ground.
  const auto hit =
      engine::Physics::of(world()).raycast({{vPosition.x, height * 100, vPosition.z}, -engine::kUp}, engine::kUnlimited,
                                           engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer));
  // The place moves to whole numbers along x and z: 7.6 becomes 8. Without a hit the height is one
  // chunkHeight, without fOffset, and the answer is false; vPosition is changed in both cases.
  vPosition = {std::nearbyint(vPosition.x), hit ? hit->point.y + fOffset : height, std::nearbyint(vPosition.z)};
  return hit.has_value();
}

engine::Routine VoxelWorldGameManager::ProcessPlayerTransform(Vec3 vPosition, engine::Quat qRotation,
                                                              bool bCheckPositionLimit, float fDelay) {
  // Taken before the land is loaded, so the load counts towards fDelay: with a delay of 2 seconds
  // and a load of 1.5, only 0.5 more are waited.
  const double begin = world().clock().preciseRealTime();
  VoxelWorldGamePlayer* player = GetOwnPlayer();
  // The check stays off until the player has his new pose; after that it is as the caller wants
  // it.
  player->SetCheckPositionLimit(false);
  GetActors()->ReleaseControllerInput();
  co_await ProcessGround(vPosition);
  // The ray needs the colliders of the drawn land, so this must come after ProcessGround.
  GetSurfacePosition(vPosition, VoxelWorldGameConst::ms_fSpawnHeight);
  while (world().clock().preciseRealTime() - begin < fDelay) co_await engine::nextFrame();
  // A later respawn returns to this place.
  player->SetSpawnPosition(vPosition);
  player->SetPose({vPosition, qRotation});
  player->SetCameraRotateYaw(engine::toEuler(qRotation).y);
  player->SetCheckPositionLimit(bCheckPositionLimit);
}

// --- the player ---

float VoxelWorldGameManager::GetZoomValue() const {
  const VoxelWorldCamera* camera = VoxelWorldCamera::Instance();
  // Without a camera that is attached to something, the answer is the largest zoom.
  return camera && camera->GetParent() ? camera->GetZoom() : VoxelWorldCamera::ms_fMaxZoom;
}

void VoxelWorldGameManager::OnSpawnPlayer(VoxelWorldActorBase& kActor) {
  if (!m_kHUD) return;
  m_kHUD->SetActiveBlockInventory(true);
  // The cast has no check: kActor must be the own player, not one of the others.
  m_kHUD->GetBlockInventory()->SetBlockInventory(static_cast<VoxelWorldGamePlayer&>(kActor));
  SelectCreateBlock(BlockVoxel_BlockType::Nothing);
}

void VoxelWorldGameManager::OnChangePlayerPosition(int x, int z) {
  if (m_kHUD) m_kHUD->SetPlayerPosition(x, z);
}

void VoxelWorldGameManager::OnFinishActorDie(std::int64_t lIdx) {
  // The flag is set in the same step as it is tested, so a second report of the same death starts
  // no second respawn. Deaths of others leave it alone.
  if (IsOwn(lIdx) && !std::exchange(m_bRespawns, true)) run(ProcessRespawnPlayer());
}

engine::Routine VoxelWorldGameManager::ProcessRespawnPlayer() {
  co_await engine::waitSeconds(VoxelWorldGameConst::ms_fPlayerRespawnTime);
  VoxelWorldGamePlayer* player = GetOwnPlayer();
  Vec3 home = player->GetSpawnPosition();
  // He may have died far from home, where the land has been forgotten; the blocks there can't be
  // asked for until it is back.
  co_await ProcessGround(home);
  const auto isFilled = [this](Vec3 vPoint) { return IsSolid(VoxelWorldDataManager::GetBlock(GetBlockType(vPoint))); };
  // The cell at home and the one above it must both be free. Otherwise he comes back on top of
  // whatever stands there, and that becomes his new home.
  if (isFilled(home) || isFilled(home + engine::kUp)) {  // somebody has built there
    GetSurfacePosition(home, VoxelWorldGameConst::ms_fSpawnHeight);
    player->SetSpawnPosition(home);
  }
  player->SpawnActor();
  // Cleared after the spawn, so that the next death can start a respawn again.
  m_bRespawns = false;
}

// --- blocks ---

void VoxelWorldGameManager::BlockChange(IVec3 vCell, BlockVoxel_BlockType eType, VoxelWorldActorBase* kActor) {
  if (eType == BlockVoxel_BlockType::Nothing) return;
  // Read before SetBlock, which overwrites the cell: the effects belong to the block that goes,
  // not to the one that comes.
  const BlockInfo* before = VoxelWorldDataManager::GetBlock(m_kWorld->GetWorldData().GetBlock(vCell));
  CommonCallBack shown;
  if (before && !before->m_strFXDestroy.empty()) {
    // This runs later, when the new picture is shown, so it holds its own copy of the block's
    // description. The actor may be gone by then or may never have been given; the effect is then
    // played without a sound. If SetBlock refuses the change, neither comes.
    shown = [before = *before, vCell, actor = engine::Ref<VoxelWorldActorBase>(kActor)] {
      GameFXPlayer::Instance().PlayFX(before.m_strFXDestroy, Vec3(vCell), engine::kNoRotation);
      if (actor && !before.m_strSFXDestroy.empty())
        actor->Play3DAudio(before.m_strSFXDestroy, VoxelWorldActorBase::kBlocks, false);
    };
  }
  m_kWorld->SetBlock(vCell, eType, std::move(shown));
}

void VoxelWorldGameManager::AddOwnBlockCount(VoxelWorldActorBase& kActor, BlockVoxel_BlockType eType, int iCount) {
  // The player keeps the count and answers with the result; the inventory shows that, not the
  // difference in iCount.
  const int count = static_cast<VoxelWorldGamePlayer&>(kActor).AddOwnBlockCount(eType, iCount);
  if (m_kHUD) m_kHUD->GetBlockInventory()->SetUIBlockCount(eType, count);
}

void VoxelWorldGameManager::SelectCreateBlock(BlockVoxel_BlockType eType) {
  VoxelWorldGamePlayer* player = GetOwnPlayer();
  if (!player) return;
  // The inventory marks the type the player answers with, which needn't be the one asked for.
  const BlockVoxel_BlockType selected = player->SetSelectBlockType(eType);
  if (m_kHUD) m_kHUD->GetBlockInventory()->SetUISelect(selected);
}

void VoxelWorldGameManager::ShowBlockSelection(const IVec3* vCell) {
  // A null cell hides the marker.
  ShowObject(m_transBlockSelect, vCell != nullptr);
  if (vCell && m_transBlockSelect) m_transBlockSelect->setPosition(Vec3(*vCell));
}

void VoxelWorldGameManager::OnStartPlayerAction(IVec3 vCell) {
  if (m_kHUD) m_kHUD->GetDigProcess()->StartDigProgress(Vec3(vCell));
}

void VoxelWorldGameManager::OnProcessPlayerAction(float fProgress) {
  if (m_kHUD) m_kHUD->GetDigProcess()->Progress(fProgress);
}

void VoxelWorldGameManager::OnEndPlayerAction() {
  if (m_kHUD) m_kHUD->GetDigProcess()->EndDigProgress();
}

std::shared_ptr<engine::Material> VoxelWorldGameManager::GetSelectPlayerMaterial() {
  // Made when first asked for and then shared, so a change to it shows on everything that uses it.
  if (!m_matSelectPlayer) {
    m_matSelectPlayer = std::make_shared<engine::Material>("EffectsShaders/FX_Outline");
    m_matSelectPlayer->setColor("_OutlineColor", kOutlineColor);
  }
  return m_matSelectPlayer;
}

}  // namespace client
