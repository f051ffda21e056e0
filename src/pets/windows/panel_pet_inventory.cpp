/*
 * Lists the player's pets with a detail pane for taking one along, leaving it behind or, beside
 * the shop, selling it. Opening reads the list from the server if it is marked as out of date,
 * then builds a row for each pet whose form is in the tables. A press on a row looks the pet up
 * anew and fills the pane; its buttons send a request, and a good answer closes the pane and loads
 * the list again. While the window is enabled, events of MMOPetManager update rows and pane in
 * place. m_transRoot, the host, decides which buttons there are.
 */
#include "pets/windows/panel_pet_inventory.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "pets/mmo_pet_manager.h"
#include "pets/windows/panel_pet_shop.h"
#include "pets/windows/pet_list_item.h"
#include "pets/windows/string_ids.h"
#include "screens/common/detail_pane.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "screens/common/window_model.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

using enum eInvenDetailActionType;

namespace {

const Data_Actor* FindForm(const MMOPetObject& kPet) {
  // Null means that the tables don't know this form; the callers use that to leave such a pet out.
  return GameTableDataUtil::GetGameData<Data_Actor>(kPet.m_iItemID);
}

}  // namespace

void Panel_PetInventory::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_PetInventory;
  d.field("m_objListItemResource", &C::m_objListItemResource).field("m_iModelClippingGroup", &C::m_iModelClippingGroup);
  d.child("Anchor_Right/Group_Inventory/Texture_ClippingArea", &C::m_kClippingArea);
  d.child("Anchor_Right/Group_Inventory/Group_Title/Label_Title", &C::m_labelTitle);
  d.child("Anchor_Right/Group_Inventory/Label_Count", &C::m_labelCount);
  d.child("Anchor_Right/Group_Inventory/List/Grid", &C::m_grid);
  d.child("Anchor_Right/Group_Inventory/Empty", &C::m_objEmpty);
  d.child("Anchor_Right/Group_Inventory/Close", &C::m_objButtonClose);
  d.child("Anchor_Right/Group_Info", &C::m_kDetail);
}

void Panel_PetInventory::onCreate() {
  SetClippingGroup(m_kClippingArea.get(), m_iModelClippingGroup);
  m_listPetListItem.Create(m_objListItemResource, m_grid.get());
  const auto equip = [this](const MMOPetObjectPtr& kPet, bool bEquip) { return OnItemEquip(kPet, bEquip); };
  const auto sell = [this](const MMOPetObjectPtr& kPet, bool) { return OnItemShopSell(kPet); };
  // Equip and UnEquip share one handler, which learns from its flag which of the two was pressed.
  // Selling has no use for the flag.
  if (m_kDetail) m_kDetail->InitDetail({{ShopSell, sell}, {Equip, equip}, {UnEquip, equip}});
  if (m_objEmpty) SetLabelText(engine::Ref(m_objEmpty->find<engine::Label>("Label")), string_id::NoPets);
  CloseUIItemDetail(false);
}

void Panel_PetInventory::onEnable() {
  const auto changed = [this](const MMOPetObjectPtr& kPet) { OnPetValueChanged(kPet); };
  // The ids are kept because onDisable needs them to take the same listeners away. Without that,
  // the window would be called while disabled and pile up listeners with each enabling.
  m_iGrowListener = MMOPetManager::onPetGrowValueChanged.add(changed);
  m_iFriendshipListener = MMOPetManager::onPetFriendshipValueChanged.add(changed);
  m_iRewardListener = MMOPetManager::onPetReward.add(changed);
  m_iGrownUpListener = MMOPetManager::onPetGrownUp.add([this](const MMOPetObjectPtr& kPet) { OnPetGrownUp(kPet); });
}

void Panel_PetInventory::onDisable() {
  MMOPetManager::onPetGrowValueChanged.remove(m_iGrowListener);
  MMOPetManager::onPetFriendshipValueChanged.remove(m_iFriendshipListener);
  MMOPetManager::onPetReward.remove(m_iRewardListener);
  MMOPetManager::onPetGrownUp.remove(m_iGrownUpListener);
}

// --- opening and closing ---

void Panel_PetInventory::OpenWindow(const WindowArguments& kArguments) {
  // Whoever has opened this window before is told first that it is taken away. A shop then closes and lets go of it.
  Call(std::exchange(m_funcOnClose, {}));
  // The new callback is stored only after the former one has been taken out and run, or it would
  // be called at once.
  m_funcOnClose = kArguments.funcClose;
  SetHost(kArguments.transRoot.get());
  SetLabelText(m_labelTitle,
               engine::fill(StringManager::GetString(string_id::PetsOf), {RecvGlobalData::Instance().m_strNickname}));
  CloseUIItemDetail(false);
  LoadInventoryData(true);
}

void Panel_PetInventory::OnCloseWindow() {
  CloseUIItemDetail(false);
  // The callback is emptied before it runs. It may close the shop, which comes back here through
  // SetSingle, and must not find itself to call again.
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_PetInventory::OnButtonClose() {
  // With the pane open, the first press closes just the pane and the next one the window.
  if (IsActiveDetail()) return CloseUIItemDetail();
  CloseWindow(IsSingleInventory());
}

void Panel_PetInventory::SetSingle() { SetHost(nullptr); }

// Beside a shop, its button closes both.
void Panel_PetInventory::SetHost(engine::SceneObject* transRoot) {
  m_transRoot = transRoot;
  ShowObject(m_objButtonClose, IsSingleInventory());
  // The buttons depend on the host, so an open pane gets new ones. When the shop goes, for
  // example, ShopSell disappears and only Equip or UnEquip is left.
  if (IsActiveDetail()) m_kDetail->SetActionType(GetDetailActionType(*m_kDetail->GetRecvItemData()));
}

// --- the list ---

void Panel_PetInventory::UpdateInventory(bool bReposition) {
  // The pane closes first, as its pet may no longer be in the new list, for instance after a sale.
  CloseUIItemDetail();
  LoadInventoryData(bReposition);
}

void Panel_PetInventory::LoadInventoryData(bool bReposition, const CommonCallBack& funcShown) {
  // Copied into each callback, so that the rows are built and funcShown runs on all three ways: no
  // refresh needed, a good answer, or a failure, where the list known so far is shown.
  const auto show = [this, bReposition, funcShown] {
    SetUIListItem(bReposition);
    Call(funcShown);
  };
  ReadOwnedInDoubt();  // the money, too
  if (!RecvGlobalData::Instance().GetNeedRefresMMOPetData()) return show();
  m_kServer.Ask(
      [show](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) { web.Send_Packet_PetList(answer(show)); },
      [show](int) { show(); });
}

void Panel_PetInventory::SetUIListItem(bool bReposition) {
  std::vector<MMOPetObjectPtr> listPet = RecvGlobalData::Instance().GetMMOPetDataList();
  // It may have grown into something that only a newer client knows.
  std::erase_if(listPet, [](const MMOPetObjectPtr& kPet) { return FindForm(*kPet) == nullptr; });
  // Rows are filled by position. FindForm can be dereferenced here because pets without a form
  // have just been removed.
  m_listPetListItem.Show(listPet.size(), [&](PetListItem& row, std::size_t i) {
    row.SetPetListItem(
        *FindForm(*listPet[i]), listPet[i],
        [this](const Data_Actor&, const MMOPetObjectPtr& kPet) { OnButtonRow(kPet); }, m_iModelClippingGroup);
  });
  if (bReposition) m_listPetListItem.ScrollToStart();
  ShowObject(m_objEmpty, listPet.empty());
  UpdateUIInventoryCount();
}

void Panel_PetInventory::UpdateUIInventoryCount() {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  // The numbers come from the player's data and not from the rows, so leaving out an unknown form
  // doesn't change them.
  SetLabelText(m_labelCount, HowFull(player.GetMMOPetInvenCount(), player.m_iMaxPetInvenCount));
}

// --- the pane beside it ---

// What an order without an answer has left in doubt is read first.
void Panel_PetInventory::OnButtonRow(const MMOPetObjectPtr& kPet) {
  // Only the pet's number is kept, since the list may be read anew before this runs. If the pet is
  // gone by then, or has an unknown form, no pane opens.
  const auto choose = [this, lIDX = kPet->m_IDX] {
    const MMOPetObjectPtr pet = RecvGlobalData::Instance().GetMMOPetData(lIDX);
    const Data_Actor* const form = pet ? FindForm(*pet) : nullptr;
    if (form != nullptr) OnSelectListItem(*form, pet);
  };
  RecvGlobalData::Instance().GetNeedRefresMMOPetData() ? LoadInventoryData(false, choose) : choose();
}

void Panel_PetInventory::OnSelectListItem(const Data_Actor& kRow, const MMOPetObjectPtr& kPet) {
  if (!m_kDetail) return;
  // Only one detail pane fits on the screen, so the shop's closes.
  if (auto* shop = m_transRoot ? m_transRoot->get<Panel_PetShop>() : nullptr) shop->CloseUIItemDetail(false);
  ShowDetailPane(*m_kDetail, true);
  m_kDetail->SetInventoryDetail(GetDetailActionType(*kPet), kPet, kRow);
}

void Panel_PetInventory::CloseUIItemDetail(bool bPlaySound) {
  if (m_kDetail) ShowDetailPane(*m_kDetail, false, bPlaySound);
}

bool Panel_PetInventory::IsActiveDetail() const { return m_kDetail && m_kDetail->object().activeSelf(); }

PetInventoryDetail::Actions Panel_PetInventory::GetDetailActionType(const MMOPetObject& kPet) const {
  // The button offers the opposite of the present state: a pet that is already along gets UnEquip.
  const eInvenDetailActionType company = kPet.m_bEquip ? UnEquip : Equip;
  // Alone there is one button and an empty second place. Beside the shop ShopSell comes first and
  // this one second; any other host gets the default Actions.
  if (IsSingleInventory()) return {company, None};
  return m_transRoot->get<Panel_PetShop>() != nullptr ? PetInventoryDetail::Actions{ShopSell, company}
                                                      : PetInventoryDetail::Actions{};
}

// --- selling ---

bool Panel_PetInventory::OnItemShopSell(const MMOPetObjectPtr& kPet) {
  // Runs once the player has agreed. It holds the number rather than the pet, as the dialog may
  // stay open for long.
  const auto sell = [this, lIDX = kPet->m_IDX] {
    m_kServer.Ask(
        [=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          web.Send_Packet_PetSell(lIDX, answer([this] { UpdateInventory(false); }), answer.Failure());
        },
        [this](int iResult) { OnRefused(iResult); });
  };
  // The result tells of the dialog, not of the sale, which is still to be agreed to and answered.
  return WindowManager::OpenDialogPopup(
      ePopupType::Popup_Yesno, kPet->m_strName + "\n" + StringManager::GetString(string_id::AskSellPet), {}, sell);
}

// --- who comes along ---

// The server only hears whose turn it is, so a second request would undo the first.
bool Panel_PetInventory::OnItemEquip(const MMOPetObjectPtr& kPet, bool bEquip) {
  // A null pet is possible: after a purchase the shop looks the new pet up by name and passes on
  // whatever it finds.
  if (kPet == nullptr || m_kServer.IsWaiting()) return false;
  m_kServer.Ask(
      [=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_PetEquip(kPet->m_IDX, bEquip, answer([this] { UpdateInventory(false); }), answer.Failure());
      },
      [this](int iResult) { OnRefused(iResult); });
  return true;
}

// Without an answer it may have happened all the same: nobody should press once more before the list is read anew.
void Panel_PetInventory::OnRefused(int iResult) {
  if (iResult == ServerTalk::kLost) CloseUIItemDetail(false);
  TellError(iResult);
}

// --- what happens to them meanwhile ---

bool Panel_PetInventory::IsShownInDetail(const MMOPetObject& kPet) const {
  // The order matters: the pane's pet is read without a null check, so the pane must be known to
  // be open first.
  return IsActiveDetail() && m_kDetail->GetRecvItemData()->m_IDX == kPet.m_IDX;
}

PetListItem* Panel_PetInventory::FindRow(const MMOPetObject& kPet) const {
  // Pets are compared by number and not by pointer, so a match doesn't depend on both sides
  // holding the same object.
  return m_listPetListItem.Find([&kPet](const PetListItem& kRow) { return kRow.GetItemObject()->m_IDX == kPet.m_IDX; });
}

void Panel_PetInventory::OnPetValueChanged(const MMOPetObjectPtr& kPet) {
  // A pet without a row, such as one left out for its unknown form, is simply passed over.
  if (PetListItem* row = FindRow(*kPet)) row->UpdateUIProgress();
  if (IsShownInDetail(*kPet)) m_kDetail->UpdateUIProgress(false);
}

void Panel_PetInventory::OnPetGrownUp(const MMOPetObjectPtr& kPet) {
  const Data_Actor* const form = FindForm(*kPet);
  // Nothing can be drawn for an unknown form, so the old one stays until the list is next built,
  // which then leaves the pet out.
  if (form == nullptr) return;
  if (PetListItem* row = FindRow(*kPet)) row->SetForm(*form);
  // The whole pane is filled again, not just its progress, because the form is now another row of
  // the table.
  if (IsShownInDetail(*kPet)) m_kDetail->SetInventoryDetail(GetDetailActionType(*kPet), kPet, *form);
}

}  // namespace client
