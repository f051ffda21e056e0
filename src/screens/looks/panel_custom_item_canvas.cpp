#include "screens/looks/panel_custom_item_canvas.h"

#include <algorithm>
#include <utility>

#include "avatar/creation/color_selector_panel.h"
#include "avatar/creation/custom_view.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/preview/character_viewer_camera_controller.h"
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
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

bool IsAboutHead(const Data_Item& kItem) {
  const std::int32_t link = kItem.LinkType;
  if (link > 0) return link == 1 || (link >= 5 && link <= 12) || (link >= 14 && link <= 19);
  const auto part = static_cast<eMMOClothPart>(kItem.FashionType);
  return part >= eMMOClothPart::Hat && part <= eMMOClothPart::Mask;
}

const MMOClothData* FindWornCloth(eMMOClothPart ePart) {
  const MMOUserClothData worn = RecvGlobalData::Instance().GetUserCustomData().Cloth(ePart);
  return worn.fashionID > 0 ? MMOResourceTableManager::Instance().FindClothData(worn.clothID) : nullptr;
}

void Tell(std::int64_t lMessage) {
  if (WindowManager* windows = WindowManager::Instance()) {
    windows->OpenDialogPopup(ePopupType::Popup_OK, lMessage);
  }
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
  const MMOClothData* cloth = FindWornCloth(part);
  if (cloth && !cloth->changeableColorIndices.empty()) {
    return {engine::toLowerAscii(enumNames(part)[static_cast<std::size_t>(part)]) + "_color"};
  }
  Tell(cloth ? string_id::CantBeDyed : string_id::NothingToDye);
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
    Call(m_kCloseCallback);
    return false;
  }
  SetLabelText(m_kTitleText, m_kItemData->TitleID);
  SetLabelText(m_labelApply, string_id::Use);
  m_kPreview->ShowPreview(RecvGlobalData::Instance().GetUserCustomData());
  m_kOwn = m_kPreview->GetActor()->GetCustomData();  // completed by the dressing
  m_kHistory = {};
  m_kHistory.Add(m_kOwn);
  if (IsAboutHead(*m_kItemData)) LookAtHead();
  ShowClothes();
  m_kCustomView->Initialize(this, m_kColorSelectorPanel.get());
  m_kCustomView->RefreshDetail(m_arrDetailMenuIds, true, false);
  if (m_kColorSelectorPanel) m_kColorSelectorPanel->ClosePanel();
  SetUIButtons();
  return true;
}

void Panel_CustomItem_Canvas::LookAtHead() {
  MMOCharacterViewerCameraController* camera = m_kPreview->GetCamera();
  engine::SceneObject* head = m_kPreview->GetActor()->GetSkeleton().FindBone("head.x");
  if (camera == nullptr || head == nullptr) return;
  constexpr float kAboveBone = 0.14f, kDistance = 2.1f;  // the whole head
  camera->targetOffset.y = camera->target->position().y - head->position().y - kAboveBone;
  camera->distance = kDistance;
  camera->Init();
}

// What hides the changed part is taken off for the time being.
void Panel_CustomItem_Canvas::ShowClothes() {
  if (m_kClothVisible) {
    m_arrClothVisibleToggle.clear();
    for (engine::Toggle* toggle : m_kClothVisible->allBelow<engine::Toggle>()) {
      toggle->setValue(true, engine::Notice::Silent);
      m_arrClothVisibleToggle.emplace_back(toggle);
    }
  }
  const auto hide = [this](eClothVisiblePart ePart) {
    const auto place = static_cast<std::size_t>(ePart);
    if (place < m_arrClothVisibleToggle.size()) m_arrClothVisibleToggle[place]->setValue(false);
  };
  const auto dyed = static_cast<eMMOClothPart>(m_kItemData->FashionType);
  if (m_kItemData->LinkType == 11 || m_kItemData->LinkType == 12) hide(Hat);
  if (m_kItemData->LinkType <= 0 && (dyed == eMMOClothPart::InnerUpper || dyed == eMMOClothPart::InnerLower))
    hide(Outer);
}

bool Panel_CustomItem_Canvas::IsChanged() const {
  const MMOCustomActor* actor = m_kPreview ? m_kPreview->GetActor() : nullptr;
  return actor && !m_kHistory.Empty() && actor->GetCustomData() != m_kOwn;
}

// --- changes ---

void Panel_CustomItem_Canvas::OnBodyChanged(int iIndex, std::uint8_t byValue) {
  m_kPreview->GetActor()->UpdateBodyValue(iIndex, byValue);
}

void Panel_CustomItem_Canvas::OnFaceChanged(int iIndex, std::uint8_t byValue) {
  m_kPreview->GetActor()->UpdateFaceValue(iIndex, byValue);
}

void Panel_CustomItem_Canvas::OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) {
  m_kPreview->GetActor()->SetSkinColor(iIndex, kColorData);
}

void Panel_CustomItem_Canvas::OnClothSelected(int iFashionID, bool bSelected, bool /*bRevertToOriginalColor*/) {
  constexpr int kHairKind = 4;  // it keeps the player's colour
  const auto* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(iFashionID);
  if (bSelected) {
    m_kPreview->GetActor()->EquipFashion(iFashionID, !(fashion && fashion->Kind == kHairKind));
  } else {
    m_kPreview->GetActor()->UnequipFashion(iFashionID);
  }
  OnCustomBackup();
  m_kCustomView->RefreshDetail(m_arrDetailMenuIds, false, false);
}

void Panel_CustomItem_Canvas::OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex,
                                                  const MMOColorData& kColorData) {
  const auto* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(m_kPreview->GetActor()->GetFashionID(ePartType));
  const MMOClothData* cloth = fashion ? MMOResourceTableManager::Instance().FindClothData(fashion->Resource) : nullptr;
  const auto index = static_cast<std::size_t>(iColorIndex);
  if (cloth == nullptr || index >= cloth->changeableColorIndices.size()) return;
  m_kPreview->GetActor()->SetClothColor(ePartType, cloth->changeableColorIndices[index], kColorData);
}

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

void Panel_CustomItem_Canvas::OnCustomBackup() {
  m_kHistory.Add(m_kPreview->GetActor()->GetCustomData());
  SetUIButtons();
}

void Panel_CustomItem_Canvas::ShowCurrent() {
  m_kPreview->GetActor()->SetCustomData(*m_kHistory.Current());
  m_kCustomView->RefreshDetail(m_arrDetailMenuIds, false, false);
  SetUIButtons();
}

void Panel_CustomItem_Canvas::OnCustomUndo() {
  if (m_kHistory.Undo()) ShowCurrent();
}

void Panel_CustomItem_Canvas::OnCustomRedo() {
  if (m_kHistory.Redo()) ShowCurrent();
}

// A step like any other: it can be undone.
void Panel_CustomItem_Canvas::OnCustomReset() {
  m_kHistory.Add(m_kOwn);
  ShowCurrent();
}

void Panel_CustomItem_Canvas::SetUIButtons() {
  EnableButton(m_buttonUndo, m_kHistory.CanUndo());
  EnableButton(m_buttonRedo, m_kHistory.CanRedo());
  EnableButton(m_buttonReset, m_kHistory.CanUndo() || m_kHistory.CanRedo());
  EnableButton(m_buttonApply, IsChanged());
}

void Panel_CustomItem_Canvas::OnButtonApply() { Call(m_kApplyCallback); }
void Panel_CustomItem_Canvas::OnButtonClose() { Call(m_kCloseCallback); }

}  // namespace client
