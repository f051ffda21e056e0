// What is taken into mini-games, the daily mission and fishing.
#include "engine/core/clock.h"
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"
#include "tables/data_manager.h"

namespace client {
namespace {

// A ready item of the current game; none for a wrong number.
RecvGameData_Param* FindParam(std::int32_t iParamID) {
  RecvGameData* data = RecvGlobalData::Instance().GetRecvGameDataNowGame();
  // A negative number turns into a huge one here, so the single comparison below rejects wrong
  // numbers at both ends: -1 becomes the largest size_t.
  const auto place = static_cast<std::size_t>(iParamID);
  return data != nullptr && place < data->m_kParams.size() ? &data->m_kParams[place] : nullptr;
}

// By now the player may have chosen another game or hero.
void AddBoughtParam(std::int32_t iGameNum, std::int32_t iParamID, std::int32_t iHero) {
  // The table counts games from 0 and the store goes by game number, so game 3 is row 2 in the
  // table.
  const GameInfo* game = DataManager::Instance().GetGameData(iGameNum - 1);
  RecvGameData* data = RecvGlobalData::Instance().GetRecvGameData(iGameNum);
  const auto place = static_cast<std::size_t>(iParamID);
  if (game == nullptr || data == nullptr || place >= data->m_kParams.size()) return;
  RecvGameData_Param& param = data->m_kParams[place];
  // Shift items are counted for each hero, the rest in one number. A place beyond the table's list
  // is treated as one of the rest.
  if (place < game->m_listReadyItemInfo.size() && game->m_listReadyItemInfo[place].IsShift) {
    param.AddOne(iHero);
  } else {
    Add(param.m_iParam, 1);
  }
}

void ReadNextMission(const engine::Json& objReply) {
  engine::DateTime completed;
  // A reply without a readable date leaves the earlier mission time in place.
  if (ReadDate(completed, objReply["complete_date"])) RecvGlobalData::Instance().SetNextMissionTime(completed);
}

}  // namespace

bool CommonWebPacketProcess::Send_Packet_UserParamListDetail(std::int32_t iGameNum, CommonCallBack funcSuccess,
                                                             CommonCallBack funcFail) {
  // False means the stored counts are still good: nothing is sent and neither callback runs.
  if (!RecvGlobalData::Instance().GetNeedRefresh(iGameNum)) return false;
  const auto done = [=, this](const engine::Json& objReply, int) {
    if (RecvGameData* data = RecvGlobalData::Instance().GetRecvGameData(iGameNum)) data->SetData(objReply);
    // The fresh counts already include whatever the server made of purchases that got no answer,
    // so those of this game needn't be remembered any longer.
    m_kUnanswered.ForgetReadyItems(iGameNum);
    Call(funcSuccess);
  };
  return Send({packet::UserParamListDetail, {iGameNum}, done, WithoutCode(funcFail)});
}

void CommonWebPacketProcess::Send_Packet_BuyParam(std::int32_t iParamID, std::int32_t iShift,
                                                  CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  // Taken when the purchase is sent and carried into the handler, so the item is added to the game
  // it was bought for even if the player has moved on.
  const std::int32_t game = RecvGlobalData::GetNowGameID();
  const auto done = [=](const engine::Json& objReply, int iResult) {
    if (iResult != result::Done) {
      // The ready screen has its own words for too little money and for enough of the item.
      if (iResult != result::ReadyItemTooDear && iResult != result::ReadyItemAtMaximum) ShowError({}, iResult);
      return Call(funcFail, iResult);
    }
    RecvGlobalData::Instance().TakeMoney(objReply);
    // Has to follow TakeMoney, or the old sum would be shown.
    ClientFront::current().RefreshMoney(eMoneyDisplay::Coin);
    AddBoughtParam(game, iParamID, iShift);
    Call(funcSuccess);
  };
  // For a purchase that failed on the way. It shows the undelivered text, while refusals by the
  // server are dealt with in the handler above; both pass the code to funcFail.
  const auto fail = [=](int iResult) {
    ShowError(GetUndeliveredText(), iResult);
    Call(funcFail, iResult);
  };
  // Item places count from 0 here and from 1 in the packet, so place 2 is sent as 3.
  Send({packet::BuyParam, {game, iParamID + 1, iShift}, done, fail});
}

bool CommonWebPacketProcess::IsBuyParamUnanswered(std::int32_t iParamID, std::int32_t iShift) const {
  // Builds the same packet and values as Send_Packet_BuyParam. The two lists must change together,
  // or a waiting purchase would no longer be recognised. The callbacks stay empty, as they don't
  // tell one purchase from another.
  return m_kUnanswered.Has({packet::BuyParam, {RecvGlobalData::GetNowGameID(), iParamID + 1, iShift}, {}, {}});
}

void CommonWebPacketProcess::Send_Packet_UseParam(std::int32_t iParamType, CommonCallBack funcSuccess,
                                                  CommonCallBack funcFail, bool bNeedLoadingIcon) {
  const auto done = [=](const engine::Json&, int) {
    if (RecvGameData_Param* param = FindParam(iParamType)) Add(param->m_iParam, -1);
    Call(funcSuccess);
  };
  // Every attempt carries a seed of its own.
  const CommonCallBack again = [=, this] { Send_Packet_UseParam(iParamType, funcSuccess, funcFail, bNeedLoadingIcon); };
  // Read anew on each call. That is why a repeat goes through the whole method instead of sending
  // the old values again.
  const std::int32_t seed = engine::Clock::current().ticks();
  Send({packet::UseParam,
        {RecvGlobalData::GetNowGameID(), seed, iParamType + 1},
        done,
        WithoutCode(funcFail),
        again,
        bNeedLoadingIcon});
}

void CommonWebPacketProcess::Send_Packet_UserAdParam(std::int32_t iType, CommonCallBack funcSuccess,
                                                     CommonCallBack funcFail) {
  // If Waits returns true, nothing is sent now. The lambda it was given makes this same call again
  // with the same arguments.
  if (Waits([=, this] { Send_Packet_UserAdParam(iType, funcSuccess, funcFail); })) return;
  const auto done = [=](const engine::Json&, int) {
    // A watched ad adds one ad item, and any other type uses one up. The choice of packet below
    // follows the same test, so the local count and the request agree.
    const std::int32_t change = iType == packet::AdWatched ? 1 : -1;
    if (RecvGameData_Param* param = FindParam(ReadyParams::kAdItem)) Add(param->m_iParam, change);
    Call(funcSuccess);
  };
  const WebOperation& operation = iType == packet::AdWatched ? packet::UserAdParam : packet::UseAdParam;
  Send({operation, {RecvGlobalData::GetNowGameID(), iType}, done, WithoutCode(funcFail)});
}

void CommonWebPacketProcess::Send_Packet_DailyMission(OnDailyMissionSuccess funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int iResult) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Read before the result is checked, because a refused mission can bring the date too.
    ReadNextMission(objReply);
    if (iResult != result::Done) {
      store.SetServerTime(objReply["current_date"]);
      return Call(funcFail, iResult);
    }
    const std::int32_t itemID = objReply["item_id"].asInt(), count = objReply["item_count"].asInt();
    // An item ID below 1 means coins. ID 0 with count 500 adds 500 coins here; ID 12 with count 2
    // adds nothing locally and marks the bag for a refresh.
    if (itemID < 1) {
      Add(store.m_iCoin, count);
    } else {
      store.SetNeedRefreshMMOItemData(true);
    }
    Call(funcSuccess, itemID, count);
  };
  Send({packet::DailyMission, {}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_FishingStart(std::int32_t iSkillID, CommonCallBack funcSuccess,
                                                      CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // The reward is already known when fishing starts. It is kept in the store, and
    // Send_Packet_FishingResult reports just the skill and whether it worked.
    RecvGlobalData::Instance().m_iRecvFishingRewardItemID = objReply["item_id"].asInt();
    Call(funcSuccess);
  };
  // The flag is cleared just when Send accepts the request; otherwise it keeps its value.
  if (Send({packet::FishingStart, {iSkillID}, done, funcFail})) g_bSendScore = false;
}

void CommonWebPacketProcess::Send_Packet_FishingResult(std::int32_t iSkillID, bool bSuccess, CommonCallBack funcSuccess,
                                                       CommonCallBackInt funcFail) {
  if (Waits([=, this] { Send_Packet_FishingResult(iSkillID, bSuccess, funcSuccess, funcFail); })) return;
  const auto done = [=](const engine::Json&, int) {
    // Marked before the shown bag is reloaded, so that the reload finds the old contents out of
    // date.
    RecvGlobalData::Instance().SetNeedRefreshMMOItemData(true);
    ClientFront::current().ReloadShownBag();
    Call(funcSuccess);
  };
  if (Send({packet::FishingResult, {iSkillID, bSuccess ? 1 : 0}, done, funcFail})) g_bSendScore = false;
}

}  // namespace client
