#pragma once

#include <cstdint>

// What stands between the player and his fish.
namespace client::string_id {

inline constexpr std::int64_t FishGotAway = 20200199;
inline constexpr std::int64_t NoFishHere = 20200211;
inline constexpr std::int64_t NoBait = 20200212;
inline constexpr std::int64_t WrongBaitHere = 20200213;
inline constexpr std::int64_t NoFishingRod = 20200224;

}  // namespace client::string_id
