#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int32_t FirstSentence = 20500020;  // to say with a tap; the others follow without a gap

}  // namespace client::string_id
