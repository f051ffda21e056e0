#pragma once

#include <cstdint>
#include <string>

#include "engine/core/current.h"
#include "net/web/web_callbacks.h"

namespace client {

enum class eMoneyDisplay { Coin, Jewel, Mail, All };

// What the web API needs of the windows and of the application around it. This one shows nothing and
// refuses dialogs; the interface puts its own in front.
class WebFrontEnd : public engine::Current<WebFrontEnd> {
 public:
  virtual ~WebFrontEnd() = default;

  virtual void ShowLoadingIcon(bool /*bShow*/) {}  // in pairs

  // False when another dialog is open.
  virtual bool OpenDialogPopup(const std::string& /*strMessage*/, const std::string& /*strSubMessage*/,
                               const CommonCallBack& /*funcOk*/) {
    return false;
  }
  // The same with the look of a reward.
  virtual bool OpenRewardPopup(const std::string& /*strMessage*/, const CommonCallBack& /*funcOk*/) { return false; }
  // These two hold the only way on, so they wait for their turn.
  virtual void OpenDialogPopup_SessionError() {}
  virtual void OpenDialogPopup_Internet(const CommonCallBack& /*funcRetry*/) {}

  virtual void LogOut() {}           // signs out and returns to the first scene
  virtual void OpenUpdatePage() {}   // where a newer client is to be had
  virtual bool IsGameServiceUser() { return false; }  // signed in there
  virtual void SetPushOn(bool /*bOn*/) {}
  virtual void RequestPortrait() {}  // the look is new: the next chance makes a portrait of it

  // For what is on the screen at the moment.
  virtual void RefreshMoney(eMoneyDisplay /*eDisplay*/) {}
  virtual void ReloadShownBag() {}
};

// A dialog with one of the client's texts. Where it is refused, the button's function runs at once:
// somebody waits for it.
void TellPlayer(std::int64_t lMessage, const CommonCallBack& funcOk, const std::string& strSubMessage = {});

}  // namespace client
