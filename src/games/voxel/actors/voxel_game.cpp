/*
 * Answers questions about a point from the world that GetWorld gives, and falls back to Air or a
 * height of 0 without one.
 */
#include "games/voxel/actors/voxel_game.h"

#include "games/voxel/world/block_voxel_world.h"

namespace client {

BlockVoxel_BlockType VoxelGame::GetBlockType(engine::Vec3 vPoint) const {
  const BlockVoxelWorld* world = GetWorld();
  return world ? world->GetBlockType(vPoint) : BlockVoxel_BlockType::Air;
}

float VoxelGame::GetWaterPositionY(engine::Vec3 vPoint) const {
  const BlockVoxelWorld* world = GetWorld();
  return world ? world->GetWorldData().GetWaterPositionY(vPoint) : 0;
}

}  // namespace client
