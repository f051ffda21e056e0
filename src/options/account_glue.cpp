/*
 * Runs logins, sign-ins and logouts, and keeps in the preferences what they leave behind. Login
 * and OnSocialLogin park the caller's callbacks in two static slots; the outcome arrives in
 * Succeed or Fail, which empties both slots and calls one. IDChange and OnLogOut pass their
 * callbacks along without using the slots.
 */
#include "options/account_glue.h"

#include <utility>

#include "engine/device/device.h"
#include "engine/device/push.h"
#include "foundation/client_front.h"
#include "foundation/debug_log.h"
#include "foundation/kept.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "services/local_notification.h"
#include "services/social_manager.h"
#include "tables/string_manager.h"

namespace client {

void AccountGlue::SetLoginKind(bool bAuto, bool bGuest) {
  kept::AutoLogin.Set(bAuto ? 1 : 0);
  kept::GuestLogin.Set(bGuest ? 1 : 0);
}

// --- who waits for a login ---

void AccountGlue::ClearLoginCallback() {
  ms_funcLoginSuccess = nullptr;
  ms_funcLoginFail = nullptr;
}

// Both are forgotten before the call, which may start the next login.
void AccountGlue::Succeed(bool bValue) {
  const CommonCallBackBool success = std::exchange(ms_funcLoginSuccess, nullptr);
  // The exchange emptied one slot; this drops the failure callback too, so a later answer can't
  // reach a caller who has been served.
  ClearLoginCallback();
  Call(success, bValue);
}

void AccountGlue::Fail(int iResult) {
  const CommonCallBackInt fail = std::exchange(ms_funcLoginFail, nullptr);
  ClearLoginCallback();
  Call(fail, iResult);
}

// --- login ---

void AccountGlue::Login(const std::string& strID, eSiteType eType, CommonCallBackBool funcSuccess,
                        CommonCallBackInt funcFail) {
  DebugLog::Log("Gameserver login start!!");
  ms_funcLoginSuccess = std::move(funcSuccess);
  ms_funcLoginFail = std::move(funcFail);
  if (CommonWebPacketProcess* web = CommonWebPacketProcess::Instance()) {
    web->Send_Packet_Login(strID, eType, OnLoginSuccess, OnLoginFail);
  }
}

// The id tells that there was a login, the second value whether it was a social one. OnLogOut
// resets both, so no guest is known after it.
bool AccountGlue::KnowsGuest() { return !kept::LastLoginID.Get().empty() && kept::LastLoginSocial.Get() != 1; }

// A guest's login stays one, though the device may be signed in to the game service.
void AccountGlue::OnLoginSuccess(bool bIsNew) {
  const bool guest = RecvGlobalData::Instance().m_eLoginSiteType == eSiteType::Guest;
  // While the game account has no avatar, a guest's can still move there: the title goes on asking.
  const bool hidesGuest = bIsNew && KnowsGuest();
  // A guest's login gives (false, true). A new game account on a device that knows a guest gives
  // (false, false), any other game account (true, false).
  SetLoginKind(!guest && !hidesGuest, guest);
  Succeed(bIsNew);
}

void AccountGlue::OnLoginFail(int iResult) {
  SetLoginKind(false, false);
  Fail(iResult);
}

void AccountGlue::OnSocialLogin(CommonCallBackBool funcSuccess, CommonCallBackInt funcFail) {
  if (!engine::Device::current().online()) {
    // The dialogs take a callback without a number, so the -1 is bound here. Moving funcFail is
    // fine because this branch returns before the slots are filled.
    const CommonCallBack told = [funcFail = std::move(funcFail)] { Call(funcFail, -1); };
    ClientFront& front = ClientFront::current();
    // The second one waits: the question that has just been answered is open still.
    if (!front.OpenDialogPopup(StringManager::GetString(string_id::ConnectionLost), {}, told)) {
      front.OpenDialogPopup_Internet(told);
    }
    return;
  }
  // Both flags go down before the sign-in and stay down when it succeeds; OnLoginSuccess sets them
  // anew after a login to the game server.
  SetLoginKind(false, false);
  ms_funcLoginSuccess = std::move(funcSuccess);
  ms_funcLoginFail = std::move(funcFail);
  SocialManager::SocialLogin([] { Succeed(false); }, [] { Fail(0); });
}

void AccountGlue::IDChange(const std::string& strNewID, CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const std::string last = kept::LastLoginID.Get();
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (last.empty() || web == nullptr) return;
  // Captured by value: the call may run after this method has returned, when its reference
  // parameters and locals are gone.
  web->WhenFree([=] { web->Send_Packet_IDChange(strNewID, last, eSiteType::GooglePlay, funcSuccess, funcFail); });
}

void AccountGlue::OnLogOut(const CommonCallBack& funcDone) {
  ClearLoginCallback();
  SocialManager::SocialLogOut([&funcDone] {
    // Flags, last login and received data are reset before funcDone runs, so whatever it opens
    // finds nobody logged in.
    SetLoginKind(false, false);
    kept::LastLoginID.Set("");
    kept::LastLoginSocial.Set(0);
    RecvGlobalData::Instance().InitData();
    Call(funcDone);
  });
}

// --- push messages ---

void AccountGlue::OnPushOnOffSuccess(bool bOn) {
  const Language* language = FindLanguage(StringManager::g_eCurrLanguage);
  // With the system name "English" the topics are "English_news" and "news"; a language that isn't
  // found falls back to the same pair.
  const std::string ours = std::string(language != nullptr ? language->strSystemName : "English") + "_news";
  engine::Push& push = engine::Push::current();
  for (const std::string& topic : {ours, std::string("news")}) bOn ? push.subscribe(topic) : push.unsubscribe(topic);
  kept::Notification.Set(bOn ? 1 : 0);
  if (!bOn) LocalNotification::CancelAllNotifications();
}

}  // namespace client
