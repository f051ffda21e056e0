#pragma once

#include <cstdint>
#include <string>

#include "net/web/recv_shop_data.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

enum class eBuyPopupType : std::int32_t { BuyPopup_None, BuyPopup_Heart, BuyPopup_Coin, BuyPopup_Jewel };

// One small package of hearts or coins, for who is short of them right before a game. Sizes and prices: QuickPackages.
class BuyPopup : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // iType: an eBuyPopupType
  void OnButtonYes();
  void OnButtonNo();
  void OnButtonClose() override { OnButtonNo(); }

  static void describe(engine::Description& d);

 private:
  static void Success_Packet(eShopCategory eGoodsType, std::int64_t lAmount);
  static void Failed_Packet(int iResult);

  engine::Ref<engine::SpriteWidget> titleIcon, mainIcon;
  engine::Ref<engine::Label> titleLabel, m_labelDesc, m_labelYes, m_labelNo;
  eBuyPopupType m_eType = eBuyPopupType::BuyPopup_None;
  bool m_bSendPacket = false;
};

}  // namespace client
