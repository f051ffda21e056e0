#pragma once

#include <cstdint>

// The texts that the top bars show by themselves.
namespace client::string_id {

inline constexpr std::int64_t HeartsFull = 20100022;
inline constexpr std::int64_t Shop = 20100023;
inline constexpr std::int64_t GameOver = 20100081;
inline constexpr std::int64_t CafeTab = 20100085;  // the first; the others follow
inline constexpr std::int64_t Season = 20100121;
inline constexpr std::int64_t Home = 20100218;
inline constexpr std::int64_t OpensSoon = 20100450;
inline constexpr std::int64_t AskEndGame = 20200059;

}  // namespace client::string_id
