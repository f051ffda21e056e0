#pragma once

#include <cstddef>
#include <memory>
#include <unordered_map>
#include <vector>

#include "games/voxel/blocks/block_place.h"
#include "games/voxel/blocks/chunk_data.h"

namespace client {

// A chunk's blocks with one row more on each side, copied for a worker.
struct ChunkCopy {
  int iSize, iHeight;
  std::vector<BlockVoxel_BlockType> blocks;

  // From -1 to the size.
  std::size_t GetIndex(IVec3 vLocal) const {
    return static_cast<std::size_t>(vLocal.x + 1 + (iSize + 2) * (vLocal.y + 1 + (iHeight + 2) * (vLocal.z + 1)));
  }
  BlockVoxel_BlockType Get(IVec3 vLocal) const { return blocks[GetIndex(vLocal)]; }
};

// The chunks that are known.
class WorldData {
 public:
  int chunkSize = 16;
  int chunkHeight = 100;
  std::unordered_map<IVec3, std::unique_ptr<BlockVoxel_ChunkData>, PositionHash> chunkDataDictionary;

  IVec3 ChunkPositionFromBlockCoords(IVec3 vBlock) const { return GetChunkOrigin(vBlock, chunkSize, chunkHeight); }
  BlockVoxel_ChunkData* GetChunkData(IVec3 vBlock) const;  // that holds the block

  BlockVoxel_BlockType GetBlock(IVec3 vBlock, BlockVoxel_BlockType eUnknown = BlockVoxel_BlockType::Nothing) const;
  // Where no chunk is known nobody bumps into anything.
  BlockVoxel_BlockType GetBlockType(IVec3 vBlock) const { return GetBlock(vBlock, BlockVoxel_BlockType::Air); }
  float GetWaterPositionY(engine::Vec3 vPoint) const;  // the water's surface
  // Lands nowhere without a chunk, nor, where players' work is to be left alone, in one that they have changed.
  void SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, bool bIgnoreModifiedBlock);
  void AddTreeLeafs(const BlockVoxel_ChunkData& kChunk);

  // The other chunks that show a block or its shade: all around it, if it lies at its own one's edge.
  std::vector<const BlockVoxel_ChunkData*> GetEdgeNeighbourChunk(IVec3 vBlock) const;
  ChunkCopy Copy(const BlockVoxel_ChunkData& kChunk) const;
};

}  // namespace client
