#pragma once

#include <array>

#include "avatar/mmo_custom_actor.h"

namespace client {

// An avatar that puts on rows of the cloth table instead of fashions, in any of their colour sets.
class MMOCharacterViewerActor : public MMOCustomActor {
 public:
  using Clothes = decltype(MMOUserCustomData::clothData);

  void Initialize(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink) override;

  std::int32_t GetClothID(eMMOClothPart ePart) const { return GetCustomData().Cloth(ePart).clothID; }
  int GetClothColorIndex(eMMOClothPart ePart) const {
    return m_arrClothColorIndex[static_cast<std::size_t>(ePart) - 1];
  }
  // The record's own values, which panels write into.
  MMOUserCustomData& EditCustomData() { return m_kUserCustomData; }

  bool EquipCloth(std::int32_t iClothID, int iClothColorIndex, bool bRevertToOriginalColor, bool bUpdateMisc,
                  bool bSkipSameCloth);
  void EquipCloth(const Clothes& arrCloth, int iClothColorIndex, bool bRevertToOriginalColor, bool bSkipSameCloth);
  bool UnequipCloth(std::int32_t iClothID, bool bUpdateMisc);
  bool EquipItem_ForViewer(std::int32_t iItemResourceID);
  bool UnequipItem_ForViewer(std::int32_t iItemResourceID);

  static void describe(engine::Description& d) { MMOCustomActor::describe(d); }

 protected:
  void DressRecord() override;
  const MMOItemData* FindHeldItem(eMMOAttachableBone eBone) const override;  // its record names the models themselves

 private:
  void DressSlot(std::size_t iSlot, std::int32_t iClothID, int iClothColorIndex, bool bRevertToOriginalColor,
                 bool bSkipSameCloth);

  std::array<int, kClothSlotCount> m_arrClothColorIndex{};
};

}  // namespace client
