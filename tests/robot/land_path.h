#pragma once

#include <optional>

#include "engine/core/math.h"
#include "games/voxel/blocks/block_type.h"

namespace client {
class BlockVoxelWorld;
}

namespace robot {

// Where in a land of blocks somebody can go: cells that feet fit into. One runs, jumps up by a block, down wherever it
// must be, and swims, but never goes onto magma.

// The cell of somebody whose feet are there; above it where they are in the air.
client::IVec3 footCell(const client::BlockVoxelWorld& land, engine::Vec3 feet);
// The next cell on the shortest way to a column; the same one at its end, none without a way.
std::optional<client::IVec3> nextCell(const client::BlockVoxelWorld& land, client::IVec3 from, client::IVec2 column);

}  // namespace robot
