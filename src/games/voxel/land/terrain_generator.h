#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "games/voxel/blocks/chunk_data.h"
#include "games/voxel/land/layer_handler.h"
#include "games/voxel/land/noise.h"

namespace client {

// One kind of landscape.
struct BlockVoxelBiomeGenerator {
  LandNoise height;
  std::vector<BlockVoxel_LayerHandler> startLayerHandlers;       // tried in order for each block until one fits
  std::vector<BlockVoxel_LayerHandler> additionalLayerHandlers;  // once for each column, all of them
  LandNoise trees;  // they stand where it is highest; without a name there are none

  static void describe(engine::Description& d);
  void LoadAssetBundleObjects();  // bushes of a block that the game doesn't have are left out

  int GetSurfaceHeightNoise(int x, int z, int iChunkHeight, IVec2 vSeed) const;
  void ProcessChunkColumn(const VoxelColumn& kColumn) const;
  std::vector<IVec2> GetTreePositions(const BlockVoxel_ChunkData& kChunk, IVec2 vSeed) const;
};

// Where a landscape lies: between these temperatures.
struct BiomeData {
  float temperatureStartThreshold = 0;
  float temperatureEndThreshold = 1;
  BlockVoxelBiomeGenerator biomeTerrainGenerator;

  static void describe(engine::Description& d);
};

// Makes the land, from a seed. Plain data: workers have copies of it.
class BlockVoxelTerrainGenerator {
 public:
  // The landscapes around a place, each with its middle.
  struct BiomePoint {
    IVec2 vCenter{0};
    std::size_t uBiome = 0;
  };
  using BiomePoints = std::vector<BiomePoint>;

  static void describe(engine::Description& d);
  void LoadAssetBundleObjects();
  bool IsEmpty() const { return biomeGeneratorsData.empty(); }

  BiomePoints GenerateBiomePoints(IVec3 vPlayer, int iRange, IVec2 vSeed) const;
  void GenerateChunkData(BlockVoxel_ChunkData& kChunk, const BiomePoints& listPoint, IVec2 vSeed) const;

 private:
  struct Selection {
    const BlockVoxelBiomeGenerator& kBiome;
    int iSurface;
  };
  std::size_t SelectBiome(float fTemperature) const;
  Selection SelectBiomeGenerator(IVec2 vPosition, int iChunkHeight, const BiomePoints& listPoint, IVec2 vSeed,
                                 bool bWarp) const;

  std::string m_strBiomeTemperatureNoiseSetting;
  BlockVoxel_NoiseSettings biomeNoiseSettings;
  BlockVoxelDomainWarping biomeDomainWarping;
  std::vector<BiomeData> biomeGeneratorsData;
};

}  // namespace client
