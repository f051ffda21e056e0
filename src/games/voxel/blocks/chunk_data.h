#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "games/voxel/blocks/block_type.h"

namespace client {

struct BlockVoxel_TreeData {
  std::vector<IVec2> treePositions;  // x and z in the world
  // Counted from the chunk's corner; they may lie outside it.
  std::vector<IVec3> treeLeafesSolid, treeLeafesTransparent;
};

// A piece of the world: a column of blocks.
struct BlockVoxel_ChunkData {
  BlockVoxel_ChunkData(int iSize, int iHeight, IVec3 vPosition)
      : blocks(static_cast<std::size_t>(iSize * iSize * iHeight)),
        chunkSize(iSize),
        chunkHeight(iHeight),
        worldPosition(vPosition) {}

  std::vector<BlockVoxel_BlockType> blocks;
  int chunkSize;
  int chunkHeight;
  IVec3 worldPosition;               // of its first block, and its key
  bool modifiedByThePlayer = false;  // never made anew
  BlockVoxel_TreeData treeData;
  std::int32_t m_iWaterHeight = 0;

  bool InRange(IVec3 vLocal) const {
    return vLocal.x >= 0 && vLocal.x < chunkSize && vLocal.y >= 0 && vLocal.y < chunkHeight && vLocal.z >= 0 &&
           vLocal.z < chunkSize;
  }
  std::size_t GetIndexFromPosition(IVec3 vLocal) const {
    return static_cast<std::size_t>(vLocal.x + chunkSize * (vLocal.y + vLocal.z * chunkHeight));
  }
  // Outside: Nothing, and nothing happens.
  BlockVoxel_BlockType GetBlock(IVec3 vLocal) const {
    return InRange(vLocal) ? blocks[GetIndexFromPosition(vLocal)] : BlockVoxel_BlockType::Nothing;
  }
  void SetBlock(IVec3 vLocal, BlockVoxel_BlockType eType) {
    if (InRange(vLocal)) blocks[GetIndexFromPosition(vLocal)] = eType;
  }
};

}  // namespace client
