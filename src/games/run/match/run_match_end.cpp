/*
 * Handles what happens to runners by number and how the own game ends. Ready items, continues and
 * departures find their runner through GetPlayer or the player list, and deaths of the others
 * become notices on the HUD. For the own runner, ShowGameOverPopup offers a continue while
 * m_iRemainContinue lasts, and ShowGameResultPopup closes the game. SetUpMyPlayer adds both to his
 * death handler, so they can rely on m_kMyPlayer.
 */
#include <string>

#include "engine/core/find.h"
#include "engine/core/text.h"
#include "foundation/callbacks.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/string_ids.h"
#include "games/run/hud/panel_run_hud.h"
#include "games/run/match/run_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"

// The players: their items, their deaths, and their ends.
namespace client {

void RunManager::onCreate() {
  // If Init fails the count stays 0, and no continue is offered.
  if (Init()) m_iRemainContinue = RecvGlobalData::Instance().GetMaxContinueCount(Lobby::GetNowGameID());
}

RunPlayer* RunManager::GetPlayer(std::int32_t iPlayerID) const {
  return engine::findBy(m_listPlayer, iPlayerID, &RunPlayer::GetPlayerID);
}

std::int32_t RunManager::GetMyPlayerScore() const { return m_kMyPlayer ? m_kMyPlayer->GetScore() : 0; }
eHeroDefine RunManager::GetMyHeroType() const { return m_kMyPlayer ? m_kMyPlayer->GetHeroType() : eHeroDefine::None; }

void RunManager::UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) {
  if (RunPlayer* player = GetPlayer(iPlayerID)) {
    // The index that comes in counts from 0, the enum's items from 1: item 0 becomes value 1.
    player->UseReadyItem(static_cast<eRunReadyItemIndex>(iItemIndex + 1), bSuccess);
  }
}

void RunManager::GameOverContinue(int iPlayerID) {
  if (RunPlayer* player = GetPlayer(iPlayerID)) player->Continue();
}

// The runner of who has left runs on without him. This device's player may have his number by now.
void RunManager::DeletePlayer(int /*iPlayerID*/) {
  constexpr std::int32_t kGone = -1;
  for (RunPlayer* player : m_listPlayer) {
    // With -1 a runner is no longer found by GetPlayer under his old number, and ShowNotice keeps
    // silent about him.
    if (player != m_kMyPlayer) player->SetPlayerID(kGone);
  }
}

// --- what the other one does ---

void RunManager::OnPlayerDead(const RunPlayer& kPlayer) const {
  const bool fell = kPlayer.GetPosition().Y < IFloat::Zero;
  ShowNotice(fell ? string_id::RunnerFell : string_id::RunnerDied, kPlayer);
}

void RunManager::ShowNotice(std::int64_t lStringID, const RunPlayer& kPlayer) const {
  // The number is shown counting from 1, so player 1 appears as "2P".
  if (kPlayer.IsMyPlayer() || kPlayer.GetPlayerID() < 0 || !m_kHUD) return;
  m_kHUD->ShowNotice(
      engine::fill(StringManager::GetString(lStringID), {std::to_string(kPlayer.GetPlayerID() + 1) + "P"}));
}

// --- the end of the own game ---

bool RunManager::ShowGameOverPopup() {
  if (CommonWebPacketProcess::g_bSendScore) return false;
  if (RecvGlobalData::Instance().CheckSeasonState(Lobby::ms_iGameIndex) != 0) {
    // Outside a season state of 0 no continue is offered, so the count is cleared and this handler
    // taken out before the result is shown.
    m_iRemainContinue = 0;
    m_kMyPlayer->DieHandler.Remove<&RunManager::ShowGameOverPopup>(*this);
    ShowGameResultPopup();
    return false;
  }
  const auto goOn = IfAlive(this, &RunManager::OnGameOverPopupContinue);
  const auto end = IfAlive(this, &RunManager::ShowGameResultPopup);
  return WindowManager::OpenContinuePopup(m_iRemainContinue, goOn, end);
}

void RunManager::OnGameOverPopupContinue() {
  // This doesn't revive the runner itself; Continue is called in GameOverContinue, which takes the
  // player's number.
  if (LockStepManager::Instance) LockStepManager::Instance->AddGameOverContinue();
  if (--m_iRemainContinue <= 0) m_kMyPlayer->DieHandler.Remove<&RunManager::ShowGameOverPopup>(*this);
}

bool RunManager::ShowGameResultPopup() {
  RunUtil::StopBGM(m_kMyPlayer, true);
  RunUtil::PlaySFX(eRunSFXIndex::Game_Over, m_kMyPlayer);
  // GameEnd is skipped only if a callback is set and returns true. Without one, or if it returns
  // false, the game ends the usual way.
  if (!onGameOver || !onGameOver(m_kMyPlayer->GetGameResult())) CommonGameManagerUtil::GameEnd();
  return true;
}

}  // namespace client
