/*
 * Carries the steps of two players in the lobby between their devices by named relay calls. A
 * Send_ method calls a name on the RelayView, and the method that onCreate registered under it
 * receives the call and passes it on to the panel concerned. Players who are ready gather in
 * ms_listReady on the host, and when both are there, its onFrame closes the room and starts the
 * game for both.
 */
#include "lobby/lobby_view.h"

#include <utility>

#include "engine/core/find.h"
#include "engine/relay/relay_client.h"
#include "engine/relay/relay_template.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_panel.h"
#include "lobby/panel_difficulty_select.h"
#include "lobby/panel_mode_select.h"
#include "lobby/panel_player_select.h"
#include "lobby/panel_ready.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/lockstep_view.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/common_web_packet_process.h"

namespace client {
namespace {

using Keep = engine::RelayView::Keep;
constexpr const char* kTemplate = "LobbyView";
constexpr std::size_t kPlayers = 2;

}  // namespace

void LobbyView::AddTemplate(engine::World& kWorld) {
  static const engine::World* known = nullptr;
  // The lobby calls this each time it is created, but the same world needs the template only once.
  if (known == &kWorld) return;
  known = &kWorld;
  engine::addRelayTemplate<LobbyView>(kWorld, kTemplate);
}

bool LobbyView::IsRoomFull() { return engine::RelayClient::of(engine::World::current()).members().size() == kPlayers; }

void LobbyView::onCreate() {
  m_view = object().getOrAdd<engine::RelayView>();
  m_view->answer("GoGameReal", this, &LobbyView::GoGameReal);
  m_view->answer("GoCharacterSelect", this, &LobbyView::GoCharacterSelect);
  m_view->answer("GoDifficultySelect", this, &LobbyView::GoDifficultySelect);
  m_view->answer("OnReadyButton", this, &LobbyView::OnReadyButton);
  m_view->answer("SetCursor", this, &LobbyView::SetCursor);
  m_view->answer("SetSelect", this, &LobbyView::SetSelect);
  m_view->answer("SetDifficultCursor", this, &LobbyView::SetDifficultCursor);
  m_view->answer("ReadyLobby", this, &LobbyView::ReadyLobby);
  // The friend's copy must answer calls as well, so it registers above. Only the player's own view
  // becomes Instance and empties the ready lists; a friend's copy that appears later must not wipe
  // what was already gathered.
  if (!m_view->mine()) return;
  Instance = this;
  ms_listReady.clear();
  LockStepView::ms_listSceneLoadingReady.clear();
}

void LobbyView::onDestroy() {
  // When the friend's copy goes, the player's own view stays reachable.
  if (Instance == this) Instance.reset();
}

void LobbyView::onFrame() {
  engine::RelayClient& relay = engine::RelayClient::of(world());
  // Only the host's own view decides. The list stays at two afterwards, so without m_bGoScene the
  // call would go out on each further frame.
  if (m_bGoScene || !m_view->mine() || !relay.isMaster() || ms_listReady.size() != kPlayers) return;
  m_bGoScene = true;
  // Closed before the start is announced, so that nobody enters a match that is beginning.
  relay.setRoomOpen(false);
  m_view->callAll(Keep::Yes, "GoGameReal");
}

// --- who may say what ---

bool LobbyView::IsHosts() const { return m_view->owner() == engine::RelayClient::of(world()).master(); }

bool LobbyView::SpeaksFor(std::int32_t iPlayerID) const {
  // The two players are numbered 0 and 1. On player 0's device, the own view may speak only for 0
  // and the friend's copy only for 1 - 0 = 1.
  return m_view->mine() ? iPlayerID == LockStepManager::ms_iMyPlayerID
                        : iPlayerID == 1 - static_cast<std::int32_t>(LockStepManager::ms_iMyPlayerID);
}

// --- both devices go on ---

// The host's difficulty goes out once more right before: the friend may just have moved the cursor.
void LobbyView::Send_GoCharacterSelect() {
  // The level counts from 1 and the cursor from 0, so level 3 goes out as 2.
  if (Lobby::ms_bNeedDifficultySelect) Send_SetDifficultCursor(CommonGameManagerUtil::ms_iDifficultyLevel - 1);
  m_view->callAll(Keep::Yes, "GoCharacterSelect");
}

void LobbyView::Send_GoDifficultySelect() { m_view->callAll(Keep::Yes, "GoDifficultySelect"); }

void LobbyView::GoCharacterSelect() {
  // Both players have a view, but only the host's may lead on to the next screen.
  if (!IsHosts()) return;
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->SetGoneOn();
  if (Panel_DifficultySelect::Instance) Panel_DifficultySelect::Instance->SetDecided(true);
  LobbyPanel::GoTo(kPlayerSelect);
}

void LobbyView::GoDifficultySelect() {
  // Ignored where the panel is absent or the chosen game has no choice of difficulty.
  if (!Panel_DifficultySelect::Instance || !Lobby::ms_bNeedDifficultySelect) return;
  Panel_DifficultySelect::Instance->SetDecided(false);
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->SetGoneOn();
  LobbyPanel::GoTo(kDifficultySelect);
}

void LobbyView::GoGameReal() {
  if (IsHosts()) CommonGameManagerUtil::GoGameReal();
}

// --- cursors and picks ---

void LobbyView::Send_SetDifficultCursor(std::int32_t iSelectIndex) {
  m_view->callAll(Keep::Yes, "SetDifficultCursor", iSelectIndex);
}

void LobbyView::SetDifficultCursor(std::int32_t iSelectIndex) {
  if (Panel_DifficultySelect::Instance) Panel_DifficultySelect::Instance->TakeCursor(iSelectIndex);
}

void LobbyView::Send_SetCursor(std::int32_t iPlayerID, std::int32_t iSelectIndex) {
  m_view->callAll(Keep::Yes, "SetCursor", iPlayerID, iSelectIndex);
}

void LobbyView::SetCursor(std::int32_t iPlayerID, std::int32_t iSelectIndex) {
  // A cursor for a number that this view doesn't speak for is dropped, and so is one that comes
  // while the panel is absent.
  if (SpeaksFor(iPlayerID) && Panel_PlayerSelect::Instance) {
    Panel_PlayerSelect::Instance->SetCursor(iPlayerID, iSelectIndex);
  }
}

void LobbyView::Send_SetSelect(std::int32_t iPlayerID, std::int32_t iSelectIndex) {
  m_view->callAll(Keep::Yes, "SetSelect", iPlayerID, iSelectIndex);
}

void LobbyView::SetSelect(std::int32_t iPlayerID, std::int32_t iSelectIndex) {
  if (SpeaksFor(iPlayerID) && Panel_PlayerSelect::Instance) {
    Panel_PlayerSelect::Instance->SetSelect(iPlayerID, iSelectIndex);
  }
}

// --- ready ---

void LobbyView::Send_OnReadyButton(const ReadyData& kData) {
  // The first six parameters travel one by one and those from kLeast on as a list, so there must
  // be at least six, and kLeast has to match that number. With eight of them, two go into the
  // list.
  const auto& p = kData.iParams.GetAll();
  const std::vector<std::int32_t> further(p.begin() + ReadyParams::kLeast, p.end());
  m_view->callAll(Keep::Yes, "OnReadyButton", kData.iPlayerID, p[0], p[1], p[2], p[3], p[4], p[5], kData.lUserIDX,
                  further);
}

void LobbyView::OnReadyButton(std::int32_t iPlayerID, std::int32_t iParam1, std::int32_t iParam2, std::int32_t iParam3,
                              std::int32_t iParam4, std::int32_t iParam5, std::int32_t iParam6, std::int64_t lUserIDX,
                              const std::vector<std::int32_t>& listFurtherParam) {
  if (!SpeaksFor(iPlayerID) || !Panel_Ready::Instance) return;
  // Put together in the sender's order, the six first and then the list, since the parameters are
  // told apart by place.
  std::vector<std::int32_t> params{iParam1, iParam2, iParam3, iParam4, iParam5, iParam6};
  params.insert(params.end(), listFurtherParam.begin(), listFurtherParam.end());
  Panel_Ready::Instance->RecvReady({iPlayerID, ReadyParams(std::move(params)), lUserIDX});
  // Ready can arrive repeatedly, but only the first one to get here goes on to the friend request.
  if (std::exchange(m_bSendFriend, true)) return;
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr) return;
  // Who plays together are friends from then on.
  web->WhenFree([web, lUserIDX] { web->Send_Packet_Friend(lUserIDX, Lobby::GetNowGameID()); });
}

void LobbyView::Send_ReadyLobby(std::int32_t iPlayerID) {
  engine::RelayClient& relay = engine::RelayClient::of(world());
  // The host keeps the list, so it enters itself directly, while the friend's device sends its
  // number to the host alone.
  if (relay.isMaster()) return ms_listReady.push_back(iPlayerID);
  m_view->callMember(relay.master(), "ReadyLobby", iPlayerID);
}

void LobbyView::ReadyLobby(std::int32_t iPlayerID) {
  // A repeated number is dropped: onFrame only counts entries, so one player entered twice would
  // pass for two.
  const bool known = engine::contains(ms_listReady, iPlayerID);
  if (SpeaksFor(iPlayerID) && !known) ms_listReady.push_back(iPlayerID);
}

}  // namespace client
