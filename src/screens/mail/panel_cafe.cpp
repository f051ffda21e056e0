/*
 * Shows web pages in tabs, of which one at a time is open. OpenTab closes the former page, notes
 * the new tab in m_iTab and loads its address; going back, hiding and GetAddress all work on that
 * number. It is -1 until a first tab is opened and outlives closing, so the panel opens again
 * where it was left. The place for the pages is measured on opening and then kept.
 */
#include "screens/mail/panel_cafe.h"

#include <cmath>
#include <utility>

#include "engine/device/web_view.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "screens/common/window_locks.h"
#include "screens/mail/string_ids.h"
#include "shell/service_manager.h"
#include "tables/string_manager.h"
#include "ui/panel_changer.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"

namespace client {

void Panel_Cafe::describe(engine::Description& d) {
  PanelBase::describe(d);
  d.field("WebViewWidgets", &Panel_Cafe::WebViewWidgets);
}

void Panel_Cafe::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  m_iCoverHandler = PageCover::onChanged.add([this] { SetWebviewVisible(!PageCover::IsCovered()); });
}

// The handler holds a pointer to this panel, so it mustn't outlive it.
void Panel_Cafe::onDestroy() { PageCover::onChanged.remove(m_iCoverHandler); }

void Panel_Cafe::OpenPanel(OnCommonFunc funcOnClose) {
  ClientFront::current().SetEnablePad(false);
  PanelBase::OpenPanel(std::move(funcOnClose));
  // Remembered before the name is switched off below, for ClosePanel to restore.
  TopTitle::KeepShowGameName();
  TopTitle::SetTitleText(string_id::Community);
  TopTitle::ShowGameName(false);
  TopTitle::ShowWebviewMenu(true);
  // An empty result means that measuring failed, so it is tried again at the next opening.
  if (m_iWebViewMargins.empty()) m_iWebViewMargins = GetWebViewMargin();
  // The tab of this panel's last use goes first, then the stored one.
  OpenTab(m_iTab >= 0 ? m_iTab : kept::CafeTab.Get());
}

bool Panel_Cafe::ClosePanel(bool bImmediate, bool bNotify) {
  TopTitle::RestoreShowGameName();
  TopTitle::ShowWebviewMenu(false);
  TopTitle::MenuChoise(m_iTab, false);
  for (const auto& page : WebViewWidgets) ServiceManager::CloseWebview(page.get());
  return PanelBase::ClosePanel(bImmediate, bNotify);
}

void Panel_Cafe::OpenTab(int iTab) {
  // A negative number becomes huge by the cast, so one comparison refuses both ends. This keeps
  // m_iTab at -1 or a valid index wherever it is used.
  const auto place = static_cast<std::size_t>(iTab);
  if (place >= WebViewWidgets.size()) return;
  if (m_iTab >= 0) {
    TopTitle::MenuChoise(m_iTab, false);
    ServiceManager::CloseWebview(WebViewWidgets[static_cast<std::size_t>(m_iTab)].get());
  }
  // Set before the address is built, since GetAddress puts this number into it.
  m_iTab = iTab;
  TopTitle::MenuChoise(iTab, true);
  kept::CafeTab.Set(iTab);
  ServiceManager::OpenURL(WebViewWidgets[place].get(), GetAddress(), m_iWebViewMargins);
  // The handler hears only of changes, so a page opened under a cover that is already there has to
  // be hidden here.
  if (PageCover::IsCovered()) SetWebviewVisible(false);
}

std::string Panel_Cafe::GetAddress() const {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // The base address must end so that the path can follow directly. The values are all numbers and
  // need no escaping.
  return ServerInfo::ms_strCafeURL + "view?sessionId=" + std::to_string(store.m_lSession) +
         "&idx=" + std::to_string(store.m_lIdx) + "&type=" + std::to_string(m_iTab) +
         "&lang=" + std::to_string(StringManager::g_eCurrLanguage);
}

void Panel_Cafe::ClickBButton() {
  engine::WebView* page = m_iTab >= 0 ? WebViewWidgets[static_cast<std::size_t>(m_iTab)].get() : nullptr;
  // Each press goes back one page; the panel closes when there is none left.
  if (page && page->canGoBack()) return page->goBack();
  PanelChanger::ClosePanel();
}

void Panel_Cafe::SetWebviewVisible(bool bVisible) {
  // Covers also change while this panel is closed, as the handler stays from creation to
  // destruction.
  if (m_iTab < 0 || !IsOpen()) return;
  if (engine::WebView* page = WebViewWidgets[static_cast<std::size_t>(m_iTab)].get()) page->setVisible(bVisible);
}

// Left, top, right and bottom, from the screen's edges.
std::vector<int> Panel_Cafe::GetWebViewMargin() const {
  const WindowManager* windows = WindowManager::Instance();
  const engine::UiCamera* interface = windows ? windows->GetUICamera() : nullptr;
  const engine::Camera* camera = interface ? interface->object().get<engine::Camera>() : nullptr;
  auto* widget =
      WebViewWidgets.empty() || !WebViewWidgets[0] ? nullptr : WebViewWidgets[0]->object().get<engine::Widget>();
  if (camera == nullptr || widget == nullptr) return {};
  // The corners are read right after, so the layout must be up to date.
  widget->layoutNow();
  const auto corners = widget->worldCorners();
  const engine::Vec3 low = camera->worldToScreen(corners[0]), high = camera->worldToScreen(corners[2]);
  const engine::Vec2 screen = engine::screenSize();
  // Screen points count from the lower left, margins from each edge. On 1920 by 1080, corners at
  // 20.7, 60.3 and 1900.2, 979.5 give 20, 100, 19 and 60. Rounding outwards keeps the page from
  // being smaller than its widget.
  const auto rest = [](float size, float place) { return static_cast<int>(size) - static_cast<int>(std::ceil(place)); };
  return {static_cast<int>(low.x), rest(screen.y, high.y), rest(screen.x, high.x), static_cast<int>(low.y)};
}

}  // namespace client
