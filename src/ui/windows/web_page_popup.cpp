/*
 * Lays a web page over a widget's area. The web view is placed by its distances from the screen's
 * edges, so OpenURL has the widget measured and passes the margins on before it loads and shows
 * the page. CloseWebview hides the view and empties it.
 */
#include "ui/windows/web_page_popup.h"

#include <cmath>

#include "engine/device/device.h"
#include "engine/device/web_view.h"
#include "engine/graphics/window.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "engine/ui/ui_camera.h"

namespace client {

void WebPagePopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Group_Button/Toggle_Check", &WebPagePopup::m_toggle);
  d.child("Group_Button/Toggle_Check/Label", &WebPagePopup::m_labelToggle);
  d.child("Sprite_BG", &WebPagePopup::m_spriteBG).child("WebViewBG", &WebPagePopup::m_widgetWebView);
  d.child("WebViewBG", &WebPagePopup::m_kWebViewObject);
}

std::optional<WebPagePopup::Margins> WebPagePopup::GetWebViewMargin(engine::Widget* kWidget) {
  const engine::UiCamera* camera = kWidget ? engine::UiCamera::forLayer(kWidget->object().layer()) : nullptr;
  if (camera == nullptr) return std::nullopt;
  kWidget->layoutNow();
  const std::array<engine::Vec3, 4> corners = kWidget->worldCorners();
  const engine::Vec3 low = camera->worldToScreen(corners[0]);
  const engine::Vec3 high = camera->worldToScreen(corners[2]);
  const engine::Vec2 screen = engine::screenSize();
  // Rounding the place up keeps the margin from exceeding the true distance. On a 1920 by 1080
  // screen, corners at (100, 200) and (1820.4, 900) give left 100, top 180, right 1920 - 1821 = 99
  // and bottom 200.
  const auto fromFarEdge = [](float size, float place) {
    return static_cast<int>(size) - static_cast<int>(std::ceil(place));
  };
  return Margins{static_cast<int>(low.x), fromFarEdge(screen.y, high.y), fromFarEdge(screen.x, high.x),
                 static_cast<int>(low.y)};
}

void WebPagePopup::OpenURL(const std::string& strURL) {
  if (!m_kWebViewObject) return engine::Device::current().openAddress(strURL);
  if (m_spriteBG) m_spriteBG->layoutNow();
  // If the area can't be measured, all margins are 0 and the page fills the screen.
  m_kWebViewObject->setMargins(GetWebViewMargin(m_widgetWebView.get()).value_or(Margins{}));
  m_kWebViewObject->load(strURL);
  m_kWebViewObject->setVisible(true);
}

void WebPagePopup::CloseWebview() {
  if (!m_kWebViewObject || !m_kWebViewObject->visible()) return;
  m_kWebViewObject->setVisible(false);
  // Loading a blank page ends the old one, which could otherwise go on playing sound while hidden.
  m_kWebViewObject->load("about:blank");
}

}  // namespace client
