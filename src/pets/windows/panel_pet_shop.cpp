/*
 * Offers the pets of the game table by category and sells them, with the player's own pets in a
 * second window beside it. The two windows are tied together: closing the pets' window closes the
 * shop through a callback, while a shop that closes first leaves the other standing alone. A
 * purchase goes from the detail pane through a check of the money and a popup for the name to the
 * server. After a good answer the pets' list is updated and the player is asked whether to take
 * the new pet along.
 */
#include "pets/windows/panel_pet_shop.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "foundation/nickname.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "pets/windows/panel_pet_inventory.h"
#include "pets/windows/pet_list_item.h"
#include "pets/windows/pet_shop_detail.h"
#include "pets/windows/string_ids.h"
#include "screens/common/detail_pane.h"
#include "screens/common/purchase.h"
#include "screens/common/server_talk.h"
#include "screens/common/tell.h"
#include "screens/common/window_model.h"
#include "shell/server_info/server_info.h"
#include "tables/game_table_data_util.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_PetShop::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_PetShop;
  d.field("m_objListItemResource", &C::m_objListItemResource).field("m_iModelClippingGroup", &C::m_iModelClippingGroup);
  d.child("Anchor_Left/Group_Inventory/Texture_ClippingArea", &C::m_kClippingArea);
  d.child("Anchor_Left/Group_Inventory/Group_Title/Label_Title", &C::m_labelTitle);
  d.child("Anchor_Left/Group_Inventory/Group_Category", &C::m_objGroupCategory);
  d.child("Anchor_Left/Group_Inventory/List/Grid", &C::m_grid).child("Anchor_Left/Group_Info", &C::m_kDetail);
}

void Panel_PetShop::onCreate() {
  SetClippingGroup(m_kClippingArea.get(), m_iModelClippingGroup);
  m_listPetListItem.Create(m_objListItemResource, m_grid.get());
  m_kCategorys = FindCategories(m_objGroupCategory.get(), [this](std::int32_t iTap) { OnButtonCategoryFunc(iTap); });
  SetLabelText(m_labelTitle, string_id::PetShop);
  CloseUIItemDetail(false);
}

// --- opening and closing ---

void Panel_PetShop::OpenWindow(const WindowArguments& kArguments) {
  CloseUIItemDetail(false);
  // Opening the pets' window runs the callback left from an earlier opening. With m_kInventory
  // empty that callback does nothing; otherwise the shop would close itself while it opens.
  m_kInventory.reset();
  const auto closeShop = [self = engine::Ref(this)] {
    if (self && self->m_kInventory) self->CloseWindow();
  };
  WindowBase* const bag = WindowManager::OpenPetInventory(&object(), closeShop);
  m_kInventory = dynamic_cast<Panel_PetInventory*>(bag);
  m_funcOnClose = kArguments.funcClose;
  // A changed filter needs a new list. Setting -1 makes the call below rebuild it even if category
  // 0 was already chosen.
  if (std::exchange(m_bBabyOnly, kArguments.bFlag) != kArguments.bFlag) m_iCategory = -1;
  OnButtonCategoryFunc(0);
}

void Panel_PetShop::OnButtonClose() {
  // One press takes one step back: first the shop's pane, then that of the player's pets, then
  // both windows.
  if (IsActiveDetail()) return CloseUIItemDetail();
  if (m_kInventory && m_kInventory->IsActiveDetail()) return m_kInventory->OnButtonClose();
  // The pets' window closes, and the shop with it.
  if (!m_kInventory || !WindowManager::ClosePetInventory(true)) CloseWindow();
}

void Panel_PetShop::OnCloseWindow() {
  CloseUIItemDetail(false);
  // The other window may stay open, so it is told to drop its host while it can still be reached.
  // Clearing m_kInventory then keeps its callback from closing the shop once more.
  if (m_kInventory) m_kInventory->SetSingle();
  m_kInventory.reset();
  // This also stops a question about the new pet that is still waiting for its frame.
  stopAllRoutines();
  Call(std::exchange(m_funcOnClose, {}));
}

// --- the offer ---

void Panel_PetShop::OnButtonCategoryFunc(std::int32_t iTap) {
  // Choosing the same category again keeps the rows and the scroll position.
  if (std::exchange(m_iCategory, iTap) == iTap) return;
  ShowCategory(m_kCategorys, iTap);
  SetUIListItem();
}

std::vector<const Data_Actor*> Panel_PetShop::FindOffer() const {
  std::vector<const Data_Actor*> listPet;
  const DataTable<Data_Actor>* const table = GameTableDataUtil::GetGameDataList<Data_Actor>();
  if (table == nullptr) return listPet;
  for (const Data_Actor& row : *table) {
    // Category 0 takes every row, another one only rows with the same Tap. For young pets the row
    // must name a next form to grow into.
    const bool bAsked = (m_iCategory == 0 || row.Tap == m_iCategory) && (!m_bBabyOnly || row.NextPetID != 0);
    // A price of zero means not for sale, not free.
    const bool bForSale = ServerInfo::IsItemVisible(row.UIVisible) && row.CostType > 0 && row.CostValue > 0;
    if (bAsked && bForSale) listPet.push_back(&row);
  }
  // Equal sort orders are settled by ID: (1, 3) comes before (1, 7), and both before (2, 1).
  std::ranges::sort(listPet, {}, [](const Data_Actor* kRow) { return std::tuple(kRow->UISortOrder, kRow->ID); });
  return listPet;
}

void Panel_PetShop::SetUIListItem() {
  const std::vector<const Data_Actor*> listPet = FindOffer();
  m_listPetListItem.Show(listPet.size(), [&](PetListItem& row, std::size_t i) {
    // The pet is null because a row of the offer belongs to nobody yet.
    row.SetPetListItem(
        *listPet[i], nullptr, [this](const Data_Actor& kRow, const MMOPetObjectPtr&) { OpenUIItemDetail(kRow); },
        m_iModelClippingGroup);
  });
  m_listPetListItem.ScrollToStart();
}

void Panel_PetShop::OpenUIItemDetail(const Data_Actor& kRow) {
  if (!m_kDetail) return;
  // Only one detail pane fits on the screen, so that of the own pets closes.
  if (m_kInventory) m_kInventory->CloseUIItemDetail(false);
  ShowDetailPane(*m_kDetail, true);
  m_kDetail->SetPetShopDetail(kRow, [this](const Data_Actor& kBought) { return OnBuyItem(kBought); });
}

void Panel_PetShop::CloseUIItemDetail(bool bPlaySound) {
  if (m_kDetail) ShowDetailPane(*m_kDetail, false, bPlaySound);
}

bool Panel_PetShop::IsActiveDetail() const { return m_kDetail && m_kDetail->object().activeSelf(); }

// --- buying ---

bool Panel_PetShop::OnBuyItem(const Data_Actor& kRow) {
  // Too little money ends it here, before the player has to think of a name.
  if (!CheckMoney(Cost::Of(kRow.CostType, kRow.CostValue), {})) return false;
  InputPopup* const popup = WindowManager::OpenInputPopup();
  if (popup == nullptr) return false;
  popup->OpenPopup(
      string_id::AskPetName, string_id::PetNameHint, string_id::NameTent,
      [self = engine::Ref(this), popup = engine::Ref(popup), iPetID = kRow.ID](const std::string& strName) {
        if (self) self->OnConfirmName(*popup, iPetID, strName);
      });
  popup->SetLimit(kLongestPetName);
  return true;
}

void Panel_PetShop::OnConfirmName(InputPopup& kPopup, std::int32_t iPetID, const std::string& strName) {
  std::int64_t lFault = FindNicknameFault(strName);
  // A name must be new among the player's own pets, also because the bought one is found again by
  // its name.
  if (lFault == 0 && RecvGlobalData::Instance().GetMMOPetData(strName) != nullptr) lFault = string_id::NicknameTaken;
  // The popup stays open with a faulty name and gets the focus back after the message.
  if (lFault != 0) return TellPlayer(lFault, IfAlive(&kPopup, &InputPopup::FocusInput, true));
  kPopup.OnButtonClose();
  SendPurchase(iPetID, strName);
}

// The player is told also where the shop has gone meanwhile.
void Panel_PetShop::SendPurchase(std::int32_t iPetID, const std::string& strName) {
  // Static, so that the request doesn't end with the window and all purchases share one queue of
  // talk with the server.
  static ServerTalk purchases;
  const auto bought = [self = engine::Ref(this), strName] {
    // With the shop gone the message still appears, but nothing follows it.
    TellPlayer(string_id::PetBought, IfAlive(self.get(), &Panel_PetShop::AfterPurchase, strName));
  };
  purchases.Ask(
      [=](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_PetBuy(iPetID, strName, answer(bought), answer.Failure());
      },
      [](int iResult) { TellRefusedPurchase(iResult, {}); });
}

void Panel_PetShop::AfterPurchase(const std::string& strName) {
  // Without the pets' window there is no list to update and nobody to take the pet along, so the
  // question is left out.
  if (!m_kInventory) return;
  m_kInventory->UpdateInventory(false);
  CloseUIItemDetail();
  run(AskEquipLastBoughtItem(strName));
}

// A frame later: the dialog before it must have gone. Where the list couldn't be fetched, the new pet isn't known.
engine::Routine Panel_PetShop::AskEquipLastBoughtItem(std::string strName) {
  // The name is taken by value, since the routine goes on after the caller's string may have gone.
  co_await engine::nextFrame();
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskTakePetAlong,
                                 [self = engine::Ref(this), strName] {
                                   // The answer can come long after the question, so both windows
                                   // are checked again.
                                   if (!self || !self->m_kInventory) return;
                                   // The list is loaded first if it is still out of date, as the
                                   // pet can be found by name only once it is in there. If it
                                   // isn't found, OnItemEquip gets null and refuses.
                                   self->m_kInventory->LoadInventoryData(false, [bag = self->m_kInventory, strName] {
                                     if (bag) bag->OnItemEquip(RecvGlobalData::Instance().GetMMOPetData(strName), true);
                                   });
                                 });
}

}  // namespace client
