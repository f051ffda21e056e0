#pragma once

#include <string>
#include <utility>

#include "tables/table_source.h"

namespace client {

// Tables straight from the folder that the content maker filled: for local servers, tests and a
// client that runs beside it.
class FolderTableSource final : public TableSource {
 public:
  explicit FolderTableSource(std::string strFolder) : m_strFolder(std::move(strFolder)) {}

  std::optional<std::string> LoadBundleText(const std::string& strBundle, const std::string& strAsset) override;
  std::optional<std::string> LoadBuiltInText(const std::string& strPath) override;

  // Puts the published tables into GameTableDataUtil; false, with a log line, where one isn't readable.
  bool LoadDataTables() const;

 private:
  std::string m_strFolder;
};

}  // namespace client
