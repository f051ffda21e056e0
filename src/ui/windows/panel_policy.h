#pragma once

#include <string>

#include "ui/windows/web_page_popup.h"

namespace client {

// The privacy policy, which only goes once the player has agreed.
class Panel_Policy : public WebPagePopup {
 public:
  void SetUIPolicy(const std::string& strURL, CommonCallBack funcAgreeNext);
  void OnChangeToggle();

  static void describe(engine::Description& d);

 private:
  engine::Routine GoNext();

  engine::Ref<engine::Label> m_labelPolicy;
  CommonCallBack m_funcAgreeNext;
};

}  // namespace client
