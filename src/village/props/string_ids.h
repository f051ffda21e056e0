#pragma once

#include <cstdint>

#include "ui/windows/string_ids.h"

// What the things of the village say.
namespace client::string_id {

inline constexpr std::int64_t Join = 20100064;
inline constexpr std::int64_t AskTentPassword = 20100242;
inline constexpr std::int64_t TentIsFull = 20200206;
inline constexpr std::int64_t AskLeaveOwnTent = 20200209;

}  // namespace client::string_id
