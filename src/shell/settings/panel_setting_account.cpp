// The account's part of the settings: the game service and the push messages.
#include "engine/device/game_account.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "services/social_manager.h"
#include "shell/settings/panel_setting.h"
#include "shell/settings/string_ids.h"
#include "shell/settings/texts.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"

namespace client {
namespace {

bool IsGameServiceSession() { return RecvGlobalData::Instance().m_eLoginSiteType != eSiteType::Guest; }
void GotoFirstScene() { ClientFront::current().GotoFirstScene(); }

// The title then logs in with the game service's account by itself.
void StartAgainWithGameService() {
  kept::AutoLogin.Set(1);
  GotoFirstScene();
}

// Without an open dialog nothing happens, and the buttons are there still.
void Ask(std::int64_t lMessage, CommonCallBack funcYes, CommonCallBack funcNo = {}) {
  WindowManager::OpenChoice(lMessage, std::move(funcYes), std::move(funcNo));
}

}  // namespace

void Panel_Setting::SetUIStringForSocialLogin() {
  SetText(m_labelSocialLogin, IsGameServiceSession() ? string_id::SignOut : string_id::SignIn);
}

void Panel_Setting::OnButtonSocial() {
  if (IsGameServiceSession()) return Ask(string_id::AskSignOut, [] { OnLogOut(GotoFirstScene); });
  if (kept::LastLoginID.Get().empty()) return SwitchAccount();
  Ask(string_id::TakeGuestAlong, IfAlive(this, &Panel_Setting::SocialLogin_IdChange), SwitchAccount);
}

void Panel_Setting::SwitchAccount() {
  OnSocialLogin([](bool) { StartAgainWithGameService(); }, {});
}

// The guest's account goes over to the game service's id.
void Panel_Setting::SocialLogin_IdChange() {
  const auto fail = IfAlive(this, &Panel_Setting::IDChangeFail);
  const auto signedIn = [fail](bool) {
    IDChange(
        engine::GameAccount::current().userId(),
        [] {
          kept::AutoLogin.Set(1);
          TellPlayer(string_id::AccountChanged, GotoFirstScene);
        },
        fail);
  };
  OnSocialLogin(signedIn, [](int) { SocialManager::SocialLogOut(); });
}

void Panel_Setting::IDChangeFail(int iResult) {
  if (iResult == result::MovedAlready) return TellPlayer(string_id::AccountHasAvatar, StartAgainWithGameService);
  const bool there = iResult == result::AccountThere;
  TellPlayer(there ? string_id::GameAccountHasAvatar : string_id::AccountNotChanged, [self = engine::Ref(this), there] {
    if (self) self->run(self->IDChangeFail2(there));
  });
}

// To an account with an avatar of its own nothing can be moved: there, going on means to log in with it.
engine::Routine Panel_Setting::IDChangeFail2(bool bAccountThere) {
  co_await engine::endOfFrame();
  co_await engine::waitSeconds(0.5f);  // the dialog has closed by then
  Ask(string_id::LogInWithout,
      bAccountThere ? CommonCallBack(StartAgainWithGameService) : IfAlive(this, &Panel_Setting::SocialLogin_IdChange));
}

void Panel_Setting::SetNotification(bool bOn) {
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr || (m_kNotification.GetCurrentValue() > 0) == bOn) return;
  const auto answered = [self = engine::Ref(this)](bool bIsOn) {
    OnPushOnOffSuccess(bIsOn);
    if (self) self->m_kNotification.SelectByValue(bIsOn ? 1 : 0);
  };
  web->WhenFree([web, bOn, answered] { web->Send_Packet_PushOnOff(bOn, answered, {}); });
}

}  // namespace client
