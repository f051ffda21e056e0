#pragma once

#include <cstddef>
#include <memory>

#include "engine/graphics/mesh.h"
#include "engine/physics/block_grid.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/blocks/world_data.h"

namespace client {

// What a chunk looks like and where one bumps into it.
struct BlockVoxel_MeshData {
  static constexpr std::size_t kBlocks = 0, kWater = 1;  // sub-meshes
  engine::MeshData kShape;
  // None where the chunk has no such blocks.
  std::shared_ptr<const engine::BlockGrid> kSolid, kSeeThrough;
};

BlockVoxel_MeshData GetChunkMeshData(const ChunkCopy& kChunk, const BlockLooks& kLooks);

}  // namespace client
