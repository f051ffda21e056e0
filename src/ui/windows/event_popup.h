#pragma once

#include <string>

#include "ui/windows/web_page_popup.h"

namespace client {

// The page of the present event. Ticked, it isn't shown again on that day.
class EventPopup : public WebPagePopup {
 public:
  void SetEventPopup(const std::string& strURL, CommonCallBack funcOnClose);
  void OnButtonClose() override;

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Label> m_labelClose;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
