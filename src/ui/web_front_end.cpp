/*
 * Passes what the web layer asks for on to the interface: popups to the window manager, the
 * loading sign to its own popup, logging out to a hook and money to the top bar. Where an instance
 * is needed and there is none, the request is dropped, and the popup calls that have a result
 * return false.
 */
#include "ui/web_front_end.h"

#include "net/web/recv_global_data.h"
#include "ui/data_loading_popup.h"
#include "ui/top_menu.h"
#include "ui/window_manager.h"

namespace client {

void WindowWebFrontEnd::ShowLoadingIcon(bool bShow) { DataLoadingPopup::ShowLoadingIcon(bShow); }

bool WindowWebFrontEnd::OpenDialogPopup(const std::string& strMessage, const std::string& strSubMessage,
                                        const CommonCallBack& funcOk) {
  WindowManager* manager = WindowManager::Instance();
  return manager && manager->OpenDialogPopup(ePopupType::Popup_OK, strMessage, strSubMessage, funcOk);
}

bool WindowWebFrontEnd::OpenRewardPopup(const std::string& strMessage, const CommonCallBack& funcOk) {
  WindowManager* manager = WindowManager::Instance();
  return manager && manager->OpenDialogPopup(ePopupType::Popup_OK_2, strMessage, {}, funcOk);
}

void WindowWebFrontEnd::OpenDialogPopup_SessionError() { WindowManager::OpenDialogPopup_SessionError(); }

void WindowWebFrontEnd::OpenDialogPopup_Internet(const CommonCallBack& funcRetry) {
  WindowManager::OpenDialogPopup_Internet(funcRetry);
}

void WindowWebFrontEnd::LogOut() { Call(WindowHooks::Instance().GotoFirstScene); }

// Jewels are the one amount handed over here, so the global data must hold the new number before
// this is called. The other refreshes are called without a value.
void WindowWebFrontEnd::RefreshMoney(eMoneyDisplay eDisplay) {
  TopMenu* menu = TopMenu::Instance();
  if (menu == nullptr) return;
  switch (eDisplay) {
    case eMoneyDisplay::Coin: return menu->RefreshCoin();
    case eMoneyDisplay::Jewel: return menu->SetJewel(RecvGlobalData::Instance().m_iJewel);
    case eMoneyDisplay::Mail: return menu->RefreshMailAlert();
    case eMoneyDisplay::All: return menu->RefreshAll();
  }
}

}  // namespace client
