/*
 * Answers from the client's own data who is a friend, and enters a new one there before the list
 * is loaded again.
 */
#include "screens/people/friendship.h"

#include <memory>

#include "net/web/recv_global_data.h"

namespace client {

bool IsFriend(std::string_view strNickname) {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // The mini-game's list is asked only if the village does not know the name.
  return store.ExistFriendData(kVillage, eFriendListType::Friend, strNickname) ||
         store.ExistFriendData(RecvGlobalData::GetNowGameID(), eFriendListType::Friend, strNickname);
}

void ReloadFriends() { RecvGlobalData::Instance().SetNeedRefreshFriendList(kVillage, true, false); }

void TakeFriend(std::int64_t lUserIDX, const std::string& strNickname) {
  ReloadFriends();
  auto row = std::make_shared<FriendObject>();
  row->m_IDX = lUserIDX;
  // Rows of the friend list show m_strNick_Real, so both names are filled.
  row->m_strNick = row->m_strNick_Real = strNickname;
  RecvGlobalData::Instance().AddTempFriend(kVillage, row);
}

}  // namespace client
