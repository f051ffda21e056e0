#pragma once

#include <cstdint>

// The texts of descriptions.
namespace client::string_id {

inline constexpr std::int64_t Habitat = 20100262;        // the names of the first twelve follow
inline constexpr std::int64_t LaterHabitats = 20100289;  // the thirteenth and later ones count from here

// What a fishing rod changes.
inline constexpr std::int64_t RodWaitingTime = 21800018;
inline constexpr std::int64_t RodTimeToHook = 21800003;
inline constexpr std::int64_t RodStrength = 21800004;
inline constexpr std::int64_t RodFirstPull = 21800005;
inline constexpr std::int64_t RodPull = 21800006;
inline constexpr std::int64_t RodRecovery = 21800007;
inline constexpr std::int64_t RodReach = 21800008;
inline constexpr std::int64_t RodBounce = 21800009;
inline constexpr std::int64_t RodSpeed = 21800010;
inline constexpr std::int64_t RodShortestRun = 21800011;
inline constexpr std::int64_t RodLongestRun = 21800012;
inline constexpr std::int64_t RodShortestTurn = 21800013;
inline constexpr std::int64_t RodLongestTurn = 21800014;

}  // namespace client::string_id
