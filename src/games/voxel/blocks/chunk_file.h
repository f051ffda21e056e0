#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "games/voxel/blocks/chunk_data.h"
#include "games/voxel/blocks/world_data.h"

// A chunk as a file on the device, so that what players have built stays.
namespace client::ChunkFile {

inline constexpr std::uint8_t ms_iDataVersion = 1;

std::string GetPath(std::int32_t iMapID, IVec3 vOrigin);

// With its leaves in neighbours that nobody has changed: those are made anew without them.
std::string Write(const BlockVoxel_ChunkData& kChunk, const WorldData& kWorld);
// The blocks, and the leaves that stick out. None where the file is broken or of another version.
std::optional<BlockVoxel_ChunkData> Read(std::string_view strFile, int iSize, int iHeight, IVec3 vOrigin);

}  // namespace client::ChunkFile
