/*
 * Makes chunks of land from a seed in two steps. GenerateBiomePoints lays bent middles of
 * landscapes around the player and gives each a landscape by its temperature; GenerateChunkData
 * then picks the nearest middle for every column and lets that landscape's layers fill it.
 * LoadAssetBundleObjects has to run before both, since it looks up the noises by name. There must
 * be at least one landscape as well, because the fallback is the first in the list. Generating
 * changes nothing but the chunk passed in, and the seed goes along as an argument to each step.
 */
#include "games/voxel/land/terrain_generator.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <utility>

#include "engine/scene/description.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"

namespace client {
namespace {

constexpr int kPointsAround = 2;  // middles of landscapes to each side
constexpr float kHighest = 1e6f;  // limits heights: zero to a negative power is infinite

// Compares distances without a root, as the order stays the same. The differences are widened
// before they are multiplied: 50000 squared is 2500000000, more than a 32-bit int holds.
std::int64_t SquaredDistance(IVec2 vA, IVec2 vB) {
  const std::int64_t x = vA.x - vB.x, z = vA.y - vB.y;
  return x * x + z * z;
}

// Higher than all neighbours that it has in the grid.
bool IsPeak(const std::vector<float>& listHeight, int iSize, int x, int z) {
  // One row of z after another for each x, the order in which GetTreePositions fills the list.
  const auto at = [&](int iX, int iZ) { return listHeight[static_cast<std::size_t>(iX * iSize + iZ)]; };
  // The bounds are cut at the grid's edge, so a corner has three neighbours to beat and not eight.
  for (int i = std::max(x - 1, 0); i <= std::min(x + 1, iSize - 1); ++i) {
    for (int j = std::max(z - 1, 0); j <= std::min(z + 1, iSize - 1); ++j) {
      // An equal neighbour is enough to fail. On level ground no place is a peak, so a flat noise
      // gives no trees in a chunk wider than one block.
      if ((i != x || j != z) && at(i, j) >= at(x, z)) return false;
    }
  }
  return true;
}

}  // namespace

// --- a landscape ---

void BlockVoxelBiomeGenerator::describe(engine::Description& d) {
  using C = BlockVoxelBiomeGenerator;
  d.field("height", &C::height).field("startLayerHandlers", &C::startLayerHandlers);
  d.field("additionalLayerHandlers", &C::additionalLayerHandlers).field("trees", &C::trees);
}

void BlockVoxelBiomeGenerator::LoadAssetBundleObjects() {
  height.LoadAssetBundleObjects();
  trees.LoadAssetBundleObjects();
  for (std::vector<BlockVoxel_LayerHandler>* layers : {&startLayerHandlers, &additionalLayerHandlers}) {
    // Goes before the noises are loaded, so none is looked up for a layer that drops out. Layers
    // of other kinds stay even if their block is unknown.
    std::erase_if(*layers, [](const BlockVoxel_LayerHandler& kLayer) {
      return kLayer.layer == eVoxelLayer::Bush && VoxelWorldDataManager::GetBlock(kLayer.block) == nullptr;
    });
    for (BlockVoxel_LayerHandler& layer : *layers) layer.noise.LoadAssetBundleObjects();
  }
}

int BlockVoxelBiomeGenerator::GetSurfaceHeightNoise(int x, int z, int iChunkHeight, IVec2 vSeed) const {
  const float share = height.GetSettings().Redistribution(height.At(x, z, vSeed));
  // The limit is applied while the value is still a float, since turning an infinite float into an
  // int is undefined. The fraction is cut off: a chunk height of 100 and a share of 0.456 give 45.
  return static_cast<int>(std::min(static_cast<float>(iChunkHeight) * share, kHighest));
}

void BlockVoxelBiomeGenerator::ProcessChunkColumn(const VoxelColumn& kColumn) const {
  const int bottom = kColumn.kChunk.worldPosition.y;
  for (int y = bottom; y < bottom + kColumn.kChunk.chunkHeight; ++y) {
    for (const BlockVoxel_LayerHandler& layer : startLayerHandlers) {
      // The first layer that takes the block ends the search, so the order of the list decides
      // what lies where. A block that no layer takes is left as it was.
      if (layer.TryHandling(kColumn, y)) break;
    }
  }
  // These come after the whole column is filled, so they can build on what the start layers put
  // there. Their results are ignored: one that succeeds doesn't keep the next from its turn.
  for (const BlockVoxel_LayerHandler& layer : additionalLayerHandlers) layer.TryHandling(kColumn, bottom);
}

std::vector<IVec2> BlockVoxelBiomeGenerator::GetTreePositions(const BlockVoxel_ChunkData& kChunk, IVec2 vSeed) const {
  std::vector<IVec2> places;
  if (trees.m_strNoiseSettings.empty()) return places;
  const int size = kChunk.chunkSize;
  std::vector<float> heights;
  heights.reserve(static_cast<std::size_t>(size * size));
  for (int x = 0; x < size; ++x) {
    for (int z = 0; z < size; ++z) {
      // Sampled at places in the world and not in the chunk, so the noise runs on from one chunk
      // to the next.
      heights.push_back(trees.At(kChunk.worldPosition.x + x, kChunk.worldPosition.z + z, vSeed));
    }
  }
  for (int x = 0; x < size; ++x) {
    for (int z = 0; z < size; ++z) {
      if (IsPeak(heights, size, x, z)) places.emplace_back(kChunk.worldPosition.x + x, kChunk.worldPosition.z + z);
    }
  }
  return places;
}

void BiomeData::describe(engine::Description& d) {
  d.field("temperatureStartThreshold", &BiomeData::temperatureStartThreshold);
  d.field("temperatureEndThreshold", &BiomeData::temperatureEndThreshold);
  d.field("biomeTerrainGenerator", &BiomeData::biomeTerrainGenerator);
}

// --- the land ---

void BlockVoxelTerrainGenerator::describe(engine::Description& d) {
  using C = BlockVoxelTerrainGenerator;
  d.field("m_strBiomeTemperatureNoiseSetting", &C::m_strBiomeTemperatureNoiseSetting);
  d.field("biomeDomainWarping", &C::biomeDomainWarping).field("biomeGeneratorsData", &C::biomeGeneratorsData);
}

void BlockVoxelTerrainGenerator::LoadAssetBundleObjects() {
  biomeNoiseSettings = BlockVoxel_NoiseSettings::Load(m_strBiomeTemperatureNoiseSetting);
  biomeDomainWarping.LoadAssetBundleObjects();
  for (BiomeData& biome : biomeGeneratorsData) biome.biomeTerrainGenerator.LoadAssetBundleObjects();
}

// The start belongs to a range and the end doesn't, so ranges that touch don't share a value: with
// 0 to 0.5 and 0.5 to 1, a temperature of 0.5 takes the second. Where ranges overlap the earlier
// one wins, and a temperature outside all of them, such as exactly 1 here, gets index 0.
std::size_t BlockVoxelTerrainGenerator::SelectBiome(float fTemperature) const {
  const auto found = std::ranges::find_if(biomeGeneratorsData, [fTemperature](const BiomeData& kBiome) {
    return fTemperature >= kBiome.temperatureStartThreshold && fTemperature < kBiome.temperatureEndThreshold;
  });
  return found != biomeGeneratorsData.end() ? static_cast<std::size_t>(found - biomeGeneratorsData.begin()) : 0;
}

BlockVoxelTerrainGenerator::BiomePoints BlockVoxelTerrainGenerator::GenerateBiomePoints(IVec3 vPlayer, int iRange,
                                                                                        IVec2 vSeed) const {
  // Snaps to the nearest multiple of the range, which must not be zero. With a range of 100 and
  // the player at 260, 2.6 rounds to 3 and gives 300, so the middles stand at 100, 200, 300, 400
  // and 500 before they are bent. A small step of the player mostly leaves them where they are.
  const auto nearest = [iRange](int iPlace) {
    return iRange * engine::roundToInt(static_cast<float>(iPlace) / static_cast<float>(iRange));
  };
  BiomePoints points;
  for (int x = -kPointsAround; x <= kPointsAround; ++x) {
    for (int z = -kPointsAround; z <= kPointsAround; ++z) {
      const IVec2 place{nearest(vPlayer.x) + x * iRange, nearest(vPlayer.z) + z * iRange};
      // Both the bend and the temperature come from the place in the grid, not from the player, so
      // a middle keeps its landscape when he comes back from another side.
      const IVec2 center = place + biomeDomainWarping.GenerateDomainOffsetInt(place.x, place.y);
      const float temperature =
          biomeNoiseSettings.OctavePerlin(static_cast<float>(center.x), static_cast<float>(center.y), vSeed);
      points.push_back({center, SelectBiome(temperature)});
    }
  }
  return points;
}

// Between the two nearest landscapes the ground goes over from one height to the other. Of equally near ones the
// western, then the southern one counts, from wherever the player comes.
BlockVoxelTerrainGenerator::Selection BlockVoxelTerrainGenerator::SelectBiomeGenerator(IVec2 vPosition,
                                                                                       int iChunkHeight,
                                                                                       const BiomePoints& listPoint,
                                                                                       IVec2 vSeed, bool bWarp) const {
  // The bent position serves for the heights below too, not just for the search. The y of an IVec2
  // holds the z of the world.
  if (bWarp) vPosition += biomeDomainWarping.GenerateDomainOffsetInt(vPosition.x, vPosition.y);
  const BiomePoint *first = nullptr, *second = nullptr;
  std::int64_t firstDistance = INT64_MAX, secondDistance = INT64_MAX;
  for (const BiomePoint& point : listPoint) {
    const std::int64_t distance = SquaredDistance(point.vCenter, vPosition);
    // Strictly less, so of equal distances the one earlier in the list stays; GenerateBiomePoints
    // lists them by rising x, then z. Squared distances of 9, 4 and 6 end with 4 as first and 6 as
    // second: the 9 moves down when the 4 comes and gives way to the 6.
    if (distance < firstDistance) {
      second = std::exchange(first, &point);
      secondDistance = std::exchange(firstDistance, distance);
    } else if (distance < secondDistance) {
      second = &point;
      secondDistance = distance;
    }
  }
  // Needs two points at least, or second is still null here. GenerateBiomePoints delivers 25.
  const float between = std::sqrt(static_cast<float>(SquaredDistance(first->vCenter, second->vCenter)));
  const float share = between > 0 ? std::sqrt(static_cast<float>(firstDistance)) / between : 0;
  const auto heightOf = [&](const BiomePoint& kPoint) {
    const BlockVoxelBiomeGenerator& biome = biomeGeneratorsData[kPoint.uBiome].biomeTerrainGenerator;
    return static_cast<float>(biome.GetSurfaceHeightNoise(vPosition.x, vPosition.y, iChunkHeight, vSeed));
  };
  const float surface = share * heightOf(*first) + (1 - share) * heightOf(*second);
  // The result refers to the landscape inside this generator's list, so it must not outlive that
  // list or a change to it.
  return {biomeGeneratorsData[first->uBiome].biomeTerrainGenerator, engine::roundToInt(surface)};
}

void BlockVoxelTerrainGenerator::GenerateChunkData(BlockVoxel_ChunkData& kChunk, const BiomePoints& listPoint,
                                                   IVec2 vSeed) const {
  const IVec2 corner{kChunk.worldPosition.x, kChunk.worldPosition.z};
  // Trees are sought once for the whole chunk, with the landscape at its unbent corner, even where
  // single columns belong to another. They are stored before the columns are made, since the
  // layers get this same chunk.
  const Selection owner = SelectBiomeGenerator(corner, kChunk.chunkHeight, listPoint, vSeed, false);
  kChunk.treeData.treePositions = owner.kBiome.GetTreePositions(kChunk, vSeed);
  for (int x = 0; x < kChunk.chunkSize; ++x) {
    for (int z = 0; z < kChunk.chunkSize; ++z) {
      const Selection column = SelectBiomeGenerator(corner + IVec2{x, z}, kChunk.chunkHeight, listPoint, vSeed, true);
      column.kBiome.ProcessChunkColumn({kChunk, x, z, column.iSurface, vSeed});
    }
  }
}

}  // namespace client
