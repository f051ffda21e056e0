/*
 * Fills the columns of a chunk by rules, plain functions that TryHandling picks from a table by
 * the layer's kind. A rule checks the column's surface, and some also a noise or the blocks
 * already laid, then writes its blocks through VoxelColumn, which turns world heights into the
 * chunk's own. Bushes and trees look at the ground they stand on, so it has to be laid before
 * them. Leaves are merely noted in the chunk's tree data, for WorldData::AddTreeLeafs to lay.
 */
#include "games/voxel/land/layer_handler.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>

#include "engine/core/find.h"
#include "engine/scene/description.h"

namespace client {
namespace {

using enum BlockVoxel_BlockType;
using Layer = BlockVoxel_LayerHandler;

constexpr int kTrunkHeight = 4;

// The noise is taken at the world's coordinates, so that it runs on across the borders of chunks:
// x 3 in a chunk at 32 asks for 35.
float NoiseAt(const Layer& kLayer, const VoxelColumn& kColumn) {
  return kLayer.noise.At(kColumn.x + kColumn.kChunk.worldPosition.x, kColumn.z + kColumn.kChunk.worldPosition.z,
                         kColumn.vSeed);
}

// --- single blocks ---

bool LaySurface(const Layer& kLayer, const VoxelColumn& kColumn, int y) {
  if (y != kColumn.iSurface) return false;
  kColumn.Set(y, kLayer.block);
  return true;
}

bool LayUnderGround(const Layer& kLayer, const VoxelColumn& kColumn, int y) {
  if (y >= kColumn.iSurface) return false;
  kColumn.Set(y, kLayer.block);
  return true;
}

bool LayAir(const Layer&, const VoxelColumn& kColumn, int y) {
  // Claims all heights above the surface, so a water rule has to get its turn before this one.
  if (y <= kColumn.iSurface) return false;
  kColumn.Set(y, Air);
  return true;
}

bool LayWater(const Layer& kLayer, const VoxelColumn& kColumn, int y) {
  // Noted before the height is checked, so that a chunk without a drop of water knows its level
  // too; GetWaterPositionY relies on it.
  kColumn.kChunk.m_iWaterHeight = kLayer.waterLevel;
  if (y <= kColumn.iSurface || y > kLayer.waterLevel) return false;
  kColumn.Set(y, Water);
  // With the surface at 3 and the level at 5, water fills 4 and 5, and the surface block at 3
  // turns to sand. Laying the surface after this would undo the sand.
  if (y == kColumn.iSurface + 1) kColumn.Set(kColumn.iSurface, Sand);
  return true;
}

// --- whole columns ---

bool FillColumn(const VoxelColumn& kColumn, BlockVoxel_BlockType eType) {
  const int bottom = kColumn.kChunk.worldPosition.y, highest = bottom + kColumn.kChunk.chunkHeight - 1;
  // Chunks below height 0 are filled to their top, others up to the surface or their own top,
  // whichever is lower. With a height of 100 and the surface at 20, a chunk at 0 is filled from 0
  // to 20.
  const int top = bottom < 0 ? highest : std::min(kColumn.iSurface, highest);
  for (int y = bottom; y <= top; ++y) kColumn.Set(y, eType);
  return true;
}

bool LayCustomBlock(const Layer& kLayer, const VoxelColumn& kColumn, int) {
  // A surface below the chunk leaves nothing to fill, and testing that first spares the noise.
  if (kColumn.iSurface < kColumn.kChunk.worldPosition.y || NoiseAt(kLayer, kColumn) <= kLayer.threshold) return false;
  return FillColumn(kColumn, kLayer.block);
}

bool LayMagma(const Layer& kLayer, const VoxelColumn& kColumn, int) {
  if (kColumn.iSurface < kColumn.kChunk.worldPosition.y) return false;
  const float noise = NoiseAt(kLayer, kColumn);
  if (noise <= kLayer.threshold) return false;
  // The share of the way from the threshold up to 1, rounded to thousandths. A threshold of 0.5
  // and a share of 0.3 give 0.65: noise above that is magma, from there down to 0.5 the cooldown
  // block.
  const float rim =
      std::nearbyint((kLayer.threshold + (1 - kLayer.threshold) * kLayer.cooldownThreshold) * 1000) / 1000;
  return FillColumn(kColumn, noise > rim ? Magma : kLayer.cooldownBlock);
}

bool PlantBush(const Layer& kLayer, const VoxelColumn& kColumn, int) {
  const int ground = kColumn.iSurface;
  if (ground < kColumn.kChunk.worldPosition.y) return false;
  if (kColumn.Get(ground) != Grass_Dirt && kColumn.Get(ground) != Dirt) return false;
  // Whatever already stands on the ground, such as a trunk or water, keeps its place.
  if (kColumn.Get(ground + 1) > Air || NoiseAt(kLayer, kColumn) <= kLayer.threshold) return false;
  kColumn.Set(ground + 1, kLayer.block);
  return true;
}

void AddLeaves(const VoxelColumn& kColumn, int iHeight, int iReach) {
  for (int x = -iReach; x <= iReach; ++x) {
    for (int z = -iReach; z <= iReach; ++z) {
      // The height goes in as it is, while the list counts from the chunk's origin; the two agree
      // for a chunk whose bottom is at 0.
      kColumn.kChunk.treeData.treeLeafesSolid.emplace_back(kColumn.x + x, iHeight, kColumn.z + z);
    }
  }
}

// Answers false in any case, so that the rules after this one may still put something there.
bool PlantTree(const Layer& kLayer, const VoxelColumn& kColumn, int) {
  const BlockVoxel_ChunkData& chunk = kColumn.kChunk;
  const int ground = kColumn.iSurface;
  if (chunk.worldPosition.y < 0 || static_cast<float>(ground) >= kLayer.terrainHeightLimit) return false;
  const IVec2 place{kColumn.x + chunk.worldPosition.x, kColumn.z + chunk.worldPosition.z};
  const std::vector<IVec2>& places = chunk.treeData.treePositions;
  if (!engine::contains(places, place) || kColumn.Get(ground) != Grass_Dirt) return false;
  // Also keeps a second call for this column from planting again, since the test above wants
  // Grass_Dirt.
  kColumn.Set(ground, Dirt);
  for (int i = 1; i <= kTrunkHeight; ++i) kColumn.Set(ground + i, TreeTrunk);
  // On ground at 10 the trunk takes 11 to 14, and squares of 5, 3 and 1 blocks' width lie at 15,
  // 16 and 17.
  for (int reach = 2; reach >= 0; --reach) AddLeaves(kColumn, ground + kTrunkHeight + 3 - reach, reach);
  return false;
}

using Rule = bool (*)(const Layer& kLayer, const VoxelColumn& kColumn, int y);
// In the order of eVoxelLayer, whose value is the index. The array has Count places, so a kind
// without its rule here would leave a null pointer at the end.
constexpr std::array<Rule, static_cast<std::size_t>(eVoxelLayer::Count)> kRules{
    LaySurface, LayUnderGround, LayAir, LayWater, LayCustomBlock, LayMagma, PlantBush, PlantTree};

}  // namespace

void BlockVoxel_LayerHandler::describe(engine::Description& d) {
  d.field("layer", &Layer::layer).field("block", &Layer::block).field("waterLevel", &Layer::waterLevel);
  d.field("noise", &Layer::noise).field("threshold", &Layer::threshold);
  d.field("cooldownThreshold", &Layer::cooldownThreshold).field("cooldownBlock", &Layer::cooldownBlock);
  d.field("terrainHeightLimit", &Layer::terrainHeightLimit);
}

bool BlockVoxel_LayerHandler::TryHandling(const VoxelColumn& kColumn, int y) const {
  return kRules[static_cast<std::size_t>(layer)](*this, kColumn, y);
}

}  // namespace client
