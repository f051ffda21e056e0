/*
 * Hands the component classes of the voxel world and its actors to the engine's class registry,
 * all in one call.
 */
#include "games/voxel/actors/classes.h"

#include "engine/scene/class_info.h"
#include "games/voxel/actors/voxel_world_actor_controller.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_analog_move_handler.h"
#include "games/voxel/actors/voxel_world_animation_event.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/actors/voxel_world_game_remote_player.h"
#include "games/voxel/world/block_voxel_world.h"
#include "games/voxel/world/chunk_renderer.h"

namespace client {

// The template arguments are the whole list: a new component class needs its header above and its
// name here, or this call passes it by.
void RegisterVoxelActorClasses() {
  engine::registerClasses<BlockVoxelWorld, BlockVoxelChunkRenderer, VoxelWorldActorManager, VoxelWorldActorController,
                          VoxelWorld_AnalogMovehandler, VoxelWorldCamera, VoxelWorldGamePlayer,
                          VoxelWorldGameRemotePlayer, VoxelWorldAnimationEvent>();
}

}  // namespace client
