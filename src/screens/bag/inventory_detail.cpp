/*
 * Shows a stack with up to two actions and passes a pressed one to the handler its owner gave for
 * it. InitDetail comes first, as it stores the handlers and finds the buttons; SetInventoryDetail
 * then sets the stack and its actions. Selling and giving go through ExcuteCounted, which may ask
 * for a number, and the other actions call their handler at once with a value from RowOf or, for
 * Equip, from the model table.
 */
#include "screens/bag/inventory_detail.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "foundation/client_front.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/bag/string_ids.h"
#include "tables/data_rows.h"
#include "tables/tell_player.h"
#include "ui/windows/count_popup.h"

namespace client {
namespace {

using enum eInvenDetailActionType;

struct ActionRow {
  std::int64_t lCaption = 0;
  int iValue = 0;  // for its handler
  bool bClick = false;
};

// Gives an action its caption, the value for its handler and whether the press makes a sound. None
// falls to the default and gets caption 0.
ActionRow RowOf(eInvenDetailActionType eAction) {
  switch (eAction) {
    case Equip:
      return {string_id::Wear, 0, true};  // the part of the body follows from the thing
    case UnEquip:
    case BaitUnEquip:
      return {string_id::TakeOff, 0, true};
    case Use:
    case ChangeName:
      return {string_id::Use, 1, false};
    case FriendGift:
      return {string_id::Give, 1, false};
    case BaitEquip:
      return {string_id::UseAsBait, 1, true};
    case InvenExtend:
      return {string_id::EnlargeBag, 1, false};
    case Tent:
      return {string_id::PitchTent, 1, false};
    case RegWarehouse:
      return {string_id::PutIntoTank, 0, true};
    case OutWarehouse:
      return {string_id::TakeOutOfTank, 0, true};
    case WarehouseExtend:
      return {string_id::EnlargeTank, 1, false};
    case ShopSell:
      return {string_id::Sell, 1, false};
    default:
      return {};
  }
}

}  // namespace

void InventoryDetail::describe(engine::Description& d) {
  ItemPane::describe(d);
  using C = InventoryDetail;
  d.child("Group_Info/Grid_Buttons", &C::m_gridButtons);
  d.operation("OnButtonAction1", &C::OnButtonAction1).operation("OnButtonAction2", &C::OnButtonAction2);
}

void InventoryDetail::InitDetail(Handlers dicAction) {
  m_dicAction = std::move(dicAction);
  m_listButtonAction.Find(m_gridButtons);
}

// --- what it shows ---

void InventoryDetail::SetInventoryDetail(const Actions& eActions, const MMOItemObjectPtr& kRecvItemData,
                                         const Data_Item& kItemData, CommonCallBack funcOnClose) {
  CloseCountPopup();  // it counts what was shown before
  m_eSelectAction = None;
  m_kRecvItemData = kRecvItemData;
  m_funcOnClose = std::move(funcOnClose);
  // Must precede SetActionType, since the buttons take the cost type and value from the item it
  // stores.
  ShowItem(kItemData);
  SetActionType(eActions);
}

void InventoryDetail::SetActionType(const Actions& eActions) {
  m_eActions = eActions;
  SetUIButton();
}

void InventoryDetail::SetUIButton() {
  m_listButtonAction.Show(
      m_eActions, [](eInvenDetailActionType eAction) { return RowOf(eAction).lCaption; }, m_kItemData->CostType,
      m_kItemData->CostValue);
}

// --- what can be done ---

void InventoryDetail::OnButtonAction1() { ExcuteAction(m_eActions[0]); }
void InventoryDetail::OnButtonAction2() { ExcuteAction(m_eActions[1]); }

void InventoryDetail::ExcuteAction(eInvenDetailActionType eAction) {
  const auto handler = m_dicAction.find(eAction);
  // Without a handler a press does nothing, so a pane set up with no handlers only shows.
  if (handler == m_dicAction.end() || !handler->second || m_kItemData == nullptr) return;
  // Kept for OnComfirmCountPopup, which may run much later and looks up the handler by it.
  m_eSelectAction = eAction;
  if (eAction == ShopSell) {
    // Such a button only looks disabled, so the press arrives here and the player learns the
    // reason.
    if (!CanBeSold(m_kItemData->CostType)) return TellPlayer(string_id::JewelsNotSold, {});
    return ExcuteCounted(string_id::WornNotSold, static_cast<eCountPrice>(m_kItemData->CostType),
                         GetSalePrice(m_kItemData->CostValue));
  }
  if (eAction == FriendGift) return ExcuteCounted(string_id::WornNotGiven, eCountPrice::None, 0);

  const ActionRow row = RowOf(eAction);
  if (row.bClick) ClientFront::current().PlayUISound(eUISound::Positive);
  int iValue = row.iValue;
  if (eAction == Equip) {
    const MMOItemData* look = MMOResourceTableManager::Instance().FindItemData(m_kItemData->Resource);
    if (look == nullptr) return;
    // For Equip the handler's value is the bone that the item's model hangs on, in place of the 0
    // from RowOf.
    iValue = static_cast<int>(look->parentBone);
  }
  // A copy: it may end with another thing in this pane.
  const OnButtonInvenAction func = handler->second;
  func(m_kRecvItemData, *m_kItemData, iValue);
}

// Of several, the player says how many.
void InventoryDetail::ExcuteCounted(std::int64_t lWornMessage, eCountPrice ePriceType, std::int32_t iPrice) {
  if (m_kRecvItemData == nullptr) return;
  if (m_kRecvItemData->m_iEquip != 0) return TellPlayer(lWornMessage, {});
  if (m_kRecvItemData->m_iCount < 2) {
    // Takes the same way as the popup's answer, so the handler can't tell the two apart. A stack
    // of 1 is handled at once with 1; a stack of 5 opens the popup with 5 as its maximum.
    OnComfirmCountPopup(1);
    return;
  }
  OpenCountPopup({.iMaxCount = m_kRecvItemData->m_iCount, .ePriceType = ePriceType, .iPrice = iPrice});
}

// Called with the popup's number. The result is the handler's own word on whether it has begun; an
// empty handler counts as true, an action without an entry as false.
bool InventoryDetail::OnComfirmCountPopup(int iCount) {
  const auto handler = m_dicAction.find(m_eSelectAction);
  if (handler == m_dicAction.end()) return false;
  const OnButtonInvenAction func = handler->second;
  return !func || func(m_kRecvItemData, *m_kItemData, iCount);
}

void InventoryDetail::OnCloseItemShopDetail() {
  CloseCountPopup();
  m_eSelectAction = None;
  // Copied because the callback may show another stack here, which would replace m_funcOnClose
  // while it runs.
  const CommonCallBack func = m_funcOnClose;
  Call(func);
}

}  // namespace client
