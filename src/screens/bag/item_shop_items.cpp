#include "screens/bag/item_shop_items.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "screens/bag/string_ids.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr std::int32_t kBait = 3;

// How many the player can buy at once. Bait comes in full boxes.
std::int32_t GetLargestCount(const Data_Item& kItem) {
  return kItem.Type == kBait ? kItem.Overlap : (kItem.Overlap + 9) / 10;
}

}  // namespace

// --- an item in the list ---

void ItemShopListItem::describe(engine::Description& d) {
  using C = ItemShopListItem;
  d.child("Group_Icon/Label_ID", &C::m_labelID).child("Group_Icon/Sprite_Icon", &C::m_spriteIcon);
  d.child("Toggle_Select", &C::m_toggleSelect).child("Group_Price/Sprite_Icon", &C::m_spritePrice);
  d.child("Group_Price/Label_Price", &C::m_labelPrice);
  d.operation("OnButtonItem", &C::OnButtonItem).operation("OnButtonInfo", &C::OnButtonInfo);
}

void ItemShopListItem::onCreate() {
  if (m_spriteIcon) UISpriteExpansion::LoadBundleAtlas(*m_spriteIcon, eBundleAtlas::MMOItemIcon);
}

void ItemShopListItem::SetItemShopListItem(const Data_Item& kItemData, OnSelectItemShopListItem funcOnSelect) {
  m_kItemData = &kItemData;
  m_funcOnSelect = std::move(funcOnSelect);
  SetLabelText(m_labelID, kItemData.TitleID);
  if (m_spriteIcon) m_spriteIcon->setSprite(kItemData.Icon);
  if (m_toggleSelect) m_toggleSelect->setValue(false, engine::Notice::Silent);
  if (m_spritePrice) m_spritePrice->setSprite(GetMoneyIcon(kItemData.CostType));
  SetLabelText(m_labelPrice, engine::grouped(std::int64_t{kItemData.CostValue}));
}

void ItemShopListItem::OnButtonItem() {
  if (m_toggleSelect) m_toggleSelect->setValue(true);
  const OnSelectItemShopListItem func = m_funcOnSelect;
  Call(func, *this);
}

void ItemShopListItem::OnButtonInfo() { TellAbout(m_kItemData->TitleID, m_kItemData->DescID); }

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
  m_iConfirmCount = 1;
  ShowItem(kItemData);
  if (m_spritePrice) m_spritePrice->setSprite(GetMoneyIcon(kItemData.CostType));
  SetLabelText(m_labelPrice, engine::grouped(std::int64_t{kItemData.CostValue}));
  SetLabelText(m_labelBuy, string_id::Buy);
}

void ItemShopDetail::OnButtonBuy() {
  if (m_kItemData == nullptr || !CheckBagRoom(m_kItemData->ID)) return;
  ClientFront::current().PlayUISound(2);
  if (m_kItemData->Overlap <= 1) {
    OnComfirmCountPopup(1);
    return;
  }
  const std::int32_t iRoom = RecvGlobalData::Instance().GetMMOItemEmptyCount(m_kItemData->ID);
  OpenCountPopup({.iMaxCount = std::min(GetLargestCount(*m_kItemData), iRoom),
                  .iDefaultCount = m_iConfirmCount,
                  .ePriceType = static_cast<eCountPrice>(m_kItemData->CostType),
                  .iPrice = m_kItemData->CostValue,
                  .bComparePrice = true});
}

bool ItemShopDetail::OnComfirmCountPopup(int iCount) {
  m_iConfirmCount = iCount;
  return !m_funcOnBuyItem || m_funcOnBuyItem(*m_kItemData, iCount);
}

void ItemShopDetail::OnCloseItemShopDetail() { CloseCountPopup(); }

void ItemShopDetail::OnOpenShop() {
  if (m_kCountPopup) m_kCountPopup->OnButtonClose();
}

void ItemShopDetail::OnCloseShop() { OnButtonBuy(); }

}  // namespace client
