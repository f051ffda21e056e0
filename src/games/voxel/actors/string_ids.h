/*
 * Named constants for string ids, so that code needn't repeat the bare numbers.
 */
#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t NoSuchBlock = 20100319;
inline constexpr std::int64_t NoRoomToBuild = 20100320;
inline constexpr std::int64_t MostBlocks = 20100326;  // {0}: how many

}  // namespace client::string_id
