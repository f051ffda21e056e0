#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"

// The texts of the water tank.
namespace client::string_id {

inline constexpr std::int64_t TankNotice = 20100261;
inline constexpr std::int64_t TankOf = 20100301;  // {0}: whose it is
inline constexpr std::int64_t AskTakeOutGrown = 20200218;
inline constexpr std::int64_t AskTakeOutYoung = 20200219;
inline constexpr std::int64_t FishIsHungry = 20200221;  // {0}: its kind

}  // namespace client::string_id
