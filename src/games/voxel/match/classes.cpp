/*
 * Hands the components of the land of blocks to the engine in one call: those of the actors first,
 * then the game manager, the HUD, the stock of blocks, the dig bar and the loading screen.
 */
#include "games/voxel/match/classes.h"

#include "engine/scene/class_info.h"
#include "games/voxel/actors/classes.h"
#include "games/voxel/match/panel_voxel_world_hud.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "games/voxel/match/voxel_world_dig_process.h"
#include "games/voxel/match/voxel_world_loading_ui.h"
#include "games/voxel/match/voxel_world_sample_game_manager.h"

namespace client {

void RegisterVoxelClasses() {
  RegisterVoxelActorClasses();
  engine::registerClasses<VoxelWorldSampleGameManager, Panel_VoxelWorldHUD, VoxelWorld_BlockInventory,
                          VoxelWorld_BlockInventoryListItem, VoxelWorldDigProcess, VoxelWorldLoadingUI>();
}

}  // namespace client
