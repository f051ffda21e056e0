/*
 * Numbers the categories a viewer can choose from and gives each one its label.
 */
#pragma once

#include <array>
#include <cstdint>

namespace client {

enum class eMMOCharacterViewerClothCategory : std::int32_t {
  None,
  Body,
  Face,
  SkinColor,
  Eye,
  Tattoo,
  Hair,
  Inner,
  Upper,
  Lower,
  Onepiece,
  Gloves,
  Shoes,
  Hat,
  Accessory,
  Back,
  Pet,
  Item,
  Random,
  Count
};

// The enum value is the index, so both lists must keep the same order. The length follows Count,
// and a name left out would leave a null pointer at the end.
inline constexpr std::array<const char*, static_cast<std::size_t>(eMMOCharacterViewerClothCategory::Count)>
    kViewerCategoryNames{"None",      "Body",  "Face",  "SkinColor", "Eye",    "Tattoo", "Hair",
                         "Inner",     "Upper", "Lower", "Onepiece",  "Gloves", "Shoes",  "Hat",
                         "Accessory", "Back",  "Pet",   "Item",      "Random"};

}  // namespace client
