#pragma once

#include <cstdint>

#include "net/web/string_ids.h"

// The texts that answers of the village's server bring up.
namespace client::string_id {

inline constexpr std::int64_t TentFull = 20200206;
inline constexpr std::int64_t TentRefused = 20200208;
inline constexpr std::int64_t NoOpponent = 20200226;
inline constexpr std::int64_t Freeze = 20500087;

}  // namespace client::string_id
