// What the service manager does with the device itself.
#include <algorithm>
#include <array>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/push.h"
#include "engine/device/web_view.h"
#include "engine/render/render_settings.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "shell/service_manager.h"

namespace client {

// Ties texts to methods. The compiler doesn't check the texts, so a method that gets another name
// must keep its text here for callers that go by it.
void ServiceManager::describe(engine::Description& d) {
  d.operation<ServiceManager>("onResonseComplete", &ServiceManager::onResonseComplete);
  d.operation<ServiceManager>("onResonseComplete2", &ServiceManager::onResonseComplete2);
  d.operation<ServiceManager>("onResonseComplete3", &ServiceManager::onResonseComplete3);
  d.operation<ServiceManager>("onResonseError", &ServiceManager::onResonseError);
  d.operation<ServiceManager>("OnEvent", &ServiceManager::OnEvent);
}

void ServiceManager::InitPush() {
  engine::Push& push = engine::Push::current();
  push.collectAnalytics(true);
  // Captures nothing and writes a static, so the token may come at any time, whether or not the
  // manager is still there.
  push.listen([](const std::string& strToken) { RecvGlobalData::ms_strDeviceToken = strToken; }, {});
  push.check([](bool bUsable) {
    if (!bUsable) engine::logWarning("Push messages can't be used on this device");
  });
}

// Who comes back after an hour must log in again; who hasn't yet goes on where he was.
void ServiceManager::onPause(bool bPause) {
  constexpr float kLongestPause = 3600;
  if (bPause) m_kResumeTimer.Reset();
  // The timer starts anew with each pause, so on return it holds the seconds away: 3601 is too
  // long, exactly 3600 isn't. A return without a pause before it never counts, because
  // m_bApplicationPause is still false then.
  const bool expired = !bPause && m_bApplicationPause && m_kResumeTimer.GetElapsedTime() > kLongestPause;
  // Must follow the line above, which needs the state from before this call.
  m_bApplicationPause = bPause;
  if (expired && RecvGlobalData::Instance().m_lIdx > 0) ClientFront::current().OpenDialogPopup_SessionError();
}

void ServiceManager::SetSleepTimeOut(std::int32_t iSeconds) { engine::Device::current().setSleepTimeout(iSeconds); }

void ServiceManager::SetQualityLevel(std::int32_t iLevel) { engine::renderSettings().setQuality(iLevel); }

void ServiceManager::QuitApp() {
  // Without a world there is nothing to end, and the call does nothing.
  if (engine::World* world = engine::World::currentOrNone()) world->quit();
}

void ServiceManager::OpenURL(engine::WebView* kWebView, const std::string& strURL,
                             const std::vector<std::int32_t>& listMargin) {
  if (kWebView == nullptr) return engine::Device::current().openAddress(strURL);
  std::array<int, 4> margins{};
  // Takes all four margins or none: a list of another length, three for instance, leaves them all
  // at 0.
  if (listMargin.size() == margins.size()) std::copy(listMargin.begin(), listMargin.end(), margins.begin());
  kWebView->setMargins(margins);
  kWebView->load(strURL);
  kWebView->setVisible(true);
}

void ServiceManager::CloseWebview(engine::WebView* kWebView) {
  // Only hides the view; the object and its page aren't given up here.
  if (kWebView != nullptr && kWebView->visible()) kWebView->setVisible(false);
}

}  // namespace client
