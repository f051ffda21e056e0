/*
 * Builds and ranks the lists of players for one game. SetData reads the rows, makes sure that the
 * player's own row has the score kept on the device, and then sorts, either by the server's ranks
 * or by ranks worked out here. In the friend list the own row is also held as m_kMeData, the same
 * object as in the list, so UpdateMeScore changes both at once. It doesn't sort again;
 * SortFromScoreHigh does that.
 */
#include "net/web/recv_friend_data.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/text.h"
#include "foundation/game_util.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "net/web/string_ids.h"
#include "tables/string_manager.h"

namespace client {
namespace {

// The name goes into a translated text that marks it as the player's own; the bracketed codes set
// the label's colour and end it.
std::string MyLabel(const std::string& strName) {
  return "[FFA000]" + engine::fill(StringManager::GetString(string_id::MyName), {strName}) + "[-]";
}
std::string OthersLabel(const std::string& strName) { return "[587099]" + strName + "[-]"; }

// Highest score first; equal scores share a rank, and as many ranks are left out behind them.
void SetRanks(RecvFriendData::List& listFriend) {
  std::stable_sort(listFriend.begin(), listFriend.end(),
                   [](const auto& a, const auto& b) { return a->m_Score > b->m_Score; });
  std::int64_t previous = std::numeric_limits<std::int64_t>::max();
  std::int32_t rank = 0, place = 0;
  for (const FriendObjectPtr& row : listFriend) {
    // The sort has put these rows last. They get no rank, and a negative score becomes 0.
    if (row->m_Score < 1) {
      row->m_Score = 0;
      row->m_iRank = -1;
      continue;
    }
    ++place;
    // Scores 900, 700, 700, 400 give ranks 1, 2, 2, 4. The test for 0 gives the first row its rank
    // even if its score equals the starting value of previous.
    if (row->m_Score != previous || rank == 0) rank = place;
    row->m_iRank = rank;
    previous = row->m_Score;
  }
}

// Rows without a rank come last.
void SortByRank(RecvFriendData::List& listFriend) {
  // False sorts before true, so ranks 3, -1, 1 come out as 1, 3, -1.
  const auto key = [](const FriendObjectPtr& row) { return std::pair(row->m_iRank < 1, row->m_iRank); };
  std::stable_sort(listFriend.begin(), listFriend.end(),
                   [key](const auto& a, const auto& b) { return key(a) < key(b); });
}

}  // namespace

void FriendObject::describe(engine::Description& d) {
  d.field("idx", &FriendObject::m_IDX)
      .field("score", &FriendObject::m_Score)
      .field("char_num", &FriendObject::m_iCharNum)
      .field("difficulty", &FriendObject::m_iDifficulty)
      .field("name", &FriendObject::m_strNick_Real)
      .field("rank", &FriendObject::m_iRank)
      .field("game_num", &FriendObject::m_iGameNum);
}

FriendObjectPtr RecvFriendData::ReadRow(const engine::Json& objRow) const {
  auto row = std::make_shared<FriendObject>();
  row->m_iDifficulty = 0;
  ReadRecord(*row, objRow);
  // The name arrives in Base64 and must be decoded before the label is made from it.
  row->m_strNick_Real = GameUtil::Base64Decoding(row->m_strNick_Real);
  row->m_isMe = row->m_IDX == RecvGlobalData::Instance().m_lIdx;
  row->m_strNick = row->m_isMe ? MyLabel(row->m_strNick_Real) : OthersLabel(row->m_strNick_Real);
  return row;
}

FriendObjectPtr RecvFriendData::MakeMe(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty) const {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  auto me = std::make_shared<FriendObject>();
  me->m_IDX = store.m_lIdx;
  me->m_strNick_Real = store.m_strNickname;
  me->m_strNick = MyLabel(store.m_strNickname);
  me->m_isMe = true;
  me->m_Score = lScore;
  me->m_iCharNum = iHero;
  me->m_iDifficulty = iDifficulty;
  // The rank is still -1; SetRanks has to give it one.
  return me;
}

void RecvFriendData::SetData(eFriendListType eType, const engine::Json& objReply, std::string_view strKey,
                             bool _bNeedMyRanking, bool bSortDisable) {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const std::int64_t score = store.GetScore(m_iGameNum);
  if (eType == eFriendListType::Friend) m_bNeedRefresh = false;
  List& list = GetFriendDataList(eType);
  list.clear();
  FriendObjectPtr me;
  bool addMe = _bNeedMyRanking, computeRanks = false;
  const engine::Json rows = objReply[strKey];
  for (std::size_t i = 0; i < rows.size(); ++i) {
    if (!rows[i].isObject()) continue;
    FriendObjectPtr row = ReadRow(rows[i]);
    // One row without a rank is enough to work out the ranks of the whole list again.
    if (!rows[i]["rank"].exists()) computeRanks = true;
    // With 500 from the server and 800 on the device, the row is dropped and MakeMe adds one with
    // 800. This happens even if the caller didn't ask for the own row, since the server's list had
    // it.
    if (row->m_isMe && row->m_Score != score) {
      // The server hasn't heard of the newest score: a row made here takes its place.
      addMe = computeRanks = true;
      continue;
    }
    if (row->m_isMe) me = row;
    list.push_back(std::move(row));
  }
  if (me == nullptr && addMe) {
    me = MakeMe(score, store.GetScoreCharNum(m_iGameNum), store.GetScoreDifficulty(m_iGameNum));
    list.push_back(me);
    computeRanks = true;
  }
  // Followers share this object but not its own row: m_kMeData belongs to the friend list.
  if (me != nullptr && eType == eFriendListType::Friend) m_kMeData = me;
  // A single row that came with its rank needs no sorting. With sorting disabled the rows keep the
  // order of the reply, and one made here stays at the end without a rank.
  if (!bSortDisable && (list.size() > 1 || computeRanks)) SortFromScoreHigh(list, computeRanks);
}

bool RecvFriendData::IsExist(eFriendListType eType, std::int64_t lIDX) const {
  const List& list = m_listFriends[PlaceOf(eType)];
  return std::any_of(list.begin(), list.end(), [lIDX](const auto& row) { return row->m_IDX == lIDX; });
}

bool RecvFriendData::IsExist(eFriendListType eType, std::string_view strNick) const {
  const List& list = m_listFriends[PlaceOf(eType)];
  // Compares the plain name; the label's colour codes would never match.
  return std::any_of(list.begin(), list.end(), [&](const auto& row) { return row->m_strNick_Real == strNick; });
}

void RecvFriendData::SortFromScoreHigh(List& listFriend, bool _bSetRank) {
  _bSetRank ? SetRanks(listFriend) : SortByRank(listFriend);
}

void RecvFriendData::UpdateMeScore(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty) {
  // Changing the object in place keeps the list and m_kMeData the same.
  if (m_kMeData != nullptr) {
    m_kMeData->m_Score = lScore;
    m_kMeData->m_iCharNum = iHero;
    m_kMeData->m_iDifficulty = iDifficulty;
  } else if (!m_bNeedRefresh) {
    m_kMeData = MakeMe(lScore, iHero, iDifficulty);
    // Added only to a list that is up to date; one that waits for a refresh is cleared and filled
    // by SetData anyway.
    AddFriend(m_kMeData);
  }
}

}  // namespace client
