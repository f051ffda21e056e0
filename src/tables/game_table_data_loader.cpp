/*
 * Asks the content host for the published tables in rounds until each one is in
 * GameTableDataUtil::g_mapList. RealStart lists one file per table and sends the first round;
 * DataDownloaded counts the replies, good and bad, and ReadFile stores what can be read. The last
 * reply of a round leads to FinishRound, which either asks again for the missing files after a
 * pause or sets ms_bDone and drops the list. Nothing here is locked: the replies have to come on
 * the thread that starts the loading.
 */
#include "tables/game_table_data_loader.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "tables/data_table_file.h"
#include "tables/game_table_data_util.h"
#include "tables/string_ids.h"
#include "tables/string_manager.h"

namespace client {
bool GameTableDataLoader::ms_bDone = false;
std::string GameTableDataLoader::FILE_URL;
std::string GameTableDataLoader::UPDATECOUNT = "4";
int GameTableDataLoader::g_iUpdateCount = 4;

// ms_bDone has to be cleared too, or RealStart would return at once. Tables already in g_mapList
// stay, as do the download and the progress function.
void GameTableDataLoader::InitGameDataLoader() {
  ms_bDone = false;
  m_bNowLoading = false;
  m_listFile.clear();
  m_iCallbackCount = m_iSuccessTargetCount = m_iRoundsNotFound = 0;
  m_bNotFound = false;
}

// Once all is loaded this returns without calling onProgress, so a caller has to look at ms_bDone.
// A call during loading replaces the earlier progress function.
void GameTableDataLoader::RealStart(OnProgress onProgress) {
  if (ms_bDone) return;
  m_onProgress = std::move(onProgress);
  // Another scene may ask while the first one's download still runs: its replies serve both.
  if (m_bNowLoading || m_kDownload == nullptr) return;
  m_bNowLoading = true;
  // Starts at 1, as 0 is GAMEDATA_TYPE_NONE. The result of FindDataTableInfo is used unchecked, so
  // a new type needs its entry there as well.
  for (int i = 1; i < kGameDataTypeCount; ++i) {
    const auto type = static_cast<GameDataType>(i);
    m_listFile[type] = {FILE_URL + UPDATECOUNT + "/" + std::string(FindDataTableInfo(type)->strName) + ".mdf"};
  }
  m_iCallbackCount = 0;
  m_fPause = 0;
  // Must be set before ShowProgress, which divides by it.
  m_iSuccessTargetCount = static_cast<int>(m_listFile.size());
  ShowProgress({});
  m_kDownload->SetMaxConnectionPerServer(2);
  LoadAllGameData();
}

// Relies on Get never replying within the call: a reply could end the round and clear the list
// under this loop.
void GameTableDataLoader::LoadAllGameData() {
  for (const auto& [type, file] : m_listFile) {
    if (file.bLoaded) continue;
    m_kDownload->Get(file.strPath, m_fPause, [this](const TableReply& reply) { DataDownloaded(reply); });
  }
}

// Gives 0 again once loading has finished, because the list is cleared then.
int GameTableDataLoader::GetDoneCount() const {
  return static_cast<int>(
      std::count_if(m_listFile.begin(), m_listFile.end(), [](const auto& entry) { return entry.second.bLoaded; }));
}

void GameTableDataLoader::DataDownloaded(const TableReply& kReply) {
  if (!m_bNowLoading) return;  // a late reply of a download that was given up
  // Failures count too, or a round with one lost file would never end.
  ++m_iCallbackCount;
  constexpr int kNotFound = 404;
  m_bNotFound |= kReply.iStatus == kNotFound;
  if (kReply.iStatus / 100 == 2) {
    ReadFile(kReply.strBody);
  } else if (kReply.iStatus != 0) {  // else the download tells why none came
    engine::logWarning("The server answers " + std::to_string(kReply.iStatus) + " in place of a table");
  }
  if (m_iCallbackCount >= m_iSuccessTargetCount) FinishRound();
}

void GameTableDataLoader::ReadFile(const std::string& strBytes) {
  DataTableFile file = ReadDataTable(strBytes);
  if (file.kTable == nullptr) engine::logWarning("Table file refused: " + file.strError);
  const auto entry = m_listFile.find(file.eType);
  // The type comes from the file, not from the request. Being in the list also proves it a valid
  // index into g_mapList.
  if (entry == m_listFile.end()) return;
  entry->second.bLoaded = file.kTable != nullptr;
  if (file.kTable == nullptr) return;
  GameTableDataUtil::g_mapList[static_cast<std::size_t>(file.eType)] = std::move(file.kTable);
  ShowProgress("(" + std::to_string(GetDoneCount()) + "/" + std::to_string(m_iSuccessTargetCount) + ")");
}

void GameTableDataLoader::FinishRound() {
  // Several 404s in one round count once; the rounds that IsOutdated counts needn't follow each
  // other.
  if (std::exchange(m_bNotFound, false)) ++m_iRoundsNotFound;
  const int missing = static_cast<int>(m_listFile.size()) - GetDoneCount();
  if (missing > 0) {
    // Whatever was wrong, asking at once again wouldn't help the server.
    constexpr float kFirstPause = 0.5f, kPause = 5;
    // The rounds wait 0, 0.5, 5, 5 seconds and so on.
    m_fPause = m_fPause == 0 ? kFirstPause : kPause;
    m_iCallbackCount = 0;
    // With 2 of 9 files missing, the next round ends after 2 replies.
    m_iSuccessTargetCount = missing;
    return LoadAllGameData();
  }
  ms_bDone = true;
  m_bNowLoading = false;
  m_listFile.clear();
  m_kDownload->SetMaxConnectionPerServer(1);
}

void GameTableDataLoader::ShowProgress(const std::string& strCount) const {
  if (!m_onProgress) return;
  // A retry round has fewer files than are done already, so the bar may run over: it stays full.
  const float done = static_cast<float>(GetDoneCount()) / static_cast<float>(m_iSuccessTargetCount);
  m_onProgress(std::min(done, 1.0f), engine::fill(StringManager::GetString(string_id::LoadingTables), {strCount}));
}

}  // namespace client
