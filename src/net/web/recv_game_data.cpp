/*
 * Holds the server's data for one mini-game: the ready items with their prices, the best score,
 * the season and the first locked difficulty. SetData takes over a reply, works out the locked
 * difficulty from the score, saves it on the device and passes the score on to RecvGlobalData.
 * UnlockDifficulty later moves the value in memory alone, so that a comparison with the saved one
 * tells whether something new was unlocked.
 */
#include "net/web/recv_game_data.h"

#include <algorithm>
#include <utility>

#include "engine/data/json.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "tables/data_manager.h"

namespace client {
namespace {

// Wraps at four, as a count has four bytes: 0 to 3 give 0, 8, 16 and 24 bits, and 4 gives 0 again.
int ShiftBits(std::int32_t iShift) { return 8 * (iShift & 3); }

std::string KeyOf(std::size_t uPlace) { return "param" + std::to_string(uPlace + 1); }

}  // namespace

ReadyParams ReadReadyParams(const engine::Json& objReply) {
  std::vector<std::int32_t> params;
  // The first six are read even if they are absent; further ones until the first gap. With param7
  // but no param8 there are seven.
  for (std::size_t i = 0; i < ReadyParams::kLeast || objReply[KeyOf(i)].exists(); ++i) {
    params.push_back(objReply[KeyOf(i)].asInt());
  }
  return ReadyParams(std::move(params));
}

std::int32_t RecvGameData_Param::GetParam(std::int32_t iShift) const {
  // Shifted as unsigned, so that a set top bit isn't copied down. From 513, place 0 gives 1 and
  // place 1 gives 2.
  return (static_cast<std::uint32_t>(m_iParam) >> ShiftBits(iShift)) & 255;
}

void RecvGameData_Param::AddOne(std::int32_t iShift) {
  const auto next = static_cast<std::uint32_t>(GetParam(iShift) + 1);
  // The byte is cleared before the new count goes in: AddOne(1) turns 513 into 769, which holds 1
  // and 3.
  const std::uint32_t others = static_cast<std::uint32_t>(m_iParam) & ~(255u << ShiftBits(iShift));
  m_iParam = static_cast<std::int32_t>(others | next << ShiftBits(iShift));
}

void RecvGameData::SetData(const engine::Json& objReply) {
  m_bNeedRefresh = m_bItemsInDoubt = false;
  // A copy, because GetAll refers into a temporary that is gone after this line.
  const std::vector<std::int32_t> params = ReadReadyParams(objReply).GetAll();
  m_kParams.resize(params.size());
  for (std::size_t i = 0; i < params.size(); ++i) {
    const std::string key = KeyOf(i);
    m_kParams[i] = {params[i],
                    objReply[key + "_init"].asInt(),
                    objReply[key + "_const1"].asFloat(),
                    objReply[key + "_const2"].asFloat(),
                    objReply[key + "_discount"].asInt(),
                    objReply[key + "_max_param"].asInt()};
  }
  const GameInfo* game = DataManager::Instance().GetGameData(m_iGameNum - 1);
  // The game table's limit replaces the reply's. The place exists, as ReadyParams holds at least
  // six.
  if (game != nullptr) m_kParams[ReadyParams::kAdItem].m_iParam_Max = game->m_iMaxLife;
  m_ilFirstRecvScore = objReply["score"].asInt64();
  m_iSeasonIdx = objReply["season_idx"].asInt();
  m_iMaxContinueCount = objReply["restart_count"].asInt();
  // Needs the new score, so it comes after it; saving then makes the stored value equal, and
  // nothing counts as newly unlocked.
  InitLockedDifficulty();
  SaveLockedDifficulty();
  RecvGlobalData::Instance().SaveScore(m_iGameNum, m_ilFirstRecvScore, objReply["char_num"].asInt(),
                                       objReply["difficulty"].asInt());
}

ReadyParams RecvGameData::GetReadyParams() const {
  std::vector<std::int32_t> params(m_kParams.size());
  std::ranges::transform(m_kParams, params.begin(), &RecvGameData_Param::m_iParam);
  return ReadyParams(std::move(params));
}

void RecvGameData::InitLockedDifficulty() {
  m_iLockedDifficulty = 0;
  const GameInfo* game = DataManager::Instance().GetGameData(m_iGameNum - 1);
  if (game == nullptr) return;
  m_iLockedDifficulty = game->m_iLockedDifficulty;
  const auto& thresholds = game->m_iDifficultScore;
  // Starts at the table's own first locked difficulty. With 1, thresholds 0, 1000, 5000 and a
  // score of 3000, the 1000 is passed and the result is 2. Thresholds of 0 or less unlock nothing.
  for (auto i = static_cast<std::size_t>(std::max(game->m_iLockedDifficulty, 0)); i < thresholds.size(); ++i) {
    if (thresholds[i] > 0 && m_ilFirstRecvScore >= thresholds[i]) ++m_iLockedDifficulty;
  }
}

void RecvGameData::SaveLockedDifficulty() const {
  kept::LockedDifficulty.Set(m_iLockedDifficulty, std::to_string(m_iGameNum));
}

std::int32_t RecvGameData::GetSavedLockedDifficulty() const {
  const GameInfo* game = DataManager::Instance().GetGameData(m_iGameNum - 1);
  if (game == nullptr) return 0;
  const std::string number = std::to_string(m_iGameNum);
  // Until something has been saved for this game, the table's value holds.
  return kept::LockedDifficulty.Has(number) ? kept::LockedDifficulty.Get(number) : game->m_iLockedDifficulty;
}

void RecvGameData::UnlockDifficulty(std::int32_t iDifficulty) {
  // Only the first locked difficulty can be unlocked: at 2, passing 2 gives 3, while 1 or 3 change
  // nothing.
  if (iDifficulty == m_iLockedDifficulty) ++m_iLockedDifficulty;
}

void TargetIDXData::describe(engine::Description& d) {
  d.field("user_idx", &TargetIDXData::m_lUserIDX)
      .field("name", &TargetIDXData::m_strName)
      .field("score", &TargetIDXData::m_iScore);
}

}  // namespace client
