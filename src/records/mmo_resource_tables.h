/*
 * Gives each avatar asset a type that holds its lists of rows. The manager's loader is a template
 * over these types: it takes the asset's name from kAsset, resets the table with empty braces and
 * fills it by the described fields. A new table therefore needs a kAsset, a describe function and
 * a default state that means empty.
 */
#pragma once

#include <vector>

#include "records/mmo_resource_rows.h"

// The avatar's data assets, one type an asset.
namespace client {

struct MMOBodyPresetTable {
  static constexpr const char* kAsset = "MMOBodyPreset";
  static void describe(engine::Description& d);
  std::vector<MMOBodyPresetData> bodyPresetData, facePresetData;
};

struct MMOClothPresetTable {
  static constexpr const char* kAsset = "MMOClothPreset";
  static void describe(engine::Description& d);
  std::vector<MMOClothPresetData> clothPresetData;
};

struct MMOUserPresetTable {
  static constexpr const char* kAsset = "MMOUserPreset";
  static void describe(engine::Description& d);
  std::vector<MMOUserPresetData> userPresetData;
};

struct MMOCharacterCreationTable {
  static constexpr const char* kAsset = "MMOCharacterCreation";
  static void describe(engine::Description& d);
  std::vector<MMOCustomMainMenuData> customMenuData;
  std::vector<MMOFashionList> fashionList;
  std::vector<std::int32_t> presetList;
};

// The older layout, without groups and default colours.
struct MMOClothTable {
  static constexpr const char* kAsset = "MMOCloth";
  static void describe(engine::Description& d);
  std::vector<MMOClothData> clothData;
};

// Groups sort the clothes by part, but loading flattens them and looks only at the rows, so each
// cloth must carry its own part type.
struct MMOClothTableV2 {
  static constexpr const char* kAsset = "MMOClothV2";
  static void describe(engine::Description& d);
  std::vector<MMOClothDataGroup> dataGroup;
};

// A row's place is its slider number, counted from 1 in each list. Inserting a row in the middle
// renumbers those behind it.
struct MMOBodyCustomTable {
  static constexpr const char* kAsset = "MMOBodyCustom";
  static void describe(engine::Description& d);
  std::vector<MMOBodyCustomData> bodyCustomData, faceCustomData;
};

struct MMOColorPaletteTable {
  static constexpr const char* kAsset = "MMOColorPalette";
  static void describe(engine::Description& d);
  std::vector<MMOColorPaletteData> paletteColorData;
};

// Base and shadow stand together in one entry, so this layout has no separate shadow palettes as
// the first one has from 101 on.
struct MMOColorPaletteTable2 {
  static constexpr const char* kAsset = "MMOColorPalette2";
  static void describe(engine::Description& d);
  std::vector<MMOColorPaletteData2> paletteColorData;
};

// Row order matters: the body array is written in this order and read back with place 0 as id 1,
// so the row with id 3 must be the third.
struct MMOItemCustomTable {
  static constexpr const char* kAsset = "MMOItemCustom";
  static void describe(engine::Description& d);
  std::vector<MMOItemCustomData> data;
};

// The text ids of these rows are what the custom items list in detailMenuIds.
struct MMOCustomDetailMenuTable {
  static constexpr const char* kAsset = "MMOCustomDetailMenu";
  static void describe(engine::Description& d);
  std::vector<MMOCustomDetailMenuData> data;
};

struct MMOItemTable {
  static constexpr const char* kAsset = "MMOItem";
  static void describe(engine::Description& d);
  std::vector<MMOItemData> itemData;
};

}  // namespace client
