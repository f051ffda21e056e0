/*
 * Adds the block game's text ids to the shared namespace: six are captions of the HUD, and
 * BlockEnd is the question asked before the game ends.
 */
#pragma once

#include <cstdint>

#include "lobby/string_ids.h"

namespace client::string_id {

inline constexpr std::int64_t BlockSkill = 20800007;
inline constexpr std::int64_t BlockRound = 20100298;
inline constexpr std::int64_t BlockScore = 20100253;
inline constexpr std::int64_t BlockNewRecord = 20100299;
inline constexpr std::int64_t BlockClearBonus = 20100113;
inline constexpr std::int64_t BlockAllBalls = 20100300;
inline constexpr std::int64_t BlockEnd = 20200059;

}  // namespace client::string_id
