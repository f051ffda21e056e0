#pragma once

#include <cstdint>

// The texts that the web API shows by itself.
namespace client::string_id {

inline constexpr std::int64_t MyName = 20100413;  // {0}: the player's own, in lists of friends
inline constexpr std::int64_t ConnectionLost = 20200016;
inline constexpr std::int64_t UpdateNeeded = 20200023;
inline constexpr std::int64_t Failed = 20200031;
inline constexpr std::int64_t LoggedOut = 20200056;
inline constexpr std::int64_t GotCoins = 20200107;  // {0}: how many; here and in the next two
inline constexpr std::int64_t GotHearts = 20200108;
inline constexpr std::int64_t GotJewels = 20200109;
inline constexpr std::int64_t NoSuchFriend = 20200138;
inline constexpr std::int64_t FriendAlready = 20200139;
inline constexpr std::int64_t ItemSold = 20200149;
inline constexpr std::int64_t GotItems = 20200154;  // {0}: sender, {1}: item, {2}: how many
inline constexpr std::int64_t GotAllMails = 20200155;
inline constexpr std::int64_t BagFull = 20200161;
inline constexpr std::int64_t BagFullMailsLeft = 20200162;
inline constexpr std::int64_t PetSold = 20200231;

inline constexpr std::int32_t WorkbookResultTitle = 20100208;
inline constexpr std::int32_t WorkbookGood = 20100213;
inline constexpr std::int32_t WorkbookFair = 20100214;
inline constexpr std::int32_t WorkbookPoor = 20100215;
inline constexpr std::int32_t WorkbookNextTime = 20100216;

}  // namespace client::string_id
