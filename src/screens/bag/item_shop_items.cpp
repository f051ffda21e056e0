/*
 * Shows what the shop sells and starts a purchase. A picked row hands itself to its callback;
 * SetItemShopDetail then takes an item and the function that buys it. OnButtonBuy checks the room
 * in the bag and, for things that stack, asks how many; the answer reaches OnComfirmCountPopup,
 * which calls that function. m_iConfirmCount carries the last count from one question to the next.
 */
#include "screens/bag/item_shop_items.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "screens/bag/string_ids.h"
#include "screens/common/purchase.h"
#include "tables/data_rows.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// How many the player can buy at once. Bait comes in full boxes.
std::int32_t GetLargestCount(const Data_Item& kItem) {
  // The tenth is rounded up, so an Overlap of 25 gives (25 + 9) / 10 = 3, and an Overlap of 1
  // still gives 1.
  return kItem.Type == Data_Item::kBait ? kItem.Overlap : (kItem.Overlap + 9) / 10;
}

}  // namespace

// --- an item in the list ---

void ItemShopListItem::describe(engine::Description& d) {
  ItemRow::describe(d);
  using C = ItemShopListItem;
  d.child("Group_Price/Sprite_Icon", &C::m_spritePrice).child("Group_Price/Label_Price", &C::m_labelPrice);
}

void ItemShopListItem::SetItemShopListItem(const Data_Item& kItemData, OnSelectItemShopListItem funcOnSelect) {
  ShowItem(kItemData, [this, func = std::move(funcOnSelect)] { Call(func, *this); });
  ShowPrice(m_spritePrice, m_labelPrice, kItemData.CostType, kItemData.CostValue);
}

// --- the pane beside it ---

void ItemShopDetail::describe(engine::Description& d) {
  ItemPane::describe(d);
  using C = ItemShopDetail;
  d.child("Group_Info/Button_Use/Label", &C::m_labelBuy);
  d.child("Group_Info/Button_Use/Group_Price/Sprite_Icon", &C::m_spritePrice);
  d.child("Group_Info/Button_Use/Group_Price/Label_Price", &C::m_labelPrice);
  d.operation("OnButtonBuy", &C::OnButtonBuy);
}

void ItemShopDetail::SetItemShopDetail(const Data_Item& kItemData, OnBuyItem funcOnBuyItem) {
  m_funcOnBuyItem = std::move(funcOnBuyItem);
  // A count chosen for the item before must not be offered for this one.
  m_iConfirmCount = 1;
  ShowItem(kItemData);
  ShowPrice(m_spritePrice, m_labelPrice, kItemData.CostType, kItemData.CostValue);
  SetLabelText(m_labelBuy, string_id::Buy);
}

void ItemShopDetail::OnButtonBuy() {
  if (m_kItemData == nullptr || !CheckBagRoom(m_kItemData->ID)) return;
  ClientFront::current().PlayUISound(eUISound::Positive);
  // What does not stack needs no question and goes on as a count of 1.
  if (m_kItemData->Overlap <= 1) {
    OnComfirmCountPopup(1);
    return;
  }
  const std::int32_t iRoom = RecvGlobalData::Instance().GetMMOItemEmptyCount(m_kItemData->ID);
  // The smaller limit wins: an Overlap of 99 allows 10, but with room for 4 the popup stops at 4.
  OpenCountPopup({.iMaxCount = std::min(GetLargestCount(*m_kItemData), iRoom),
                  .iDefaultCount = m_iConfirmCount,
                  .ePriceType = static_cast<eCountPrice>(m_kItemData->CostType),
                  .iPrice = m_kItemData->CostValue,
                  .bComparePrice = true});
}

bool ItemShopDetail::OnComfirmCountPopup(int iCount) {
  // Kept before the purchase is tried, so that OnCloseShop can ask again with the same count.
  // Without a buy function the answer counts as accepted.
  m_iConfirmCount = iCount;
  return !m_funcOnBuyItem || m_funcOnBuyItem(*m_kItemData, iCount);
}

void ItemShopDetail::OnCloseItemShopDetail() { CloseCountPopup(); }

void ItemShopDetail::OnOpenShop() {
  if (m_kCountPopup) m_kCountPopup->OnButtonClose();
}

void ItemShopDetail::OnCloseShop() { OnButtonBuy(); }

}  // namespace client
