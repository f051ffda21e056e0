#pragma once

#include <cstdint>

// The texts of the way to a friend.
namespace client::string_id {

inline constexpr std::int64_t Connected = 20100412;
inline constexpr std::int64_t Disconnected = 20200253;
inline constexpr std::int64_t FriendLeft = 20200256;

}  // namespace client::string_id
