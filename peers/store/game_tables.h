#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "tables/data_table.h"
#include "tables/game_info.h"

namespace peers {

// The client's tables as the servers read them. They have their own copy: the client's belongs to
// its main thread, and may run in the same process.
class GameTables {
 public:
  // The folder that the content maker filled. What can't be read is logged and stays empty.
  explicit GameTables(const std::string& content);

  // Nothing for an unknown id.
  template <class Row>
  const Row* find(std::int64_t id) const {
    const auto* table = static_cast<const client::DataTable<Row>*>(tables_[static_cast<std::size_t>(Row::kType)].get());
    return table != nullptr ? table->Find(id) : nullptr;
  }
  const client::GameInfo* findGame(std::int64_t gameNum) const;  // from 1
  const std::vector<client::IAPContents>& products() const { return products_; }

  // Values of the server information; 0 for what is missing.
  std::int64_t serverNumber(std::string_view name) const;
  std::array<std::int64_t, 2> serverPair(std::string_view name) const;  // "2000,10"

 private:
  void readServerInfo(const std::string& content);
  void readDataTables(const std::string& folder);

  std::array<std::unique_ptr<client::DataTableBase>, client::kGameDataTypeCount> tables_;
  std::vector<client::GameInfo> games_;
  std::vector<client::IAPContents> products_;
  std::map<std::string, std::string, std::less<>> serverInfo_;
};

inline constexpr std::int64_t kCardBattle = 5;  // its game's number

}  // namespace peers
