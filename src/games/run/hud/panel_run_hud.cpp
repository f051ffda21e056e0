/*
 * Binds the run's screen to a runner and passes what happens to the widgets below it.
 * SetUIUserState connects the runner: health, gauge and score go to RunUserState, while the stage
 * label is kept up to date here through onStageChanged. The ping label is refreshed on a timer and
 * only in a game with others.
 */
#include "games/run/hud/panel_run_hud.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "games/common/quit_question.h"
#include "games/run/data/run_stage_ids.h"
#include "games/run/hud/run_ready.h"
#include "games/run/hud/run_user_state.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_RunHUD::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_RunHUD;
  d.child("PlayerState", &C::m_kUserState).child("Ready", &C::m_kReady);
  d.child("Label_Stage", &C::m_labelStage).child("Label_Ping", &C::m_labelPing);
}

void Panel_RunHUD::onCreate() {
  PanelBase::onCreate();
  if (m_labelPing) m_labelPing->object().setActive(!LockStepManager::ms_singleGame);
  SetLabelText(m_labelStage, std::string());
}

void Panel_RunHUD::onFrame() {
  constexpr float kUpdateTime = 0.1f;
  // Skips most frames, so the ping text is built about ten times a second and not on each frame.
  if (!Every(kUpdateTime, m_kUpdateTimer)) return;
  if (!LockStepManager::ms_singleGame) SetLabelText(m_labelPing, CommonGameManagerUtil::GetPingViewString());
}

void Panel_RunHUD::SetUIUserState(RunPlayer* kPlayer) {
  if (m_kUserState) m_kUserState->SetUIRunUserState(kPlayer);
  if (kPlayer == nullptr) return;
  // Handlers are added, not replaced, so a runner should be passed in once.
  kPlayer->onStageChanged.add([this](std::int32_t iStageID) { UpdateLabelStage(iStageID); });
  // The event tells only of later changes; the present stage has to be written by hand.
  UpdateLabelStage(kPlayer->GetStageID());
}

// A bonus stage leaves it as it was.
void Panel_RunHUD::UpdateLabelStage(std::int32_t iStageID) const {
  // With the usual numbers, stage 102 is shown as 2-2.
  if (RunUtil::IsBonusStage(iStageID)) return;
  SetLabelText(m_labelStage, std::to_string(RunUtil::GetDifficulty(iStageID)) + "-" +
                                 std::to_string(RunUtil::GetBaseStageID(iStageID)));
}

void Panel_RunHUD::ShowNotice(std::string_view strText) const {
  if (m_kUserState) m_kUserState->ShowNotice(strText);
}

void Panel_RunHUD::ShowReadyItem(const RunPlayer& kPlayer) const {
  if (!m_kReady) return;
  // Initialize has to come first, as UseItem works on the strip it sets up.
  m_kReady->Initialize();
  m_kReady->UseItem(kPlayer.object());
}

void Panel_RunHUD::ShowSP(bool bShow) const {
  if (m_kUserState) m_kUserState->ShowSP(bShow);
}

bool Panel_RunHUD::ClosePanel(bool bImmediate, bool bNotify) {
  // With bNotify the panel stays open: the question is asked and false is returned. Only a call
  // without it reaches the base class and closes.
  if (!bNotify) return PanelBase::ClosePanel(bImmediate, bNotify);
  AskToEndGame();
  return false;
}

}  // namespace client
