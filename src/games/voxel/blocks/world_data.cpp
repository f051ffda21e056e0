#include "games/voxel/blocks/world_data.h"

#include <algorithm>

namespace client {

using enum BlockVoxel_BlockType;

BlockVoxel_ChunkData* WorldData::GetChunkData(IVec3 vBlock) const {
  const auto found = chunkDataDictionary.find(ChunkPositionFromBlockCoords(vBlock));
  return found != chunkDataDictionary.end() ? found->second.get() : nullptr;
}

BlockVoxel_BlockType WorldData::GetBlock(IVec3 vBlock) const {
  const BlockVoxel_ChunkData* chunk = GetChunkData(vBlock);
  return chunk ? chunk->GetBlock(vBlock - chunk->worldPosition) : Nothing;
}

BlockVoxel_BlockType WorldData::GetBlockType(IVec3 vBlock) const {
  const BlockVoxel_ChunkData* chunk = GetChunkData(vBlock);
  return chunk ? chunk->GetBlock(vBlock - chunk->worldPosition) : Air;
}

float WorldData::GetWaterPositionY(engine::Vec3 vPoint) const {
  const BlockVoxel_ChunkData* chunk = GetChunkData(GetStandingBlock(vPoint));
  return chunk ? static_cast<float>(chunk->m_iWaterHeight) + 0.5f : -0.5f;
}

void WorldData::SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, bool bIgnoreModifiedBlock) {
  BlockVoxel_ChunkData* chunk = GetChunkData(vBlock);
  if (chunk == nullptr || (bIgnoreModifiedBlock && chunk->modifiedByThePlayer)) return;
  chunk->SetBlock(vBlock - chunk->worldPosition, eType);
}

void WorldData::AddTreeLeafs(const BlockVoxel_ChunkData& kChunk) {
  for (const IVec3 leaf : kChunk.treeData.treeLeafesSolid) SetBlock(kChunk.worldPosition + leaf, TreeLeafsSolid, true);
  for (const IVec3 leaf : kChunk.treeData.treeLeafesTransparent) {
    SetBlock(kChunk.worldPosition + leaf, TreeLeafesTransparent, true);
  }
}

std::vector<BlockVoxel_ChunkData*> WorldData::GetEdgeNeighbourChunk(IVec3 vBlock) const {
  const IVec3 origin = ChunkPositionFromBlockCoords(vBlock), local = vBlock - origin;
  const auto edge = [](int iPlace, int iSize) { return iPlace == 0 ? -1 : iPlace == iSize - 1 ? 1 : 0; };
  const int x = edge(local.x, chunkSize), y = edge(local.y, chunkHeight), z = edge(local.z, chunkSize);
  std::vector<BlockVoxel_ChunkData*> neighbours;
  const auto add = [&](IVec3 vWay) {
    if (BlockVoxel_ChunkData* neighbour = GetChunkData(vBlock + vWay)) neighbours.push_back(neighbour);
  };
  if (x != 0) add({x, 0, 0});
  if (y != 0) add({0, y, 0});
  if (z != 0) add({0, 0, z});
  if (x != 0 && z != 0) add({x, 0, z});
  return neighbours;
}

ChunkCopy WorldData::Copy(const BlockVoxel_ChunkData& kChunk) const {
  const int size = kChunk.chunkSize, height = kChunk.chunkHeight;
  ChunkCopy copy{size, height, {}};
  copy.blocks.resize(static_cast<std::size_t>((size + 2) * (height + 2) * (size + 2)));
  // Above the highest chunks there is air.
  const bool highest = kChunk.worldPosition.y + height >= chunkHeight;
  for (int z = -1; z <= size; ++z) {
    const bool side = z < 0 || z == size;
    const IVec3 row{0, 0, z < 0 ? -size : side ? size : 0};
    const BlockVoxel_ChunkData* parts[3];
    for (int i = 0; i < 3; ++i) {
      const IVec3 way = row + IVec3{(i - 1) * size, 0, 0};
      parts[i] = way == IVec3{0} ? &kChunk : GetChunkData(kChunk.worldPosition + way);
    }
    const int from = (z + size) % size;
    for (int y = 0; y < height; ++y) {
      auto to = copy.blocks.begin() + static_cast<std::ptrdiff_t>(copy.GetIndex({-1, y, z}));
      if (parts[0]) *to = parts[0]->GetBlock({size - 1, y, from});
      if (parts[1]) {
        const auto begin =
            parts[1]->blocks.begin() + static_cast<std::ptrdiff_t>(parts[1]->GetIndexFromPosition({0, y, from}));
        std::copy(begin, begin + size, to + 1);
      }
      if (parts[2]) to[size + 1] = parts[2]->GetBlock({0, y, from});
    }
    for (int x = -1; x <= size; ++x) {
      const IVec3 below{x, -1, z}, above{x, height, z};
      copy.blocks[copy.GetIndex(below)] = GetBlock(kChunk.worldPosition + below);
      copy.blocks[copy.GetIndex(above)] = highest ? Air : GetBlock(kChunk.worldPosition + above);
    }
  }
  return copy;
}

}  // namespace client
