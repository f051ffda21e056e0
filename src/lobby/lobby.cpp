#include "lobby/lobby.h"

#include <utility>

#include "engine/scene/description.h"
#include "fixed/frame_timer.h"
#include "foundation/kept.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/best_score.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby_panel.h"
#include "lobby/lobby_view.h"
#include "lobby/mini_video_player.h"
#include "lobby/panel_mode_select.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_root.h"
#include "lockstep/play/relay_manager.h"
#include "net/socket/async_update.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/panel_changer.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"

namespace client {
namespace {

void PlayMusic() { SoundManager::PlayBGM("LocalBGM2", true, true); }

}  // namespace

void Lobby::describe(engine::Description& d) {
  d.operation("ClickAButton", &Lobby::ClickAButton).operation("ClickBButton", &Lobby::ClickBButton);
}

// --- the choice ---

void Lobby::ChoiseGame(std::int32_t iIndex) {
  ms_iGameIndex = iIndex;
  const GameInfo* game = DataManager::Instance().GetGameData(iIndex);
  if (game == nullptr) return;
  ms_bNeedTransformVideo = game->m_bTransVideo;
  ms_bNeedDifficultySelect = game->m_bNeedDifficulty;
  ms_bNeedReadyPanel = game->m_bNeedReady;
  ms_bNeedCharacterSelect = game->m_iPlayerDescID > 0;
  // A game without a choice of difficulty begins with the first one, not with that of the last game.
  if (!ms_bNeedDifficultySelect) CommonGameManagerUtil::ms_iDifficultyLevel = 1;
  kept::LastGame.Set(iIndex);
}

std::int32_t Lobby::GetFirstPanel() {
  if (ms_bNeedDifficultySelect) return kDifficultySelect;
  return ms_bNeedCharacterSelect ? kPlayerSelect : kReady;
}

void Lobby::ClickAButton() {
  PanelBase* panel = PadRoot::ms_bEnable ? PanelChanger::GetCurPanel() : nullptr;
  if (panel) panel->ClickAButton();
}

void Lobby::ClickBButton() {
  PanelBase* panel = PadRoot::ms_bEnable ? PanelChanger::GetCurPanel() : nullptr;
  if (panel) panel->ClickBButton();
}

// --- its beginning ---

void Lobby::onCreate() {
  if (!Init()) return;
  ms_bLobby = true;
  WindowManager::ResetDisableEscape();
  AsyncUpdate::DisableRealTimeNetwork(true);
  FrameTimer::ResumeFrame();       // a result stops it, and effects with it
  FrameTimer::SetFrameTick(true);  // a match for two has its own
  LobbyView::AddTemplate(world());
}

void Lobby::onStart() {
  MMOResourceTableManager::Instance().Initialize();  // before anyone asks what the player wears
  run(Open());
}

engine::Routine Lobby::Open() {
  SceneChanger::SetStartScene("Lobby");
  // A screen that was opened before the lobby's first one would be closed by that again.
  PanelChanger::SetEnable(false);
  ServiceManager* services = ServiceManager::Instance();
  if (services) services->InitIAP();
  if (SoundManager* sounds = SoundManager::Instance()) {
    sounds->UnloadAllEnv();
    sounds->UnloadAllSFX();
  }
  co_await BundleManager::Initialize();
  if (RelayManager::ms_bConnected) RelayManager::Instance()->DisConnectRelay();
  PlayMusic();
  co_await engine::endOfFrame();
  BestScore::ShowBestScore(false);
  if (TopMenu* menu = TopMenu::Instance()) menu->RefreshAll();
  PanelChanger::SetEnable(true);
  PanelChanger::OpenPanel(kGameList);
  if (services) services->Load_Intersiti();
  if (!ms_bFirst && LockStepManager::ms_singleGame) ReturnFromGame();
  ms_bFirst = false;
}

// Back to where the game was begun, ready for the next try.
void Lobby::ReturnFromGame() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  RecvGameData* data = store.GetRecvGameDataNowGame();
  if (data == nullptr || data->m_bNeedRefresh) return;
  Advertisements::current().Req_Banner(false);
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  const bool bUnlocked = data->IsNewDifficultyUnlocked();
  if (!game->m_bIsSeason) PanelChanger::OpenPanel(kModeSelect);
  if (ms_bNeedDifficultySelect) PanelChanger::OpenPanel(kDifficultySelect);
  if (!bUnlocked) {
    if (ms_bNeedCharacterSelect) PanelChanger::OpenPanel(kPlayerSelect);
    PanelChanger::OpenPanel(kReady);
    return;
  }
  data->SaveLockedDifficulty();
  TellPlayer(string_id::Unlocked, {});
}

// --- the end of a room ---

engine::RoutineHandle Lobby::LeadOn(engine::Routine kWay) {
  Lobby* lobby = Instance();
  if (lobby == nullptr) return {};
  std::erase_if(lobby->m_listWay, [](const engine::RoutineHandle& way) { return !way.running(); });
  return lobby->m_listWay.emplace_back(lobby->run(std::move(kWay)));
}

// Else it would take the player on to a screen or into a match where nobody else comes any more.
void Lobby::StopLeadingOn() {
  for (engine::RoutineHandle& way : m_listWay) way.stop();
  if (MiniVideoPlayer* film = MiniVideoPlayer::Instance()) film->ShowTexture(false);
  PlayMusic();  // the film had stopped it
  WindowManager::ResetDisableEscape();
}

void Lobby::GoGameList() {
  if (PanelChanger::Instance() == nullptr) return;
  StopLeadingOn();
  WindowManager::CloseRankingPopup(false);
  TopMenu::SetActive(true);
  TopTitle::SetActive(true);
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->StartAt(Panel_ModeSelect::kPlayMode);
  while (!PanelChanger::GetEnable()) PanelChanger::SetEnable(true);
  PanelChanger::CloseAll({}, true, false);
  PanelChanger::OpenPanel(kGameList);
}

void Lobby::LeaveRoom() {
  RelayManager::Instance()->LeaveRoom();
  GoGameList();
  if (!Panel_ModeSelect::Instance) return;
  Panel_ModeSelect::Instance->StartAt(Panel_ModeSelect::kMultiMode);
  LobbyPanel::GoTo(kModeSelect);
  LockStepManager::ms_singleGame = false;  // the line to the relay stands
}

void Lobby::TellFriendLeft() {
  RelayManager::Instance()->LeaveRoom();  // its name is free again
  StopLeadingOn();
  WindowManager::OpenWaitingDialog(StringManager::GetString(string_id::FriendLeft), [self = engine::Ref(this)] {
    if (RelayManager::ms_bConnected) RelayManager::Instance()->DisConnectRelay();
    if (self) self->GoGameList();
  });
}

}  // namespace client
