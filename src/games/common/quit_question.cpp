/*
 * Opens a yes/no popup about ending the game and, in a single game, stops the frame timer
 * meanwhile.
 */
#include "games/common/quit_question.h"

#include "fixed/frame_timer.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "ui/string_ids.h"
#include "ui/window_manager.h"

namespace client {

void AskToEndGame() {
  const auto goOn = [] {
    if (LockStepManager::ms_singleGame) FrameTimer::ResumeFrame();
  };
  const auto end = [goOn] {
    if (CommonWebPacketProcess::g_bSendScore) goOn();  // the result is on its way, on the game's clock
    CommonGameManagerUtil::GameEnd();
  };
  const bool asked = WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskEndGame, end, goOn);
  // Without a popup there is no pause, because the timer is resumed here by the popup's answers
  // alone.
  if (asked && LockStepManager::ms_singleGame) FrameTimer::PauseFrame();
}

}  // namespace client
