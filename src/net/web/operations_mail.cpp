// Mails with rewards, and push messages.
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"

namespace client {
namespace {

// Opens mails one by one or all together, loads the mail list, and sends push messages and the
// switch for them. A single mail's reply passes through TakeReward, which stores the new total or
// reloads the bag and returns the text for the player; an empty text means there is nothing to
// show. Opening all mails skips that step and takes the three totals directly. Both ways mark the
// mail list for a refresh once rewards were taken, and both treat a full bag as an outcome of its
// own.
void ReloadBag() {
  RecvGlobalData::Instance().SetNeedRefreshMMOItemData(true);
  ClientFront::current().ReloadShownBag();
}

// Money comes as the new total, and the player reads how much it has grown.
struct MoneyMail {
  ePostType eType;
  // A pointer to the member lets one loop update coins, hearts or jewels without a branch for
  // each.
  std::int64_t RecvGlobalData::*pTotal;
  std::int64_t lMessage;
};
const MoneyMail kMoneyMails[] = {
    {ePostType::Coin, &RecvGlobalData::m_iCoin, string_id::GotCoins},
    {ePostType::Heart, &RecvGlobalData::m_iHeart, string_id::GotHearts},
    {ePostType::Jewel, &RecvGlobalData::m_iJewel, string_id::GotJewels},
};

// Takes a mail's reward and tells about it.
std::string TakeReward(const engine::Json& objReply) {
  const auto type = static_cast<ePostType>(objReply["type"].asInt());
  const std::int64_t value = objReply["value"].asInt64();
  for (const MoneyMail& mail : kMoneyMails) {
    if (mail.eType != type) continue;
    std::int64_t& total = RecvGlobalData::Instance().*mail.pTotal;
    // The gain must be worked out before the total is overwritten. If the player has 40 jewels and
    // the mail's reply says 55, the message tells of 15.
    const std::int64_t gained = Difference(value, total);
    total = value;
    return engine::fill(StringManager::GetString(mail.lMessage), {std::to_string(gained)});
  }
  // A type that is neither money nor an item gives an empty text, which sends the caller straight
  // to its success callback.
  if (type != ePostType::Item) return {};
  ReloadBag();
  const Data_Item* item = nullptr;
  GameTableDataUtil::Get_Data_Item(objReply["item_id"].asInt(), item);
  // For items the value is used as the count in the message, not as a total to compare with.
  return engine::fill(StringManager::GetString(string_id::GotItems),
                      {objReply["name"].asText(), StringManager::GetString(item->TitleID), std::to_string(value)});
}

void ShowErrorNumber(int iResult, const CommonCallBack& funcOk) {
  TellPlayer(string_id::Failed, funcOk, "Error : " + std::to_string(iResult));
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_PostChoice(std::int64_t lPostIDX, CommonCallBack funcSuccess,
                                                    CommonCallBack funcFail) {
  // A mail that is not in the loaded list is not asked for, and neither callback runs.
  if (!RecvGlobalData::Instance().GetRecvPostData().IsExist(lPostIDX)) return;
  const auto done = [=](const engine::Json& objReply, int iResult) {
    // With a full bag no reward is booked and the mail list is not marked. The bag is reloaded so
    // that the player sees its present content, and the flow goes on after the message.
    if (iResult == result::RewardNeedsRoom) {
      ReloadBag();
      return TellPlayer(string_id::BagFull, funcSuccess);
    }
    RecvGlobalData::Instance().SetNeedRefreshPost(true);
    const std::string message = TakeReward(objReply);
    ClientFront::current().RefreshMoney(eMoneyDisplay::All);
    // A mail that brings nothing has nothing to tell.
    if (message.empty() || !ClientFront::current().OpenRewardPopup(message, funcSuccess)) Call(funcSuccess);
  };
  Send({packet::PostChoice, {lPostIDX}, done, WithoutCode(funcFail)});
}

void CommonWebPacketProcess::Send_Packet_PostChoiceAll(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  const auto done = [=](const engine::Json& objReply, int iResult) {
    // A full bag is a partial success here: the totals in the reply are still taken, and just the
    // closing message differs.
    const bool someStay = iResult == result::RewardNeedsRoom;
    if (iResult != result::Done && !someStay) return ShowErrorNumber(iResult, funcFail);
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.m_iCoin = objReply["coin"].asInt();
    store.m_iHeart = objReply["heart"].asInt();
    store.m_iJewel = objReply["jewel"].asInt();
    store.SetNeedRefreshPost(true);
    ClientFront::current().RefreshMoney(eMoneyDisplay::All);
    ReloadBag();
    TellPlayer(someStay ? string_id::BagFullMailsLeft : string_id::GotAllMails, funcSuccess);
  };
  // Failures reported by Send show the same numbered error as unexpected results in a reply, and
  // funcFail is handed on to that message.
  Send({packet::PostChoiceAll, {}, done, [=](int iResult) { ShowErrorNumber(iResult, funcFail); }});
}

bool CommonWebPacketProcess::Send_Packet_PostList(CommonCallBack funcSuccess, CommonCallBack funcFail, bool bSilent) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData::Instance().GetRecvPostData().SetData(objReply, "data");
    ClientFront::current().RefreshMoney(eMoneyDisplay::Mail);
    Call(funcSuccess);
  };
  // The fields are named because one between funcFail and bSilent is left at its default.
  return Send({.kOperation = packet::PostList,
               .listValue = {},
               .funcDone = done,
               .funcFail = WithoutCode(funcFail),
               .bSilent = bSilent});
}

void CommonWebPacketProcess::Send_Packet_Push(const std::string& strTargetName, const std::string& strTitle,
                                              const std::string& strBody, CommonCallBack funcSuccess,
                                              CommonCallBackInt funcFail) {
  // An empty name means everybody: the name is sent empty and the next value is 1. With a name,
  // the encoded name is followed by 0.
  const bool toAll = strTargetName.empty();
  const WebValue name = toAll ? WebValue() : GameUtil::Base64Encoding(strTargetName);
  Send({packet::Push,
        {name, toAll ? 1 : 0, GameUtil::Base64Encoding(strTitle), GameUtil::Base64Encoding(strBody)},
        JustCall(funcSuccess),
        funcFail});
}

bool CommonWebPacketProcess::Send_Packet_PushOnOff(bool bOn, CommonCallBackBool funcSuccess, CommonCallBack funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // The server's word wins over the wish. If bOn is true but the reply has push_on 0, the
    // callback gets false; without that field it gets bOn.
    const engine::Json stored = objReply["push_on"];
    Call(funcSuccess, stored.exists() ? stored.asInt() > 0 : bOn);
  };
  return Send({packet::PushOnOff, {bOn ? 1 : 0}, done, WithoutCode(funcFail)});
}

}  // namespace client
