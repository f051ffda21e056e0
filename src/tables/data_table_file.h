#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "tables/data_table.h"
#include "tables/game_data_type.h"

namespace client {

// What a published table file held. The rows are absent where only its type could be read.
struct DataTableFile {
  GameDataType eType = GameDataType::GAMEDATA_TYPE_NONE;
  std::unique_ptr<DataTableBase> kTable;
  std::string strError;  // empty when all is well
};

DataTableFile ReadDataTable(std::string_view strBytes);
std::string WriteDataTable(const DataTableBase& kTable);

}  // namespace client
