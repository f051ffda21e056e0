/*
 * Fills the window that ends a battle and plays it in two steps. OpenWindow reads the play's
 * result once, writes the labels, hides both groups and starts Process. That routine shows the
 * winner, then the score and coins, and at last asks for the banner. Apart from the closing words,
 * the labels are thus written before anything moves. The OK button and closing the window both end
 * in ResultPopup::GoLobby.
 */
#include "lobby/battle_result_popup.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/routine.h"
#include "engine/ui/label.h"
#include "engine/ui/markup.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/typewriter.h"
#include "fixed/frame_timer.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/result_popup.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {

void BattleResultPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = BattleResultPopup;
  d.child("Group_Result", &C::m_playGroupResult).child("Group_Result/Group_UI/Label_Name", &C::m_labelName);
  d.child("Group_Result/Group_UI/Label_Result", &C::m_labelResult);
  d.child("Group_ResultDetail", &C::m_playGroupResultDetail);
  d.child("Group_ResultDetail/Label_Result", &C::m_labelDetailResult);
  d.child("Group_ResultDetail/Window/ScoreBG/Score", &C::m_labelScore);
  d.child("Group_ResultDetail/Window/ScoreBG/BestScore", &C::m_labelLastScore);
  d.child("Group_ResultDetail/Window/ScoreBG/Label_BestScore", &C::m_captionScore);
  d.child("Group_ResultDetail/Window/CoinLabelBG/Label_GetCoin", &C::m_labelAddCoin);
  d.child("Group_ResultDetail/Window/CoinLabelBG/Label_Caption2", &C::m_captionCoin);
  d.child("Group_ResultDetail/Window/BonusLabelBG/Label_GetBonus", &C::m_labelAddScore);
  d.child("Group_ResultDetail/Window/BonusLabelBG/Label_Caption3", &C::m_captionBonus);
  // One object carries both the label and the typewriter that works on it, so its path is named
  // twice.
  d.child("Group_ResultDetail/DescBG/Desc", &C::m_labelDesc).child("Group_ResultDetail/DescBG/Desc", &C::m_kDescEffect);
  d.child("Group_ResultDetail/Button_Yes/Price", &C::m_labelOK).operation("OnOKButton", &C::OnOKButton);
}

void BattleResultPopup::OpenWindow(const WindowArguments&) {
  const PlayResult result = PlayResult::Get();
  // A rating that is as before tells nothing: the match knows.
  const bool bWin =
      result.lScore == result.lBestBefore ? CommonGameManagerUtil::HasWon() : result.lBestBefore < result.lScore;
  // With 1200 before, 1230 is a win and 1180 a loss; 1200 again leaves it to HasWon. The colour
  // follows from that.
  const auto colored = [bWin](const std::string& strText) {
    return (bWin ? "[7CFAFF]" : "[FFBC81]") + strText + "[-]";
  };
  SetLabelText(m_labelName, colored(CommonGameManagerUtil::GetWinnerName()));
  // This label goes with the winner's name, so it says "win" also when the player has lost, and
  // the colour makes the difference. Markup of the text's own could override that colour, so it is
  // stripped.
  SetLabelText(m_labelResult, colored(engine::stripMarkup(StringManager::GetString(string_id::YouWin))));
  // This one speaks to the player, so its words change with the outcome.
  SetLabelText(m_labelDetailResult, bWin ? string_id::YouWin : string_id::YouLose);
  SetLabelText(m_labelScore, engine::grouped(result.lScore));
  SetLabelText(m_labelLastScore, engine::grouped(result.lBestBefore));
  SetLabelText(m_labelAddScore, Signed(result.lScore - result.lBestBefore));
  ShowCoins(m_labelAddCoin, result.lCoin);
  result.SaveIfBest();
  SetUIString();
  // Both are hidden before the routine starts, so that neither group shows ahead of its tween.
  if (m_playGroupResult) HideAtStart(*m_playGroupResult);
  if (m_playGroupResultDetail) HideAtStart(*m_playGroupResultDetail);
  run(Process());
}

void BattleResultPopup::SetUIString() {
  SetLabelText(m_captionScore, StringManager::GetString(string_id::BattleBest) + ":");
  SetLabelText(m_captionCoin, string_id::Coins);
  SetLabelText(m_captionBonus, string_id::BattleBonus);
  SetLabelText(m_labelOK, string_id::Ok);
}

engine::Routine BattleResultPopup::Process() {
  if (LockStepManager::ms_singleGame) FrameTimer::PauseFrame();
  SoundManager::PlayUISound(eUISound::GameOver, true);
  if (m_playGroupResult) {
    m_playGroupResult->playForward();
    while (m_playGroupResult->playing()) co_await engine::nextFrame();
    // The winner stays for two seconds after the tween has ended, before the details take over.
    co_await engine::waitRealSeconds(2);
    m_playGroupResult->object().setActive(false);
  }
  // Without this group the steps below still run, so coins and banner don't depend on it.
  if (m_playGroupResultDetail) m_playGroupResultDetail->playForward();
  ClientFront::current().RefreshMoney(eMoneyDisplay::Coin);
  // The text is set before the typewriter restarts, so that it types the new words.
  SetLabelText(m_labelDesc, string_id::WellDone);
  if (m_kDescEffect) m_kDescEffect->restart();
  co_await engine::waitRealSeconds(1);
  Advertisements::current().Req_Banner(true);
}

void BattleResultPopup::OnOKButton() { ResultPopup::GoLobby(); }

}  // namespace client
