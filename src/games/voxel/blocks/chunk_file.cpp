/*
 * Packs a chunk into bytes and reads it back. Before compression these are the version, one byte
 * for each block in the order of the chunk's array, and two lists of leaves, each led by its
 * length in bytes. Write and Read must agree on this layout, so a change to it needs a new
 * ms_iDataVersion, which also leads to another folder.
 */
#include "games/voxel/blocks/chunk_file.h"

#include <algorithm>
#include <cstddef>
#include <vector>

#include "engine/data/compress.h"
#include "engine/files/folders.h"

namespace client::ChunkFile {
namespace {

// 85 leaves of three bytes each. Rounding to a multiple of three keeps the last leaf whole.
constexpr std::size_t kMostLeafBytes = 255 / 3 * 3;  // their count has one byte

void AppendLeaves(std::string& strBytes, const BlockVoxel_ChunkData& kChunk, const WorldData& kWorld,
                  const std::vector<IVec3>& listLeaf) {
  std::string leaves;
  for (const IVec3 leaf : listLeaf) {
    const BlockVoxel_ChunkData* neighbour = kWorld.GetChunkData(kChunk.worldPosition + leaf);
    // Leaves inside the chunk are already among its blocks, and a neighbour that players have
    // changed keeps its own blocks.
    if (kChunk.InRange(leaf) || !neighbour || neighbour->modifiedByThePlayer) continue;
    if (leaves.size() == kMostLeafBytes) break;
    // One signed byte an axis: -3 is stored as 253, and TakeLeaves reads it as -3 again.
    for (int axis = 0; axis < 3; ++axis) leaves += static_cast<char>(leaf[axis]);
  }
  strBytes += static_cast<char>(leaves.size());
  strBytes += leaves;
}

bool TakeLeaves(std::string_view& strBytes, std::vector<IVec3>& listLeaf) {
  if (strBytes.empty()) return false;
  const auto count = static_cast<std::uint8_t>(strBytes[0]);
  // Checked before the loop, so that it reads whole leaves and stays inside the data.
  if (count % 3 != 0 || strBytes.size() < std::size_t{1} + count) return false;
  // Byte 0 is the length. With a length of 6, the leaves start at 1 and 4.
  for (std::size_t i = 1; i < count; i += 3) {
    const auto part = [&strBytes, i](std::size_t uAxis) { return static_cast<std::int8_t>(strBytes[i + uAxis]); };
    listLeaf.emplace_back(part(0), part(1), part(2));
  }
  strBytes.remove_prefix(std::size_t{1} + count);
  return true;
}

}  // namespace

std::string GetPath(std::int32_t iMapID, IVec3 vOrigin) {
  const std::string world = "VoxelWorld" + std::to_string(iMapID);
  return engine::Folders::current().data() + "/" + world + "_" + std::to_string(ms_iDataVersion) + "/" + world + "_" +
         std::to_string(vOrigin.x) + "_" + std::to_string(vOrigin.y) + "_" + std::to_string(vOrigin.z);
}

std::string Write(const BlockVoxel_ChunkData& kChunk, const WorldData& kWorld) {
  std::string bytes(1, static_cast<char>(ms_iDataVersion));
  for (const BlockVoxel_BlockType block : kChunk.blocks) bytes += static_cast<char>(block);
  AppendLeaves(bytes, kChunk, kWorld, kChunk.treeData.treeLeafesSolid);
  AppendLeaves(bytes, kChunk, kWorld, kChunk.treeData.treeLeafesTransparent);
  // An empty string means that compressing failed.
  return engine::deflateRaw(bytes, 9).value_or(std::string());
}

std::optional<BlockVoxel_ChunkData> Read(std::string_view strFile, int iSize, int iHeight, IVec3 vOrigin) {
  BlockVoxel_ChunkData chunk(iSize, iHeight, vOrigin);
  const std::size_t count = chunk.blocks.size();
  // The three bytes are the version and the two lengths. The limit is the largest chunk that Write
  // can make, so a broken file can't unpack into more.
  const std::optional<std::string> plain = engine::inflateRaw(strFile, count + 3 + 2 * kMostLeafBytes);
  if (!plain || plain->size() < count + 3 || plain->front() != static_cast<char>(ms_iDataVersion)) return std::nullopt;
  // Bytes that aren't a known type become Nothing instead of making the whole file fail.
  std::transform(plain->begin() + 1, plain->begin() + 1 + static_cast<std::ptrdiff_t>(count), chunk.blocks.begin(),
                 [](char c) { return ToBlockType(static_cast<std::uint8_t>(c)); });
  std::string_view rest = std::string_view(*plain).substr(count + 1);
  if (!TakeLeaves(rest, chunk.treeData.treeLeafesSolid) || !TakeLeaves(rest, chunk.treeData.treeLeafesTransparent)) {
    return std::nullopt;
  }
  // Marks the chunk as one not to be made anew, and keeps its neighbours from storing leaves for
  // it.
  chunk.modifiedByThePlayer = true;
  return chunk;
}

}  // namespace client::ChunkFile
