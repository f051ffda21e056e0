/*
 * Turns a profile reply into name, message, pet, look and a list of score rows by game. SetData
 * reads the server's rows first, then CompleteRanks compares them with the game table and, for the
 * player's own profile, with the ranking kept on the device. The rows are sorted last, because
 * CompleteRanks appends at the end.
 */
#include "net/web/recv_character_info_data.h"

#include <algorithm>
#include <utility>

#include "foundation/game_util.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "records/user_custom_json.h"
#include "tables/data_manager.h"

namespace client {

void RecvCharacterInfoData::SetData(std::int64_t lIdx, const engine::Json& objReply) {
  m_lIdx = lIdx;
  m_strName = objReply["name"].asText();
  m_strMessage = ReadText(objReply["message"], [](std::string strText) {
    return ParseUTF32(GameUtil::DecodingJsonStringValue(std::move(strText)));
  });
  m_iPetID = objReply["pet"][0]["pet_id"].asInt();
  m_listRankDatas.clear();
  const engine::Json ranks = objReply["rank_info"];
  for (std::size_t i = 0; i < ranks.size(); ++i) {
    if (!ranks[i].isObject()) continue;
    auto row = std::make_shared<FriendObject>();
    // Set before the record is read, so that a difficulty in the row replaces it; a new row would
    // start with -1.
    row->m_iDifficulty = 0;
    ReadRecord(*row, ranks[i]);
    row->m_IDX = lIdx;
    m_listRankDatas.push_back(std::move(row));
  }
  CompleteRanks();
  std::stable_sort(m_listRankDatas.begin(), m_listRankDatas.end(),
                   [](const auto& a, const auto& b) { return a->m_iGameNum < b->m_iGameNum; });
  m_kUserCustomData = ParseUserCustomData(objReply);
}

// Open games without a score get an empty row; the player's own newer score replaces the server's.
void RecvCharacterInfoData::CompleteRanks() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  for (const GameInfo& game : DataManager::Instance().GetAllGameData()) {
    const std::int32_t gameNum = game.m_iIndex + 1;
    const auto sent = std::find_if(m_listRankDatas.begin(), m_listRankDatas.end(),
                                   [gameNum](const auto& row) { return row->m_iGameNum == gameNum; });
    const bool isSent = sent != m_listRankDatas.end();
    // Other users' profiles aren't compared with the ranking, whose own row belongs to the player.
    const RecvFriendData* around = m_lIdx == store.m_lIdx ? store.GetRecvRankDataByMyRank(gameNum) : nullptr;
    if (around != nullptr && around->GetMyRank() != nullptr) {
      const FriendObjectPtr& own = around->GetMyRank();
      // A tie keeps the server's row: with 500 there, an own 500 changes nothing, while 700
      // replaces it.
      if (isSent && (*sent)->m_Score >= own->m_Score) continue;
      if (isSent) m_listRankDatas.erase(sent);
      // MakeMe leaves the number at -1, but the sort needs it. The row is shared with the ranking,
      // so it changes there too.
      own->m_iGameNum = gameNum;
      m_listRankDatas.push_back(own);
    } else if (!isSent && game.m_bIsOpen) {
      auto empty = std::make_shared<FriendObject>();
      empty->m_IDX = m_lIdx;
      empty->m_iDifficulty = 0;
      empty->m_iGameNum = gameNum;
      m_listRankDatas.push_back(std::move(empty));
    }
  }
}

}  // namespace client
