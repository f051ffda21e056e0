#pragma once

#include <cstdint>
#include <functional>

#include "screens/bag/item_pane.h"
#include "screens/bag/item_row.h"

namespace client {

// An item in the shop's list.
class ItemShopListItem : public ItemRow {
 public:
  using OnSelectItemShopListItem = std::function<void(ItemShopListItem& kItem)>;

  void SetItemShopListItem(const Data_Item& kItemData, OnSelectItemShopListItem funcOnSelect);

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Label> m_labelPrice;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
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
