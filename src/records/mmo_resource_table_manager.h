/*
 * Keeps the avatar's tables in one shared instance and answers look-ups by id, slider number,
 * palette type or menu id. Initialize has to run first: until then the maps are empty, the finders
 * have nothing to give and the random getters return their fallbacks. Pointers and references
 * handed out lead into the manager's own data. A forced Initialize refills that data, so nothing
 * obtained earlier should be held across it.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "foundation/singleton.h"
#include "records/mmo_resource_tables.h"
#include "tables/row_map.h"

namespace client {

// The avatar's tables, loaded once. A look-up gives nothing for an unknown id or a missing table.
class MMOResourceTableManager : public Singleton<MMOResourceTableManager> {
 public:
  // A material's colour of that name, if it has one. Only the older cloth layout asks.
  using FindMaterialColor =
      std::function<std::optional<engine::Color>(const std::string& strMaterial, const std::string& strProperty)>;

  // The first flag chooses which of the two cloth assets is read. The callback matters only with
  // the older one; left empty, clothes other than tattoos get all-zero default colours there.
  void Initialize(bool bUseOldClothTable = false, bool bForceInitialize = false,
                  const FindMaterialColor& findMaterialColor = {});

  const MMOClothData* FindClothData(std::int32_t iID) const { return m_dicClothData.Find(iID); }
  // Sliders are numbered from 1 in asset order, body and face apart, so body slider 1 and face
  // slider 1 are different rows.
  const MMOBodyCustomData* FindBodyCustomData(std::int32_t iSlider) const { return m_dicBodyCustomData.Find(iSlider); }
  const MMOBodyCustomData* FindFaceCustomData(std::int32_t iSlider) const { return m_dicFaceCustomData.Find(iSlider); }
  const MMOColorPaletteData* FindColorPaletteData(eMMOColorPaletteType eType) const {
    return m_dicColorPaletteData.Find(eType);
  }
  const MMOColorPaletteData2* FindColorPaletteData2(eMMOColorPaletteType2 eType) const {
    return m_dicColorPaletteData2.Find(eType);
  }
  const MMOUserPresetData* FindUserPresetData(std::int32_t iID) const { return m_dicUserPresetData.Find(iID); }
  const MMOClothPresetData* FindClothPresetData(std::int32_t iID) const { return m_dicClothPresetData.Find(iID); }
  const MMOItemCustomData* FindItemCustomData(std::int32_t iLinkType) const {
    return m_dicItemCustomData.Find(iLinkType);
  }
  const MMOCustomDetailMenuData* FindCustomDetailMenuData(const std::string& strID) const {
    return m_dicCustomDetailMenuData.Find(strID);
  }
  // The key is the item's Resource, not its id; a caller holding an item id has to go through
  // Data_Item first.
  const MMOItemData* FindItemData(std::int32_t iResource) const { return m_dicItemData.Find(iResource); }

  const auto& GetAllClothData() const { return m_dicClothData; }
  const auto& GetAllBodyCustomData() const { return m_dicBodyCustomData; }
  const auto& GetAllFaceCustomData() const { return m_dicFaceCustomData; }
  const auto& GetAllItemCustomData() const { return m_dicItemCustomData; }  // in wire order
  const auto& GetAllCustomDetailMenuData() const { return m_dicCustomDetailMenuData; }
  const auto& GetAllItemData() const { return m_dicItemData; }
  const MMOClothPresetTable& GetClothPresetTable() const { return m_kClothPresetTable; }
  const MMOUserPresetTable& GetUserPresetTable() const { return m_kUserPresetTable; }
  // No index is built for this table, so menus and lists are read straight from it in asset order.
  const MMOCharacterCreationTable& GetCharacterCreationTable() const { return m_kCharacterCreationTable; }

  engine::Color GetRandomColorData(eMMOColorPaletteType eType) const;   // white without a palette
  MMOColorData GetRandomColorData2(eMMOColorPaletteType2 eType) const;  // the default pair without one
  // Refers to a row of the preset table or to a shared empty preset; copy the values if they must
  // outlast a forced reload.
  const MMOBodyPresetData& GetRandomBodyPresetData() const;             // without values when there is none
  const MMOBodyPresetData& GetRandomFacePresetData() const;

 private:
  void LoadClothes();
  // Fills the same map as LoadClothes, and Initialize calls just one of the two.
  void LoadOldClothes(const FindMaterialColor& findMaterialColor);
  void LoadSlidersAndColors();
  void LoadItems();

  // These four tables stay whole because getters draw from them or hand them out. The other assets
  // survive only as the maps below.
  MMOBodyPresetTable m_kBodyPresetTable;
  MMOClothPresetTable m_kClothPresetTable;
  MMOUserPresetTable m_kUserPresetTable;
  MMOCharacterCreationTable m_kCharacterCreationTable;
  RowMap<std::int32_t, MMOClothData> m_dicClothData;
  RowMap<std::int32_t, MMOBodyCustomData> m_dicBodyCustomData, m_dicFaceCustomData;
  RowMap<eMMOColorPaletteType, MMOColorPaletteData> m_dicColorPaletteData;
  RowMap<eMMOColorPaletteType2, MMOColorPaletteData2> m_dicColorPaletteData2;
  RowMap<std::int32_t, MMOUserPresetData> m_dicUserPresetData;
  RowMap<std::int32_t, MMOClothPresetData> m_dicClothPresetData;
  RowMap<std::int32_t, MMOItemCustomData> m_dicItemCustomData;
  RowMap<std::string, MMOCustomDetailMenuData> m_dicCustomDetailMenuData;
  RowMap<std::int32_t, MMOItemData> m_dicItemData;
  // Set at the end of a load even if assets failed, so only a forced call tries them again.
  bool m_bInitialized = false;
};

}  // namespace client
