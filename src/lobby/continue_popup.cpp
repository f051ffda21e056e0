/*
 * Runs the countdown in which a lost game can be continued for jewels or for a watched video.
 * OpenWindow takes price and seconds from the current game's table row, onFrame counts down and
 * cancels when the time is over. m_bPaused ties the rest together: it halts the clock and locks
 * the buttons while a payment, a video or another popup is under way, and GoOn lifts it again.
 * Paying, watching and cancelling all end in Close, which calls the matching callback.
 */
#include "lobby/continue_popup.h"

#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "lobby/reward_video.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "services/advertisements.h"
#include "tables/data_manager.h"
#include "tables/tell_player.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void ContinuePopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = ContinuePopup;
  d.child("Window/MainDesc", &C::m_labelTitle).child("Window/Desc", &C::m_labelTime);
  d.child("Grid_Button", &C::m_gridButton).child("Grid_Button/Button_Continue_By_Ad", &C::m_buttonContinueByAd);
  d.child("Grid_Button/Button_Continue_By_Jewel/Label", &C::m_labelContinueByJewel);
  d.child("Grid_Button/Button_Continue_By_Ad/Label", &C::m_labelContinueByAd);
  d.operation("OnButtonContinueByJewel", &C::OnButtonContinueByJewel);
  d.operation("OnButtonContinueByAd", &C::OnButtonContinueByAd);
  d.operation("OnButtonCancel", &C::OnButtonCancel).operation("OnClickWindow", &C::OnClickWindow);
}

void ContinuePopup::onCreate() {
  SetLabelText(m_labelTitle, string_id::AskContinue);
  SetLabelText(m_labelContinueByAd, string_id::WatchAdvert);
}

void ContinuePopup::OpenWindow(const WindowArguments& kArguments) {
  m_iContinueCount = kArguments.iCount;
  m_callbackContinue = kArguments.funcSuccess;
  m_callbackCancel = kArguments.funcClose;
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  m_fTime = static_cast<float>(game->m_iContinueTime);
  m_iJewel = game->m_iContinueJewel;
  ShowTime();
  SetLabelText(m_labelContinueByJewel, std::to_string(m_iJewel));
  ShowObject(m_buttonContinueByAd, Advertisements::ms_bUseAD);
  if (m_gridButton) m_gridButton->layoutNow();
  if (Advertisements::ms_bUseAD) Advertisements::current().Load_RewardAd();
  // Comes last: until time and price are set, the pause keeps onFrame and the buttons from acting
  // on old values.
  m_bPaused = false;
}

// --- the countdown ---

void ContinuePopup::ShowTime() { SetLabelText(m_labelTime, std::to_string(static_cast<int>(std::ceil(m_fTime)))); }

void ContinuePopup::onFrame() {
  if (m_bPaused) return;
  // ShowTime rounds up, so 4.2 seconds left read as 5, and 1 stays until the time is over.
  m_fTime -= world().clock().deltaTime();
  if (m_fTime <= 0) return OnButtonCancel();
  ShowTime();
}

// Goes down to the next whole second, so each tap takes one off the label: 4.2 reads 5 and becomes
// 4. From 0.6 it becomes 0, and the next running frame cancels.
void ContinuePopup::OnClickWindow() { m_fTime = std::ceil(m_fTime) - 1; }

// Goes on with the countdown, if the offer still stands.
CommonCallBack ContinuePopup::GoOn() {
  return [self = engine::Ref(this)] {
    if (self) self->m_bPaused = false;
  };
}

// --- the ways on ---

void ContinuePopup::OnButtonContinueByJewel() {
  if (m_bPaused) return;
  ClientFront::current().PlayUISound(eUISound::Positive);
  // Compared with the jewels known here first, which spares a request; the server can still refuse
  // with RestartTooDear, which leads to the same question.
  if (RecvGlobalData::Instance().m_iJewel < m_iJewel) return AskForJewels();
  // Set before asking, else the countdown could cancel, or a second tap pay again, before the
  // answer is there.
  m_bPaused = true;
  m_kServer.Ask(
      [this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_GameRestart(answer([this] { Close(true); }), answer.Failure());
      },
      [this](int iCode) { GameRestartFail(iCode); });
}

void ContinuePopup::GameRestartFail(int iCode) {
  // With the session over there is nothing to go on with, so the popup stays paused.
  if (RecvGlobalData::Instance().m_bSessionOver) return;
  if (iCode == result::RestartTooDear) return AskForJewels();
  TellPlayer(iCode == result::NoMoreRestarts ? string_id::NoMoreContinues : string_id::Failed, GoOn());
}

void ContinuePopup::AskForJewels() {
  const auto shop = IfAlive(this, &ContinuePopup::OpenJewelShop);
  // If the dialog reports false, the pause ends at once, since no answer would come to lift it.
  m_bPaused = WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::NotEnoughJewel, shop, GoOn());
}

void ContinuePopup::OpenJewelShop() {
  const auto back = [self = engine::Ref(this)] {
    if (!self) return;
    self->object().setActive(true);
    self->m_bPaused = false;
  };
  // Where the shop doesn't open, nothing would call back later, so the popup resumes right here.
  // Otherwise it hides until the shop closes.
  if (!PanelChanger::OpenShop(eShopCategory::Jewel, back)) return back();
  object().setActive(false);
}

void ContinuePopup::OnButtonContinueByAd() {
  if (m_bPaused || !Advertisements::ms_bUseAD) return;
  ClientFront::current().PlayUISound(eUISound::Positive);
  m_bPaused = true;
  object().getOrAdd<RewardVideo>()->Watch([this](RewardVideo::eEnd eEnd) {
    // A closed video is replaced for the next try. After a rewarded one, another is loaded only if
    // the count given to OpenWindow is above 1.
    if (eEnd == RewardVideo::eEnd::Closed || (eEnd == RewardVideo::eEnd::Rewarded && m_iContinueCount > 1)) {
      Advertisements::current().Load_RewardAd();
    }
    if (eEnd == RewardVideo::eEnd::Rewarded) return Close(true);
    if (eEnd == RewardVideo::eEnd::Missing) return TellPlayer(string_id::NoVideo, GoOn());
    m_bPaused = false;
  });
}

// Not while one is being paid for.
void ContinuePopup::OnButtonCancel() {
  if (m_bPaused) return;
  ClientFront::current().PlayUISound(eUISound::Negative);
  Close(false);
}

void ContinuePopup::Close(bool bContinue) {
  m_bPaused = true;
  // Both callbacks are emptied before the chosen one runs, so a second Close has none left to
  // call.
  const CommonCallBack func = std::exchange(bContinue ? m_callbackContinue : m_callbackCancel, {});
  m_callbackContinue = m_callbackCancel = {};
  Call(func);
  CloseWindow(false);
}

}  // namespace client
