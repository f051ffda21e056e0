/*
 * Reads the game and product tables on first use and keeps them in optionals. Both go through
 * LoadRows, which turns the rows of a text into a map by id.
 */
#include "tables/data_manager.h"

#include <string>

#include "engine/core/log.h"
#include "engine/data/xml.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

// A table that is missing or broken stays empty for the rest of the run.
template <class Row>
RowMap<std::int32_t, Row> LoadRows(const std::string& strName, Row (*read)(const engine::Xml&)) {
  RowMap<std::int32_t, Row> rows;
  // The downloaded bundle wins; the built-in copy is used only when the bundle gives no text at
  // all.
  std::optional<std::string> text = GameDataUtil::LoadBundleTable("globaltable", strName);
  if (!text) text = GameDataUtil::LoadTable("Table/" + strName);
  GameDataUtil::EachRow(strName, text, [&](const engine::Xml& node) {
    const std::int32_t id = node.number("id");
    if (!rows.Set(id, read(node))) {
      engine::logWarning("Table " + strName + " has two rows with id " + std::to_string(id));
    }
  });
  return rows;
}

}  // namespace

void DataManager::LoadGameData() {
  // An empty optional means "not read yet", an empty map "read without rows", so a broken table
  // isn't tried again at each question.
  if (!m_dicGameData) m_dicGameData = LoadRows("Game", &ReadGameInfo);
}

GameInfo* DataManager::GetGameData(std::int32_t iGameIndex) {
  LoadGameData();
  return m_dicGameData->Find(iGameIndex);
}

const RowMap<std::int32_t, GameInfo>& DataManager::GetAllGameData() {
  LoadGameData();
  return *m_dicGameData;
}

const RowMap<std::int32_t, IAPContents>& DataManager::GetAllIAPData() {
  if (!m_dicIAPData) m_dicIAPData = LoadRows("IAP", &ReadIAPContents);
  return *m_dicIAPData;
}

}  // namespace client
