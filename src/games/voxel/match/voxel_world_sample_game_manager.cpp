/*
 * Fills the block inventory once the tables are there, and puts the player at the origin, around
 * which CreateWorld makes the first land, under his own user index.
 */
#include "games/voxel/match/voxel_world_sample_game_manager.h"

#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/match/panel_voxel_world_hud.h"
#include "games/voxel/match/voxel_world_block_inventory.h"

namespace client {

void VoxelWorldSampleGameManager::OnTablesLoaded() {
  if (m_kHUD) m_kHUD->GetBlockInventory()->InitInventoryListItem(0);
}

void VoxelWorldSampleGameManager::CreatePlayer() {
  GetActors()->CreatePlayerActor(engine::Vec3(0), 0, GetMyUserIndex());
}

}  // namespace client
