/*
 * Turns what the panels report into whole avatar records and passes each one to ApplyStep, then
 * refreshes the detail view where sliders or colours may have changed. Three records are kept
 * apart: the history's current step, the baseline that a reset returns to, and one saved by the
 * user. StartEditing opens the preset page, whose panel selects the starting preset; that
 * selection finds an empty history and supplies the first record.
 */
#include "avatar/creation/creation_editor.h"

#include "avatar/avatar_frame.h"
#include "avatar/creation/creation_custom_panel.h"
#include "avatar/creation/creation_main_menu_panel.h"
#include "avatar/creation/creation_preset_panel.h"
#include "avatar/creation/random_avatar.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/preview/character_viewer_camera_controller.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

// Everything that isn't a part of the face.
void CopyClothes(MMOUserCustomData& to, const decltype(MMOUserCustomData::clothData)& from) {
  // Slots have the same index on both sides, and face slots keep what the target had.
  for (std::size_t i = 0; i < from.size(); ++i) {
    if (!IsFaceSlot(i)) to.clothData[i] = from[i];
  }
}

}  // namespace

void CreationEditor::describe(engine::Description& d) {
  d.field("m_kActor", &CreationEditor::m_kActor).field("m_kCamera", &CreationEditor::m_kCamera);
  d.child("Panel_MainMenu", &CreationEditor::m_kMainMenuPanel).child("Panel_Preset", &CreationEditor::m_kPresetPanel);
  d.child("Panel_Custom", &CreationEditor::m_kCustomPanel);
}

// The tallest avatar would stand behind the buttons above it.
void CreationEditor::onLate() {
  constexpr float kHighest = 1.42f;
  if (m_kActor && m_kActor->object().active() && m_kCamera) m_kCamera->Fit(GetDistanceFor(*m_kActor, kHighest), 0);
}

const MMOCharacterCreationTable& CreationEditor::GetTable() const {
  return MMOResourceTableManager::Instance().GetCharacterCreationTable();
}

void CreationEditor::Randomize(MMOUserCustomData& kRecord) const { RandomizeFaceAndBody(kRecord); }

void CreationEditor::StartEditing(int iPresetID) {
  // Stored before the page opens, because OnSetPage passes it to the preset panel as the one to
  // select.
  m_iCurrentPresetID = iPresetID;
  if (m_kActor) m_kActor->object().setActive(true);
  if (m_kMainMenuPanel) m_kMainMenuPanel->Initialize(this);
  OnSetPage(eMMOCharacterCreationUIPage::Preset);
}

void CreationEditor::OnSetPage(eMMOCharacterCreationUIPage ePage) {
  const bool custom = ePage == eMMOCharacterCreationUIPage::Customizing;
  if (m_kPresetPanel) m_kPresetPanel->object().setActive(!custom);
  if (m_kCustomPanel) m_kCustomPanel->object().setActive(custom);
  // Comes after the activation above: the custom panel's RefreshSubMenu does nothing while its
  // object is inactive.
  if (custom && m_kCustomPanel) m_kCustomPanel->Initialize(this, GetTable());
  if (!custom && m_kPresetPanel) m_kPresetPanel->Initialize(this, GetTable().presetList, m_iCurrentPresetID, false);
}

// --- whole avatars ---

void CreationEditor::OnPresetSelected(int iPresetID) {
  const bool first = m_kHistory.Empty();
  // Returning from the custom page selects the same preset again, which must not overwrite the
  // edits. The very first selection also matches the id set by StartEditing, yet has to pass, so
  // an empty history is the exception.
  if (iPresetID == m_iCurrentPresetID && !first) return;
  const MMOUserPresetData* preset = MMOResourceTableManager::Instance().FindUserPresetData(iPresetID);
  if (preset == nullptr) return;
  m_iCurrentPresetID = iPresetID;
  MMOUserCustomData record = MMOCustomUtility::ConvertToUserCustomData(*preset);
  // The clothes come from the baseline, which OnClothPreview keeps up to date, and not from the
  // current step.
  if (!first && KeepsClothes()) CopyClothes(record, m_kCurrentPresetData.clothData);
  m_kCurrentPresetData = record;
  ApplyStep(record);
}

// Starts from the baseline, not from the latest edits, and leaves it unchanged, so a reset
// afterwards brings back the preset's look.
void CreationEditor::OnRandomizePreset() {
  MMOUserCustomData record = m_kCurrentPresetData;
  Randomize(record);
  ApplyStep(record);
}

void CreationEditor::OnClothPreview(int iClothPresetID) {
  const MMOClothPresetData* preset = MMOResourceTableManager::Instance().FindClothPresetData(iClothPresetID);
  if (preset == nullptr || m_kHistory.Empty()) return;
  MMOUserCustomData record = *m_kHistory.Current();
  CopyClothes(record, preset->clothData);
  // The baseline gets the outfit too; otherwise a reset, a randomisation or the next preset would
  // bring back the old clothes. Edits to face and body stay in the current step alone.
  CopyClothes(m_kCurrentPresetData, preset->clothData);
  ApplyStep(record);
  RefreshDetail();
}

// --- history ---

void CreationEditor::OnCustomReset() {
  ApplyStep(m_kCurrentPresetData);
  RefreshDetail();
}

void CreationEditor::OnCustomSave() {
  // Takes what the actor wears now, replacing any earlier save. The buttons are refreshed
  // afterwards because loading becomes possible with the first save.
  if (m_kActor) m_kSavedCustomData = m_kActor->GetCustomData();
  SetUIButtons();
}

void CreationEditor::OnCustomLoad() {
  if (!m_kSavedCustomData) return;
  ApplyStep(*m_kSavedCustomData);
  RefreshDetail();
}

void CreationEditor::SetUIButtons() {
  if (!m_kMainMenuPanel) return;
  m_kMainMenuPanel->EnableButtons(true, m_kHistory.CanUndo(), m_kHistory.CanRedo(), true,
                                  m_kSavedCustomData.has_value());
}

void CreationEditor::RefreshDetail() {
  // Safe to call from the preset page as well, since RefreshSubMenu returns at once while the
  // custom panel is inactive.
  if (m_kCustomPanel) m_kCustomPanel->RefreshSubMenu(false);
}

}  // namespace client
