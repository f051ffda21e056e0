/*
 * Runs the bag window: a list of the stacks in one category, and a pane with up to two actions for
 * the picked stack. OpenWindow sets host, title and category. A picked row goes through
 * OnSelectListItem to OpenUIItemDetail, where GetDetailActionType chooses the actions, and the
 * handlers from GetHandlers carry them out. The stacks come from RecvGlobalData, and the server is
 * asked only while that reports a need to refresh. onCreate has to come first, since it sets up
 * the rows, the categories and the pane's handlers.
 */
#include "screens/bag/panel_inventory.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/bag/inven_list_item.h"
#include "screens/bag/panel_item_shop.h"
#include "screens/bag/string_ids.h"
#include "screens/common/detail_pane.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

using enum eInvenDetailActionType;

// What a thing is for by itself.
eInvenDetailActionType GetOwnAction(const MMOItemObject& kStack, const Data_Item& kItem) {
  // m_iEquip other than 0 means worn, which turns the action round: a kHold stack with m_iEquip 2
  // gives UnEquip, with 0 it gives Equip. Things that are used up are told apart by Type, and one
  // of another Type gets None, as does a Use without a case here.
  const bool bWorn = kStack.m_iEquip != 0;
  switch (kItem.Use) {
    case Data_Item::kHold:
    case Data_Item::kKeepInTank:
      return bWorn ? UnEquip : Equip;
    case Data_Item::kPutOn:
      return Use;
    case Data_Item::kHook:
      return bWorn ? BaitUnEquip : BaitEquip;
    case Data_Item::kUseUp:
      if (kItem.Type == Data_Item::kBagExtension) return InvenExtend;
      if (kItem.Type == Data_Item::kTankExtension) return WarehouseExtend;
      return kItem.Type == Data_Item::kNewName ? ChangeName : None;
    case Data_Item::kPitch:
      return Tent;
    default:
      return None;
  }
}

}  // namespace

void Panel_Inventory::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_Inventory;
  d.field("m_objSlotResource", &C::m_objSlotResource);
  d.child("Anchor_Right/Group_Inventory/Group_Title/Label_Title", &C::m_labelTitle);
  d.child("Anchor_Right/Group_Inventory/Label_Count", &C::m_labelCount);
  d.child("Anchor_Right/Group_Inventory/Group_Category", &C::m_objGroupCategory);
  d.child("Anchor_Right/Group_Inventory/List/Grid", &C::m_objGrid);
  d.child("Anchor_Right/Group_Inventory/Empty", &C::m_objEmpty);
  d.child("Anchor_Right/Group_Inventory/Close", &C::m_objButtonClose);
  d.child("Anchor_Right/Group_Info", &C::m_kDetail);
}

void Panel_Inventory::onCreate() {
  m_listItem.Create(m_objSlotResource, m_objGrid.get());
  m_kCategorys =
      FindCategories(m_objGroupCategory.get(), [this](std::int32_t iCategory) { OnButtonCategoryFunc(iCategory); });
  if (m_kDetail) m_kDetail->InitDetail(GetHandlers());
  if (m_objEmpty) SetLabelText(engine::Ref(m_objEmpty->find<engine::Label>("Label")), string_id::NothingHere);
  CloseUIItemDetail(false);
}

// Binds each action to a member function of this panel. Equip and UnEquip share a handler, as do
// BaitEquip and BaitUnEquip; a handler does not learn which action was pressed, so the value
// passed along has to tell the two apart. A new action needs an entry here as well as a place in
// GetOwnAction or GetDetailActionType.
InventoryDetail::Handlers Panel_Inventory::GetHandlers() {
  using C = Panel_Inventory;
  const auto own = [this](bool (C::*func)(const MMOItemObjectPtr&, const Data_Item&, int)) {
    return [this, func](const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue) {
      return (this->*func)(kStack, kItem, iValue);
    };
  };
  return {{ShopSell, own(&C::OnItemShopSell)},
          {Equip, own(&C::OnItemEquip)},
          {UnEquip, own(&C::OnItemEquip)},
          {Use, own(&C::OnItemUse)},
          {FriendGift, own(&C::OnItemGift)},
          {BaitEquip, own(&C::OnBaitEquip)},
          {BaitUnEquip, own(&C::OnBaitEquip)},
          {InvenExtend, own(&C::OnInvenExtend)},
          {Tent, own(&C::OnTentOpen)},
          {RegWarehouse, own(&C::OnRegWarehouse)},
          {OutWarehouse, own(&C::OnOutWarehouse)},
          {WarehouseExtend, own(&C::OnWarehouseExtend)},
          {ChangeName, own(&C::OnUseChangeName)}};
}

// --- whom it serves ---

void Panel_Inventory::OpenWindow(const WindowArguments& kArguments) {
  // Whoever has opened the bag before is told first that it is taken away. A shop then closes and lets go of it.
  Call(std::exchange(m_funcOnClose, {}));
  // Set only after the call above, or the new owner would be told at once that the bag is gone.
  m_funcOnClose = kArguments.funcClose;
  SetHost(kArguments.transRoot.get());
  SetTitle(0);
  // A negative iType keeps the category of the last time. On the first opening m_iCategory is
  // still -1, so category 0 is taken.
  OnButtonCategoryFunc(kArguments.iType >= 0 ? kArguments.iType : std::max(m_iCategory, 0));
}

void Panel_Inventory::OnCloseWindow() {
  CloseUIItemDetail(false);
  // The next opening may serve somebody else, and a target left over would still offer FriendGift.
  m_strGiftTarget.clear();
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_Inventory::OnButtonClose() {
  // The first press closes only the pane; the window goes with a press when no pane is open.
  if (IsActiveDetail()) return CloseUIItemDetail();
  CloseWindow(IsSingleInventory());
}

void Panel_Inventory::SetSingle() { SetHost(nullptr); }

// Beside a shop, its button closes both.
void Panel_Inventory::SetHost(engine::SceneObject* transRoot) {
  m_transRoot = transRoot;
  ShowObject(m_objButtonClose, IsSingleInventory());
  // An open pane still offers what suited the former host, for instance ShopSell after SetSingle.
  RefreshActions();
}

void Panel_Inventory::SetGiftTarget(const std::string& strNickname) {
  m_strGiftTarget = strNickname;
  RefreshActions();
}

void Panel_Inventory::SetTitle(std::int64_t lStringID) {
  // Zero or less stands for the usual title, which is built from the player's nickname at the time
  // of the call.
  if (lStringID > 0) return SetLabelText(m_labelTitle, lStringID);
  SetLabelText(m_labelTitle,
               engine::fill(StringManager::GetString(string_id::BagOf), {RecvGlobalData::Instance().m_strNickname}));
}

Panel_ItemShop* Panel_Inventory::GetItemShop() const {
  return m_transRoot ? m_transRoot->get<Panel_ItemShop>() : nullptr;
}

// --- the list ---

void Panel_Inventory::OnButtonCategoryFunc(std::int32_t iCategory) {
  // A press on the category already shown does nothing, unless the data need a refresh; then it
  // loads the list again.
  if (!RecvGlobalData::Instance().GetNeedRefresMMOItemData() && iCategory == m_iCategory) return;
  m_iCategory = iCategory;
  ShowCategory(m_kCategorys, iCategory);
  CloseUIItemDetail();
  LoadInventoryData(true);
}

void Panel_Inventory::UpdateInventory(bool bReposition) {
  CloseUIItemDetail();
  LoadInventoryData(bReposition);
}

void Panel_Inventory::LoadInventoryData(bool bReposition, const CommonCallBack& funcShown) {
  // Runs at once when the data are up to date, and otherwise after the answer, be it good or bad.
  // A failed request thus still fills the list with what RecvGlobalData holds, and funcShown runs
  // then too. It may therefore run before this method returns or well after it, so callers must
  // not let it hold references to locals or rows.
  const auto show = [this, bReposition, funcShown] {
    SetUIListItem(bReposition);
    Call(funcShown);
  };
  if (!RecvGlobalData::Instance().GetNeedRefresMMOItemData()) return show();
  if (bReposition) m_listItem.Show(0, [](InvenListItem&, std::size_t) {});  // they may be of another category
  m_kServer.Ask([show](CommonWebPacketProcess& web,
                       const ServerTalk::Answer& answer) { web.Send_Packet_InvenItemList(answer(show)); },
                [show](int) { show(); });
}

void Panel_Inventory::SetUIListItem(bool bReposition) {
  const RecvMMOItemData::List listStack = RecvGlobalData::Instance().GetMMOItemDataListForCategory(m_iCategory);
  m_listItem.Show(listStack.size(), [&](InvenListItem& row, std::size_t i) {
    row.SetInvenListItem(listStack[i], [this](InvenListItem& kRow) { OnSelectListItem(kRow); });
  });
  // After a sale or the like the caller passes false, and the player keeps the place in the list.
  if (bReposition) m_listItem.ScrollToStart();
  ShowObject(m_objEmpty, listStack.empty());
  UpdateUIInventoryCount();
}

void Panel_Inventory::UpdateUIInventoryCount() {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  SetLabelText(m_labelCount, HowFull(player.GetMMOInvenCount(), player.m_iMaxInvenCount));
}

// --- the pane beside it ---

// What an order without an answer has left in doubt is read first.
void Panel_Inventory::OnSelectListItem(const InvenListItem& kRow) {
  const Data_Item& item = kRow.GetItemData();
  if (!RecvGlobalData::Instance().GetNeedRefresMMOItemData()) return OpenUIItemDetail(kRow.GetRecvItemData(), item);
  // The row may show another stack by the time the answer is there, so the stack's ID and the
  // table item are captured, not the row. The stack is looked up afresh, and if it is gone no pane
  // opens.
  LoadInventoryData(false, [this, &item, lIDX = kRow.GetRecvItemData()->m_IDX] {
    const MMOItemObjectPtr stack = RecvGlobalData::Instance().GetMMOItemData(lIDX, item.ID);
    if (stack) OpenUIItemDetail(stack, item);
  });
}

void Panel_Inventory::OpenUIItemDetail(const MMOItemObjectPtr& kStack, const Data_Item& kItem) {
  if (!m_kDetail) return;
  // Only one detail pane fits on the screen, so the shop's closes.
  if (Panel_ItemShop* shop = GetItemShop()) shop->CloseUIItemDetail(false);
  ShowDetailPane(*m_kDetail, true);
  m_kDetail->SetInventoryDetail(GetDetailActionType(kStack, kItem), kStack, kItem);
}

void Panel_Inventory::CloseUIItemDetail(bool bPlaySound) {
  if (!m_kDetail) return;
  ShowDetailPane(*m_kDetail, false, bPlaySound);
  // The pane is told as well, as a count popup it has opened would otherwise outlast it.
  m_kDetail->OnCloseItemShopDetail();
}

bool Panel_Inventory::IsActiveDetail() const { return m_kDetail && m_kDetail->object().activeSelf(); }

void Panel_Inventory::RefreshActions() {
  // Host and gift target can change while no pane shows; its actions are worked out when it opens,
  // so nothing is lost by leaving here.
  if (!IsActiveDetail()) return;
  m_kDetail->SetActionType(GetDetailActionType(m_kDetail->GetRecvItemData(), *m_kDetail->GetItemData()));
}

InventoryDetail::Actions Panel_Inventory::GetDetailActionType(const MMOItemObjectPtr& kStack,
                                                              const Data_Item& kItem) const {
  // The gift target counts first, then the host, then the tank. For a friend, a kHook stack that
  // is not worn gives {FriendGift, BaitEquip}, but a tent gives {FriendGift, None}. The item shop
  // gives {ShopSell, own}, and any other host an empty Actions. Alone, an unworn kKeepInTank stack
  // with a Supply of 4 gives {RegWarehouse, Equip} in the bag and {OutWarehouse, Equip} in the
  // tank; with a Supply of 0 it gives {Equip, None}.
  const eInvenDetailActionType own = GetOwnAction(*kStack, kItem);
  if (!m_strGiftTarget.empty()) {
    const bool bUsable =
        kItem.Use == Data_Item::kHold || kItem.Use == Data_Item::kPutOn || kItem.Use == Data_Item::kHook;
    return {FriendGift, bUsable ? own : None};
  }
  if (!IsSingleInventory()) return GetItemShop() ? InventoryDetail::Actions{ShopSell, own} : InventoryDetail::Actions{};
  if (kItem.Use != Data_Item::kKeepInTank || kItem.Supply <= 0) return {own, None};
  return {IsInTank(kStack) ? OutWarehouse : RegWarehouse, own};
}

}  // namespace client
