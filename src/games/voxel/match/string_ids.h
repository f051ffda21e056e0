#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t PlayerJoined = 20100305;  // {0}: the name
inline constexpr std::int64_t PlayerLeft = 20100306;    // {0}: the name, {1}: its side or nothing
inline constexpr std::int64_t LoadingThings = 20100321;
inline constexpr std::int64_t MakingWorld = 20100322;
inline constexpr std::int64_t Connecting = 20100323;
inline constexpr std::int64_t AskLeaveGame = 20200247;
inline constexpr std::int64_t RoomIsGone = 20200249;

}  // namespace client::string_id
