/*
 * Names the numbers by which texts of these screens are asked for, as inline constants, so that
 * every source including them shares one definition.
 */
#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"

// The texts of wardrobe and make-up.
namespace client::string_id {

// Whoever shows this text has to supply the name that goes into its gap.
inline constexpr std::int64_t WardrobeOf = 20100209;  // {0}: the player
inline constexpr std::int64_t Apply = 20100212;
inline constexpr std::int64_t AskWearBought = 20200145;

inline constexpr std::int64_t BuyTheseToo = 20100160;
inline constexpr std::int64_t NotYetYours = 20100161;
inline constexpr std::int64_t PriceOfAll = 20100162;

inline constexpr std::int64_t AskUseItem = 20200150;
inline constexpr std::int64_t NothingToDye = 20200168;
inline constexpr std::int64_t CantBeDyed = 20200169;

}  // namespace client::string_id
