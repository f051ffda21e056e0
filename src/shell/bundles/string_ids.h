/*
 * The ids of the texts in the dialog that offers another try.
 */
#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t NoNetwork = 20200015;
inline constexpr std::int64_t TryAgain = 20200017;

}  // namespace client::string_id
