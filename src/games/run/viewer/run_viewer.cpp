/*
 * Collects the choices for a run, copies them into the static members that the run reads, and
 * loads the scene "Run". Each button changes one member and rewrites the label through ShowChoice,
 * and nothing leaves the viewer before OnPlay. While the viewer is enabled it also holds the game
 * over hook, which opens a result popup. That popup takes its values from the local player, and
 * its OK loads "Run" again without passing through OnPlay, so it sets none of those statics anew.
 */
#include "games/run/viewer/run_viewer.h"

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/description.h"
#include "engine/scene/templates.h"
#include "engine/ui/label.h"
#include "fixed/frame_timer.h"
#include "games/run/match/run_manager.h"
#include "lobby/lobby.h"
#include "lockstep/play/lockstep_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void RunViewer::describe(engine::Description& d) {
  using C = RunViewer;
  d.field("m_labelChoice", &C::m_labelChoice);
  d.operation("SelectStage", &C::SelectStage).operation("SelectHero", &C::SelectHero);
  d.operation("MoveStart", &C::MoveStart).operation("SwitchInitialDistance", &C::SwitchInitialDistance);
  d.operation("SwitchReadyItems", &C::SwitchReadyItems).operation("SwitchAutoPlay", &C::SwitchAutoPlay);
  d.operation("OnPlay", &C::OnPlay);
}

void RunViewer::onCreate() {
  if (!Init()) return;
  ShowChoice();
}

void RunViewer::onEnable() {
  // The hook is static but captures this for world(), so it must not outlive the viewer; onDisable
  // takes it away.
  RunManager::onGameOver = [this](const RunGameResult& kResult) {
    engine::logInfo("Game Over: " + kResult.fDistance.ToString());
    engine::Templates& templates = world().templates();
    // OpenResultPopup takes no name, so the viewer's own template has to stand under
    // "windows/resultPopup" before the call. Without that template the popup is still opened, with
    // whatever the name already holds.
    if (engine::SceneObject* result = templates.find("windows/run_viewer_result")) {
      templates.add("windows/resultPopup", *result);
    }
    WindowManager::OpenResultPopup();
    return true;
  };
}

void RunViewer::onDisable() { RunManager::onGameOver = nullptr; }

// --- its screen ---

void RunViewer::SelectStage(std::int32_t iStageID) {
  m_iStageID = iStageID;
  ShowChoice();
}

void RunViewer::SelectHero(std::int32_t iHero) {
  // The number must have a name in kHeroNames, because ShowChoice uses it as an index.
  m_eHero = static_cast<eHeroDefine>(iHero);
  ShowChoice();
}

void RunViewer::MoveStart() {
  constexpr std::int32_t kStep = 50, kFarthest = 300;
  // The remainder is taken by 350, not 300, so that 300 itself can be chosen: 250 goes to 300,
  // then 350 % 350 gives 0 again.
  m_iStart = (m_iStart + kStep) % (kFarthest + kStep);
  ShowChoice();
}

void RunViewer::SwitchInitialDistance() {
  m_bApplyInitialDistance = !m_bApplyInitialDistance;
  ShowChoice();
}

void RunViewer::SwitchReadyItems() {
  m_bReadyItems = !m_bReadyItems;
  ShowChoice();
}

void RunViewer::SwitchAutoPlay() {
  m_bAutoPlay = !m_bAutoPlay;
  ShowChoice();
}

void RunViewer::ShowChoice() const {
  // Hero and stage are always named, the rest only where it differs from the default. Stage 2 from
  // 150 with auto play reads "<hero>, stage 2 from 150, plays by itself".
  std::string text =
      std::string(kHeroNames[static_cast<std::size_t>(m_eHero)]) + ", stage " + std::to_string(m_iStageID);
  if (m_iStart > 0) text += " from " + std::to_string(m_iStart);
  if (m_bApplyInitialDistance) text += ", tired";
  if (m_bReadyItems) text += ", ready items";
  if (m_bAutoPlay) text += ", plays by itself";
  SetLabelText(m_labelChoice, text);
}

void RunViewer::OnPlay() {
  // One ID serves both the hero and the ready items below, so that the two belong to the same
  // player.
  const std::int32_t player = LockStepManager::ms_iMyPlayerID;
  Lobby::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Run);
  LockStepManager::ms_singleGame = true;
  FrameTimer::SetFrameTick(true);
  RunManager::g_bTestPlay = true;
  RunManager::g_bAutoPlay = m_bAutoPlay;
  // The choices go into statics, which outlast the change of scene. They must all be set before
  // loadScene, which is why that comes last.
  RunManager::g_iStageID = m_iStageID;
  RunManager::g_vPlayerStartOffset = {IFloat::Create(m_iStart), IFloat::Zero, IFloat::Zero};
  RunManager::g_bApplyInitialDistance = m_bApplyInitialDistance;
  RunManager::ReserveUserData({{player, m_eHero}});
  // Round brackets make kLeast copies of one value, so a single switch sets all the entries to 1
  // or all to 0.
  const ReadyParams items(std::vector(ReadyParams::kLeast, m_bReadyItems ? 1 : 0));
  RunManager::SetReadyData({.iPlayerID = player, .iParams = items});
  world().loadScene("Run");
}

// --- its result ---

void RunViewerResultPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = RunViewerResultPopup;
  d.child("Window/Grid_Value/Label_Score", &C::m_kScoreLabel).child("Window/Grid_Value/Label_Coin", &C::m_kCoinLabel);
  d.child("Window/Grid_Value/Label_Stage", &C::m_kStageLabel);
  d.child("Window/Grid_Value/Label_PlayTime", &C::m_kPlayTimeLabel);
  d.child("Window/Grid_Value/Label_Distance", &C::m_kDistanceLabel);
  d.child("Window/Grid_Value/Label_ObstacleCollision", &C::m_kObstacleCollisionLabel);
  d.child("Window/Grid_Value/Label_MaxHP", &C::m_kMaxHPLabel);
  d.child("Window/Grid_Value/Label_TimeDamage", &C::m_kTimeDamageLabel);
  d.child("Window/Grid_Value/Label_ObstacleDamage", &C::m_kObstacleDamageLabel);
  d.child("Window/Grid_Value/Label_RecoverHP", &C::m_kRecoverHPLabel);
  d.operation("OnClickOK", &C::OnClickOK);
}

// Also for who has ended the run himself.
void RunViewerResultPopup::OpenWindow(const WindowArguments&) {
  FrameTimer::PauseFrame();
  const RunManager* game = RunManager::Instance();
  // The result comes from the player, not from the hook, so the popup can also be filled when no
  // game over was reported. Without a game or a local player the labels keep their texts.
  if (game && game->GetMyPlayer()) SetResult(game->GetMyPlayer()->GetGameResult());
}

void RunViewerResultPopup::SetResult(const RunGameResult& kResult) const {
  constexpr std::int32_t kScoreForCoin = 10;
  const auto show = [](const engine::Ref<engine::Label>& label, std::int32_t iValue) {
    SetLabelText(label, std::to_string(iValue));
  };
  const auto showFixed = [](const engine::Ref<engine::Label>& label, IFloat fValue) {
    SetLabelText(label, fValue.ToString(0));
  };
  show(m_kScoreLabel, kResult.iScore);
  // Whole division drops the rest: a score of 1234 shows 123 coins.
  show(m_kCoinLabel, kResult.iScore / kScoreForCoin);
  show(m_kStageLabel, kResult.iLastStage);
  showFixed(m_kPlayTimeLabel, kResult.fPlayTime);
  showFixed(m_kDistanceLabel, kResult.fDistance);
  show(m_kObstacleCollisionLabel, kResult.iObstacleCollision);
  showFixed(m_kMaxHPLabel, kResult.fMaxHP);
  showFixed(m_kTimeDamageLabel, kResult.fTotalTimeDamage);
  showFixed(m_kObstacleDamageLabel, kResult.fTotalObstacleDamage);
  showFixed(m_kRecoverHPLabel, kResult.fTotalRecoverAmount);
}

void RunViewerResultPopup::OnClickOK() {
  // Fetched before the popup is closed, so that nothing after the close needs this object any
  // more.
  engine::World& scenes = world();
  WindowManager::CloseResultPopup();
  scenes.loadScene("Run");
}

}  // namespace client
