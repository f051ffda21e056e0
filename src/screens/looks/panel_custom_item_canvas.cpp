/*
 * Lets the player try out an item's change on a preview actor, with undo, redo and reset.
 * OpenCustomItem() finds the menus that the item allows, dresses the preview, takes the starting
 * look from it and only then fills the menus and buttons. Edits run through AvatarEditor, which
 * reaches this class by GetEdited(), RefreshDetail() and SetUIButtons(). Nothing is sent from
 * here: applying and closing go to the callbacks of the window that opened the canvas.
 */
#include "screens/looks/panel_custom_item_canvas.h"

#include <algorithm>
#include <utility>

#include "avatar/creation/color_selector_panel.h"
#include "avatar/creation/custom_view.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/common/avatar_preview.h"
#include "screens/looks/string_ids.h"
#include "tables/game_table_data_util.h"
#include "tables/tell_player.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// A LinkType above 0 decides alone: 12 and 14 count as the head, 13 doesn't. Without one, the
// clothing part decides, and the range from Hat to Mask rests on the order of eMMOClothPart.
bool IsAboutHead(const Data_Item& kItem) {
  const std::int32_t link = kItem.LinkType;
  if (link > 0) return link == 1 || (link >= 5 && link <= 12) || (link >= 14 && link <= 19);
  const auto part = static_cast<eMMOClothPart>(kItem.FashionType);
  return part >= eMMOClothPart::Hat && part <= eMMOClothPart::Mask;
}

// Goes from the fashion's table row to its resource's record. Null where either is missing, so
// callers have to check.
const MMOClothData* FindCloth(std::int32_t iFashionID) {
  const auto* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(iFashionID);
  return fashion ? MMOResourceTableManager::Instance().FindClothData(fashion->Resource) : nullptr;
}

void EnableButton(const engine::Ref<engine::Button>& button, bool bEnable) {
  if (button) button->setEnabled(bEnable);
}

}  // namespace

void Panel_CustomItem_Canvas::describe(engine::Description& d) {
  using C = Panel_CustomItem_Canvas;
  d.child("Group_Custom/Scroll View", &C::m_kCustomView).child("Group_Custom/Title/Text", &C::m_kTitleText);
  d.child("Panel_ColorSelector", &C::m_kColorSelectorPanel).child("Group_Preview/Preview", &C::m_kPreview);
  d.child("Group_Preview/Grid_Button/Button_Undo", &C::m_buttonUndo);
  d.child("Group_Preview/Grid_Button/Button_Redo", &C::m_buttonRedo);
  d.child("Group_Preview/Grid_Button/Button_Reset", &C::m_buttonReset);
  d.child("Group_Preview/Button_Apply", &C::m_buttonApply).child("Group_Preview/Button_Apply/Label", &C::m_labelApply);
  d.child("Group_ClothVisible", &C::m_kClothVisible);
  d.operation("OnCustomUndo", &C::OnCustomUndo).operation("OnCustomRedo", &C::OnCustomRedo);
  d.operation("OnCustomReset", &C::OnCustomReset).operation("OnToggleClothVisible", &C::OnToggleClothVisible);
  d.operation("OnButtonApply", &C::OnButtonApply).operation("OnButtonClose", &C::OnButtonClose);
}

// --- opening ---

// What the item changes, as the customising view's menus; none where it can't be used now.
std::vector<std::string> Panel_CustomItem_Canvas::FindMenus(const Data_Item& kItem) {
  if (kItem.LinkType > 0) {
    const MMOItemCustomData* custom = MMOResourceTableManager::Instance().FindItemCustomData(kItem.LinkType);
    return custom ? custom->detailMenuIds : std::vector<std::string>();
  }
  if (kItem.FashionType <= 0) return {};
  const auto part = static_cast<eMMOClothPart>(kItem.FashionType);
  // A dye works on what is worn at that part now, not on a certain fashion, so the menu depends on
  // the player's present look.
  const std::int32_t worn = RecvGlobalData::Instance().GetUserCustomData().Cloth(part).fashionID;
  const MMOClothData* cloth = FindCloth(worn);
  if (cloth && !cloth->changeableColorIndices.empty()) {
    // The menu's id is the part's name in lower case with a suffix: Hat gives "hat_color". The
    // name is found by the enum's value as an index.
    return {engine::toLowerAscii(enumNames(part)[static_cast<std::size_t>(part)]) + "_color"};
  }
  // Something worn without changeable colours, or without a cloth record, gives the first text, an
  // empty part the second.
  TellPlayer(worn > 0 ? string_id::CantBeDyed : string_id::NothingToDye, {});
  return {};
}

bool Panel_CustomItem_Canvas::OpenCustomItem(const MMOItemObjectPtr& kItem, CommonCallBack funcApply,
                                             CommonCallBack funcClose) {
  m_kApplyCallback = std::move(funcApply);
  m_kCloseCallback = std::move(funcClose);
  MMOResourceTableManager::Instance().Initialize();
  m_kItemData = kItem ? GameTableDataUtil::GetGameData<Data_Item>(kItem->m_iItemID) : nullptr;
  if (m_kItemData) m_arrDetailMenuIds = FindMenus(*m_kItemData);
  if (m_arrDetailMenuIds.empty() || !m_kPreview || !m_kCustomView) {
    // The owner hears of the failure through its callback before it gets the false, so it needn't
    // close anything on that result.
    Call(m_kCloseCallback);
    return false;
  }
  SetLabelText(m_kTitleText, m_kItemData->TitleID);
  SetLabelText(m_labelApply, string_id::Use);
  m_kPreview->ShowPreview(RecvGlobalData::Instance().GetUserCustomData());
  // Read back from the actor, since IsChanged() compares with the actor's record: a look that
  // nobody has edited then equals m_kOwn.
  m_kOwn = m_kPreview->GetActor()->GetCustomData();  // completed by the dressing
  m_kHistory = {};
  // The starting look is the first entry, so that undoing the first change has something to go
  // back to.
  m_kHistory.Add(m_kOwn);
  if (IsAboutHead(*m_kItemData)) m_kPreview->LookAtHead();
  ShowClothes();
  m_kCustomView->Initialize(this, m_kColorSelectorPanel.get());
  m_kCustomView->RefreshDetail(m_arrDetailMenuIds, true, false);
  if (m_kColorSelectorPanel) m_kColorSelectorPanel->ClosePanel();
  // Needs m_kOwn and the history, so it comes after both.
  SetUIButtons();
  return true;
}

// What hides the changed part is taken off for the time being.
void Panel_CustomItem_Canvas::ShowClothes() {
  if (m_kClothVisible) {
    m_arrClothVisibleToggle.clear();
    for (engine::Toggle* toggle : m_kClothVisible->allBelow<engine::Toggle>()) {
      // Silent, so that no handler runs while the list is still being filled. The toggles' order
      // below the object has to be that of eClothVisiblePart, which serves as the index.
      toggle->setValue(true, engine::Notice::Silent);
      m_arrClothVisibleToggle.emplace_back(toggle);
    }
  }
  const auto hide = [this](eClothVisiblePart ePart) {
    const auto place = static_cast<std::size_t>(ePart);
    // Not silent, unlike above: the toggle's handler has to hear of it to take the clothes off the
    // actor.
    if (place < m_arrClothVisibleToggle.size()) m_arrClothVisibleToggle[place]->setValue(false);
  };
  const auto dyed = static_cast<eMMOClothPart>(m_kItemData->FashionType);
  if (m_kItemData->LinkType == 11 || m_kItemData->LinkType == 12) hide(Hat);
  // The inner clothes lie under the outer ones, so dyeing them hides upper, lower and one-piece
  // together.
  if (m_kItemData->LinkType <= 0 && (dyed == eMMOClothPart::InnerUpper || dyed == eMMOClothPart::InnerLower))
    hide(Outer);
}

// Compares looks, not steps: whoever undoes everything has changed nothing. The empty history
// stands for a canvas that hasn't opened.
bool Panel_CustomItem_Canvas::IsChanged() const {
  const MMOCustomActor* actor = GetEdited();
  return actor && !m_kHistory.Empty() && actor->GetCustomData() != m_kOwn;
}

bool Panel_CustomItem_Canvas::CloseColors() {
  // The result tells Panel_CustomItem::OnButtonClose() whether the press has been used up here.
  if (!m_kColorSelectorPanel || !m_kColorSelectorPanel->object().activeSelf()) return false;
  m_kColorSelectorPanel->ClosePanel();
  return true;
}

// --- changes ---

MMOCustomActor* Panel_CustomItem_Canvas::GetEdited() const { return m_kPreview ? m_kPreview->GetActor() : nullptr; }

// Another hairdo keeps the colour that the player has chosen.
void Panel_CustomItem_Canvas::OnClothSelected(int iFashionID, bool bSelected, bool /*bRevertToOriginalColor*/) {
  const auto* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(iFashionID);
  const bool bHair = fashion && static_cast<eMMOClothPart>(fashion->Kind) == eMMOClothPart::Hair;
  // The caller's wish about colours is passed over: hair passes false, all else true.
  AvatarEditor::OnClothSelected(iFashionID, bSelected, !bHair);
}

// Applies all the toggles whichever was pressed, so it needn't know which one it was. A toggle
// that the layout lacks leaves its clothes alone.
void Panel_CustomItem_Canvas::OnToggleClothVisible() {
  MMOCustomActor& actor = *m_kPreview->GetActor();
  const auto show = [&](eClothVisiblePart ePart, std::initializer_list<eMMOClothPart> listPart) {
    const auto place = static_cast<std::size_t>(ePart);
    if (place >= m_arrClothVisibleToggle.size()) return;
    for (const eMMOClothPart part : listPart) actor.SetClothVisible(part, m_arrClothVisibleToggle[place]->value());
  };
  show(Hat, {eMMOClothPart::Hat});
  show(Hair, {eMMOClothPart::Hair});
  show(Outer, {eMMOClothPart::Upper, eMMOClothPart::Lower, eMMOClothPart::Onepiece});
}

// --- history ---

// A step like any other: it can be undone.
void Panel_CustomItem_Canvas::OnCustomReset() {
  ApplyStep(m_kOwn);
  // The step changes the actor; the menus have to be filled again to show it.
  RefreshDetail();
}

void Panel_CustomItem_Canvas::RefreshDetail() { m_kCustomView->RefreshDetail(m_arrDetailMenuIds, false, false); }

// Reset looks at the steps, apply at the look. After one change and its undoing, undo and apply
// are off while redo and reset are on.
void Panel_CustomItem_Canvas::SetUIButtons() {
  EnableButton(m_buttonUndo, m_kHistory.CanUndo());
  EnableButton(m_buttonRedo, m_kHistory.CanRedo());
  EnableButton(m_buttonReset, m_kHistory.CanUndo() || m_kHistory.CanRedo());
  EnableButton(m_buttonApply, IsChanged());
}

void Panel_CustomItem_Canvas::OnButtonApply() { Call(m_kApplyCallback); }
void Panel_CustomItem_Canvas::OnButtonClose() { Call(m_kCloseCallback); }

}  // namespace client
