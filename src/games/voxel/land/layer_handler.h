#pragma once

#include <cstdint>

#include "games/voxel/blocks/chunk_data.h"
#include "games/voxel/land/noise.h"

namespace client {

enum class eVoxelLayer : std::uint8_t { Surface, UnderGround, Air, Water, CustomBlock, Magma, Bush, Tree, Count };
inline constexpr const char* kVoxelLayerNames[] = {"Surface",     "UnderGround", "Air",  "Water",
                                                   "CustomBlock", "Magma",       "Bush", "Tree"};
inline const auto& enumNames(eVoxelLayer) { return kVoxelLayerNames; }

// A column of blocks that is being filled.
struct VoxelColumn {
  BlockVoxel_ChunkData& kChunk;
  int x, z;      // in the chunk
  int iSurface;  // its height in the world
  IVec2 vSeed;

  BlockVoxel_BlockType Get(int y) const { return kChunk.GetBlock({x, y - kChunk.worldPosition.y, z}); }
  void Set(int y, BlockVoxel_BlockType eType) const { kChunk.SetBlock({x, y - kChunk.worldPosition.y, z}, eType); }
};

// One rule after which land is made. The first four decide about single blocks, the others about a whole column.
struct BlockVoxel_LayerHandler {
  eVoxelLayer layer = eVoxelLayer::Air;
  BlockVoxel_BlockType block = BlockVoxel_BlockType::Stone;  // that it lays
  int waterLevel = 1;
  LandNoise noise;
  float threshold = 0.5f;          // above which the noise counts
  float cooldownThreshold = 0.3f;  // magma: how wide its rim of another block is
  BlockVoxel_BlockType cooldownBlock = BlockVoxel_BlockType::Stone;
  float terrainHeightLimit = 25;  // trees grow below

  static void describe(engine::Description& d);
  bool TryHandling(const VoxelColumn& kColumn, int y) const;  // false: the next one may
};

}  // namespace client
