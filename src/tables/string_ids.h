#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t LoadingTables = 240057;  // {0}: which of how many

// Of a ready item without texts of its own: the first one's
inline constexpr std::int64_t ReadyItemName = 20400011;
inline constexpr std::int64_t ReadyItemDesc = 20400016;

}  // namespace client::string_id
