#pragma once

#include <cstdint>
#include <string>

namespace client {
struct MMOItemData;
}

// What is known of a thing that one fishes with or for.
namespace client::MMOFishingUtility {

const MMOItemData* FindLook(std::int32_t iItemID);  // none of an unknown one

// Of a rod, what it changes; of a fish, where it lives, too; of others their own text. Nothing of unknown ones.
std::string MakeFishingDescription(std::int32_t iItemID);

// A line of a rod's: how far a value is from its base, as a number or in percent. Empty where it isn't.
std::string MakeFishingDescription(std::int64_t lStringID, float fValue, float fBase, float fMultiplier, bool bPercent);

}  // namespace client::MMOFishingUtility
