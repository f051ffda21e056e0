/*
 * Names the kinds of blocks and the six directions, with tables that are indexed by the enums'
 * values. Numbers from messages and files come back through ToBlockType, which keeps them within
 * those tables.
 */
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <glm/ext/vector_int2.hpp>
#include <glm/ext/vector_int3.hpp>

namespace client {

using IVec2 = glm::ivec2;
using IVec3 = glm::ivec3;

// The numbers travel over the game socket and stand in chunk files.
enum class BlockVoxel_BlockType : std::uint8_t {
  Nothing,  // not known: its chunk isn't there
  Air,
  Grass_Dirt,
  Dirt,
  Grass_Stone,
  Stone,
  TreeTrunk,
  TreeLeafesTransparent,
  TreeLeafsSolid,
  Water,
  Sand,
  Magma,
  // A new type goes right before this, with its name at the same place in the table below. Put
  // further up, it would shift the numbers in files that are already written.
  Count
};
inline constexpr std::size_t kBlockTypeCount = static_cast<std::size_t>(BlockVoxel_BlockType::Count);
inline constexpr std::array<const char*, kBlockTypeCount> kBlockTypeNames{
    "Nothing",        "Air",   "Grass_Dirt", "Dirt", "Grass_Stone", "Stone", "TreeTrunk", "TreeLeafesTransparent",
    "TreeLeafsSolid", "Water", "Sand",       "Magma"};
inline const auto& enumNames(BlockVoxel_BlockType) { return kBlockTypeNames; }

// Of numbers from outside; unknown ones are Nothing.
constexpr BlockVoxel_BlockType ToBlockType(std::int64_t iType) {
  // 11 is Magma, while 12 and -1 become Nothing.
  return iType >= 0 && iType < static_cast<std::int64_t>(kBlockTypeCount) ? static_cast<BlockVoxel_BlockType>(iType)
                                                                          : BlockVoxel_BlockType::Nothing;
}

enum class BlockVoxel_Direction : std::uint8_t { forward, right, backward, left, up, down };
// In the order of the directions above, since GetVector uses their values as the index.
inline constexpr std::array<IVec3, 6> kDirectionVectors{IVec3{0, 0, 1},  {1, 0, 0}, {0, 0, -1},
                                                        IVec3{-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
constexpr IVec3 GetVector(BlockVoxel_Direction eDirection) {
  return kDirectionVectors[static_cast<std::size_t>(eDirection)];
}

}  // namespace client
