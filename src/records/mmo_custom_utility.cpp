/*
 * Answers questions about cloth parts, body parts, bones and palettes from constant tables and
 * comparisons, and builds user records from presets. The tables are indexed by the number of an
 * enum value, so their order is tied to the enums. Values outside a table get default facts or an
 * empty name instead of an invalid read. GetDefaultUserCustomData looks up the default preset and
 * sends it through ConvertToUserCustomData.
 */
#include "records/mmo_custom_utility.h"

#include <array>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/text.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

using Part = eMMOClothPart;

// What the parts differ in, by part.
struct PartFacts {
  // These defaults also apply to parts listed as {} and to values outside the table.
  bool bBase = false;
  bool bServerFashion = false;
  int iRandomPercent = 50;
};

// Looked up by position, so a new part needs its entry at the place of its enum value. Entries
// left out at the end would silently become defaults.
constexpr std::array<PartFacts, static_cast<std::size_t>(Part::Count)> kPartFacts{{
    {},                  // None
    {false, false, 40},  // Tattoo_Lip
    {false, false, 40},  // Tattoo_Eyes
    {true, false, 100},  // Eye
    {false, false, 90},  // Hair
    {false, true, 70},   // Upper
    {false, true, 70},   // Lower
    {false, true, 20},   // Onepiece
    {true, true, 100},   // InnerUpper
    {true, true, 100},   // InnerLower
    {false, true, 50},   // Socks
    {false, true, 50},   // Shoes
    {false, true, 50},   // Gloves
    {false, true, 50},   // Hat
    {false, true, 30},   // Glasses
    {false, true, 30},   // Mask
    {false, true, 50},   // Back
    {},                  // Transform
    {false, true, 40},   // Weapon
    {false, false, 40},  // Tattoo_Cheek
    {false, true, 40},   // Pet
    {},                  // Unused1
}};

PartFacts FactsOf(Part ePart) {
  const auto place = static_cast<std::size_t>(ePart);
  // A negative value turns into a huge one in the cast, so this single test covers both ends.
  return place < kPartFacts.size() ? kPartFacts[place] : PartFacts{};
}

// In the order of eMMOAttachableBone. The first name is empty because None has no bone.
constexpr std::array<std::string_view, kHeldItemCount> kBoneNames{
    "", "head.x", "spine_02.x", "c_middle1.r", "cc_pet.x", "cc_weapon.l", "cc_weapon.r",
};

}  // namespace

bool MMOCustomUtility::IsBasePart(Part ePart) { return FactsOf(ePart).bBase; }
bool MMOCustomUtility::IsServerFashionPart(Part ePart) { return FactsOf(ePart).bServerFashion; }

bool MMOCustomUtility::IsUpperBody(eMMOBodyPart ePart) {
  using enum eMMOBodyPart;
  // The range relies on Neck, Torso, Arm and Hand being neighbours in the enum. Bald and Forearm
  // stand outside it and are named separately; Body_Head belongs to neither half.
  return (ePart >= Body_Neck && ePart <= Body_Hand) || ePart == Body_Bald || ePart == Body_Forearm;
}

bool MMOCustomUtility::IsLowerBody(eMMOBodyPart ePart) {
  using enum eMMOBodyPart;
  // Pelvis, Thigh and Foot form the range; Leg comes later in the enum and needs its own test.
  return (ePart >= Body_Pelvis && ePart <= Body_Foot) || ePart == Body_Leg;
}

int MMOCustomUtility::GetTattooIndex(Part ePart) {
  switch (ePart) {
    case Part::Tattoo_Cheek:
      return 0;
    case Part::Tattoo_Eyes:
      return 1;
    case Part::Tattoo_Lip:
      return 2;
    default:
      return -1;
  }
}

bool MMOCustomUtility::IgnoreParentBoneScale(Part ePart) { return ePart == Part::Weapon || ePart == Part::Pet; }

bool MMOCustomUtility::IgnoreParentBoneScale(eMMOAttachableBone eBone) {
  // Covers Weapon, Pet, LeftHand and RightHand, so a bone inserted between them would be included
  // too.
  return eBone >= eMMOAttachableBone::Weapon && eBone <= eMMOAttachableBone::RightHand;
}

std::string_view MMOCustomUtility::GetBoneName(eMMOAttachableBone eBone) {
  const auto place = static_cast<std::size_t>(eBone);
  return place < kBoneNames.size() ? kBoneNames[place] : std::string_view();
}

std::string_view MMOCustomUtility::GetBoneName(eMMOScalableBone eBone) {
  return eBone == eMMOScalableBone::UnderHat ? "cc_hair_under_hat.x" : std::string_view();
}

std::string MMOCustomUtility::GetSymmetricBoneName(std::string_view strName) {
  // The side is looked for anywhere in the name and each occurrence is swapped: "cc_weapon.l"
  // gives "cc_weapon.r". A middle bone such as "head.x" has no side and gives an empty string.
  if (strName.find(".l") != std::string_view::npos) return engine::replaceAll(std::string(strName), ".l", ".r");
  if (strName.find(".r") != std::string_view::npos) return engine::replaceAll(std::string(strName), ".r", ".l");
  return {};
}

bool MMOCustomUtility::IsControlBone(std::string_view strName) {
  // "cc_pet.x" matches by its prefix, while "c_middle1.r" has neither mark and does not match.
  return strName.find("cc_") != std::string_view::npos || strName.find("_twist") != std::string_view::npos;
}

eMMOColorPaletteType2 MMOCustomUtility::GetPaletteType2(Part ePart) {
  switch (ePart) {
    case Part::Eye:
      return eMMOColorPaletteType2::Eye;
    case Part::Hair:
      return eMMOColorPaletteType2::Hair;
    default:
      return eMMOColorPaletteType2::Cloth;
  }
}

eMMOColorPaletteType2 MMOCustomUtility::GetPaletteType2(MMOUserCustomData::eSkinColorIndex eIndex) {
  using enum MMOUserCustomData::eSkinColorIndex;
  switch (eIndex) {
    case Skin:
      return eMMOColorPaletteType2::Skin;
    case Eyebrows:
      return eMMOColorPaletteType2::Hair;
    case Eyelashes:
      return eMMOColorPaletteType2::Dark;
    default:
      return eMMOColorPaletteType2::None;
  }
}

bool MMOCustomUtility::RandomEquipCloth(Part ePart) {
  // Base parts pass without a roll. For others the roll must be below the percentage: for
  // Onepiece, with 20, a 19 passes and a 20 does not.
  return IsBasePart(ePart) || engine::Random::shared().range(0, 100) < FactsOf(ePart).iRandomPercent;
}

MMOUserCustomData MMOCustomUtility::ConvertToUserCustomData(const MMOUserPresetData& kPreset) {
  MMOUserCustomData record;
  record.bodyValues = kPreset.bodyValues;
  record.faceValues = kPreset.faceValues;
  record.skinColors = kPreset.skinColors;
  record.clothData = kPreset.clothData;
  // The colours come from the preset, so each cloth gets the same mark that ExchangeCustomField
  // sets after reading colours.
  for (MMOUserClothData& cloth : record.clothData) cloth.useOriginalColor = false;
  return record;
}

MMOUserCustomData MMOCustomUtility::GetDefaultUserCustomData() {
  const MMOUserPresetData* preset = MMOResourceTableManager::Instance().FindUserPresetData(DEFAULT_USER_PRESET_ID);
  // With or without the preset the caller gets a record; a missing preset is only logged.
  if (preset != nullptr) return ConvertToUserCustomData(*preset);
  engine::logWarning("There is no preset for the default avatar");
  return MMOUserCustomData(true);
}

}  // namespace client
