#include "screens/bag/inventory_detail.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "foundation/client_front.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/bag/string_ids.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/windows/count_popup.h"

namespace client {
namespace {

using enum eInvenDetailActionType;

constexpr std::int32_t kJewels = 2;

struct ActionRow {
  std::int64_t lCaption = 0;
  int iValue = 0;  // for its handler
  bool bClick = false;
};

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

std::int32_t GetSalePrice(const Data_Item& kItem) { return kItem.CostValue / 2; }

}  // namespace

void InventoryDetail::describe(engine::Description& d) {
  ItemPane::describe(d);
  using C = InventoryDetail;
  d.child("Group_Info/Grid_Buttons", &C::m_gridButtons);
  d.operation("OnButtonAction1", &C::OnButtonAction1).operation("OnButtonAction2", &C::OnButtonAction2);
}

void InventoryDetail::InitDetail(Handlers dicAction) {
  m_dicAction = std::move(dicAction);
  if (!m_gridButtons || !m_listButtonAction.empty()) return;
  for (engine::Button* button : m_gridButtons->object().allBelow<engine::Button>(engine::Include::Inactive)) {
    m_listButtonAction.emplace_back(*button);
  }
}

// --- what it shows ---

void InventoryDetail::SetInventoryDetail(const Actions& eActions, const MMOItemObjectPtr& kRecvItemData,
                                         const Data_Item& kItemData, CommonCallBack funcOnClose) {
  CloseCountPopup();  // it counts what was shown before
  m_eSelectAction = None;
  m_kRecvItemData = kRecvItemData;
  m_funcOnClose = std::move(funcOnClose);
  ShowItem(kItemData);
  SetActionType(eActions);
}

void InventoryDetail::SetActionType(const Actions& eActions) {
  m_eActions = eActions;
  SetUIButton();
}

void InventoryDetail::SetUIButton() {
  for (std::size_t i = 0; i < m_listButtonAction.size(); ++i) {
    InvenDetailActionButton& button = m_listButtonAction[i];
    const eInvenDetailActionType action = i < m_eActions.size() ? m_eActions[i] : None;
    button.SetActive(action != None, true);
    button.SetUIName(StringManager::GetString(RowOf(action).lCaption));
    button.SetUIPrice(0, {});
    if (action == ShopSell) SetUISellButton(button);
  }
  if (m_gridButtons) m_gridButtons->layoutNow();
}

void InventoryDetail::SetUISellButton(InvenDetailActionButton& kButton) const {
  if (m_kItemData->CostType == kJewels) return kButton.SetEnable(false, true);
  kButton.SetUIPrice(m_kItemData->CostType, "+" + engine::grouped(std::int64_t{GetSalePrice(*m_kItemData)}));
}

// --- what can be done ---

void InventoryDetail::OnButtonAction1() { ExcuteAction(m_eActions[0]); }
void InventoryDetail::OnButtonAction2() { ExcuteAction(m_eActions[1]); }

void InventoryDetail::ExcuteAction(eInvenDetailActionType eAction) {
  const auto handler = m_dicAction.find(eAction);
  if (handler == m_dicAction.end() || !handler->second || m_kItemData == nullptr) return;
  m_eSelectAction = eAction;
  if (eAction == ShopSell) {
    if (m_kItemData->CostType == kJewels) return TellPlayer(string_id::JewelsNotSold, {});
    return ExcuteCounted(string_id::WornNotSold, static_cast<eCountPrice>(m_kItemData->CostType),
                         GetSalePrice(*m_kItemData));
  }
  if (eAction == FriendGift) return ExcuteCounted(string_id::WornNotGiven, eCountPrice::None, 0);

  const ActionRow row = RowOf(eAction);
  if (row.bClick) ClientFront::current().PlayUISound(2);
  int iValue = row.iValue;
  if (eAction == Equip) {
    const MMOItemData* look = MMOResourceTableManager::Instance().FindItemData(m_kItemData->Resource);
    if (look == nullptr) return;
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
    OnComfirmCountPopup(1);
    return;
  }
  OpenCountPopup({.iMaxCount = m_kRecvItemData->m_iCount, .ePriceType = ePriceType, .iPrice = iPrice});
}

bool InventoryDetail::OnComfirmCountPopup(int iCount) {
  const auto handler = m_dicAction.find(m_eSelectAction);
  if (handler == m_dicAction.end()) return false;
  const OnButtonInvenAction func = handler->second;
  return !func || func(m_kRecvItemData, *m_kItemData, iCount);
}

void InventoryDetail::OnCloseItemShopDetail() {
  CloseCountPopup();
  m_eSelectAction = None;
  const CommonCallBack func = m_funcOnClose;
  Call(func);
}

}  // namespace client
