/*
 * Lists the corners of the chunks in a square around a place, leaves out those beyond the world's
 * borders, and adds deeper ones near the middle.
 */
#include "games/voxel/world/chunk_area.h"

#include <cstdlib>

#include "engine/scene/description.h"

namespace client {

void ChunkArea::describe(engine::Description& d) {
  using C = ChunkArea;
  d.field("chunkDrawingRange", &C::chunkDrawingRange).field("underworldScale", &C::underworldScale);
  d.field("m_bLimitFit", &C::m_bLimitFit).field("m_iMaxLengthX", &C::m_iMaxLengthX);
  d.field("m_iMaxLengthZ", &C::m_iMaxLengthZ);
}

// Counted from the player's own chunk: a world with borders is the same from wherever one looks.
std::vector<IVec3> ChunkArea::GetChunks(const WorldData& kWorld, IVec3 vPlayer, int iMoreRings) const {
  const int size = kWorld.chunkSize, height = kWorld.chunkHeight, reach = (chunkDrawingRange + iMoreRings) * size;
  const IVec3 own = kWorld.ChunkPositionFromBlockCoords(vPlayer);
  const auto fits = [this, size](int iPlace, int iMaxLength) {
    // Whole-number division: with a length of 100 and chunks of 16, 50 / 16 is 3, and one more
    // makes 64 the farthest corner.
    return !m_bLimitFit || std::abs(iPlace) <= size * (iMaxLength / 2 / size + 1);
  };
  std::vector<IVec3> chunks;
  for (int x = own.x - reach; x <= own.x + reach; x += size) {
    for (int z = own.z - reach; z <= own.z + reach; z += size) {
      if (!fits(x, m_iMaxLengthX) || !fits(z, m_iMaxLengthZ)) continue;
      chunks.emplace_back(x, 0, z);
      // Only the player's own column and the eight around it go below the surface.
      if (std::abs(x - own.x) > size || std::abs(z - own.z) > size) continue;
      // With a height of 100, a scale of 2 and the player at 10, the limit is -190, so just the
      // layer at -100 is added.
      for (int y = -height; y >= vPlayer.y - height * underworldScale; y -= height) chunks.emplace_back(x, y, z);
    }
  }
  return chunks;
}

}  // namespace client
