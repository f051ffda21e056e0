// Playing mini-games: start, restart, score, rankings, hearts and opponents.
#include <utility>

#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/chosen_play.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"
#include "tables/data_manager.h"

namespace client {
namespace {

// Sends the steps of a mini-game to the server and books the replies in RecvGlobalData. A start or
// restart that Send takes clears g_bSendScore, and sending a score sets it, so a second score for
// the same play is dropped. SetPlay notes the score and wipes what the previous reply brought;
// EndPlay then sorts the result codes, books money and hearts through TakeScoreReply and, after a
// new best, marks the rankings for a refresh. Ranking requests go out only while their lists need
// one.
void SetPlay(std::int64_t lScore) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.m_iInstancePlayScore = lScore;
  store.m_iRecvAddCoin = store.m_iRecvScore = 0;
  store.m_bNewScore = false;
}

void EndSeason() {
  GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const engine::DateTime now = RecvGlobalData::Instance().GetNowTime();
  // The season's end is kept on the table's clock, so the current time is shifted by
  // kTableUtcOffset before it is stored.
  if (game != nullptr) game->m_dateSeasonEnd = now.addHours(GameInfo::kTableUtcOffset);
}

// Refused scores change the money, too.
void TakeScoreReply(const engine::Json& objReply) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  if (objReply["coin"].exists()) {
    // The reply holds the new total, so the old one must be kept before it is overwritten. With
    // 120 coins before and 150 in the reply, m_iRecvAddCoin becomes 30.
    const std::int64_t previous = store.m_iCoin;
    store.m_iCoin = objReply["coin"].asInt64();
    store.m_iRecvAddCoin = Difference(store.m_iCoin, previous);
  }
  if (objReply["score"].exists()) store.m_iRecvScore = objReply["score"].asInt64();
  // Asked before the new heart count is stored and again after it. Only a change from not charging
  // to charging starts the heart clock at the current time; a charge already running keeps its
  // date.
  const bool charged = store.EnableHeartCharge();
  if (objReply["heart"].exists()) store.m_iHeart = objReply["heart"].asInt64();
  if (!charged && store.EnableHeartCharge()) {
    store.m_iHeartRemaining = 0;
    store.m_dateLastHeart = store.GetNowTime();
  }
  ClientFront::current().RefreshMoney(eMoneyDisplay::All);
}

void RefreshRankings() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.SetNeedRefreshFriendListNowGame(true);
  store.SetNeedRefreshRankList(store.GetNowGameID(), true);
  store.SetNeedRefreshRankByMyRankList(store.GetNowGameID(), true);
}

void EndPlay(const engine::Json& objReply, int iResult, const CommonCallBack& funcSuccess,
             const CommonCallBackInt& funcFail) {
  switch (iResult) {
    case result::ScoreNotTaken:
      // The flag is lowered so that the score can be sent again. Neither callback runs here, and
      // the money stays as it was.
      CommonWebPacketProcess::g_bSendScore = false;
      return;
    case result::SessionOver:
      CommonWebPacketProcess::g_bSendScore = false;
      return CommonWebPacketProcess::EndSession();
    // A season that ended on the server counts as a success with no score: the local season is
    // closed, the play score goes back to 0, and the reply's money is not read.
    case result::SeasonOver:
      EndSeason();
      SetPlay(0);
      return Call(funcSuccess);
  }
  TakeScoreReply(objReply);
  // The fail callback built by Send_Packet_Score lowers g_bSendScore before it tells the caller.
  // After Done or NewBest the flag stays up until the next start or restart.
  if (iResult != result::Done && iResult != result::NewBest) return Call(funcFail, iResult);
  if (iResult == result::NewBest) {
    RecvGlobalData::Instance().m_bNewScore = true;
    RefreshRankings();
  }
  Call(funcSuccess);
}

// Replaces the whole heart state, without the checks for absent fields that TakeScoreReply makes,
// so it suits only a reply that carries all of these fields.
void TakeHearts(const engine::Json& objReply) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.m_iMaxHeart = objReply["heart_max_count"].asInt();
  store.m_iHeartChargeSeconds = objReply["heart_charge_time"].asInt();
  store.m_iHeart = objReply["heart"].asInt();
  store.m_iHeartRemaining = objReply["heart_remaining"].asInt();
  ReadDate(store.m_dateLastHeart, objReply["last_heart_upd_date"]);
  store.SetServerTime(objReply["now"]);
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_GameStart(CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const std::int32_t game = RecvGlobalData::GetNowGameID();
  // The flag falls as soon as Send returns true, not when the reply comes. If Send returns false,
  // the previous play's flag is left alone.
  if (Send({packet::GameStart, {game}, JustCall(funcSuccess), funcFail})) g_bSendScore = false;
}

bool CommonWebPacketProcess::IsGameStartUnanswered() const {
  // The request is rebuilt from the same operation and game number, with empty callbacks, just to
  // look it up. It therefore answers for the game chosen now, not for one chosen earlier.
  return m_kUnanswered.Has({packet::GameStart, {RecvGlobalData::GetNowGameID()}, {}, {}});
}

void CommonWebPacketProcess::Send_Packet_GameRestart(CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData::Instance().TakeMoney(objReply);
    ClientFront::current().RefreshMoney(eMoneyDisplay::Jewel);
    Call(funcSuccess);
  };
  const std::int32_t game = RecvGlobalData::GetNowGameID();
  if (Send({packet::GameRestart, {game}, done, funcFail})) g_bSendScore = false;
}

void CommonWebPacketProcess::Send_Packet_Score(std::int64_t lScore, eHeroDefine eCharNum, CommonCallBack funcSuccess,
                                               CommonCallBack funcFail, std::int32_t iMemoryGameWin) {
  if (g_bSendScore) return;
  // A score outside the season is not sent. The play is recorded as 0 and the caller still gets
  // its success.
  if (RecvGlobalData::Instance().CheckSeasonState(ChosenGame::ms_iGameIndex) != 0) {
    SetPlay(0);
    return Call(funcSuccess);
  }
  g_bSendScore = true;
  // The season may end while the score waits, so each attempt begins here.
  const CommonCallBack again = [=, this] {
    // Without lowering the flag first, the repeated call would stop at the guard above and the
    // score would be lost.
    g_bSendScore = false;
    Send_Packet_Score(lScore, eCharNum, funcSuccess, funcFail, iMemoryGameWin);
  };
  // The flag is already up while the score waits, so another call in the meantime is ignored.
  if (Waits(again)) return;
  SetPlay(lScore);
  const CommonCallBackInt fail = [=](int) {
    g_bSendScore = false;
    Call(funcFail);
  };
  const auto done = [=](const engine::Json& objReply, int iResult) { EndPlay(objReply, iResult, funcSuccess, fail); };
  const std::int32_t game = RecvGlobalData::GetNowGameID();
  std::vector<WebValue> values{game, {}, {}, {}, iMemoryGameWin};
  // A negative iMemoryGameWin means an ordinary score: score, character and difficulty are filled
  // and the last place stays empty. Zero or more sends just the game and that number. The
  // difficulty goes out counted from zero, so level 3 is sent as 2.
  if (iMemoryGameWin < 0) {
    values = {game, lScore, static_cast<std::int32_t>(eCharNum), ChosenPlay::ms_iDifficultyLevel - 1, {}};
  }
  Send({packet::Score, std::move(values), done, fail, again});
}

bool CommonWebPacketProcess::Send_Packet_MyRank(std::int32_t iGameNum, CommonCallBack funcSuccess,
                                                CommonCallBack funcFail) {
  // False means that nothing was sent, and then neither callback runs. Callers must go on by
  // themselves with the list they have.
  if (!RecvGlobalData::Instance().GetNeedRankByMyRankRefresh(iGameNum)) return false;
  const auto done = [=](const engine::Json& objReply, int) {
    RecvFriendData* ranks = RecvGlobalData::Instance().GetRecvRankDataByMyRank(iGameNum);
    if (ranks != nullptr) ranks->SetData(eFriendListType::Friend, objReply, "ranks", true, false);
    Call(funcSuccess);
  };
  return Send({packet::MyRank, {iGameNum}, done, WithoutCode(funcFail)});
}

bool CommonWebPacketProcess::Send_Packet_Rank(std::int32_t iGameNum, CommonCallBack funcSuccess,
                                              CommonCallBack funcFail) {
  if (!RecvGlobalData::Instance().GetNeedRankRefresh(iGameNum)) return false;
  const auto done = [=](const engine::Json& objReply, int) {
    RecvFriendData* ranks = RecvGlobalData::Instance().GetRecvRankData(iGameNum);
    if (ranks != nullptr) ranks->SetData(eFriendListType::Friend, objReply, "ranks", false, false);
    Call(funcSuccess);
  };
  return Send({packet::Rank100, {iGameNum}, done, WithoutCode(funcFail)});
}

bool CommonWebPacketProcess::Send_Packet_CheckHeart(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  // Without a session there are no hearts to ask for, so the caller gets false and no callback.
  if (RecvGlobalData::Instance().m_lSession == 0) return false;
  const auto done = [=](const engine::Json& objReply, int) {
    TakeHearts(objReply);
    Call(funcSuccess);
  };
  return Send({packet::CheckHeart, {}, done, WithoutCode(funcFail), {}, false});
}

void CommonWebPacketProcess::Send_Packet_GameTargetIDX(std::int32_t iPlayerID, std::int64_t lTargetIDX,
                                                       OnGameTarget funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    TargetIDXData target;
    // The record is read first, because the lines below overwrite or decode some of its fields.
    // The player number is the caller's own, handed back so that the answer can be matched to it.
    ReadRecord(target, objReply);
    target.m_iPlayerID = iPlayerID;
    target.m_kParams = ReadReadyParams(objReply);
    target.m_strName = GameUtil::Base64Decoding(target.m_strName);
    target.m_bIsDummy = lTargetIDX <= 0;
    Call(funcSuccess, target);
  };
  // Zero or a negative number names no opponent: the place is sent empty, and the result is marked
  // as a dummy by the same test.
  const WebValue target = lTargetIDX > 0 ? WebValue(lTargetIDX) : WebValue();
  Send({packet::GameTargetIDX, {RecvGlobalData::GetNowGameID(), target}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_MMOGame_Result(std::int32_t iKillCount, CommonCallBackInt funcSuccess,
                                                        CommonCallBackInt funcFail) {
  // The coins go just to the callback; the stored total is not changed here.
  const auto done = [=](const engine::Json& objReply, int) { Call(funcSuccess, objReply["coin"].asInt()); };
  Send({packet::MMOGame_Result, {iKillCount}, done, funcFail});
}

}  // namespace client
