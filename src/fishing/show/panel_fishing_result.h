#pragma once

#include "ui/windows/window_base.h"

namespace client {

class InventoryDetail;

// What the player has caught, beside himself who holds it up.
class Panel_FishingResult : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // lID: what it is; funcClose
  void OnCloseWindow() override;
  void OnButtonScreenShot();

 private:
  engine::Ref<InventoryDetail> m_kDetail;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
