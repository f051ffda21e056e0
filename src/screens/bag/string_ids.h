/*
 * Gives names to the numbers under which the bag and the shops look up their texts, so that no
 * screen has to spell a number out. The two included headers can add names to the same namespace,
 * so a name used there can't be defined again here. Where a text has places such as {0}, the
 * caller must supply the values in that order. No number here is 0, which BagWindow::SetTitle
 * takes to mean the bag's own title.
 */
#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"
#include "village/props/string_ids.h"

// The texts of the bag and the item shops.
namespace client::string_id {

inline constexpr std::int64_t BagOf = 20100171;  // {0}: the player
inline constexpr std::int64_t NothingHere = 20200172;

inline constexpr std::int64_t Wear = 20100155;
inline constexpr std::int64_t TakeOff = 20100163;
inline constexpr std::int64_t Sell = 20100164;
inline constexpr std::int64_t UseAsBait = 20100237;
inline constexpr std::int64_t EnlargeBag = 20100238;
inline constexpr std::int64_t PitchTent = 20100239;
inline constexpr std::int64_t PutIntoTank = 20100258;
inline constexpr std::int64_t TakeOutOfTank = 20100259;
inline constexpr std::int64_t EnlargeTank = 20100260;

inline constexpr std::int64_t AskSell = 20200148;
inline constexpr std::int64_t AskGive = 20200152;   // {0}: what
inline constexpr std::int64_t GiftSent = 20200153;  // also what the friend is told, below the name of who gives
inline constexpr std::int64_t WornNotGiven = 20200170;
inline constexpr std::int64_t WornNotSold = 20200171;
inline constexpr std::int64_t JewelsNotSold = 20200243;
inline constexpr std::int64_t RodInUse = 20200214;
inline constexpr std::int64_t BaitInUse = 20200215;

inline constexpr std::int64_t CantGrow = 20200192;
inline constexpr std::int64_t BagGrew = 20200193;  // {0}: from, {1}: to; here and in the next
inline constexpr std::int64_t TankGrew = 20200216;
inline constexpr std::int64_t TankRoomLeft = 20200217;  // {0}: how much; here and in the next three
inline constexpr std::int64_t LargestTank = 20100275;
inline constexpr std::int64_t TankSize = 20100276;
inline constexpr std::int64_t SpaceNeeded = 20100277;
inline constexpr std::int64_t TankAtLargest = 20200222;
inline constexpr std::int64_t WornNotIntoTank = 20200239;

inline constexpr std::int64_t TentInTent = 20200194;
inline constexpr std::int64_t TentTooClose = 20200196;
inline constexpr std::int64_t NoTentHere = 20200207;
inline constexpr std::int64_t NoTentAtMarks = 20200210;
inline constexpr std::int64_t AskTentName = 20200195;
inline constexpr std::int64_t NameTent = 20100243;
inline constexpr std::int64_t AskNewTentPassword = 20200204;

inline constexpr std::int64_t AskNewNickname = 20200240;
inline constexpr std::int64_t SameNickname = 20200241;
inline constexpr std::int64_t NicknameChanged = 20200242;  // {0}: from, {1}: to

// The titles that kShops gives to its shops. The numbers don't follow the order of eItemShopType,
// and ToyShop lies apart from the rest, so a title can't be reckoned from the type and needs its
// entry in that table.
inline constexpr std::int64_t ScrollShop = 20100165;
inline constexpr std::int64_t MakeUpShop = 20100166;
inline constexpr std::int64_t FishingShop = 20100167;
inline constexpr std::int64_t SnackShop = 20100169;
inline constexpr std::int64_t DyeShop = 20100170;
inline constexpr std::int64_t ToyShop = 20100196;
// Panel_ItemShop puts this on a new line below the item's name and count, whereas AskBuyItem takes
// the item into the text itself.
inline constexpr std::int64_t AskBuy = 20200033;
// Asked after a purchase, if the new thing has a part to go on and that part is free.
inline constexpr std::int64_t AskWearNow = 20200223;
inline constexpr std::int64_t AskBuyItem = 20200227;  // {0}: what
inline constexpr std::int64_t ItemNeeded = 20200228;

}  // namespace client::string_id
