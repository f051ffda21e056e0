#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "net/web/recv_shop_data.h"
#include "ui/windows/window_callbacks.h"

namespace engine {
class Button;
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
class Widget;
}  // namespace engine

namespace client {

// The bar above the lobby's screens: name, portrait, coins, jewels and hearts.
class TopMenu : public SingletonMono<TopMenu> {
 public:
  void SetName(const std::string& strName);  // an empty one hides its group
  void RefreshAll();
  void RefreshCoin();
  void RefreshMailAlert();
  void SetCoin(std::int64_t lCoin);
  void SetJewel(std::int64_t lJewel);
  void SetHeart(std::int64_t lHeart);
  void SetUIString();
  void SetGameMode(bool bGame);
  // Counted: who disables the buttons enables them again.
  void SetDisableButton();
  void SetEnableButton();
  bool IsEnableButton() const { return m_iButtonDisableCount <= 0; }

  // False where nothing was opened; an open shop only changes its tab.
  bool OpenShop(eShopCategory eCategory, OnCommonFunc funcOnClose);
  void OnButtonShop();
  void OnButtonGold();
  void OnButtonJewel();
  void OnButtonHeart();
  void OnButtonProfile();
  void OnButtonFeed();
  void OnButtonPost();
  void OnButtonCafe();
  void OnButtonOption();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;

 private:
  void EnableButtons(bool bEnable);

  // Hearts come back one by one, up to a maximum.
  void InitHeart();
  void StartChargeHeart();
  void StopChargeHeart();
  void UpdateHeart();
  void SetHeartTimer(std::int32_t iSeconds);
  void CheckHeartSuccess();
  void CheckHeartFail() { m_bCheckHeart = false; }

  engine::Ref<engine::SceneObject> m_objGroupName;
  engine::Ref<engine::SceneObject> m_objGroupCoin;
  engine::Ref<engine::Label> m_labelJewel;
  engine::Ref<engine::SceneObject> objPost;
  engine::Ref<engine::SceneObject> objCafe;
  engine::Ref<engine::SceneObject> objFeed;
  engine::Ref<engine::SpriteWidget> spriteSetting;
  engine::Ref<engine::SceneObject> mailAlert;
  std::vector<engine::Ref<engine::Button>> m_kButtons;

  engine::Ref<engine::TextureWidget> m_textureProfile;
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<engine::Label> m_labelCoin;
  engine::Ref<engine::Label> m_labelShop;
  engine::Ref<engine::Widget> m_widgetButtonCoin;
  engine::Ref<engine::Widget> m_widgetButtonJewel;
  std::int32_t m_iButtonDisableCount = 0;

  std::vector<engine::Ref<engine::SceneObject>> m_listHeartIcon;
  std::int32_t m_iHeartIconCount = 0;
  engine::Ref<engine::Label> m_labelHeart;
  engine::Ref<engine::Label> m_labelHeartTimer;
  bool m_bCheckHeart = false;   // the server is being asked
  bool m_bUpdateHeart = false;  // the countdown runs
  TimeHelper m_kChargeTimer{true};
  float m_fRemainSeconds = 0;
  std::int32_t m_iLastRemainSeconds = -1;  // that are shown
  bool m_bInitHeart = false;
};

}  // namespace client
