#pragma once

#include <array>
#include <optional>
#include <string>

#include "ui/windows/window_base.h"

namespace engine {
class Label;
class Toggle;
class WebView;
class Widget;
}  // namespace engine

namespace client {

// A window with a web page in its middle and a box to tick.
class WebPagePopup : public WindowBase {
 public:
  using Margins = std::array<int, 4>;  // left, top, right, bottom: pixels from the screen's edges

  // None without a widget or a camera that sees it.
  static std::optional<Margins> GetWebViewMargin(engine::Widget* kWidget);

  static void describe(engine::Description& d);

 protected:
  void OpenURL(const std::string& strURL);  // in the system's browser where the window has no place for it
  void CloseWebview();

  engine::Ref<engine::Toggle> m_toggle;
  engine::Ref<engine::Label> m_labelToggle;

 private:
  engine::Ref<engine::Widget> m_spriteBG;
  engine::Ref<engine::Widget> m_widgetWebView;
  engine::Ref<engine::WebView> m_kWebViewObject;
};

}  // namespace client
