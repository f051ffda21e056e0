#include "games/voxel/world/chunk_area.h"

#include <cmath>

#include "engine/scene/description.h"

namespace client {

void ChunkArea::describe(engine::Description& d) {
  using C = ChunkArea;
  d.field("chunkDrawingRange", &C::chunkDrawingRange).field("underworldScale", &C::underworldScale);
  d.field("m_bLimitFit", &C::m_bLimitFit).field("m_iMaxLengthX", &C::m_iMaxLengthX);
  d.field("m_iMaxLengthZ", &C::m_iMaxLengthZ);
}

std::vector<IVec3> ChunkArea::GetChunks(const WorldData& kWorld, IVec3 vPlayer, int iMoreRings) const {
  const int size = kWorld.chunkSize, reach = (chunkDrawingRange + iMoreRings) * size;
  const auto fits = [this, size](int iPlace, int iMaxLength) {
    return !m_bLimitFit || std::abs(iPlace) <= size * (iMaxLength / 2 / size + 1);
  };
  std::vector<IVec3> chunks;
  for (int x = vPlayer.x - reach; x <= vPlayer.x + reach; x += size) {
    for (int z = vPlayer.z - reach; z <= vPlayer.z + reach; z += size) {
      if (!fits(x, m_iMaxLengthX) || !fits(z, m_iMaxLengthZ)) continue;
      chunks.push_back(kWorld.ChunkPositionFromBlockCoords({x, 0, z}));
      if (std::abs(x - vPlayer.x) > size || std::abs(z - vPlayer.z) > size) continue;
      for (int y = -kWorld.chunkHeight; y >= vPlayer.y - kWorld.chunkHeight * underworldScale;
           y -= kWorld.chunkHeight) {
        chunks.push_back(kWorld.ChunkPositionFromBlockCoords({x, y, z}));
      }
    }
  }
  return chunks;
}

}  // namespace client
