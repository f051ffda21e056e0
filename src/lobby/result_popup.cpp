/*
 * Shows what a finished game has brought and leads back to the lobby. PlayResult copies the
 * numbers out of the global store, OpenWindow writes them to the labels and saves a new record,
 * and the routine Open then brings the sound, the closing line and, a second later, the banner.
 * The game with the index of Memory is treated as a battle: it saves no record here and shows the
 * difference to the earlier score instead of the bonus.
 */
#include "lobby/result_popup.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/routine.h"
#include "engine/ui/label.h"
#include "engine/ui/typewriter.h"
#include "fixed/frame_timer.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/best_score.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/recv_global_data.h"
#include "services/advertisements.h"
#include "shell/scene_changer.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/widgets/tween_count.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

PlayResult PlayResult::Get() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // A received score of 0 means that there is none, and the played one is taken. With 1200
  // received and 1000 played, lScore is 1200 and the bonus shown is 200; with 0 received, lScore
  // is 1000 and the bonus 0.
  return {.lScore = store.m_iRecvScore != 0 ? store.m_iRecvScore : store.m_iInstancePlayScore,
          .lBestBefore = store.GetNowGameScore(),
          .lCoin = store.m_iRecvAddCoin,
          .lPlayed = store.m_iInstancePlayScore,
          .bRecord = store.m_bNewScore};
}

void PlayResult::SaveIfBest() const {
  if (!bRecord) return;
  RecvGlobalData::Instance().SaveNowGameScore(lScore,
                                              static_cast<std::int32_t>(CommonGameManagerUtil::GetNowHeroType()),
                                              CommonGameManagerUtil::ms_iDifficultyLevel - 1);
  BestScore::RefreshBestScore();
}

// Only a gain gets its sign here: 150 becomes +150, while 0 stays bare and a loss relies on the
// minus of the number itself.
std::string Signed(std::int64_t lValue) { return (lValue > 0 ? "+" : "") + engine::grouped(lValue); }

void ShowCoins(const engine::Ref<engine::Label>& label, std::int64_t lCoin) {
  if (!label) return;
  label->setText("0");
  TweenCount* count = TweenCount::Begin(label->object(), 1);
  count->from = 0;
  count->to = static_cast<double>(lCoin);
  // The last text is built from the whole number itself, so the plus and the exact amount stand
  // there whatever the count showed before.
  count->OnCompleteEvent.add([label, lCoin] { SetLabelText(label, "+" + std::to_string(lCoin)); });
}

void ResultPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = ResultPopup;
  d.field("newRecordMark", &C::newRecordMark).field("label_nowScore", &C::label_nowScore);
  d.field("label_bestScore", &C::label_bestScore).field("label_getCoin", &C::label_getCoin);
  d.field("label_bonusScore", &C::label_bonusScore).field("label_gameDesc", &C::label_gameDesc);
  d.field("caption_bestScore", &C::caption_bestScore).field("caption_Label1", &C::caption_Label1);
  d.field("caption_Label2", &C::caption_Label2).field("caption_Label3", &C::caption_Label3);
  d.child("Button_Yes/Price", &C::m_labelOK).operation("OnOKButton", &C::OnOKButton);
}

void ResultPopup::OpenWindow(const WindowArguments&) {
  // A copy, so lBestBefore still holds the earlier score after SaveIfBest has stored the new one.
  const PlayResult result = PlayResult::Get();
  const bool bBattle = ChosenGame::ms_iGameIndex == static_cast<std::int32_t>(eGameDefine::Memory);
  SetLabelText(label_nowScore, std::to_string(result.lScore));
  SetLabelText(label_bestScore, engine::grouped(result.lBestBefore));
  ShowObject(newRecordMark, result.bRecord && !bBattle);
  if (!bBattle) result.SaveIfBest();
  ShowCoins(label_getCoin, result.lCoin);
  SetLabelText(label_bonusScore,
               bBattle ? Signed(result.lScore - result.lBestBefore) : std::to_string(result.lScore - result.lPlayed));
  SetUIString();
  SetLabelText(caption_Label3, bBattle ? string_id::BattleBonus : string_id::Bonus);
  // SetUIString has just written the usual caption, so the battle's own has to come after it.
  if (bBattle) SetLabelText(caption_bestScore, StringManager::GetString(string_id::BattleBest) + ":");
  if (label_gameDesc) m_kDescEffect = label_gameDesc->object().get<engine::Typewriter>();
  run(Open());
}

void ResultPopup::SetUIString() {
  SetLabelText(caption_Label1, string_id::Score);
  SetLabelText(caption_Label2, string_id::Coins);
  SetLabelText(caption_bestScore, string_id::BestScoreTitle);
  SetLabelText(m_labelOK, string_id::Ok);
}

engine::Routine ResultPopup::Open() {
  if (LockStepManager::ms_singleGame) FrameTimer::PauseFrame();
  SoundManager::PlayUISound(eUISound::GameOver, true);
  ClientFront::current().RefreshMoney(eMoneyDisplay::Coin);
  const bool bSeasonOver = RecvGlobalData::Instance().CheckSeasonState(ChosenGame::ms_iGameIndex) != 0;
  SetLabelText(label_gameDesc, bSeasonOver ? string_id::SeasonOver : string_id::WellDone);
  // Restarted after the text is set, so that the effect runs over the new line from its start.
  if (m_kDescEffect) m_kDescEffect->restart();
  // Frames may be paused by now, so the wait goes by real time.
  co_await engine::waitRealSeconds(1);
  Advertisements::current().Req_Banner(true);
  if (bSeasonOver) TellPlayer(string_id::SeasonOver, {});
}

void ResultPopup::OnOKButton() { GoLobby(); }

void ResultPopup::GoLobby() {
  ++ms_iResultCallCount;
  // Only a game for two has a relay to leave, and that may already be disconnected.
  if (!LockStepManager::ms_singleGame && RelayManager::ms_bConnected) RelayManager::Instance()->DisConnectRelay();
  ClientFront::current().PlayUISound(eUISound::Confirm);
  Advertisements::current().Hide_Banner();
  // Escape is switched off before the window closes, so that it can't act on anything else while
  // the scene changes.
  WindowManager::DisableEscape();
  WindowManager::CloseResultPopup();
  SceneChanger::GotoLobbyScene();
}

}  // namespace client
