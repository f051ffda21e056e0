/*
 * Puts single rows of the cloth and item tables on an avatar. An ID is looked up first, its row
 * tells the part or bone, and the base actor's functions then do the dressing. The record says
 * what is worn, while m_arrClothColorIndex remembers beside it which colour set each slot was
 * given. Calls that dress many slots hold back the misc update of each and make one at the end.
 */
#include "avatar/viewer/viewer_actor.h"

#include "engine/scene/world.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

const MMOResourceTableManager& Tables() { return MMOResourceTableManager::Instance(); }

}  // namespace

void MMOCharacterViewerActor::Initialize(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink) {
  // The remembered sets belong to the former record, so every slot returns to set 0 before the new
  // one is taken.
  m_arrClothColorIndex.fill(0);
  MMOCustomActor::Initialize(kCustomData, bCombine, bEnableBlink);
}

bool MMOCharacterViewerActor::EquipCloth(std::int32_t iClothID, int iClothColorIndex, bool bRevertToOriginalColor,
                                         bool bUpdateMisc, bool bSkipSameCloth) {
  const MMOClothData* cloth = Tables().FindClothData(iClothID);
  if (cloth == nullptr) return false;
  // Parts count from 1 and the array from 0, so part 1 uses place 0. This is a reference, written
  // below only once the cloth is really on.
  int& worn = m_arrClothColorIndex[static_cast<std::size_t>(cloth->clothPartType) - 1];
  if (bSkipSameCloth && GetClothID(cloth->clothPartType) == iClothID && worn == iClothColorIndex) return false;
  // A cloth chosen by its row has no fashion. With the ID cleared, DressRecord takes the cloth ID
  // for this slot and not a fashion.
  m_kUserCustomData.Cloth(cloth->clothPartType).fashionID = 0;
  if (!_EquipCloth(iClothID, bRevertToOriginalColor, iClothColorIndex, bUpdateMisc)) return false;
  worn = iClothColorIndex;
  return true;
}

// Slots without a cloth are emptied too, so the avatar ends up with this whole set and not a
// mixture with the former one.
void MMOCharacterViewerActor::EquipCloth(const Clothes& arrCloth, int iClothColorIndex, bool bRevertToOriginalColor,
                                         bool bSkipSameCloth) {
  const Clothes clothes = arrCloth;  // it may be the own record's, which changes meanwhile
  for (std::size_t i = 0; i < clothes.size(); ++i) {
    DressSlot(i, clothes[i].clothID, iClothColorIndex, bRevertToOriginalColor, bSkipSameCloth);
  }
  UpdateMisc();
}

void MMOCharacterViewerActor::DressSlot(std::size_t iSlot, std::int32_t iClothID, int iClothColorIndex,
                                        bool bRevertToOriginalColor, bool bSkipSameCloth) {
  if (iClothID > 0) {
    EquipCloth(iClothID, iClothColorIndex, bRevertToOriginalColor, false, bSkipSameCloth);
  } else {
    // The slot is turned back into its part, slot 0 being part 1. A filled slot doesn't need this,
    // as the part comes from the row of the cloth.
    _UnequipCloth(static_cast<eMMOClothPart>(iSlot + 1), false);
  }
}

// The ID serves only to find the part, which is then emptied.
bool MMOCharacterViewerActor::UnequipCloth(std::int32_t iClothID, bool bUpdateMisc) {
  const MMOClothData* cloth = Tables().FindClothData(iClothID);
  return cloth != nullptr && _UnequipCloth(cloth->clothPartType, bUpdateMisc);
}

const MMOItemData* MMOCharacterViewerActor::FindHeldItem(eMMOAttachableBone eBone) const {
  return Tables().FindItemData(GetEquipItemID(eBone));
}

bool MMOCharacterViewerActor::EquipItem_ForViewer(std::int32_t iItemResourceID) {
  const MMOItemData* item = Tables().FindItemData(iItemResourceID);
  if (item == nullptr) return false;
  m_kUserCustomData.equipItemID[static_cast<std::size_t>(item->parentBone)] = iItemResourceID;
  // Fish and trash are told apart from other things by a piece of their name, wherever it stands
  // in it.
  const bool fish = item->name.find("Fish_") != std::string::npos || item->name.find("Trash_") != std::string::npos;
  // A bone holds one thing, so the old object goes before the new one is made.
  RemoveItemObject(item->parentBone);
  CreateItemObject(item->parentBone, *item, fish ? Held::Fish : Held::Thing);
  UpdateAnimatorLayerWeight();
  return true;
}

bool MMOCharacterViewerActor::UnequipItem_ForViewer(std::int32_t iItemResourceID) {
  const MMOItemData* item = Tables().FindItemData(iItemResourceID);
  if (item == nullptr) return false;
  m_kUserCustomData.equipItemID[static_cast<std::size_t>(item->parentBone)] = 0;
  RemoveItemObject(item->parentBone);
  UpdateAnimatorLayerWeight();
  return true;
}

void MMOCharacterViewerActor::DressRecord() {
  // A copy, so that the loop doesn't depend on a record that SetSkinColor may write into.
  const auto colors = m_kUserCustomData.skinColors;
  for (std::size_t i = 0; i < colors.size(); ++i) SetSkinColor(static_cast<std::int32_t>(i), colors[i]);
  const Clothes clothes = m_kUserCustomData.clothData;
  for (std::size_t i = 0; i < clothes.size(); ++i) {
    // Presets name fashions; what was put on here has none.
    if (clothes[i].fashionID > 0) {
      EquipFashion(clothes[i].fashionID, clothes[i].useOriginalColor, false);
    } else {
      DressSlot(i, clothes[i].clothID, 0, false, false);
    }
  }
  UpdateMisc();
  for (std::size_t i = 1; i < m_kUserCustomData.equipItemID.size(); ++i) {
    // An ID without a row, such as 0 for an empty bone, equips nothing; the bone is then cleared
    // of any object left from before.
    if (!EquipItem_ForViewer(m_kUserCustomData.equipItemID[i])) RemoveItemObject(static_cast<eMMOAttachableBone>(i));
  }
}

}  // namespace client
