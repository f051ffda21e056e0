#pragma once

#include "ui/panel_base.h"

namespace client {

// A screen that shows its title and leads back, and needs no more.
class Panel_Plain : public PanelBase {
 public:
  void OpenPanel(OnCommonFunc funcOnClose) override;
  void ClickBButton() override;
  void SetUIString() override;
  void OnButtonLater();  // for what isn't there yet

  static void describe(engine::Description& d);

 private:
  std::int64_t m_lTitleID = 0;
};

}  // namespace client
