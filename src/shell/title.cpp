/*
 * Leads the player from the title to the first scene. Start runs a chain of questions, policy and
 * then notifications, in which each step calls the next itself or leaves that to its popup.
 * RealStart then logs in by itself or shows the buttons. Each login ends in LoginStart, whose
 * callbacks go on to a scene or explain the failure. A guest who signs in may have the account
 * moved first. Show keeps the buttons and the loading sign from being visible together.
 */
#include "shell/title.h"

#include <optional>

#include "engine/device/game_account.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/tweens.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "options/account_glue.h"
#include "services/social_manager.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "shell/settings/string_ids.h"
#include "shell/string_ids.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"

namespace client {
namespace {

constexpr std::int32_t kKorean = 23;

// Once a day, unless the player doesn't want to see it again on that day.
bool WantsEventPage(engine::DateTime dateToday) {
  const bool hasPage = !ServerInfo::ms_strEventURL.empty();
  if (!kept::EventClosed.Has()) return hasPage;
  const std::optional<engine::DateTime> closed = engine::DateTime::parse(kept::EventClosed.Get());
  // A kept day of 5 May hides the page on the 5th and shows it again on the 6th. A kept day that
  // lies in the future hides it as well.
  const bool seen = closed && closed->date() >= dateToday;
  // A note that can't be read is dropped and the page shown. One that still holds is dropped when
  // there is no page, so a page that appears later that day is seen.
  if (!closed || (seen && !hasPage)) kept::EventClosed.Remove();
  return hasPage && !seen;
}

}  // namespace

void Title::describe(engine::Description& d) {
  d.child("Buttons", &Title::m_objButtons).child("Group_Loading", &Title::m_objGroupLoading);
  d.field("StartTween", &Title::StartTween);
  d.operation("Click_SocialLogin", &Title::Click_SocialLogin).operation("Click_GuestLogin", &Title::Click_GuestLogin);
}

void Title::Show(Display eDisplay) {
  if (m_objButtons) m_objButtons->setActive(eDisplay == Display::Buttons);
  if (m_objGroupLoading) m_objGroupLoading->setActive(eDisplay == Display::Waiting);
}

void Title::onCreate() {
  Show(Display::Blank);
  if (!StartTween) return;
  StartTween->setEnabled(false);
  // Holds the tween at its beginning until Start plays it.
  StartTween->sample(0);
}

void Title::onStart() { run(Start()); }

engine::Routine Title::Start() {
  co_await engine::endOfFrame();
  if (StartTween) StartTween->play();
  co_await engine::waitSeconds(1);
  StartCheck();
  if (ServiceManager* services = ServiceManager::Instance()) services->Req_Banner(false);
}

// --- what the law of some countries asks for ---

void Title::StartCheck() {
  const bool ask = kept::Policy.Get() != 1 && StringManager::g_eCurrLanguage == kKorean;
  // The popup continues the chain when it is done. If it isn't needed or can't open, the next step
  // is called here, or the start would stop at a blank title.
  if (!ask || !WindowManager::OpenPolicyPopup(IfAlive(this, &Title::CheckNotification))) CheckNotification();
}

void Title::CheckNotification() {
  if (!kept::Notification.Has()) {
    const bool ask = DeviceLanguage::ms_iSystemNumber == kKorean && StringManager::g_eCurrLanguage == kKorean;
    if (ask && WindowManager::OpenNotificationPopup(IfAlive(this, &Title::RealStart))) return;
    // Kept where the question doesn't apply or can't be shown, so that later starts go straight to
    // RealStart.
    kept::Notification.Set(1);
  }
  RealStart();
}

// A guest is never logged in without being asked.
void Title::RealStart() {
  const bool guest = kept::GuestLogin.Get() == 1;
  if (guest || kept::AutoLogin.Get() != 1) return ShowButtons();
  SocialLogin();
}

// --- login ---

void Title::Ask(std::int64_t lMessage, CommonCallBack funcYes, CommonCallBack funcNo) {
  // An empty funcNo leaves the display as it is, which suits the guest question, as the buttons
  // are still there.
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, lMessage, funcYes, funcNo)) {
    ShowButtons();
  }
}

void Title::Click_SocialLogin() {
  ClientFront::current().PlayUISound(eUISound::Positive);
  // Only a device that knows a guest gets the choice between moving that account and a plain
  // login.
  if (!AccountGlue::KnowsGuest()) return SocialLogin();
  WindowManager::OpenChoice(string_id::TakeGuestAlong, IfAlive(this, &Title::SocialLogin_IdChange),
                            IfAlive(this, &Title::SocialLogin));
}

void Title::Click_GuestLogin() {
  ClientFront::current().PlayUISound(eUISound::Positive);
  Ask(string_id::AskGuestLogin, IfAlive(this, &Title::GuestLogin), {});
}

void Title::SocialLogin() {
  Show(Display::Waiting);
  // Both outcomes need a handler, because the waiting display has no buttons to get away from it.
  AccountGlue::OnSocialLogin([login = IfAlive(this, &Title::GameServiceLogin)](bool) { login(); },
                             IfAlive(this, &Title::OnSocialLoginFail));
}

void Title::OnSocialLoginFail(int) {
  SocialManager::SocialLogOut();
  ShowButtons();
}

void Title::LoginStart(eSiteType eType) {
  Show(Display::Waiting);
  const engine::GameAccount& account = engine::GameAccount::current();
  // If GooglePlay is asked for but nobody is signed in, the login goes out as Guest with the
  // device key instead of a user id.
  const bool guest = eType == eSiteType::Guest || !account.signedIn();
  if (guest) eType = eSiteType::Guest;  // also who has left the game service meanwhile
  // Set after the correction above, so that it names the kind of account really used.
  RecvGlobalData::Instance().m_eLoginSiteType = eType;
  AccountGlue::Login(guest ? RecvGlobalData::GetDeviceKey() : account.userId(), eType,
                     IfAlive(this, &Title::LoginSuccess), IfAlive(this, &Title::LoginFail));
}

void Title::GuestLogin() { LoginStart(eSiteType::Guest); }
void Title::GameServiceLogin() { LoginStart(eSiteType::GooglePlay); }

// The scene's name is passed by value, since the routine still needs it long after this call has
// returned.
void Title::LoginSuccess(bool bNew) { run(CoGoToScene(bNew ? "CharacterCreation" : SceneChanger::GetStartScene())); }

void Title::LoginFail(int iResult) {
  // This account has to come in through the game service, so the message leads to that login and
  // not back to the buttons.
  if (iResult == result::UseGameService) {
    TellPlayer(string_id::AccountHasAvatar, IfAlive(this, &Title::SocialLogin));
  } else {
    TellPlayer(string_id::GameLoginFailed, IfAlive(this, &Title::ShowButtons));
  }
}

// --- a guest who signs in ---

void Title::SocialLogin_IdChange() {
  Show(Display::Waiting);
  const auto login = IfAlive(this, &Title::GameServiceLogin);
  const auto fail = IfAlive(this, &Title::IDChangeFail);
  // The user id is read inside the callback, as it is known only after the sign-in.
  const auto change = [=](bool) { AccountGlue::IDChange(engine::GameAccount::current().userId(), login, fail); };
  AccountGlue::OnSocialLogin(change, IfAlive(this, &Title::OnSocialLoginFail));
}

void Title::IDChangeFail(int iResult) {
  // The move is done already, so nothing is left to decide and the login follows the message.
  if (iResult == result::MovedAlready) {
    return TellPlayer(string_id::AccountHasAvatar, IfAlive(this, &Title::GameServiceLogin));
  }
  const std::int64_t text =
      iResult == result::AccountThere ? string_id::GameAccountHasAvatar : string_id::AccountNotChanged;
  TellPlayer(text, [self = engine::Ref(this)] {
    // The title may be gone by the time the player answers.
    if (self) self->run(self->CoIDChangeFail2());
  });
}

engine::Routine Title::CoIDChangeFail2() {
  co_await engine::endOfFrame();
  co_await engine::waitSeconds(0.5f);  // the dialog has closed by then
  Ask(string_id::LogInWithout, IfAlive(this, &Title::GameServiceLogin), IfAlive(this, &Title::ShowButtons));
}

// --- on to the game ---

engine::Routine Title::CoGoToScene(std::string strScene) {
  Show(Display::Blank);
  if (WantsEventPage(world().clock().now().date())) {
    // Cleared before the page opens; afterwards it could wipe out a close that came at once, and
    // the loop below would never end.
    m_bEventClosed = false;
    ShowEventPage();
    while (!m_bEventClosed) co_await engine::nextFrame();
  }
  if (StartTween) StartTween->play(false);
  co_await engine::waitSeconds(1);
  SceneChanger::ChangeScene(strScene);
}

void Title::ShowEventPage() {
  WindowManager::OpenEventPopup(ServerInfo::ms_strEventURL, IfAlive(this, &Title::OnEventClosed));
}

}  // namespace client
