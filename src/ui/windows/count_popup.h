#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "foundation/ui_sound.h"
#include "ui/windows/window_base.h"

namespace engine {
class Grid;
class Label;
class Slider;
class SpriteWidget;
}  // namespace engine

namespace client {

enum class eCountPrice : std::int32_t { None, Coin, Jewel };

// What the player counts, and at what price.
struct CountPopupData {
  std::int32_t iMinCount = 1;
  std::int32_t iMaxCount = 1;
  std::int32_t iDefaultCount = 1;
  std::string strMessage{};  // empty: "How many?"
  eCountPrice ePriceType = eCountPrice::None;
  std::int32_t iPrice = 0;     // of one; 0: no price is shown
  bool bComparePrice = false;  // red where the player can't pay it
  engine::Vec3 vPosition{0};   // of the window
  OnConfirmCountPopup funcOnConfirm{};
  CommonCallBack funcOnClose{};
};

// Asks for a number. It stays open when that is confirmed; its opener closes it.
class CountPopup : public WindowBase {
 public:
  void OpenCountPopup(const CountPopupData& kData);
  void SetValue(std::int32_t iCount);

  void OnChangeSlider();
  void OnButtonPlus();
  void OnButtonMinus();
  void OnButtonConfirm();
  void OnClosePopup();
  void OnCloseWindow() override { OnClosePopup(); }

  static void describe(engine::Description& d);

 private:
  void Step(std::int32_t iDelta, eUISound eSound);
  void RefreshSlider();
  void SetUICount();
  void SetUIPrice();
  void SetUIString();

  engine::Ref<engine::SceneObject> m_transWindow;
  engine::Ref<engine::Grid> m_gridContents;
  engine::Ref<engine::Label> m_labelMessage;
  engine::Ref<engine::Label> m_labelCount;
  engine::Ref<engine::SceneObject> m_objGroupPrice;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
  engine::Ref<engine::Label> m_labelPrice;
  engine::Ref<engine::Slider> m_kSlider;
  engine::Ref<engine::Label> m_labelConfirm;
  engine::Ref<engine::Label> m_labelCancel;
  CountPopupData m_kData;
  std::int32_t m_iCurrCount = 0;
};

}  // namespace client
