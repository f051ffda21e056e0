#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t LoadingTables = 240057;  // {0}: which of how many

}  // namespace client::string_id
