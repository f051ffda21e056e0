#pragma once

#include <cstdint>
#include <string>

#include "net/web/web_callbacks.h"

namespace client {

enum class eSiteType : std::int32_t;

// Between the screens and the account: logs in and out, and keeps what the next start must know of it.
class AccountGlue {
 public:
  // One login or sign-in waits at a time; a new one takes its place. Failures: the server's result, -1 when
  // the request or the network didn't get through, 0 when the game service refused.
  static void Login(const std::string& strID, eSiteType eType, CommonCallBackBool funcSuccess,
                    CommonCallBackInt funcFail);  // success tells whether a character must be made first
  static void OnSocialLogin(CommonCallBackBool funcSuccess, CommonCallBackInt funcFail);
  static void ClearLoginCallback();
  static bool KnowsGuest();  // the last avatar on this device was a guest's

  // Moves the account of the last login to another id; without one nobody hears anything.
  static void IDChange(const std::string& strNewID, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  static void OnLogOut(const CommonCallBack& funcDone);
  static void OnPushOnOffSuccess(bool bOn);

 private:
  static void OnLoginSuccess(bool bIsNew);
  static void OnLoginFail(int iResult);
  static void SetLoginKind(bool bAuto, bool bGuest);
  static void Succeed(bool bValue);
  static void Fail(int iResult);

  inline static CommonCallBackBool ms_funcLoginSuccess;
  inline static CommonCallBackInt ms_funcLoginFail;
};

}  // namespace client
