/*
 * Loads the avatar's JSON assets into tables and files their rows in maps keyed by id, type or
 * place. Initialize runs the loaders one after another, each through LoadAsset, and then passes
 * the filled manager to CheckAvatarTables and logs what comes back. An asset that fails leaves its
 * own table and index untouched and does not stop the others. The random getters draw from these
 * palettes and presets and have a fallback for an empty or absent list.
 */
#include "records/mmo_resource_table_manager.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "records/mmo_custom_utility.h"
#include "records/table_check.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

// False, and the table as it was, when the asset is missing or broken.
template <class Table>
bool LoadAsset(Table& kTable) {
  const auto text = GameDataUtil::LoadBundleTable("table", Table::kAsset);
  if (!text) return false;
  engine::JsonDocument document;
  if (!document.parse(*text)) {
    engine::logWarning("Table " + std::string(Table::kAsset) + " refused: " + document.error());
    return false;
  }
  // The reset waits until the text has parsed, so a broken asset cannot wipe the rows of an
  // earlier load.
  kTable = {};
  engine::readJson(kTable, document.root(), Table::kAsset);
  return true;
}

// Fills an index anew; the key of each row is one of its members.
template <class Key, class Row, class Member>
void Index(RowMap<Key, Row>& dicRow, const std::vector<Row>& listRow, Member member) {
  // Starting empty keeps rows that a reloaded asset no longer has from lingering in the index.
  dicRow = {};
  for (const Row& row : listRow) dicRow.Set(row.*member, row);
}

// Slider rows carry no number, so their place becomes the key, counted from 1: the size is read
// before the row goes in, and the third row is filed under 2 + 1 = 3.
void IndexByNumber(RowMap<std::int32_t, MMOBodyCustomData>& dicRow, const std::vector<MMOBodyCustomData>& listRow) {
  dicRow = {};
  for (const MMOBodyCustomData& row : listRow) dicRow.Set(static_cast<std::int32_t>(dicRow.size()) + 1, row);
}

// Null for an empty list. Otherwise the pointer leads into the list itself and lasts only as long
// as those rows do.
template <class Row>
const Row* PickRandom(const std::vector<Row>& listRow) {
  if (listRow.empty()) return nullptr;
  return &listRow[static_cast<std::size_t>(engine::Random::shared().range(0, static_cast<int>(listRow.size())))];
}

// The result is a reference, so the empty case needs an object that outlives the call. Callers
// must be ready for a preset whose values are empty.
const MMOBodyPresetData& PickPreset(const std::vector<MMOBodyPresetData>& listPreset) {
  static const MMOBodyPresetData kNone;
  const MMOBodyPresetData* preset = PickRandom(listPreset);
  if (preset == nullptr) engine::logWarning("A random preset was asked for, but there is none");
  return preset != nullptr ? *preset : kNone;
}

// Makes the one set of default colours that the older layout lacks. A tattoo's single colour
// becomes both halves of the channel after its index, so index 0 fills channel 1; with four
// channels the index may be 2 at most.
MMOColorArray OldDefaultColors(const MMOClothData& kCloth,
                               const MMOResourceTableManager::FindMaterialColor& findMaterialColor) {
  MMOColorArray set;
  const int tattoo = MMOCustomUtility::GetTattooIndex(kCloth.clothPartType);
  if (tattoo >= 0) {
    set.colors[static_cast<std::size_t>(tattoo) + 1] = {kCloth.color, kCloth.color};
  } else if (findMaterialColor) {
    // Asks for _Color0Base and _Color0Shadow up to _Color3Base and _Color3Shadow. A property that
    // the material lacks leaves its colour all zero.
    for (std::size_t i = 0; i < set.colors.size(); ++i) {
      const std::string channel = "_Color" + std::to_string(i);
      MMOColorData& pair = set.colors[i];
      pair.baseColor = findMaterialColor(kCloth.materialPath, channel + "Base").value_or(pair.baseColor);
      pair.shadowColor = findMaterialColor(kCloth.materialPath, channel + "Shadow").value_or(pair.shadowColor);
    }
  }
  return set;
}

}  // namespace

// Without force a second call returns at once, even if it asks for the other cloth layout. The
// check comes last because it compares rows of several tables with each other.
void MMOResourceTableManager::Initialize(bool bUseOldClothTable, bool bForceInitialize,
                                         const FindMaterialColor& findMaterialColor) {
  if (m_bInitialized && !bForceInitialize) return;
  LoadAsset(m_kBodyPresetTable);
  LoadAsset(m_kCharacterCreationTable);
  // Rebuilt only after a successful load, so the index keeps matching the table that was kept.
  if (LoadAsset(m_kUserPresetTable)) {
    Index(m_dicUserPresetData, m_kUserPresetTable.userPresetData, &MMOUserPresetData::id);
  }
  if (LoadAsset(m_kClothPresetTable)) {
    Index(m_dicClothPresetData, m_kClothPresetTable.clothPresetData, &MMOClothPresetData::id);
  }
  bUseOldClothTable ? LoadOldClothes(findMaterialColor) : LoadClothes();
  LoadSlidersAndColors();
  LoadItems();
  m_bInitialized = true;
  for (const std::string& problem : CheckAvatarTables(*this)) engine::logWarning("Avatar tables: " + problem);
}

void MMOResourceTableManager::LoadClothes() {
  MMOClothTableV2 table;
  if (!LoadAsset(table)) return;
  m_dicClothData = {};
  for (MMOClothDataGroup& group : table.dataGroup) {
    // Clothes of all groups share one index, so an id has to be unique across groups. Moving a row
    // leaves its integer id intact, so the key is right in whichever order the arguments are
    // evaluated.
    for (MMOClothData& cloth : group.data) m_dicClothData.Set(cloth.id, std::move(cloth));
  }
}

void MMOResourceTableManager::LoadOldClothes(const FindMaterialColor& findMaterialColor) {
  MMOClothTable table;
  if (!LoadAsset(table)) return;
  // This has to come before the indexing, which files the rows as they stand. Whatever default
  // colours a row had are replaced by exactly one set.
  for (MMOClothData& cloth : table.clothData) cloth.defaultColors = {OldDefaultColors(cloth, findMaterialColor)};
  Index(m_dicClothData, table.clothData, &MMOClothData::id);
}

// Each asset is read into a local table that ends with its block; what remains is the index. Body
// and face sliders come from one asset and are therefore replaced together, each numbered from 1.
void MMOResourceTableManager::LoadSlidersAndColors() {
  if (MMOBodyCustomTable table; LoadAsset(table)) {
    IndexByNumber(m_dicBodyCustomData, table.bodyCustomData);
    IndexByNumber(m_dicFaceCustomData, table.faceCustomData);
  }
  if (MMOColorPaletteTable table; LoadAsset(table)) {
    Index(m_dicColorPaletteData, table.paletteColorData, &MMOColorPaletteData::paletteType);
  }
  if (MMOColorPaletteTable2 table; LoadAsset(table)) {
    Index(m_dicColorPaletteData2, table.paletteColorData, &MMOColorPaletteData2::paletteType);
  }
}

void MMOResourceTableManager::LoadItems() {
  if (MMOItemCustomTable table; LoadAsset(table)) Index(m_dicItemCustomData, table.data, &MMOItemCustomData::id);
  if (MMOCustomDetailMenuTable table; LoadAsset(table)) {
    Index(m_dicCustomDetailMenuData, table.data, &MMOCustomDetailMenuData::id);
  }
  if (MMOItemTable table; LoadAsset(table)) Index(m_dicItemData, table.itemData, &MMOItemData::id);
}

// A missing palette and an empty one both end as a null colour, so one fallback serves the two.
engine::Color MMOResourceTableManager::GetRandomColorData(eMMOColorPaletteType eType) const {
  const MMOColorPaletteData* palette = FindColorPaletteData(eType);
  const engine::Color* color = palette != nullptr ? PickRandom(palette->colorData) : nullptr;
  return color != nullptr ? *color : engine::Color{};
}

MMOColorData MMOResourceTableManager::GetRandomColorData2(eMMOColorPaletteType2 eType) const {
  const MMOColorPaletteData2* palette = FindColorPaletteData2(eType);
  const MMOColorData* color = palette != nullptr ? PickRandom(palette->colorData) : nullptr;
  return color != nullptr ? *color : MMOColorData::Default;
}

const MMOBodyPresetData& MMOResourceTableManager::GetRandomBodyPresetData() const {
  return PickPreset(m_kBodyPresetTable.bodyPresetData);
}

const MMOBodyPresetData& MMOResourceTableManager::GetRandomFacePresetData() const {
  return PickPreset(m_kBodyPresetTable.facePresetData);
}

}  // namespace client
