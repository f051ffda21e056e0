/*
 * Carries a box from the tap to its reward. OnGetTreasureBox asks the server, and the answer leads
 * to the result window, a dialog or an error. SetTreasureBoxItem has to come before the tap, as it
 * stores the callback that these paths pass on. OpenBox and SetOpenBoxFinish only play the
 * animation and ask for nothing.
 */
#include "screens/money/treasure_box_item.h"

#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_results.h"
#include "screens/common/tell.h"
#include "screens/money/string_ids.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_prop_button.h"

namespace client {

void TreasureBoxItem::describe(engine::Description& d) {
  d.child("Model", &TreasureBoxItem::m_kAnimation).optionalChild("PropButton", &TreasureBoxItem::m_kButton);
  d.operation("OnGetTreasureBox", &TreasureBoxItem::OnGetTreasureBox);
}

void TreasureBoxItem::SetTreasureBoxItem(bool bShowButton, CommonCallBackInt funcOnComplete) {
  m_funcOnComplete = std::move(funcOnComplete);
  if (m_kButton) m_kButton->object().setActive(bShowButton);
}

void TreasureBoxItem::OnGetTreasureBox() {
  if (m_kServer.IsWaiting()) return;  // a second tap would only hear that it is too early
  m_kServer.Ask(
      [this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_DailyMission(
            answer([this](std::int32_t iItemID, std::int32_t iCount) { OnSuccessDailyMission(iItemID, iCount); }),
            answer.Failure());
      },
      [this](int iResult) { OnFailDailyMission(iResult); });
}

void TreasureBoxItem::OnSuccessDailyMission(std::int32_t iItemID, std::int32_t iCount) {
  // The callback is handed on and not called here, so the box isn't reported as done yet.
  WindowManager::OpenTreasureBoxResult(iItemID, iCount, this, m_funcOnComplete);
}

// Only TooEarly completes the box, with Nothing. A full bag or another error leaves the callback
// uncalled, so the box stays and can be tapped again.
void TreasureBoxItem::OnFailDailyMission(int iResult) {
  if (iResult == result::RewardNeedsRoom) return WindowManager::OpenNeedBagExtend();
  if (iResult != result::TooEarly) return TellError(iResult);
  // The dialog gets its own copy of the callback, since completing may destroy this item.
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::BoxLater,
                                 [func = m_funcOnComplete] { Call(func, int{Nothing}); });
}

void TreasureBoxItem::OpenBox() {
  if (m_kAnimation) m_kAnimation->play(ms_strOpenAniName);
  if (m_kButton) m_kButton->object().setActive(false);
}

void TreasureBoxItem::SetOpenBoxFinish() {
  if (!m_kAnimation) return;
  // Started if it isn't playing, so this works with or without OpenBox before it.
  if (!m_kAnimation->playing(ms_strOpenAniName)) m_kAnimation->play(ms_strOpenAniName);
  m_kAnimation->jumpToEnd();
}

}  // namespace client
