#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"
#include "services/string_ids.h"
#include "ui/string_ids.h"

// The texts of the currency shop and the daily box.
namespace client::string_id {

inline constexpr std::int64_t CoinTab = 20100019;
inline constexpr std::int64_t HeartTab = 20100020;
inline constexpr std::int64_t JewelTab = 20100021;
inline constexpr std::int64_t Bonus = 20100029;
inline constexpr std::int64_t RestorePurchases = 20100056;
inline constexpr std::int64_t CoinPackage = 20100118;  // {0}: how many; here and in the next two
inline constexpr std::int64_t HeartPackage = 20100119;
inline constexpr std::int64_t JewelPackage = 20100120;
inline constexpr std::int64_t NotForSale = 20200030;
inline constexpr std::int64_t AskBuyPackage = 20200115;  // {0}: its name

inline constexpr std::int64_t NoHeartsLeft = 20200090;
inline constexpr std::int64_t AskBuyHearts = 20200091;
inline constexpr std::int64_t HeartCount = 20200094;  // {0}: how many; here and in the next
inline constexpr std::int64_t CoinCount = 20200095;
inline constexpr std::int64_t AskBuyCoins = 20200099;
inline constexpr std::int64_t BoughtCoins = 20200111;  // {0}: how many; here and in the next
inline constexpr std::int64_t BoughtHearts = 20200112;

inline constexpr std::int64_t BoxWaits = 20200201;
inline constexpr std::int64_t BoxFound = 20200202;  // {0}: nothing
inline constexpr std::int64_t BoxLater = 20200203;

}  // namespace client::string_id
