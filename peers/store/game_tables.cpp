/*
 * Loads game, product and data tables and the server information from the content folder once, in
 * the constructor, and afterwards answers lookups. A source that can't be read leaves a warning
 * and an empty place, so lookups give null or 0 instead of failing. The data tables depend on the
 * server information, whose "mdf" number names their folder.
 */
#include "peers/store/game_tables.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/xml.h"
#include "engine/data/zip.h"
#include "engine/files/files.h"
#include "net/web/url_define.h"
#include "tables/data_table_file.h"

namespace peers {
namespace {

template <class Row>
std::vector<Row> readRows(const std::string& path, Row (*read)(const engine::Xml&)) {
  std::vector<Row> rows;
  engine::XmlDocument document;
  if (!document.parse(engine::readFile(path).value_or(""))) {
    engine::logWarning("Servers have no " + path + ": " + document.error());
    return rows;
  }
  // Nodes that aren't elements, such as comments, make no row.
  for (const engine::Xml node : document.dataRoot()) {
    if (node.isElement()) rows.push_back(read(node));
  }
  return rows;
}

}  // namespace

GameTables::GameTables(const std::string& content)
    : games_(readRows(content + "/bundles/globaltable/Game.xml", &client::ReadGameInfo)),
      products_(readRows(content + "/bundles/globaltable/IAP.xml", &client::ReadIAPContents)) {
  // Has to come before readDataTables; otherwise "mdf" would read as 0 and the folder would be
  // "table/0".
  readServerInfo(content + "/published/" + client::URLDefine::m_strCDNInfo + ".zip");
  readDataTables(content + "/published/table/" + std::to_string(serverNumber("mdf")));
}

void GameTables::readServerInfo(const std::string& path) {
  engine::ZipArchive archive;
  engine::XmlDocument document;
  const auto text =
      archive.openFile(path) ? archive.read(std::string(client::URLDefine::m_strCDNInfo) + ".xml") : std::nullopt;
  if (!text || !document.parse(*text)) return engine::logWarning("Servers can't read " + path);
  document.dataRoot().eachAttribute(
      [this](std::string_view name, std::string_view value) { serverInfo_.emplace(name, value); });
}

void GameTables::readDataTables(const std::string& folder) {
  for (int i = 1; i < client::kGameDataTypeCount; ++i) {
    const auto type = static_cast<client::GameDataType>(i);
    const std::string path = folder + "/" + std::string(client::FindDataTableInfo(type)->strName) + ".mdf";
    client::DataTableFile file = client::ReadDataTable(engine::readFile(path).value_or(""));
    // find casts a table by its place in tables_, so a file that holds another type must not get
    // in there.
    if (file.eType != type) {
      engine::logWarning("Servers can't read " + path + ": " + file.strError);
    } else {
      tables_[static_cast<std::size_t>(type)] = std::move(file.kTable);
    }
  }
}

const client::GameInfo* GameTables::findGame(std::int64_t gameNum) const {
  // Indexes count from 0 and game numbers from 1: kCardBattle, 5, finds the game with index 4.
  const auto found =
      std::find_if(games_.begin(), games_.end(), [=](const auto& g) { return g.m_iIndex + 1 == gameNum; });
  return found != games_.end() ? &*found : nullptr;
}

std::int64_t GameTables::serverNumber(std::string_view name) const { return serverPair(name)[0]; }

std::array<std::int64_t, 2> GameTables::serverPair(std::string_view name) const {
  std::array<std::int64_t, 2> numbers{};
  const auto found = serverInfo_.find(name);
  if (found == serverInfo_.end()) return numbers;
  // "2000,10" gives 2000 and 10, "7" gives 7 and 0. Further parts are ignored, and a part that is
  // no number becomes 0.
  const std::vector<std::string_view> parts = engine::split(found->second, ',');
  for (std::size_t i = 0; i < std::min(parts.size(), numbers.size()); ++i) {
    numbers[i] = engine::parseInt(parts[i]).value_or(0);
  }
  return numbers;
}

}  // namespace peers
