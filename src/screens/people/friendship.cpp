#include "screens/people/friendship.h"

#include <memory>
#include <vector>

#include "net/web/recv_global_data.h"

namespace client {

bool IsFriend(std::string_view strNickname) {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  return store.ExistFriendData(kVillage, eFriendListType::Friend, strNickname) ||
         store.ExistFriendData(RecvGlobalData::GetNowGameID(), eFriendListType::Friend, strNickname);
}

void ReloadFriends() { RecvGlobalData::Instance().SetNeedRefreshFriendList(kVillage, true, false); }

void TakeFriend(std::int64_t lUserIDX, const std::string& strNickname) {
  ReloadFriends();
  auto row = std::make_shared<FriendObject>();
  row->m_IDX = lUserIDX;
  row->m_strNick = row->m_strNick_Real = strNickname;
  RecvGlobalData::Instance().AddTempFriend(kVillage, row);
}

void LoseFriend(std::int64_t lUserIDX) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  for (RecvFriendData* friends : {store.GetRecvFriendData(kVillage), store.GetRecvFriendDataNowGame()}) {
    if (friends == nullptr) continue;
    std::erase_if(friends->GetFriendDataList(), [lUserIDX](const auto& row) { return row->m_IDX == lUserIDX; });
  }
  ReloadFriends();
}

}  // namespace client
