/*
 * Checks the avatar tables' JSON sources against the client's table classes and puts them into the
 * "table" bundle. One template does the work for each table class, which supplies the file's name
 * and the known fields.
 */
#include "engine/scene/description.h"
#include "records/mmo_resource_tables.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

template <class Table>
void makeAvatarTable(Workshop& workshop) {
  const std::string name = std::string(Table::kAsset) + ".json";
  const engine::JsonDocument document = readJsonSource(workshop, "avatar/" + name);
  if (!document.root().exists()) return;
  checkNames(workshop, "avatar/" + name, document.root(), engine::descriptionOf<Table>());
  Table table;
  // The filled table is dropped afterwards: reading it tries the source against the client's own
  // class, while the document itself is what gets written.
  engine::readJson(table, document.root(), "avatar/" + name);
  workshop.writeToBundle("table", name, document.root().write());
}

// The comma fold makes the tables one after another, in the order listed.
template <class... Tables>
void makeAll(Workshop& workshop) {
  (makeAvatarTable<Tables>(workshop), ...);
}

}  // namespace

void makeAvatarTables(Workshop& workshop) {
  using namespace client;
  makeAll<MMOBodyCustomTable, MMOBodyPresetTable, MMOUserPresetTable, MMOClothTableV2, MMOClothPresetTable,
          MMOColorPaletteTable, MMOColorPaletteTable2, MMOItemCustomTable, MMOCustomDetailMenuTable, MMOItemTable,
          MMOCharacterCreationTable>(workshop);
}

}  // namespace content
