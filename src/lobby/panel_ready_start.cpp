// The way from the ready screen into the game.
#include <utility>
#include <vector>

#include "engine/core/text.h"
#include "engine/ui/tween_player.h"
#include "foundation/callbacks.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/mini_video_player.h"
#include "lobby/panel_ready.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/money/buy_popup.h"
#include "services/advertisements.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

constexpr double kLastHours = 2;  // of a season: whoever starts then is warned

constexpr engine::Color kGreenText{0x10 / 255.0f, 0x44 / 255.0f, 0x17 / 255.0f, 1};
constexpr engine::Color kYellowText{0x41 / 255.0f, 0x0D / 255.0f, 0x05 / 255.0f, 1};

void OfferHearts() { WindowManager::OpenBuyPopup(static_cast<std::int32_t>(eBuyPopupType::BuyPopup_Heart)); }

void TellSeasonOver() {
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::SeasonOver, [] {
    // The title is looked up when the button is pressed, as it may be gone by then.
    if (TopTitle* title = TopTitle::Instance()) title->OnButtonHome();
  });
}

}  // namespace

void Panel_Ready::OnReadyButton() {
  const Game game = GetGame();
  if (m_bSendWebPacket || m_kItemList.IsWaiting() || HasLaunched() || !game) return;
  // A heart is needed only for a new start. One that is paid for, or asked for without an answer,
  // goes on with none left.
  const bool bPaid =
      CommonGameManagerUtil::IsStartPaid() || CommonWebPacketProcess::Instance()->IsGameStartUnanswered();
  if (!bPaid && RecvGlobalData::Instance().m_iHeart <= 0) return OfferHearts();
  if (!game.kRow->m_bIsSeason || CheckSeason(game)) SendPacketGameStart();
}

// True means the start can go on at once. False means a popup has taken over: either the season is
// over, or the player has to confirm, and then the Yes button itself calls SendPacketGameStart.
bool Panel_Ready::CheckSeason(const Game& kGame) {
  if (RecvGlobalData::Instance().CheckSeasonState(Lobby::ms_iGameIndex) != 0) {
    TellSeasonOver();
    return false;
  }
  const engine::DateTime end = kGame.kRow->GetSeasonEndLocalTime();
  // With an end at 20:00, a start at 17:59 passes and one from 18:00 on is questioned.
  if (RecvGlobalData::Instance().GetNowLocalTime() < end.addHours(-kLastHours)) return true;
  const std::string message =
      engine::fill(StringManager::GetString(string_id::SeasonEndsAt), {end.format("yyyy.MM.dd HH:mm:ss")});
  // The popup can outlive this panel, so the call is bound to the panel being alive.
  const auto start = IfAlive(this, &Panel_Ready::SendPacketGameStart);
  const auto button = [](std::int64_t lTextID, const char* strSprite, engine::Color kColor, CommonCallBack func = {}) {
    return PopupCustomButtonData{std::move(func), strSprite, StringManager::GetString(lTextID), kColor};
  };
  WindowManager::OpenCustomPopup(message, {},
                                 {button(string_id::No, "common_btn_green", kGreenText),
                                  button(string_id::Yes, "common_btn_yellow", kYellowText, start)});
  return false;
}

void Panel_Ready::SendPacketGameStart() {
  // A start already paid for needs no request and spends nothing more.
  if (const Game game = GetGame(); game && CommonGameManagerUtil::IsStartPaid()) return Begin(game);
  // OnReadyButton tests this flag too, but the popup's Yes comes here directly, so a second
  // request has to be stopped here as well.
  if (std::exchange(m_bSendWebPacket, true)) return;
  m_kServer.Ask(
      [this, game = Lobby::GetNowGameID()](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (Lobby::GetNowGameID() != game) return;
        web.Send_Packet_GameStart(answer([this, game] { GameStartPacket_Success(game); }), answer.Failure());
      },
      [this](int iResult) { GameStartPacket_Error(iResult); });
}

void Panel_Ready::GameStartPacket_Error(int iResult) {
  // Released first, whatever the error, so that the player can try again.
  m_bSendWebPacket = false;
  // With the session over there is nothing left to read again or to offer on this screen.
  if (RecvGlobalData::Instance().m_bSessionOver) return;
  ReadWhatIsInDoubt();
  if (iResult == result::SeasonOverAtStart) return TellSeasonOver();
  if (iResult == result::NoHeart) return OfferHearts();
  CommonWebPacketProcess::ShowError({}, iResult);
}

// The server has allowed the start. Alone, a player who has left this screen meanwhile doesn't begin now: the next
// start is free.
void Panel_Ready::GameStartPacket_Success(std::int32_t iGameNum) {
  m_bSendWebPacket = false;
  // Noted before the checks below: if the game doesn't begin now, the payment is still remembered,
  // and SendPacketGameStart uses it next time. In a room of two the start goes on even if this
  // screen is closed, since the other player is waiting for it.
  CommonGameManagerUtil::SetStartPaid(iGameNum);
  const Game game = GetGame();
  if (game && iGameNum == Lobby::GetNowGameID() && (IsOpen() || !LockStepManager::ms_singleGame)) Begin(game);
}

void Panel_Ready::Begin(const Game& kGame) {
  std::vector<std::int32_t> params(kGame.kData->m_kParams.size());
  // Covers every param, also those without a row on the screen, so positions in the data match the
  // server's.
  for (std::size_t i = 0; i < params.size(); ++i) params[i] = GetValue(kGame, i);
  ReadyData data{.iParams = ReadyParams(std::move(params)), .lUserIDX = RecvGlobalData::Instance().m_lIdx};
  Advertisements::current().Hide_Banner();
  // In a room this only announces the player. The marks and the launch are left to RecvReady,
  // which handles both players alike.
  if (!LockStepManager::ms_singleGame) {
    data.iPlayerID = LockStepManager::ms_iMyPlayerID;
    if (LobbyView::Instance) LobbyView::Instance->Send_OnReadyButton(data);
    return;
  }
  // Has to be stored before the launch, which goes on without being handed the data.
  CommonGameManagerUtil::SetReadyData(data);
  OnReadyButtonReal();
}

// Called once for each announcement. It flips the mark, so a second one from the same player takes
// the readiness back. Player 0 has the first mark, any other number the second; with both on, the
// game is launched.
void Panel_Ready::RecvReady(const ReadyData& kData) {
  const engine::Ref<engine::SceneObject>& mark = kData.iPlayerID == 0 ? k1pReady : k2pReady;
  if (mark) mark->setActive(!mark->activeSelf());
  CommonGameManagerUtil::SetReadyData(kData);
  if (k1pReady && k2pReady && k1pReady->activeSelf() && k2pReady->activeSelf()) OnReadyButtonReal();
}

void Panel_Ready::OnReadyButtonReal() {
  // Stops a second launch, for example when another announcement arrives while the video is
  // running.
  if (HasLaunched()) return;
  TopMenu::SetActive(false);
  TopTitle::SetActive(false);
  WindowManager::DisableEscape();
  WindowManager::CloseRankingPopup(false);
  SoundManager::PlayUISound(eUISound::Start, true);
  // Set before the routine is handed over, so HasLaunched already holds while the video plays and
  // the buttons stay without effect.
  m_bStartMovie = true;
  Lobby::LeadOn(GoIntoGame());
}

// Plays the video if the game needs one and a player for it exists, and otherwise goes straight
// on. The wait checks the player in each frame, so it also ends if that object disappears. Alone,
// the game then begins here; in a room this side only reports that it is ready.
engine::Routine Panel_Ready::GoIntoGame() {
  const engine::Ref<MiniVideoPlayer> player = MiniVideoPlayer::Instance();
  if (Lobby::ms_bNeedTransformVideo && player) {
    if (m_playPopup) m_playPopup->playBackward();
    SoundManager::StopBGM(false);
    player->Play(0, true);
    while (player && !player->IsEnd()) co_await engine::nextFrame();
  }
  // From here on this flag too keeps HasLaunched true, until OpenPanel clears both.
  m_bSendReady = true;
  if (LockStepManager::ms_singleGame) {
    CommonGameManagerUtil::GoGameReal();
  } else if (LobbyView::Instance) {
    LobbyView::Instance->Send_ReadyLobby(LockStepManager::ms_iMyPlayerID);
  }
}

}  // namespace client
