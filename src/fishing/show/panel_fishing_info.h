#pragma once

#include <cstdint>
#include <vector>

#include "ui/windows/window_base.h"

namespace engine {
class Grid;
}

namespace client {

struct Data_Item;

// Which fish live at a place.
class Panel_FishingInfo : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenFishingInfo(std::int32_t iArea, CommonCallBack funcOnClose);  // a skill group
  void OpenWindow(const WindowArguments& kArguments) override {
    OpenFishingInfo(kArguments.iType, kArguments.funcClose);
  }
  void OnCloseFishingInfo();
  void OnCloseWindow() override { OnCloseFishingInfo(); }

  void onCreate() override;

 private:
  static std::vector<const Data_Item*> FindFish(std::int32_t iArea);  // each kind once, by number

  engine::Ref<engine::Grid> m_kGrid;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
