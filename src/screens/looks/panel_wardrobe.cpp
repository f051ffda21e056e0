/*
 * Shows the player's clothes and those for sale, tries them on a preview actor, and buys and saves
 * the outfit. Init() sorts the table's rows into the categories once; LoadWardrobeData() filters
 * the current category into the list. A chosen row changes the actor, and AddBackupData() then
 * records the actor's look as a step, so the actor has to be dressed first. OnButtonApply() notes
 * the outfit in m_listEquipFashionID, lets the popup sell what is missing, and EquipFashionItem()
 * sends the rest of the way. m_kSaved is the look that changes are measured against.
 */
#include "screens/looks/panel_wardrobe.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/common/avatar_preview.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "screens/common/window_model.h"
#include "screens/looks/string_ids.h"
#include "screens/looks/wardrobe_list_item.h"
#include "shell/server_info/server_info.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

MMOFashionObjectPtr FindOwned(std::int64_t lFashionID) { return RecvGlobalData::Instance().GetFashionData(lFashionID); }

// Asked only about what isn't owned: a fashion that the player has is listed even if it is no
// longer sold.
bool IsForSale(const Data_Fashion& kRow) {
  if (kRow.CostValue <= 0) return false;
  return ServerInfo::IsItemVisible(kRow.UIVisible);
}

// What is owned stands first, by part and the newest before older ones; then the rest in the table's order.
void SortData(std::vector<const Data_Fashion*>& listRow) {
  // The keys compare from left to right. Two owned ones of Kind 3 with m_IDX 50 and 20 give (0, 3,
  // -50) and (0, 3, -20), so 50 comes first; the leading 1 puts what isn't owned behind both.
  // Ownership is read while sorting, so the lists need sorting again when it changes.
  std::ranges::stable_sort(listRow, {}, [](const Data_Fashion* row) {
    const MMOFashionObjectPtr owned = FindOwned(row->ID);
    return owned ? std::tuple<int, std::int64_t, std::int64_t>(0, row->Kind, -owned->m_IDX)
                 : std::tuple<int, std::int64_t, std::int64_t>(1, row->UISortOrder, row->ID);
  });
}

void EnableButton(const engine::Ref<engine::Button>& button, bool bEnable) {
  if (button) button->setEnabled(bEnable);
}

}  // namespace

void WardrobeCategory::describe(engine::Description& d) {
  d.field("m_eCategory", &WardrobeCategory::m_eCategory).child("Toggle", &WardrobeCategory::m_toggleSelect);
}

void WardrobeCategory::SetToggle(eMMOUICategory eTarget) {
  // Silent, because the panel sets the toggles itself and their handler would otherwise choose a
  // category again.
  if (m_toggleSelect) m_toggleSelect->setValue(eTarget == m_eCategory, engine::Notice::Silent);
}

void Panel_Wardrobe::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_Wardrobe;
  d.field("m_objListItemResource", &C::m_objListItemResource).field("m_kPreview", &C::m_kPreview);
  d.field("m_iModelClippingGroup", &C::m_iModelClippingGroup)
      .child("Anchor_Left/Group_Category/List", &C::m_kCategories);
  d.child("Anchor_Right/Group_Category", &C::m_kOwnedTabs).child("Anchor_Right/Group_Inventory/List/Grid", &C::m_grid);
  d.child("Anchor_Right/Group_Inventory/Texture_ClippingArea", &C::m_kClippingArea);
  d.child("Anchor_Right/Group_Inventory/Group_Title/Label_Title", &C::m_labelTitle);
  d.child("Group_Preview/Grid_Buttons/Button_Undo", &C::m_buttonUndo);
  d.child("Group_Preview/Grid_Buttons/Button_Redo", &C::m_buttonRedo);
  d.child("Group_Preview/Grid_Buttons/Button_Reset", &C::m_buttonReset);
  d.child("Group_Preview/Button_Apply", &C::m_buttonApply).child("Group_Preview/Button_Apply/Label", &C::m_labelApply);
  d.operation("OnButtonCategory", &C::OnButtonCategory).operation("OnButtonUndo", &C::OnButtonUndo);
  d.operation("OnButtonRedo", &C::OnButtonRedo).operation("OnButtonReset", &C::OnButtonReset);
  d.operation("OnButtonApply", &C::OnButtonApply).operation("OnButtonClose", &C::OnButtonClose);
}

// --- opening and closing ---

void Panel_Wardrobe::Init() {
  // The panel is opened many times, but the rows must be collected once, or they would be listed
  // twice.
  if (std::exchange(m_bInit, true)) return;
  MMOResourceTableManager::Instance().Initialize();
  if (m_kCategories) {
    for (WardrobeCategory* category : m_kCategories->allBelow<WardrobeCategory>(engine::Include::Inactive)) {
      m_listCategory.emplace_back(category);
      // Naming the key is enough to create an empty list. The keys then tell which categories this
      // wardrobe has, here and in OnButtonApply().
      m_dicFashionData[category->GetCategory()];
    }
  }
  m_arrInvenCategorys = FindCategories(m_kOwnedTabs.get(), [this](int iOwned) { OnButtonInvenCategoryFunc(iOwned); });
  SetClippingGroup(m_kClippingArea.get(), m_iModelClippingGroup);
  m_listItem.Create(m_objListItemResource, m_grid.get());
  if (const auto* rows = GameTableDataUtil::GetGameDataList<Data_Fashion>()) {
    for (const Data_Fashion& row : *rows) {
      const auto category = m_dicFashionData.find(static_cast<eMMOUICategory>(row.UICategory));
      // Rows of a category without a tab are left out. The lists hold pointers into the table, so
      // its rows have to stay where they are.
      if (category != m_dicFashionData.end()) category->second.push_back(&row);
    }
  }
  SortRows();
  m_iInvenCategory = All;
  SetUIString();
}

void Panel_Wardrobe::SetUIString() {
  SetLabelText(m_labelTitle, engine::fill(StringManager::GetString(string_id::WardrobeOf),
                                          {RecvGlobalData::Instance().m_strNickname}));
  SetLabelText(m_labelApply, string_id::Apply);
}

void Panel_Wardrobe::OpenPanel(OnCommonFunc funcOnClose) {
  Init();
  PanelBase::OpenPanel(std::move(funcOnClose));
  // Has to come before StartHistory(), which reads the look from the dressed actor.
  m_kPreview->ShowPreview(RecvGlobalData::Instance().GetUserCustomData());
  StartHistory();
  m_listEquipFashionID.clear();
  // Holds for the first opening; later ones keep the category that was last chosen.
  if (m_eCurrCategory == eMMOUICategory::None) m_eCurrCategory = eMMOUICategory::OnePiece;
  for (const auto& category : m_listCategory) category->SetToggle(m_eCurrCategory);
  ShowCategory(m_arrInvenCategorys, m_iInvenCategory);
  LoadWardrobeData();
  // The list is already filled with what is known so far. By the time the clothes have been read,
  // the panel may be closed or gone, so both are checked.
  ReadOwnedInDoubt([self = engine::Ref(this)] {
    if (self && self->IsOpen()) self->OnClothesRead();
  });
  WindowManager::CloseInventory(false);
  WindowManager::ClosePetInventory(false);
  // The leave to close without a question was for one closing only.
  m_bCloseIgnoreChange = false;
}

bool Panel_Wardrobe::IsChanged() const {
  const MMOCustomActor* actor = m_kPreview ? m_kPreview->GetActor() : nullptr;
  return actor && actor->GetCustomData() != m_kSaved;
}

bool Panel_Wardrobe::ClosePanel(bool bImmediate, bool bNotify) {
  // The question comes only where a closing that notifies would lose changes. Otherwise the base
  // class closes at once.
  if (IsClosing() || !bNotify || m_bCloseIgnoreChange || !IsChanged())
    return PanelBase::ClosePanel(bImmediate, bNotify);
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskLeaveUnsaved, [self = engine::Ref(this)] {
    if (!self) return;
    // With the flag set, going back once more gets past the question.
    self->m_bCloseIgnoreChange = true;
    self->OnButtonClose();
  });
  // Not closed yet: the answer to the dialog decides.
  return false;
}

void Panel_Wardrobe::ClickBButton() { OnButtonClose(); }

void Panel_Wardrobe::OnButtonClose() {
  if (PanelChanger* panels = PanelChanger::Instance()) panels->OnButtonBack();
}

// --- the list ---

void Panel_Wardrobe::OnButtonCategory() {
  // The operation takes no argument, so the category is found upwards from the toggle that was
  // just pressed.
  const engine::Toggle* toggle = engine::Toggle::current();
  const auto* category = toggle ? toggle->object().getAbove<WardrobeCategory>() : nullptr;
  if (category) OnButtonCategoryFunc(category->GetCategory());
}

void Panel_Wardrobe::OnButtonCategoryFunc(eMMOUICategory eCategory) {
  // Loading again would scroll the list back to its start for nothing.
  if (eCategory == m_eCurrCategory) return;
  m_eCurrCategory = eCategory;
  for (const auto& category : m_listCategory) category->SetToggle(eCategory);
  LoadWardrobeData();
}

void Panel_Wardrobe::OnButtonInvenCategoryFunc(std::int32_t iOwned) {
  if (iOwned == m_iInvenCategory) return;
  m_iInvenCategory = iOwned;
  ShowCategory(m_arrInvenCategorys, iOwned);
  LoadWardrobeData();
}

void Panel_Wardrobe::LoadWardrobeData() {
  std::vector<const Data_Fashion*> rows;
  for (const Data_Fashion* row : m_dicFashionData[m_eCurrCategory]) {
    const bool bOwned = FindOwned(row->ID) != nullptr;
    // Owned rows are missing only under NotOwned; the others appear under All and NotOwned, and
    // only if for sale. So a fashion that isn't owned and has a CostValue of 0 is never listed.
    if (bOwned ? m_iInvenCategory != NotOwned : m_iInvenCategory != Owned && IsForSale(*row)) rows.push_back(row);
  }
  m_listItem.Show(rows.size(), [&](WardrobeListItem& item, std::size_t i) {
    item.SetWardrobeListItem(
        *rows[i], m_kPreview->GetActor(), [this](WardrobeListItem& chosen) { OnSelectItemFunc(chosen); },
        m_iModelClippingGroup, WardrobeListItem::Marks::Exclusive);
  });
  m_listItem.ScrollToStart();
  // The rows have been filled anew and have to be marked by what the actor wears.
  SetUISelectListItem();
}

// Sorting has to come before loading, which takes the rows in the lists' order. The reset drops
// what was tried on so far and starts again from the stored look.
void Panel_Wardrobe::OnClothesRead() {
  SortRows();
  ResetPreviewActor();
  LoadWardrobeData();
}

void Panel_Wardrobe::SortRows() {
  for (auto& [category, rows] : m_dicFashionData) SortData(rows);
}

void Panel_Wardrobe::SetUISelectListItem() {
  const MMOUserCustomData& record = m_kPreview->GetActor()->GetCustomData();
  for (std::size_t i = 0; i < m_listItem.Count(); ++i) {
    WardrobeListItem* item = m_listItem.At(i);
    const Data_Fashion& row = item->GetFashionData();
    // A row is compared with the cloth at its own part, so rows of different parts can be marked
    // at the same time.
    item->SetSelect(record.Cloth(static_cast<eMMOClothPart>(row.Kind)).fashionID == row.ID);
  }
}

void Panel_Wardrobe::OnSelectItemFunc(WardrobeListItem& kItem) {
  MMOCustomActor& actor = *m_kPreview->GetActor();
  WardrobeListItem* item = &kItem;
  const auto part = static_cast<eMMOClothPart>(kItem.GetFashionData().Kind);
  // Pressing what is worn takes it off, unless it belongs to a base part.
  if (actor.GetFashionID(part) == kItem.GetFashionData().ID) {
    if (!MMOCustomUtility::IsBasePart(part)) {
      actor.UnequipFashion(kItem.GetFashionData().ID);
      return AddBackupData();
    }
    // These are never bare: what was worn before the wardrobe comes back.
    const std::int32_t saved = RecvGlobalData::Instance().GetUserCustomData().Cloth(part).fashionID;
    item = m_listItem.Find([saved](const WardrobeListItem& row) { return row.GetFashionData().ID == saved; });
    // There is nothing to change back to in this list, or it is worn already. The marks are set
    // right again and no step is added.
    if (item == nullptr || item == &kItem) return SetUISelectListItem();
  }
  const MMOFashionObjectPtr& owned = item->GetRecvFashionData();
  const bool bOwnColors = owned && owned->m_color;
  // Owned clothes can have colours of their own. The flag is false for these, and the stored
  // colours are put on one by one, after the fashion is on the actor.
  actor.EquipFashion(item->GetFashionData().ID, !bOwnColors);
  if (bOwnColors) {
    for (std::size_t i = 0; i < owned->m_color->size(); ++i) {
      actor.SetClothColor(part, static_cast<std::int32_t>(i), (*owned->m_color)[i]);
    }
  }
  AddBackupData();
}

// --- history ---

void Panel_Wardrobe::AddBackupData() {
  // The look after the change is stored, not the one before: undoing goes back to the entry before
  // it.
  m_kHistory.Add(m_kPreview->GetActor()->GetCustomData());
  SetUISelectListItem();
  SetUIButtons();
}

void Panel_Wardrobe::ResetPreviewActor() {
  m_kPreview->GetActor()->SetCustomData(RecvGlobalData::Instance().GetUserCustomData());
  StartHistory();
}

// Dressing completes a record, so it isn't compared with the one that it was dressed from.
void Panel_Wardrobe::StartHistory() {
  // Before SetUIButtons(), since IsChanged() compares with it.
  m_kSaved = m_kPreview->GetActor()->GetCustomData();
  m_kHistory = {};
  // The first entry is the look to which undoing finally returns; it is no step itself.
  m_kHistory.Add(m_kSaved);
  SetUISelectListItem();
  SetUIButtons();
}

void Panel_Wardrobe::ShowCurrent() {
  // Callers come here after a successful undo or redo, so there is a current entry. Nothing is
  // added to the history, or the steps ahead would be lost.
  m_kPreview->GetActor()->SetCustomData(*m_kHistory.Current());
  SetUISelectListItem();
  SetUIButtons();
}

void Panel_Wardrobe::OnButtonUndo() {
  if (m_kHistory.Undo()) ShowCurrent();
}

void Panel_Wardrobe::OnButtonRedo() {
  if (m_kHistory.Redo()) ShowCurrent();
}

// Begins a new history, so unlike an undo it can't be taken back.
void Panel_Wardrobe::OnButtonReset() { ResetPreviewActor(); }

void Panel_Wardrobe::SetUIButtons() {
  EnableButton(m_buttonUndo, m_kHistory.CanUndo());
  EnableButton(m_buttonRedo, m_kHistory.CanRedo());
  EnableButton(m_buttonReset, m_kHistory.CanUndo() || m_kHistory.CanRedo());
  // Steps alone don't enable it: a fashion put on and taken off again leaves the saved look.
  EnableButton(m_buttonApply, IsChanged());
}

// --- buying and saving ---

void Panel_Wardrobe::OnButtonApply() {
  if (!m_kHistory.CanUndo() || m_bSend) return;
  m_listEquipFashionID.clear();
  std::vector<std::int64_t> missing;
  // Starts at 1, so the part with the value 0 is never sent.
  for (int part = 1; part < static_cast<int>(eMMOClothPart::Count); ++part) {
    const std::int32_t id = m_kHistory.Current()->Cloth(static_cast<eMMOClothPart>(part)).fashionID;
    const auto* row = id != 0 ? GameTableDataUtil::GetGameData<Data_Fashion>(id) : nullptr;
    if (row == nullptr) continue;
    m_listEquipFashionID.push_back(id);
    // Only what this wardrobe lists can be missing. With an owned hat and a listed hairdo that
    // isn't owned, both go into m_listEquipFashionID, but only the hairdo into the popup.
    const bool bListed = m_dicFashionData.contains(static_cast<eMMOUICategory>(row->UICategory));
    if (bListed && !FindOwned(id)) missing.push_back(id);
  }
  if (missing.empty()) return EquipFashionItem();
  const engine::Ref<Panel_Wardrobe> self = this;
  // The outfit waits in m_listEquipFashionID while the popup is open; cancelling clears it. Both
  // callbacks allow for the panel being gone by then.
  WindowManager::OpenBuyFashionPopup(std::move(missing), m_kPreview->GetActor(), 1,
                                     IfAlive(this, &Panel_Wardrobe::OnBuySuccess), [self] {
                                       if (self) self->m_listEquipFashionID.clear();
                                     });
}

void Panel_Wardrobe::UpdateItems() {
  for (std::size_t i = 0; i < m_listItem.Count(); ++i) m_listItem.At(i)->UpdateWardRobeListItem();
}

void Panel_Wardrobe::OnBuySuccess() {
  UpdateItems();
  // Prepares the next loading. The rows on show keep their places and are just brought up to date.
  SortRows();
  const engine::Ref<Panel_Wardrobe> self = this;
  // Yes sends the outfit noted by OnButtonApply(), no forgets it. What was bought stays owned
  // either way.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskWearBought,
                                 IfAlive(this, &Panel_Wardrobe::EquipFashionItem), [self] {
                                   if (self) self->m_listEquipFashionID.clear();
                                 });
}

void Panel_Wardrobe::EquipFashionItem() {
  std::vector<std::int64_t> owned;
  for (const std::int64_t id : m_listEquipFashionID) {
    // The server is sent the owned piece's m_IDX, not the table's id. It is looked up only now,
    // because a fashion just bought has none before the purchase. What isn't owned is left out.
    if (const MMOFashionObjectPtr fashion = FindOwned(id)) owned.push_back(fashion->m_IDX);
  }
  // Keeps OnButtonApply() from starting a second request; success and failure both clear it.
  m_bSend = true;
  m_kServer.Ask(
      [this, owned](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_EquipFashion(owned, answer([this] { OnApplySuccess(); }), answer.Failure());
      },
      [this](int iResult) {
        m_bSend = false;
        // The preview and its steps stay, so the player can apply again.
        TellError(iResult);
      });
}

void Panel_Wardrobe::OnApplySuccess() {
  m_bSend = false;
  // The stored look becomes the new m_kSaved with a fresh history, so closing no longer asks and
  // there is nothing left to apply.
  ResetPreviewActor();
  UpdateItems();
}

}  // namespace client
