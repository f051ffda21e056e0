#include "games/voxel/actors/voxel_game.h"

#include "games/voxel/world/block_voxel_world.h"

namespace client {

BlockVoxel_BlockType VoxelGame::GetBlockType(engine::Vec3 vPoint) const {
  const BlockVoxelWorld* world = GetWorld();
  return world ? world->GetBlockType(vPoint) : BlockVoxel_BlockType::Air;
}

}  // namespace client
