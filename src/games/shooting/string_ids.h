#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t ShootingItemDesc = 20400016;  // of the first ready item

}  // namespace client::string_id
