// Friends and gifts between them.
#include <utility>

#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"
#include "tables/string_manager.h"

namespace client {

// Sends friend requests, friend lists, removals and gifts, and keeps the stored friend lists in
// step. Adding a friend marks the game's list for a refresh, and Send_Packet_FriendList checks
// that mark before it asks for friends again; removing one changes the stored list directly. This
// first method works in the background, with no callbacks: it quietly does nothing for the
// player's own index, without friend data, or for someone who is already a friend.
void CommonWebPacketProcess::Send_Packet_Friend(std::int64_t lFriendIDX, std::int32_t iGameNum) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  const RecvFriendData* friends = store.GetRecvFriendDataNowGame();
  if (lFriendIDX == store.m_lIdx || friends == nullptr) return;
  if (friends->IsExist(eFriendListType::Friend, lFriendIDX)) return;
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData::Instance().SetNeedRefreshFriendList(iGameNum, true, false);
  };
  Send({packet::Friend, {iGameNum, lFriendIDX}, done, {}, {}, false});
}

void CommonWebPacketProcess::Send_Packet_FriendByName(const std::string& strNick, std::int32_t iGameNum,
                                                      CommonCallBackString funcSuccess, CommonCallBack funcFail) {
  const RecvFriendData* friends = RecvGlobalData::Instance().GetRecvFriendDataNowGame();
  // Nothing is sent if there is no list to check or the name is already in it. The caller hears of
  // it through funcFail, without a popup from here.
  if (friends == nullptr || friends->IsExist(eFriendListType::Friend, strNick)) return Call(funcFail);
  const auto done = [=](const engine::Json&, int iResult) {
    if (iResult == result::Done) {
      RecvGlobalData::Instance().SetNeedRefreshFriendList(iGameNum, true, false);
      return Call(funcSuccess, strNick);
    }
    // FriendAlready has its own text, and every other refusal that arrives here is shown as a
    // friend who wasn't found.
    const std::int64_t message = iResult == result::FriendAlready ? string_id::FriendAlready : string_id::NoSuchFriend;
    ClientFront::current().OpenDialogPopup(StringManager::GetString(message), {}, funcFail);
    Call(funcFail);
  };
  Send({packet::FriendByName, {iGameNum, strNick}, done, WithoutCode(funcFail)});
}

bool CommonWebPacketProcess::Send_Packet_FriendList(std::int32_t iGameNum, eFriendListType eType,
                                                    CommonCallBack funcSuccess, CommonCallBack funcFail, bool bSilent) {
  // The refresh mark holds back the Friend list alone; other list types are asked for each time.
  // False here means that the stored list is still good, and neither callback runs.
  if (eType == eFriendListType::Friend && !RecvGlobalData::Instance().GetNeedFriendRefresh(iGameNum)) return false;
  const auto done = [=](const engine::Json& objReply, int) {
    // Without stored data for that game the reply is dropped, but funcSuccess runs all the same.
    if (RecvFriendData* friends = RecvGlobalData::Instance().GetRecvFriendData(iGameNum)) {
      friends->SetData(eType, objReply, "friend", true, iGameNum == 0);
    }
    Call(funcSuccess);
  };
  return Send({.kOperation = packet::FriendList,
               .listValue = {iGameNum, static_cast<std::int32_t>(eType)},
               .funcDone = done,
               .funcFail = WithoutCode(funcFail),
               .bSilent = bSilent});
}

bool CommonWebPacketProcess::Send_Packet_GiftToFriend(const std::string& strNick, std::int64_t lItemIDX,
                                                      std::int32_t iCount, CommonCallBack funcSuccess,
                                                      CommonCallBackInt funcFail) {
  // An index above 0 means an item is given; otherwise iCount is a sum of coins.
  const bool isItem = lItemIDX > 0;
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    if (isItem) {
      store.SetNeedRefreshMMOItemData(true);
    } else if (iCount > 0) {
      // Widened before the minus sign, so that even the lowest 32-bit value can be negated. A gift
      // of 50 adds -50 to the coins.
      Add(store.m_iCoin, -std::int64_t{iCount});
    }
    Call(funcSuccess);
  };
  // The four places are name, item index, item count and coins. Fifty coins go as name, empty,
  // empty, 50; three of item 12 go as name, 12, 3, empty.
  std::vector<WebValue> values{GameUtil::Base64Encoding(strNick), {}, {}, iCount};
  if (isItem) values = {GameUtil::Base64Encoding(strNick), lItemIDX, iCount, {}};
  return Send({packet::GiftToFriend, std::move(values), done, funcFail});
}

bool CommonWebPacketProcess::Send_Packet_FriendDel(std::int64_t lFriendIDX, CommonCallBack funcSuccess,
                                                   CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData::Instance().RemoveFriend(lFriendIDX);
    Call(funcSuccess);
  };
  return Send({packet::FriendDel, {lFriendIDX}, done, funcFail});
}

}  // namespace client
