/*
 * Passes the view's changes on to the edited avatar and keeps whole records of it as steps for
 * undo and redo. Slider and colour changes touch only the avatar; they become a step when
 * OnCustomBackup is called. Without an avatar, changes are dropped.
 */
#include "avatar/creation/avatar_editor.h"

#include <cstddef>

#include "avatar/mmo_custom_actor.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {

// --- single values ---

void AvatarEditor::OnBodyChanged(int iIndex, std::uint8_t byValue) {
  if (MMOCustomActor* actor = GetEdited()) actor->UpdateBodyValue(iIndex, byValue);
}

void AvatarEditor::OnFaceChanged(int iIndex, std::uint8_t byValue) {
  if (MMOCustomActor* actor = GetEdited()) actor->UpdateFaceValue(iIndex, byValue);
}

void AvatarEditor::OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) {
  if (MMOCustomActor* actor = GetEdited()) actor->SetSkinColor(iIndex, kColorData);
}

void AvatarEditor::OnClothSelected(int iFashionID, bool bSelected, bool bRevertToOriginalColor) {
  MMOCustomActor* actor = GetEdited();
  if (actor == nullptr) return;
  if (bSelected) {
    actor->EquipFashion(iFashionID, bRevertToOriginalColor);
  } else {
    actor->UnequipFashion(iFashionID);
  }
  // The step is taken after the change, so the history's current record is what the avatar now
  // wears.
  OnCustomBackup();
  RefreshDetail();
}

void AvatarEditor::OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex, const MMOColorData& kColorData) {
  MMOCustomActor* actor = GetEdited();
  if (actor == nullptr) return;
  const Data_Fashion* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(actor->GetFashionID(ePartType));
  const MMOClothData* cloth = fashion ? MMOResourceTableManager::Instance().FindClothData(fashion->Resource) : nullptr;
  const auto index = static_cast<std::size_t>(iColorIndex);
  // The view counts only the colours that may be changed: with changeable indices {0, 2}, its
  // index 1 means colour 2. A negative index becomes a huge unsigned number and is turned away by
  // the same check.
  if (cloth == nullptr || index >= cloth->changeableColorIndices.size()) return;
  actor->SetClothColor(ePartType, cloth->changeableColorIndices[index], kColorData);
}

// --- history ---

void AvatarEditor::OnCustomBackup() {
  if (const MMOCustomActor* actor = GetEdited()) m_kHistory.Add(actor->GetCustomData());
  SetUIButtons();
}

void AvatarEditor::ApplyStep(const MMOUserCustomData& kRecord) {
  if (MMOCustomActor* actor = GetEdited()) actor->SetCustomData(kRecord);
  // The record is read back from the avatar, so the step holds what the avatar made of it.
  OnCustomBackup();
}

void AvatarEditor::Undo() {
  if (m_kHistory.Undo()) ShowCurrent();
}

void AvatarEditor::Redo() {
  if (m_kHistory.Redo()) ShowCurrent();
}

void AvatarEditor::ShowCurrent() {
  // Current is dereferenced unchecked, so this may run only after a successful Undo or Redo. It
  // adds no step, since that would change the history being walked through.
  if (MMOCustomActor* actor = GetEdited()) actor->SetCustomData(*m_kHistory.Current());
  RefreshDetail();
  SetUIButtons();
}

}  // namespace client
