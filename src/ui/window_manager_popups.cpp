/*
 * Opens and closes the popups that need data or steps of their own. Those whose class has its own
 * set-up go through OpenAs, whose lambda runs only once the window is placed; others pack their
 * values into WindowArguments for Open, and the plainest need no more than OpenPlain. Before a
 * result or the offer to continue appears, open questions are answered, so that none is left
 * beneath it.
 */
#include <utility>

#include "foundation/client_front.h"
#include "tables/data_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/event_popup.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/notification_popup.h"
#include "ui/windows/panel_policy.h"
#include "ui/windows/panel_popup_custom.h"
#include "ui/windows/video_popup.h"

// The popups under the interface root.
namespace client {

bool WindowManager::OpenSettingWindow() { return OpenPlain(eWindow::Setting); }

bool WindowManager::OpenWaitingPopup() { return OpenPlain(eWindow::Waiting); }

// The pointer from Open becomes the result: true for a window, false for a refusal.
bool WindowManager::OpenBuyPopup(std::int32_t iBuyPopupType) { return Open(eWindow::Buy, {.iType = iBuyPopupType}); }

bool WindowManager::OpenItemBuyPopup(std::int32_t iItemID) { return Open(eWindow::ItemBuy, {.lID = iItemID}); }

Panel_PopupCustom* WindowManager::OpenCustomPopup(const std::string& strMessage, const std::string& strSubMessage,
                                                  const std::vector<PopupCustomButtonData>& listButton,
                                                  CommonCallBack funcOnDestroy) {
  // A new custom popup replaces the old one instead of being refused, so the old one is told to
  // leave its slot without delay.
  CloseCustomPopup(true);
  return OpenAs<Panel_PopupCustom>(eWindow::Custom, [&](Panel_PopupCustom& popup) {
    popup.SetPopupCustome(strMessage, strSubMessage, listButton, std::move(funcOnDestroy));
  });
}

bool WindowManager::CloseCustomPopup(bool bImmediate) {
  engine::SceneObject* window = GetWindow(eWindow::Custom);
  if (window == nullptr) return false;
  // The popup may call this after the method has returned, so it holds a Ref and checks that the
  // object still exists.
  window->get<Panel_PopupCustom>()->OnClosePopup(bImmediate, [window = engine::Ref(window)] {
    if (!window) return;
    window->destroy();
    // Another popup may hold the slot by now, and must keep it.
    if (GetWindow(eWindow::Custom) == window.get()) Forget(eWindow::Custom);
  });
  ClientFront::current().PlayUISound(RowOf(eWindow::Custom).eCloseSound);
  return true;
}

bool WindowManager::OpenPolicyPopup(CommonCallBack funcAgree) {
  return OpenAs<Panel_Policy>(eWindow::Policy, [&](Panel_Policy& popup) {
    popup.SetUIPolicy(ClientFront::current().GetPolicyURL(), std::move(funcAgree));
  });
}

bool WindowManager::OpenNotificationPopup(DialoguePopupCallback funcClose) {
  return OpenAs<NotificationPopup>(eWindow::Notification,
                                   [&](NotificationPopup& popup) { popup.SetNotificationPopup(std::move(funcClose)); });
}

bool WindowManager::OpenEventPopup(const std::string& strURL, const CommonCallBack& funcClose) {
  // An empty address is refused before a window is made.
  const bool bOpened = !strURL.empty() && OpenAs<EventPopup>(eWindow::Event, [&](EventPopup& popup) {
    popup.SetEventPopup(strURL, funcClose);
  });
  // The lambda copies funcClose and doesn't move it, so it can still run here; the caller gets to
  // go on even if nothing opened.
  if (!bOpened) Call(funcClose);
  return bOpened;
}

bool WindowManager::OpenResultPopup() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  // Both kinds are checked, as Place refuses only a second window of the same kind.
  if (game == nullptr || GetWindow(eWindow::Result) || GetWindow(eWindow::BattleResult)) return false;
  AnswerOpenQuestions();
  return Open(game->m_bBattle ? eWindow::BattleResult : eWindow::Result, {});
}

bool WindowManager::CloseResultPopup() {
  return CloseWindow(eWindow::Result, false) || CloseWindow(eWindow::BattleResult, false);
}

bool WindowManager::OpenContinuePopup(std::int32_t iCount, DialoguePopupCallback funcContinue,
                                      DialoguePopupCallback funcCancel) {
  // Checked before the questions are answered, since an answer can't be taken back if the popup is
  // then refused.
  if (!CanOpen(eWindow::Continue)) return false;
  AnswerOpenQuestions();
  return Open(eWindow::Continue,
              {.iCount = iCount, .funcSuccess = std::move(funcContinue), .funcClose = std::move(funcCancel)});
}

bool WindowManager::OpenRankingPopup(bool bTopRanking) { return Open(eWindow::Ranking, {.bFlag = bTopRanking}); }

bool WindowManager::OpenVideoPopup(std::shared_ptr<const engine::VideoClip> kClip, const std::string& strURL,
                                   CommonCallBack funcClose) {
  // On a refusal the lambda doesn't run, so funcClose is not called, unlike in OpenEventPopup.
  return OpenAs<VideoPopup>(
      eWindow::Video, [&](VideoPopup& popup) { popup.Initialize(std::move(kClip), strURL, std::move(funcClose)); });
}

InputPopup* WindowManager::OpenInputPopup() {
  // Nothing is set here; the caller gets the popup itself, or null on a refusal.
  return OpenAs<InputPopup>(eWindow::Input, [](InputPopup&) {});
}

CountPopup* WindowManager::OpenCountPopup(const CountPopupData& kData) {
  return OpenAs<CountPopup>(eWindow::Count, [&](CountPopup& popup) { popup.OpenCountPopup(kData); });
}

WindowBase* WindowManager::OpenBuyFashionPopup(std::vector<std::int64_t> listFashionID, engine::Component* kCustomActor,
                                               float fModelScale, CommonCallBack funcSuccess,
                                               CommonCallBack funcCancel) {
  // The cancel callback travels as funcClose, and values not named here keep their defaults.
  return Open(eWindow::BuyFashion, {.fScale = fModelScale,
                                    .listID = std::move(listFashionID),
                                    .kSubject = kCustomActor,
                                    .funcSuccess = std::move(funcSuccess),
                                    .funcClose = std::move(funcCancel)});
}

}  // namespace client
