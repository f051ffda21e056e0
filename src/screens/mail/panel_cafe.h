#pragma once

#include <string>
#include <vector>

#include "ui/panel_base.h"

namespace engine {
class WebView;
}

namespace client {

// The community's pages, one a tab of the lobby's title bar. Windows that stand over them hide them by their PageCover.
class Panel_Cafe : public PanelBase {
 public:
  inline static engine::Ref<Panel_Cafe> Instance;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickBButton() override;  // first back within the page

  void OpenTab(int iTab);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onDestroy() override;

 private:
  void SetWebviewVisible(bool bVisible);
  std::vector<int> GetWebViewMargin() const;  // empty as long as nothing is on the screen
  std::string GetAddress() const;             // names the session: it is never logged

  std::vector<engine::Ref<engine::WebView>> WebViewWidgets;  // one a tab
  std::vector<int> m_iWebViewMargins;
  int m_iTab = -1;
  int m_iCoverHandler = 0;
};

}  // namespace client
