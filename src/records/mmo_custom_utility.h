#pragma once

#include <string>
#include <string_view>

#include "records/mmo_resource_rows.h"
#include "records/mmo_user_custom_data.h"

namespace client {

// Fixed facts about parts, bones and palettes, and the ready-made records.
class MMOCustomUtility {
 public:
  static constexpr std::int32_t DEFAULT_USER_PRESET_ID = 1;

  static bool IsBasePart(eMMOClothPart ePart);           // what every avatar always wears
  static bool IsServerFashionPart(eMMOClothPart ePart);  // what the server keeps as owned fashions
  static bool IsUpperBody(eMMOBodyPart ePart);
  static bool IsLowerBody(eMMOBodyPart ePart);
  static int GetTattooIndex(eMMOClothPart ePart);  // the mask's place in the head's material, or -1
  static bool IgnoreParentBoneScale(eMMOClothPart ePart);
  static bool IgnoreParentBoneScale(eMMOAttachableBone eBone);

  // Names in the avatar's skeleton; empty for what has no bone.
  static std::string_view GetBoneName(eMMOAttachableBone eBone);
  static std::string_view GetBoneName(eMMOScalableBone eBone);
  static std::string GetSymmetricBoneName(std::string_view strName);  // ".l" for ".r" and back
  static bool IsControlBone(std::string_view strName);                // moved directly by the sliders

  static eMMOColorPaletteType2 GetPaletteType2(eMMOClothPart ePart);
  static eMMOColorPaletteType2 GetPaletteType2(MMOUserCustomData::eSkinColorIndex eIndex);

  static bool RandomEquipCloth(eMMOClothPart ePart);  // whether a random avatar wears such a part

  static MMOUserCustomData ConvertToUserCustomData(const MMOUserPresetData& kPreset);
  static MMOUserCustomData GetDefaultUserCustomData();
};

}  // namespace client
