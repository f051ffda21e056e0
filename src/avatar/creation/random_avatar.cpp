/*
 * Gives an avatar random body and face values, skin colours and clothes, writing straight into the
 * record. RandomizeFaceAndBody runs RandomizeShape and then RandomizePart for the face parts; the
 * other cloth slots stay as they are. RandomizePart draws a fashion from a list, looks up its
 * cloth and colours the slot, either from defaults and palettes or, for face paint, from the
 * cloth's own colour.
 */
#include "avatar/creation/random_avatar.h"

#include <algorithm>
#include <vector>

#include "engine/core/random.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

constexpr eMMOClothPart kFaceParts[] = {eMMOClothPart::Tattoo_Lip, eMMOClothPart::Tattoo_Eyes, eMMOClothPart::Eye,
                                        eMMOClothPart::Hair, eMMOClothPart::Tattoo_Cheek};

template <class List>
const auto& Pick(const List& list) {
  // The list must not be empty. The upper end of the range has to be excluded, or a draw could lie
  // one past the list.
  return list[static_cast<std::size_t>(engine::Random::shared().range(0, static_cast<int>(list.size())))];
}

template <class Values>
void CopyPreset(Values& values, const MMOBodyPresetData& kPreset) {
  // Copies as many as both have; with 5 places and 3 preset values the last 2 keep what they had.
  std::copy_n(kPreset.values.begin(), std::min(values.size(), kPreset.values.size()), values.begin());
}

std::vector<std::int32_t> FashionsOf(eMMOClothPart ePart) {
  std::vector<std::int32_t> found;
  if (const auto* table = GameTableDataUtil::GetGameDataList<Data_Fashion>()) {
    for (const Data_Fashion& row : *table) {
      if (row.Kind == static_cast<std::int32_t>(ePart)) found.push_back(row.ID);
    }
  }
  return found;
}

void ColourFacePaint(MMOUserClothData& kSlot, const MMOClothData& kCloth, int iTattoo) {
  // Tattoo 0 colours pair 1, so pair 0 keeps its value.
  MMOColorData& pair = kSlot.colors[static_cast<std::size_t>(iTattoo) + 1];
  pair.baseColor = pair.shadowColor = kCloth.color;
}

void ColourCloth(MMOUserClothData& kSlot, const MMOClothData& kCloth, eMMOClothPart ePart) {
  if (!kCloth.defaultColors.empty()) kSlot.colors = Pick(kCloth.defaultColors).colors;
  for (const std::uint8_t channel : kCloth.changeableColorIndices) {
    // Draws 0 or 1 and keeps the colour set above on 1, so default and palette colours can mix in
    // one cloth.
    if (channel >= kSlot.colors.size() || engine::Random::shared().range(0, 2) != 0) continue;
    const auto palette = MMOCustomUtility::GetPaletteType2(ePart);
    kSlot.colors[channel] = MMOResourceTableManager::Instance().GetRandomColorData2(palette);
  }
}

}  // namespace

bool IsFacePart(eMMOClothPart ePart) {
  return std::find(std::begin(kFaceParts), std::end(kFaceParts), ePart) != std::end(kFaceParts);
}

// Slots count from 0 and parts from 1: slot 4 is the part with value 5.
bool IsFaceSlot(std::size_t iSlot) { return IsFacePart(static_cast<eMMOClothPart>(iSlot + 1)); }

void RandomizeShape(MMOUserCustomData& kRecord) {
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  CopyPreset(kRecord.bodyValues, tables.GetRandomBodyPresetData());
  CopyPreset(kRecord.faceValues, tables.GetRandomFacePresetData());
  for (std::size_t i = 0; i < kRecord.skinColors.size(); ++i) {
    const auto index = static_cast<MMOUserCustomData::eSkinColorIndex>(i);
    kRecord.skinColors[i] = tables.GetRandomColorData2(MMOCustomUtility::GetPaletteType2(index));
  }
}

void RandomizePart(MMOUserCustomData& kRecord, eMMOClothPart ePart, const std::vector<std::int32_t>& arrFashionID,
                   FacePaint ePaint) {
  // Without a choice the part keeps what it has. Past this line it is cleared first, so a draw
  // against wearing or an unknown cloth leaves it bare.
  if (arrFashionID.empty()) return;
  MMOUserClothData& slot = kRecord.Cloth(ePart);
  slot = {};
  if (!MMOCustomUtility::RandomEquipCloth(ePart)) return;
  const Data_Fashion* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(Pick(arrFashionID));
  const MMOClothData* cloth = fashion ? MMOResourceTableManager::Instance().FindClothData(fashion->Resource) : nullptr;
  if (cloth == nullptr) return;
  slot.fashionID = fashion->ID;
  slot.clothID = cloth->id;
  const int tattoo = MMOCustomUtility::GetTattooIndex(ePart);
  // A negative index marks a part that is no tattoo; its cloth is coloured the usual way whatever
  // ePaint says.
  if (tattoo >= 0 && ePaint == FacePaint::InItsColour) {
    ColourFacePaint(slot, *cloth, tattoo);
  } else {
    ColourCloth(slot, *cloth, ePart);
  }
}

void RandomizeFaceAndBody(MMOUserCustomData& kRecord) {
  RandomizeShape(kRecord);
  for (const eMMOClothPart part : kFaceParts) RandomizePart(kRecord, part, FashionsOf(part));
}

}  // namespace client
