/*
 * Turns JSON rows into the client's binary data tables, one file for each table type. For each
 * table it gathers the IDs, creates all rows from them at once, then fills these from the source
 * and writes the result.
 */
#include <cstdint>
#include <vector>

#include "engine/scene/description.h"
#include "tables/data_table_file.h"
#include "tables/game_table_data_loader.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

void makeDataTable(Workshop& workshop, const client::DataTableInfo& info) {
  const std::string file = "tables/" + std::string(info.strName) + ".json";
  const engine::JsonDocument document = readJsonSource(workshop, file);
  const engine::Json rows = document.root();
  std::vector<std::int64_t> ids;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    ids.push_back(rows[i]["ID"].asInt64());
    // Offered before the table is created, so references to these rows still find them if the
    // table is refused below.
    workshop.offer(std::string(info.strName) + "#" + std::to_string(ids.back()));
  }

  const auto table = info.create();
  // A table with a repeated ID is reported and not written; the other tables are still made.
  if (!table->Create(ids)) return workshop.fault(file, "two rows have the same ID");
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const std::string place = file + " row " + std::to_string(ids[i]);
    checkNames(workshop, place, rows[i], info.columns());
    // Row i of the table belongs to ids[i], so both loops must go through the source in the same
    // order.
    info.readRow(table->RowToFill(i), rows[i], place);
  }
  workshop.writePublished(
      "table/" + client::GameTableDataLoader::UPDATECOUNT + "/" + std::string(info.strName) + ".mdf",
      client::WriteDataTable(*table));
}

}  // namespace

void makeDataTables(Workshop& workshop) {
  // Begins at 1, so the type with the value 0 gets no table.
  for (int i = 1; i < client::kGameDataTypeCount; ++i) {
    makeDataTable(workshop, *client::FindDataTableInfo(static_cast<client::GameDataType>(i)));
  }
}

}  // namespace content
