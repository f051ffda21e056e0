#pragma once

#include "net/web/web_front_end.h"

namespace client {

// Leads what the web API tells the player to windows, loading sign and top bar. The application adds the rest.
class WindowWebFrontEnd : public WebFrontEnd {
 public:
  void ShowLoadingIcon(bool bShow) override;
  bool OpenDialogPopup(const std::string& strMessage, const std::string& strSubMessage,
                       const CommonCallBack& funcOk) override;
  bool OpenRewardPopup(const std::string& strMessage, const CommonCallBack& funcOk) override;
  void OpenDialogPopup_SessionError() override;
  void OpenDialogPopup_Internet(const CommonCallBack& funcRetry) override;
  void LogOut() override;
  void RefreshMoney(eMoneyDisplay eDisplay) override;
};

}  // namespace client
