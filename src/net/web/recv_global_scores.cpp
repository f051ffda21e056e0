// The best scores, which the device keeps.
#include "engine/core/text.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "tables/data_manager.h"

namespace client {

void RecvGlobalData::SaveNowGameScore(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty) {
  SaveScore(GetNowGameID(), lScore, iHero, iDifficulty);
}

// Nothing here compares lScore with the stored score: the caller decides that it is worth keeping,
// and a lower one would replace a higher.
void RecvGlobalData::SaveScore(std::int32_t iGameNum, std::int64_t lScore, std::int32_t iHero,
                               std::int32_t iDifficulty) {
  const std::string number = std::to_string(iGameNum);
  kept::ScoreHero.Set(iHero, number);
  kept::ScoreDifficulty.Set(iDifficulty, number);
  // The score goes in as text under the game's number, and GetScore parses it back.
  kept::Score.Set(std::to_string(lScore), number);
  for (RecvFriendData* list :
       {GetRecvFriendData(iGameNum), GetRecvRankData(iGameNum), GetRecvRankDataByMyRank(iGameNum)}) {
    if (list == nullptr) continue;
    // The new score has to be in the list before the sort, or the user would be placed by the old
    // one.
    list->UpdateMeScore(lScore, iHero, iDifficulty);
    list->SortFromScoreHigh(true);
  }
  // Game numbers are one above the table's ids: number 3 reads the row of id 2.
  const GameInfo* game = DataManager::Instance().GetGameData(iGameNum - 1);
  RecvGameData* data = GetRecvGameData(iGameNum);
  if (game == nullptr || data == nullptr) return;
  // One score may unlock several difficulties in a row.
  for (std::size_t i = 0; i < game->m_iDifficultScore.size(); ++i) {
    // With thresholds 0, 1000 and 5000, a score of 2000 unlocks index 1 only; a threshold of 0 or
    // less unlocks nothing here.
    const std::int64_t threshold = game->m_iDifficultScore[i];
    if (threshold > 0 && lScore >= threshold) data->UnlockDifficulty(static_cast<std::int32_t>(i));
  }
}

std::int64_t RecvGlobalData::GetScore(std::int32_t iGameNum) const {
  // A missing or unreadable entry counts as 0, so 0 doesn't tell whether a score was ever saved.
  return engine::parseInt(kept::Score.Get(std::to_string(iGameNum))).value_or(0);
}

std::int32_t RecvGlobalData::GetScoreCharNum(std::int32_t iGameNum) const {
  return kept::ScoreHero.Get(std::to_string(iGameNum));
}

std::int32_t RecvGlobalData::GetScoreDifficulty(std::int32_t iGameNum) const {
  return kept::ScoreDifficulty.Get(std::to_string(iGameNum));
}

std::string RecvGlobalData::GetScoreString(std::int32_t iGameNum) const { return engine::grouped(GetScore(iGameNum)); }

}  // namespace client
