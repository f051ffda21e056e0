/*
 * Names the numbers of the memory game's texts, which the panels pass to SetLabelText or a popup
 * in place of words.
 */
#pragma once

#include <cstdint>

#include "lobby/string_ids.h"

namespace client::string_id {

inline constexpr std::int64_t MemoryStart = 20100076;
// The waiting state picks between this and MemoryMatched.
inline constexpr std::int64_t MemorySearching = 20100249;
inline constexpr std::int64_t MemoryMatched = 20100250;
inline constexpr std::int64_t MemoryMyTurn = 20100251;
inline constexpr std::int64_t MemoryOtherTurn = 20100252;
inline constexpr std::int64_t MemoryMostDamage = 20100278;
inline constexpr std::int64_t MemoryLeastDamage = 20100279;
inline constexpr std::int64_t MemoryDamageHint = 20100280;
inline constexpr std::int64_t MemoryLeave = 20200059;

}  // namespace client::string_id
