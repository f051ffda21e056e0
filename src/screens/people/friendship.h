#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Who is the player's friend, as far as the client knows.
namespace client {

inline constexpr std::int32_t kVillage = 0;  // as a game number: its friends are those of all games

bool IsFriend(std::string_view strNickname);  // in the village, or in the present mini-game

// The lists show what the server has agreed to at once, and are loaded again when they are needed.
void TakeFriend(std::int64_t lUserIDX, const std::string& strNickname);
void ReloadFriends();  // only the latter

}  // namespace client
