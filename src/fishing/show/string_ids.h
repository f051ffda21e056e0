#pragma once

#include <cstdint>

// The texts of the sign beside a fishing water.
namespace client::string_id {

inline constexpr std::int64_t FishHere = 20100248;
inline constexpr std::int64_t HowToFish = 20200225;

}  // namespace client::string_id
