#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"
#include "village/hud/string_ids.h"

// The texts of profiles, friends and posts.
namespace client::string_id {

inline constexpr std::int64_t NoMessage = 20500021;

inline constexpr std::int64_t FriendsName = 20100062;
inline constexpr std::int64_t Follow = 20100227;
inline constexpr std::int64_t FriendAdded = 20200167;
inline constexpr std::int64_t AskRemoveFriend = 20200187;
inline constexpr std::int64_t TellAdded = 20200181;   // a notice below the player's name; here and in the next
inline constexpr std::int64_t TellCalled = 20200182;  // {0}: the channel

inline constexpr std::int64_t WriteComment = 20200160;
inline constexpr std::int64_t AskDeletePost = 20200157;
inline constexpr std::int64_t PostPublished = 20200159;
inline constexpr std::int64_t TellNewPost = 20200179;
inline constexpr std::int64_t TellComment = 20200180;
inline constexpr std::int64_t AskReport = 20200184;
inline constexpr std::int64_t Reported = 20200185;
inline constexpr std::int64_t ReportedAlready = 20200186;
inline constexpr std::int64_t ReportLimit = 20200188;  // {0}: posts a day

}  // namespace client::string_id
