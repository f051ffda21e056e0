/*
 * Defines the one shared table store; each slot starts out null.
 */
#include "tables/game_table_data_util.h"

namespace client {

std::array<std::unique_ptr<DataTableBase>, kGameDataTypeCount> GameTableDataUtil::g_mapList;

}  // namespace client
