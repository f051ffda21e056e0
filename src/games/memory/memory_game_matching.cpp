/*
 * Brings a match from the waiting screen to its start. ProcessMatching connects, then polls until
 * two users are in m_listUserData and each has a look, while SetReadyData adds them from outside
 * the routine. Each user passes through AddUser and DressUser to FinishUser, at once or after a
 * web answer. Against another device the state changes only when PlayGame is called; against the
 * device's own participant, and in the test start, the routine changes it itself.
 */
#include <algorithm>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "foundation/awaited_call.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/panel_memory_hud.h"
#include "net/socket/async_update.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"

namespace client {

engine::Routine MemoryGameManager::ProcessMatching() {
  if (m_bStartMemoryScene) {
    co_await AddTestPlayers();
    co_return ChangeState(eMemoryGameState::Start);
  }
  m_kHUD->SetWait(0);
  AsyncUpdate::Instance()->StartAsync(eConnectTarget::Memory);
  AsyncUpdate::ms_bUpdatePause = false;
  // Asked for anew on each connection that takes the place of a broken one.
  for (; ms_iMatchState == -1; co_await engine::nextFrame()) {
    if (!ms_bTryConnected) ms_bTryConnected = TcpPacketSend::Send_PVP_CONNECT_REQ();
  }

  m_kHUD->SetWait(1);
  // Started before the poll, so the half second below counts from here: users complete after 0.2 s
  // still leave 0.3 s of waiting, and after 0.7 s none.
  m_kStateTimer.Reset();
  while (!AreUsersComplete()) co_await engine::nextFrame();
  // Has to follow the loop above, since AdjustDummy reads both entries of the list without
  // checking its size, and precede SetWaitMatch, so that the users are shown after the adjustment.
  if (IsDummy()) AdjustDummy();
  constexpr float kShortestWait = 0.5f;
  while (m_kStateTimer.GetElapsedTime() < kShortestWait) co_await engine::nextFrame();
  const AwaitedCall shown;
  m_kHUD->SetWaitMatch(m_listUserData, shown);
  while (!shown.Came()) co_await engine::nextFrame();
  m_kHUD->SetWaitEmpty();
  co_await engine::waitSeconds(1);
  if (!IsDummy()) {
    constexpr float kShortWait = 2;
    // The routine ends without changing the state. If two seconds pass and it is still running,
    // only the waiting display returns; the match goes on when PlayGame comes.
    m_kRequests.AskStart();
    co_await engine::waitSeconds(kShortWait);
    co_return m_kHUD->SetWait(0);  // the other device takes longer
  }
  AsyncUpdate::DisableRealTimeNetwork(true);  // nobody is left to talk to
  ChangeState(eMemoryGameState::Start);
}

void MemoryGameManager::PlayGame() {
  m_kRequests.bLoading = false;
  // The test for Matching keeps a repeated or late call from throwing a running match back to
  // Start. The loading flag is cleared in either case.
  if (m_eCurrState == eMemoryGameState::Matching) ChangeState(eMemoryGameState::Start);
}

void MemoryGameManager::OnErrorMatching() {
  m_kHUD->SetWaitEmpty();
  if (PanelChanger* panels = PanelChanger::Instance()) panels->GoLobby();
  WindowManager::DisableEscape();
}

// --- participants ---

engine::Routine MemoryGameManager::AddTestPlayers() {
  // Not positive, so DressUser gives this user the default look without asking the web server. The
  // first test user takes the device's own id.
  constexpr std::int64_t kOtherIDX = -11;
  SetReadyData(0, {RecvGlobalData::Instance().m_lIdx, "ScenePlayer1", 0, {}, false});
  co_await engine::waitSeconds(1);
  SetReadyData(1, {kOtherIDX, "ScenePlayer2", 0, {}, true});
}

void MemoryGameManager::SetReadyData(std::int32_t iPlayerID, const MemoryReadyData& kData) {
  // A negative id becomes a huge number here, so the single comparison with the size refuses both
  // ends: with two actors, -1 and 2 are turned away, as is an id that already has a user.
  const auto slot = static_cast<std::size_t>(iPlayerID);
  if (slot >= m_listActor.size() || GetUserData(iPlayerID) != nullptr) {
    return engine::logWarning("The card battle has no place for player " + std::to_string(iPlayerID));
  }
  const auto user = std::make_shared<MemoryGameUserData>(iPlayerID);
  user->SetIDX(kData.lIdx);
  user->SetParams(kData.iParams);
  user->SetName(kData.strName);
  user->SetRating(kData.lScore);
  // Set before the dummy logic is fetched below: MemoryGamePlayer::SetUserData adds that component
  // only for a user that already carries the flag, and GetDummyLogic gives null without it.
  user->SetIsDummy(kData.bDummy);
  user->SetActor(m_listActor[slot].get());
  if (user->IsMine()) m_kRequests.iPlayerID = iPlayerID;
  if (kData.bDummy && user->GetActor()) ms_kDummyPlayerLogic = user->GetActor()->GetDummyLogic();
  AddUser(user);
}

void MemoryGameManager::AddUser(const MemoryGameUserDataPtr& kUserData) {
  m_listUserData.push_back(kUserData);
  // Users may be reported in either order. If player 1 comes before player 0, the list still ends
  // up as 0, 1.
  std::sort(m_listUserData.begin(), m_listUserData.end(),
            [](const auto& a, const auto& b) { return a->GetPlayerID() < b->GetPlayerID(); });
  DressUser(kUserData);
}

// Picks the look by who the user is: the device's own from the global data, the default for ids of
// zero or less, and otherwise one from the web server. A failed request falls back to the default
// too, so each of these ways leads to FinishUser and the match isn't held up.
void MemoryGameManager::DressUser(const MemoryGameUserDataPtr& kUserData) {
  if (kUserData->IsMine()) return FinishUser(*kUserData, RecvGlobalData::Instance().GetUserCustomData());
  // The unused int lets the same lambda serve as the failure callback and be called without
  // arguments. It holds the shared pointer by value, as it may run long after this method has
  // returned.
  const auto withoutLook = [this, kUserData](int = 0) {
    FinishUser(*kUserData, MMOCustomUtility::GetDefaultUserCustomData());
  };
  if (kUserData->GetUserIDX() <= 0) return withoutLook();
  m_kServer.Ask(
      [this, kUserData](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto dress = [this, kUserData] {
          // Read inside the callback and not earlier, because the character info is in the global
          // data only once the answer has come.
          FinishUser(*kUserData, RecvGlobalData::Instance().m_kRecvCharacterInfoData.m_kUserCustomData);
        };
        web.Send_Packet_CharacterInfo(kUserData->GetUserIDX(), answer(dress), answer.Failure());
      },
      withoutLook);
}

void MemoryGameManager::FinishUser(MemoryGameUserData& kUserData, const MMOUserCustomData& kLook) {
  kUserData.SetCustomData(kLook);
  kUserData.SpawnPlayer();
  // shared_from_this needs an object that a shared pointer already owns, which make_shared in
  // SetReadyData provides.
  m_kHUD->SetUIUserState(kUserData.GetPlayerID(), kUserData.shared_from_this());
}

// The number alone isn't enough: a user is in the list from AddUser on, while its look may still
// be on its way.
bool MemoryGameManager::AreUsersComplete() const {
  return m_listUserData.size() == 2 && std::none_of(m_listUserData.begin(), m_listUserData.end(),
                                                    [](const auto& user) { return user->NeedCustomData(); });
}

void MemoryGameManager::AdjustDummy() {
  const auto& tables = MemoryGameDataManager::Instance();
  const MemoryGameArenaData* arena =
      tables.GetArenaData(tables.GetArena(m_listUserData[0]->GetRating(), m_listUserData[1]->GetRating()));
  if (arena == nullptr) return;
  // Sorts the two by the dummy flag, since the dummy may have either player id. The pair holds its
  // own copies of the shared pointers and lives until the method ends.
  const auto& [own, dummy] = m_listUserData[0]->GetIsDummy() ? std::pair(m_listUserData[1], m_listUserData[0])
                                                             : std::pair(m_listUserData[0], m_listUserData[1]);
  MemoryGameDummy::AdjustParams(*arena, *own, *dummy);
  // Health, attack and defence are derived from the params, so they are computed again after
  // AdjustParams and before the HUD is refreshed. This also refills the health.
  if (dummy->GetActor()) dummy->GetActor()->UpdateUserData();
  m_kHUD->UpdateUserState(dummy->GetPlayerID());
}

// Null where no user has this id. SetReadyData relies on that to find out whether a place is free,
// and GetActor to give null in turn.
MemoryGameUserData* MemoryGameManager::GetUserData(std::int32_t iPlayerID) const {
  return engine::findBy(m_listUserData, iPlayerID, &MemoryGameUserData::GetPlayerID).get();
}

MemoryGamePlayer* MemoryGameManager::GetActor(std::int32_t iPlayerID) const {
  const MemoryGameUserData* user = GetUserData(iPlayerID);
  return user ? user->GetActor() : nullptr;
}

}  // namespace client
