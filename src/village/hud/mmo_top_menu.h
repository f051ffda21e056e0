#pragma once

#include <cstdint>
#include <vector>

#include "foundation/singleton.h"
#include "ui/windows/window_callbacks.h"

namespace engine {
class Button;
class Label;
class TextureWidget;
}  // namespace engine

namespace client {

// The bar at the upper edge of the village's screen: portrait, jewels, coins and the ways to the other windows.
class MMOTopMenu : public SingletonMono<MMOTopMenu> {
 public:
  static void describe(engine::Description& d);

  static void RefreshAll();
  static void UpdateJewel();
  static void UpdateCoin();
  static void RefreshMailAlert();
  static void RefreshChannel();
  static void UpdateUIPortrait();

  // Counted: who disables the buttons enables them again.
  void SetDisableButton();
  void SetEnableButton();

  // False where nothing was opened; an open shop only changes its tab.
  bool OpenShop(eShopCategory eCategory, OnCommonFunc funcOnClose);
  void OnButtonProfile();
  void OnButtonSetting();
  void OnButtonFriend();
  void OnButtonFeed();
  void OnButtonPost();
  void OnButtonChannel();
  void OnButtonJewel();
  void OnButtonCoin();

  void onCreate() override;
  void onStart() override;

 private:
  void EnableButtons(bool bEnable);

  engine::Ref<engine::TextureWidget> m_texturePortrait;
  engine::Ref<engine::Label> m_labelJewel, m_labelCoin, m_labelChannel;
  engine::Ref<engine::SceneObject> m_objPostAlert;
  std::vector<engine::Ref<engine::Button>> m_kButtons;
  std::int32_t m_iButtonDisableCount = 0;
};

}  // namespace client
