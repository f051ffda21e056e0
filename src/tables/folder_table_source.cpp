/*
 * Serves table texts and the published tables from a folder on disk. Texts are read when asked
 * for, while LoadDataTables reads every table and puts it into the shared list g_mapList.
 */
#include "tables/folder_table_source.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "tables/data_table_file.h"
#include "tables/game_table_data_loader.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// Assets are asked for without their ending.
std::optional<std::string> ReadText(const std::string& strPath) {
  // The .xml file wins when both exist.
  std::optional<std::string> text = engine::readFile(strPath + ".xml");
  return text ? text : engine::readFile(strPath + ".json");
}

}  // namespace

std::optional<std::string> FolderTableSource::LoadBundleText(const std::string& strBundle,
                                                             const std::string& strAsset) {
  return ReadText(m_strFolder + "/bundles/" + strBundle + "/" + strAsset);
}

std::optional<std::string> FolderTableSource::LoadBuiltInText(const std::string& strPath) {
  return ReadText(m_strFolder + "/builtin/" + strPath);
}

// Goes on after a refused file, so one bad table doesn't keep out the rest; false means that at
// least one was refused.
bool FolderTableSource::LoadDataTables() const {
  bool complete = true;
  for (int i = 1; i < kGameDataTypeCount; ++i) {
    const std::string name(FindDataTableInfo(static_cast<GameDataType>(i))->strName);
    const auto bytes =
        engine::readFile(m_strFolder + "/published/table/" + GameTableDataLoader::UPDATECOUNT + "/" + name + ".mdf");
    // A missing file counts as empty bytes and ends in the same warning.
    DataTableFile file = ReadDataTable(bytes.value_or(""));
    if (file.kTable != nullptr) {
      // The slot goes by the type read from the file and takes over the table.
      GameTableDataUtil::g_mapList[static_cast<std::size_t>(file.eType)] = std::move(file.kTable);
    } else {
      engine::logWarning("Table file " + name + " refused: " + file.strError);
      complete = false;
    }
  }
  return complete;
}

}  // namespace client
