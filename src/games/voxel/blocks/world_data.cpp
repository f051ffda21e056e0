/*
 * Answers questions about blocks in world coordinates by finding the chunk that holds them and
 * going on in that chunk's own coordinates. The lookups go through GetChunkData, and its callers
 * settle what a missing chunk means: a given type, a default height or no change. Copy gathers a
 * chunk and the rim of its neighbours in one array, so that its reader needs no access to the
 * dictionary.
 */
#include "games/voxel/blocks/world_data.h"

#include <algorithm>
#include <cstddef>

#include "engine/core/find.h"

namespace client {

using enum BlockVoxel_BlockType;

namespace {

// From one place to itself and those around it.
constexpr int kWays = 27;
// Reads the number as three digits of base 3: 0 gives -1, -1, -1, the middle one, 13, gives 0, 0,
// 0, and 26 gives 1, 1, 1.
constexpr IVec3 WayOf(int iNumber) { return IVec3{iNumber % 3, iNumber / 3 % 3, iNumber / 9} - 1; }

}  // namespace

BlockVoxel_ChunkData* WorldData::GetChunkData(IVec3 vBlock) const {
  return engine::findKey(chunkDataDictionary, ChunkPositionFromBlockCoords(vBlock));
}

BlockVoxel_BlockType WorldData::GetBlock(IVec3 vBlock, BlockVoxel_BlockType eUnknown) const {
  const BlockVoxel_ChunkData* chunk = GetChunkData(vBlock);
  return chunk ? chunk->GetBlock(vBlock - chunk->worldPosition) : eUnknown;
}

float WorldData::GetWaterPositionY(engine::Vec3 vPoint) const {
  const BlockVoxel_ChunkData* chunk = GetChunkData(GetStandingBlock(vPoint));
  // The surface is the upper side of the topmost water block, half a block above its centre:
  // height 5 gives 5.5.
  return chunk ? static_cast<float>(chunk->m_iWaterHeight) + 0.5f : -0.5f;
}

void WorldData::SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, bool bIgnoreModifiedBlock) {
  BlockVoxel_ChunkData* chunk = GetChunkData(vBlock);
  if (chunk == nullptr || (bIgnoreModifiedBlock && chunk->modifiedByThePlayer)) return;
  chunk->SetBlock(vBlock - chunk->worldPosition, eType);
}

void WorldData::AddTreeLeafs(const BlockVoxel_ChunkData& kChunk) {
  // Leaves may hang over the chunk's edge, so they go by world coordinates: in a chunk of 16 at x
  // 32, leaf 17 is at 49 and lands in the chunk at 48.
  for (const IVec3 leaf : kChunk.treeData.treeLeafesSolid) SetBlock(kChunk.worldPosition + leaf, TreeLeafsSolid, true);
  for (const IVec3 leaf : kChunk.treeData.treeLeafesTransparent) {
    SetBlock(kChunk.worldPosition + leaf, TreeLeafesTransparent, true);
  }
}

std::vector<const BlockVoxel_ChunkData*> WorldData::GetEdgeNeighbourChunk(IVec3 vBlock) const {
  const BlockVoxel_ChunkData* own = GetChunkData(vBlock);
  std::vector<const BlockVoxel_ChunkData*> neighbours;
  for (int i = 0; i < kWays; ++i) {
    const BlockVoxel_ChunkData* chunk = GetChunkData(vBlock + WayOf(i));
    // A block inside its chunk meets none but its own, one in a corner up to seven others, and
    // several ways lead to the same one.
    const bool isKnown = chunk == own || engine::contains(neighbours, chunk);
    if (chunk && !isKnown) neighbours.push_back(chunk);
  }
  return neighbours;
}

ChunkCopy WorldData::Copy(const BlockVoxel_ChunkData& kChunk) const {
  const IVec3 size{chunkSize, chunkHeight, chunkSize};
  ChunkCopy copy{chunkSize, chunkHeight, {}};
  copy.blocks.resize(static_cast<std::size_t>((size.x + 2) * (size.y + 2) * (size.z + 2)));
  for (int i = 0; i < kWays; ++i) {
    const IVec3 corner = WayOf(i) * size;  // of this chunk or a neighbour
    // Cuts a neighbour down to the one row that is needed. With a size of 16, x runs from -1 to 0,
    // from 0 to 16 or from 16 to 17, the end not included.
    const IVec3 from = glm::max(corner, -1), to = glm::min(corner + size, size + 1);
    const BlockVoxel_ChunkData* chunk = GetChunkData(kChunk.worldPosition + corner);
    const bool isSky = kChunk.worldPosition.y + corner.y >= chunkHeight;  // above the highest chunks
    // Places of an unknown neighbour keep the zero value from resize. Past this line the chunk may
    // still be null, but just for the sky, which doesn't read it.
    if (!chunk && !isSky) continue;
    for (int z = from.z; z < to.z; ++z) {
      for (int y = from.y; y < to.y; ++y) {
        const IVec3 row{from.x, y, z};
        const auto place = copy.blocks.begin() + static_cast<std::ptrdiff_t>(copy.GetIndex(row));
        if (isSky) {
          std::fill_n(place, to.x - from.x, Air);
        } else {
          // Subtracting the corner gives the neighbour's own coordinates: -1 becomes 15 in the
          // chunk to the left.
          std::copy_n(&chunk->blocks[chunk->GetIndexFromPosition(row - corner)], to.x - from.x, place);
        }
      }
    }
  }
  return copy;
}

}  // namespace client
