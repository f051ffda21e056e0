#pragma once

#include <cstdint>

// The texts about pets in the village.
namespace client::string_id {

inline constexpr std::int64_t AskTakeGift = 20200244;

}  // namespace client::string_id
