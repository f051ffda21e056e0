#pragma once

#include <cstdint>
#include <vector>

#include "games/voxel/blocks/world_data.h"

namespace engine {
class Description;
}

namespace client {

// Which chunks a place needs.
struct ChunkArea {
  std::int32_t chunkDrawingRange = 8;  // in chunks, to each side
  std::int32_t underworldScale = 0;    // how many chunk heights below the player are made, too
  // A world with borders reaches so far, in blocks; one chunk more lies around it.
  bool m_bLimitFit = false;
  std::int32_t m_iMaxLengthX = 10000;
  std::int32_t m_iMaxLengthZ = 10000;

  static void describe(engine::Description& d);
  // The corners of those to be drawn. With one ring more: of those to be known, since pictures show their neighbours.
  std::vector<IVec3> GetChunks(const WorldData& kWorld, IVec3 vPlayer, int iMoreRings) const;
};

}  // namespace client
