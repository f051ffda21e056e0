/*
 * Runs the item shop window, from choosing the goods to putting on what was bought. OpenWindow
 * looks up the shop's row in kShops, opens the bag beside it and fills the list through FindOffer
 * and ShowOffer. A chosen good goes to the detail pane, whose buy callback leads through
 * OnBuyItem, a yes/no dialog and SendPurchase to the server. After a success AfterPurchase
 * refreshes the bag and may ask whether to wear the thing. Goods travel as references and pointers
 * to table rows, so the item table must stay loaded throughout.
 */
#include "screens/bag/panel_item_shop.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <tuple>
#include <utility>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/bag/item_shop_items.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/string_ids.h"
#include "screens/common/detail_pane.h"
#include "screens/common/purchase.h"
#include "screens/common/server_talk.h"
#include "screens/common/tell.h"
#include "shell/server_info/server_info.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// The category's value is the position of the bit, so it must lie between 0 and 31: a value of 3
// gives 1 << 3 = 8.
constexpr std::uint32_t Bit(eMMOUICategory eCategory) { return 1u << static_cast<int>(eCategory); }

struct ShopRow {
  eItemShopType eType;
  std::uint32_t uCategories;
  std::int32_t iBagCategory;
  std::int64_t lTitle;
};
// ~0u has all 32 bits set, so All takes goods of every category, while the other shops take one
// each.
constexpr ShopRow kShops[] = {
    {eItemShopType::All, ~0u, 0, 0},
    {eItemShopType::LiftingScroll, Bit(eMMOUICategory::Lifting), 1, string_id::ScrollShop},
    {eItemShopType::MakeUpBrush, Bit(eMMOUICategory::MakeUp), 1, string_id::MakeUpShop},
    {eItemShopType::Fishing, Bit(eMMOUICategory::Fishing), 0, string_id::FishingShop},
    {eItemShopType::Toy, Bit(eMMOUICategory::Toy), 2, string_id::ToyShop},
    {eItemShopType::Snack, Bit(eMMOUICategory::Snack), 2, string_id::SnackShop},
    {eItemShopType::Dyeing, Bit(eMMOUICategory::Dyeing), 2, string_id::DyeShop},
};

// An unknown type gets an empty row: its mask is 0, so the window opens without goods. Its eType
// is then 0, the same as LiftingScroll, so it doesn't tell the two apart.
ShopRow RowOf(std::int32_t iType) {
  const auto found = std::ranges::find(kShops, static_cast<eItemShopType>(iType), &ShopRow::eType);
  return found != std::end(kShops) ? *found : ShopRow{};
}

// Some goods are only there for a while: the server's information says which.
bool IsForSale(const Data_Item& kItem) {
  // A row with a price of 0 is left out of the shop, not given away.
  return ServerInfo::IsItemVisible(kItem.UIVisible) && kItem.CostType > 0 && kItem.CostValue > 0;
}

// The part that would hold it; none where it can't be held.
std::optional<eMMOAttachableBone> FindPart(const Data_Item& kItem) {
  // Bait has a fixed part. A thing to hold takes the part from its resource's data, and if that
  // isn't found it counts as having none.
  if (kItem.Use == Data_Item::kHook) return eMMOAttachableBone::Bait;
  const MMOItemData* look =
      kItem.Use == Data_Item::kHold ? MMOResourceTableManager::Instance().FindItemData(kItem.Resource) : nullptr;
  return look ? std::optional(look->parentBone) : std::nullopt;
}

// While the player is away to buy money. He comes back to the same question.
ShopVisit GetShopVisit(const engine::Ref<ItemShopDetail>& kDetail) {
  // Wraps a method of the pane so that it runs only if the pane still exists and is active at that
  // moment; the shop may have closed meanwhile.
  const auto shown = [kDetail](void (ItemShopDetail::*func)()) {
    return [kDetail, func] {
      if (kDetail && kDetail->object().active()) (kDetail.get()->*func)();
    };
  };
  return {shown(&ItemShopDetail::OnOpenShop), shown(&ItemShopDetail::OnCloseShop)};
}

}  // namespace

void Panel_ItemShop::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_ItemShop;
  d.field("m_objListItemResource", &C::m_objListItemResource);
  d.child("Anchor_Left/Group_Inventory/Group_Title/Label_Title", &C::m_labelTitle);
  d.child("Anchor_Left/Group_Inventory/List/Grid", &C::m_objGrid).child("Anchor_Left/Group_Info", &C::m_kDetail);
}

void Panel_ItemShop::onCreate() {
  // The list needs its row resource and its grid before ShowOffer can fill it.
  m_listItem.Create(m_objListItemResource, m_objGrid.get());
  CloseUIItemDetail(false);
}

// --- opening and closing ---

void Panel_ItemShop::OpenWindow(const WindowArguments& kArguments) {
  const ShopRow row = RowOf(kArguments.iType);
  CloseUIItemDetail(false);
  // If the open shop is opened again, the bag calls closeShop, as it is taken away. Without m_kInventory that does
  // nothing, and the shop only changes its goods.
  m_kInventory.reset();
  const auto closeShop = [self = engine::Ref(this)] {
    if (self && self->m_kInventory) self->CloseWindow();
  };
  WindowBase* bag = WindowManager::OpenInventory(row.iBagCategory, &object(), closeShop);
  // Null if the bag is of another type, which is why the other methods test it before use.
  m_kInventory = dynamic_cast<Panel_Inventory*>(bag);
  m_funcOnClose = kArguments.funcClose;
  ShowOffer(FindOffer(row.uCategories));
  SetLabelText(m_labelTitle, row.lTitle);
}

void Panel_ItemShop::OnButtonClose() {
  // One press closes one thing: first the shop's own pane, then the bag's, and only then the
  // windows.
  if (IsActiveDetail()) return CloseUIItemDetail();
  if (m_kInventory && m_kInventory->IsActiveDetail()) return m_kInventory->OnButtonClose();
  // The bag closes, and the shop with it.
  if (!m_kInventory || !WindowManager::CloseInventory(true)) CloseWindow();
}

void Panel_ItemShop::OnCloseWindow() {
  CloseUIItemDetail(false);
  if (m_kInventory) m_kInventory->SetSingle();
  m_kInventory.reset();
  // Taken out before it runs, so it runs once for each opening. If it opens the shop again, the
  // new callback isn't wiped out.
  Call(std::exchange(m_funcOnClose, {}));
}

// --- the goods ---

std::vector<const Data_Item*> Panel_ItemShop::FindOffer(std::uint32_t uCategories) {
  std::vector<const Data_Item*> listItem;
  std::vector<std::int32_t> listCategory;  // in the order of their first rows
  const DataTable<Data_Item>* table = GameTableDataUtil::GetGameDataList<Data_Item>();
  if (table == nullptr) return listItem;
  for (const Data_Item& item : *table) {
    // Noted before the test for sale, so goods that aren't sold now still fix the order. Rows of
    // categories 5, 2, 5 put everything of 5 before everything of 2.
    if (!engine::contains(listCategory, item.UICategory)) listCategory.push_back(item.UICategory);
    // & 31 keeps the shift below 32, as a longer one is undefined. With a mask of 8, category 3
    // passes: 8 >> 3 & 1 is 1.
    if ((uCategories >> (item.UICategory & 31) & 1) != 0 && IsForSale(item)) listItem.push_back(&item);
  }
  std::ranges::sort(listItem, {}, [&listCategory](const Data_Item* item) {
    // The ID settles ties, so goods with equal category and sort order don't change places between
    // openings.
    return std::tuple(std::ranges::find(listCategory, item->UICategory), item->UISortOrder, item->ID);
  });
  return listItem;
}

void Panel_ItemShop::ShowOffer(const std::vector<const Data_Item*>& listItem) {
  m_listItem.Show(listItem.size(), [&](ItemShopListItem& row, std::size_t i) {
    // The callback asks the row for its item, because listItem and i are gone by the time someone
    // presses it.
    row.SetItemShopListItem(*listItem[i], [this](ItemShopListItem& kRow) { OpenUIItemDetail(kRow.GetItemData()); });
  });
  m_listItem.ScrollToStart();
}

void Panel_ItemShop::OpenUIItemDetail(const Data_Item& kItem) {
  if (!m_kDetail) return;
  // Only one detail pane fits on the screen, so the bag's closes.
  if (m_kInventory) m_kInventory->CloseUIItemDetail(false);
  ShowDetailPane(*m_kDetail, true);
  m_kDetail->SetItemShopDetail(kItem,
                               [this](const Data_Item& kBought, int iCount) { return OnBuyItem(kBought, iCount); });
}

// The sound is left out where the pane is hidden as part of creating, opening or closing the
// window.
void Panel_ItemShop::CloseUIItemDetail(bool bPlaySound) {
  if (!m_kDetail) return;
  ShowDetailPane(*m_kDetail, false, bPlaySound);
  m_kDetail->OnCloseItemShopDetail();
}

bool Panel_ItemShop::IsActiveDetail() const { return m_kDetail && m_kDetail->object().activeSelf(); }

// --- buying ---

bool Panel_ItemShop::OnBuyItem(const Data_Item& kItem, int iCount) {
  // The count is widened before the multiplication: 50,000 pieces at 50,000 come to 2,500,000,000,
  // more than a signed 32-bit number holds.
  const Cost cost = Cost::Of(kItem.CostType, std::int64_t{iCount} * kItem.CostValue);
  if (!CheckMoney(cost, GetShopVisit(m_kDetail))) return false;
  return WindowManager::OpenDialogPopup(
      ePopupType::Popup_Yesno, NameWithCount(kItem, iCount) + "\n" + StringManager::GetString(string_id::AskBuy), {},
      [this, item = &kItem, iCount] { SendPurchase(*item, iCount); });
}

// The player is told also where the shop has gone meanwhile.
void Panel_ItemShop::SendPurchase(const Data_Item& kItem, int iCount) {
  // Static, so it is shared by all windows of this class and outlives the one that asked.
  static ServerTalk purchases;
  // Holds a reference to the window that is tested when the callback runs, as the window may be
  // gone by then.
  const auto bought = [self = engine::Ref(this), item = &kItem] {
    TellPlayer(string_id::Bought, [self, item] {
      if (self) self->AfterPurchase(*item);
    });
  };
  purchases.Ask(
      [=, iItemID = kItem.ID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_BuyInvenItem(iItemID, iCount, answer(bought), answer.Failure());
      },
      [visit = GetShopVisit(m_kDetail)](int iResult) { TellRefusedPurchase(iResult, visit); });
}

void Panel_ItemShop::AfterPurchase(const Data_Item& kItem) {
  // The shop was closed before the answer came, so there is no bag to refresh and nothing to ask.
  if (!m_kInventory) return;
  m_kInventory->UpdateInventory(false);
  CloseUIItemDetail();
  run(AskEquipLastBoughtItem(kItem));
}

// A frame later: the dialog before it must have gone.
engine::Routine Panel_ItemShop::AskEquipLastBoughtItem(const Data_Item& kItem) {
  co_await engine::nextFrame();
  const std::optional<eMMOAttachableBone> part = FindPart(kItem);
  // An ID of 0 or less means that nothing is on that part. The question is asked only then, so a
  // purchase doesn't push out what is already worn.
  const bool bFree = part && RecvGlobalData::Instance().GetRecvMMOItemData().GetEquipItemID(*part) <= 0;
  if (!bFree) co_return;
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskWearNow, [this, item = &kItem] {
    // EquipLastBoughtItem searches the received records, so it runs as the callback of loading
    // them. The bag is tested again, since the shop may close while the dialog is open.
    if (m_kInventory) m_kInventory->LoadInventoryData(false, [this, item] { EquipLastBoughtItem(*item); });
  });
}

void Panel_ItemShop::EquipLastBoughtItem(const Data_Item& kItem) {
  // The pieces with this item's ID; the last of them is taken as the one just bought.
  const RecvMMOItemData::List* listStack = RecvGlobalData::Instance().GetMMOItemDataList(kItem.ID);
  const std::optional<eMMOAttachableBone> part = FindPart(kItem);
  if (!m_kInventory || !part || listStack == nullptr || listStack->empty()) return;
  const bool bBait = *part == eMMOAttachableBone::Bait;
  const auto wear = bBait ? &Panel_Inventory::OnBaitEquip : &Panel_Inventory::OnItemEquip;
  (m_kInventory.get()->*wear)(listStack->back(), kItem, static_cast<int>(*part));
}

}  // namespace client
