#pragma once

#include <cstdint>

#include "ui/windows/window_base.h"

namespace client {

class InventoryDetail;

// What the player has caught, beside himself who holds it up.
class Panel_FishingResult : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenFishingResult(std::int32_t iItemID, CommonCallBack funcOnClose);
  void OpenWindow(const WindowArguments& kArguments) override {
    OpenFishingResult(static_cast<std::int32_t>(kArguments.lID), kArguments.funcClose);
  }
  void OnCloseFishingResult();
  void OnCloseWindow() override { OnCloseFishingResult(); }
  void OnButtonScreenShot();

  void onCreate() override;

 private:
  engine::Ref<InventoryDetail> m_kDetail;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
