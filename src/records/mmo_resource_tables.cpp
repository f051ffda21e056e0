/*
 * Ties the field names in each asset to the members of its table type, which is what readJson
 * needs to fill a table for the manager. The FIELD macro makes the text key and the member pointer
 * from one word, so renaming a member also changes the key that the content must use.
 */
#include "records/mmo_resource_tables.h"

#include "engine/scene/description.h"

// Each function below names the fields of its Row once, as content writes them.
#define FIELD(name) .field(#name, &Row::name)

namespace client {

void MMOBodyPresetTable::describe(engine::Description& d) {
  using Row = MMOBodyPresetTable;
  // Expands to d.field("bodyPresetData", &Row::bodyPresetData) and so on, which is why the calls
  // need no dots between them and a local alias named Row must exist.
  d FIELD(bodyPresetData) FIELD(facePresetData);
}

void MMOClothPresetTable::describe(engine::Description& d) {
  using Row = MMOClothPresetTable;
  d FIELD(clothPresetData);
}

void MMOUserPresetTable::describe(engine::Description& d) {
  using Row = MMOUserPresetTable;
  d FIELD(userPresetData);
}

void MMOCharacterCreationTable::describe(engine::Description& d) {
  using Row = MMOCharacterCreationTable;
  d FIELD(customMenuData) FIELD(fashionList) FIELD(presetList);
}

void MMOClothTable::describe(engine::Description& d) {
  using Row = MMOClothTable;
  d FIELD(clothData);
}

void MMOClothTableV2::describe(engine::Description& d) {
  using Row = MMOClothTableV2;
  d FIELD(dataGroup);
}

void MMOBodyCustomTable::describe(engine::Description& d) {
  using Row = MMOBodyCustomTable;
  d FIELD(bodyCustomData) FIELD(faceCustomData);
}

void MMOColorPaletteTable::describe(engine::Description& d) {
  using Row = MMOColorPaletteTable;
  d FIELD(paletteColorData);
}

// Same key as in the table above, but here an entry is a base and shadow pair instead of one
// colour.
void MMOColorPaletteTable2::describe(engine::Description& d) {
  using Row = MMOColorPaletteTable2;
  d FIELD(paletteColorData);
}

void MMOItemCustomTable::describe(engine::Description& d) {
  using Row = MMOItemCustomTable;
  d FIELD(data);
}

void MMOCustomDetailMenuTable::describe(engine::Description& d) {
  using Row = MMOCustomDetailMenuTable;
  d FIELD(data);
}

void MMOItemTable::describe(engine::Description& d) {
  using Row = MMOItemTable;
  d FIELD(itemData);
}

}  // namespace client
