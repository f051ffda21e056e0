#pragma once

#include "net/web/web_callbacks.h"

namespace client {

// Signs in to the device's game service.
class SocialManager {
 public:
  static void SocialLogin(CommonCallBack funcSuccess, CommonCallBack funcFail);
  // Forgets who waits for a login, then goes on. The player stays signed in with the device.
  static void SocialLogOut(const CommonCallBack& funcNext = {});
  static void ClearAuthCallBack();

 private:
  static void OnAuthenticated(bool bOk, const std::string& strMessage);
  static void AuthFailPopupCloseFunc();

  inline static CommonCallBack s_funcLoginSuccess;
  inline static CommonCallBack s_funcLoginFail;
};

}  // namespace client
