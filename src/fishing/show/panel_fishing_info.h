#pragma once

#include <cstdint>
#include <vector>

#include "ui/windows/window_base.h"

namespace engine {
class Grid;
class Label;
}  // namespace engine

namespace client {

struct Data_Item;

// Which fish live at a place.
class Panel_FishingInfo : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // iType: a skill group; funcClose
  void OnCloseWindow() override;

 private:
  static std::vector<const Data_Item*> FindFish(std::int32_t iArea);  // each kind once, by number

  engine::Ref<engine::Grid> m_kGrid;  // its first child is copied for each fish
  engine::Ref<engine::Label> m_labelTitle, m_labelInfo;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
