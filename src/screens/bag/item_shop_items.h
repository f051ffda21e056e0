#pragma once

#include <cstdint>
#include <functional>

#include "foundation/callbacks.h"
#include "screens/bag/item_pane.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

// An item in the shop's list.
class ItemShopListItem : public engine::Component {
 public:
  using OnSelectItemShopListItem = std::function<void(ItemShopListItem& kItem)>;

  void SetItemShopListItem(const Data_Item& kItemData, OnSelectItemShopListItem funcOnSelect);
  void OnButtonItem();
  void OnButtonInfo();
  const Data_Item& GetItemData() const { return *m_kItemData; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<engine::Label> m_labelID, m_labelPrice;
  engine::Ref<engine::SpriteWidget> m_spriteIcon, m_spritePrice;
  engine::Ref<engine::Toggle> m_toggleSelect;
  const Data_Item* m_kItemData = nullptr;
  OnSelectItemShopListItem m_funcOnSelect;
};

// What an item of the shop is, and the button to buy it.
class ItemShopDetail : public ItemPane {
 public:
  using OnBuyItem = std::function<bool(const Data_Item& kItem, int iCount)>;

  void SetItemShopDetail(const Data_Item& kItemData, OnBuyItem funcOnBuyItem);
  void OnButtonBuy();
  void OnCloseItemShopDetail();  // the shop has hidden it
  void OnOpenShop();             // the player goes to buy money, and comes back to the same question
  void OnCloseShop();

  static void describe(engine::Description& d);

 private:
  bool OnComfirmCountPopup(int iCount) override;

  engine::Ref<engine::Label> m_labelPrice, m_labelBuy;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
  OnBuyItem m_funcOnBuyItem;
  std::int32_t m_iConfirmCount = 1;
};

}  // namespace client
