#pragma once

#include <cstdint>

#include "screens/bag/string_ids.h"

// The texts of the windows about pets.
namespace client::string_id {

inline constexpr std::int64_t PetShop = 20100281;
inline constexpr std::int64_t PetsOf = 20100285;  // {0}: the player
inline constexpr std::int64_t TakePetAlong = 20100286;
inline constexpr std::int64_t LeavePetAtHome = 20100287;
inline constexpr std::int64_t BuyPet = 20100288;
inline constexpr std::int64_t SellPet = 20100289;
inline constexpr std::int64_t PetActions = 20100290;   // of the ring's buttons, in their order
inline constexpr std::int64_t WordsForPet = 20100293;  // plus the action's number; "-" for none
inline constexpr std::int64_t AskSellPet = 20200229;
inline constexpr std::int64_t CompanionNotSold = 20200230;
inline constexpr std::int64_t AskPetName = 20200232;
inline constexpr std::int64_t PetNameHint = 20200233;
inline constexpr std::int64_t PetBought = 20200234;
inline constexpr std::int64_t PetBringsGift = 20200235;  // {0}: the pet
inline constexpr std::int64_t AskTakePetAlong = 20200236;
inline constexpr std::int64_t NoPets = 20200237;
inline constexpr std::int64_t NoRoomForPets = 20200238;

}  // namespace client::string_id
