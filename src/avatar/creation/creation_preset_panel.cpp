/*
 * Fills a grid with one toggle per known preset and passes the choice on to the event handler.
 * onCreate makes the toggle group, so it must come before Initialize, which empties the grid, adds
 * the presets, lays them out and scrolls to the chosen one. The cloth preview group starts hidden
 * and follows its own toggle.
 */
#include "avatar/creation/creation_preset_panel.h"

#include "avatar/creation/item_list.h"
#include "avatar/creation/string_ids.h"
#include "engine/core/text.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/string_manager.h"

namespace client {

void MMOCharacterCreationPresetPanel::describe(engine::Description& d) {
  using Self = MMOCharacterCreationPresetPanel;
  d.child("Scroll View/Viewport/Content/Grid", &Self::m_kGrid);
  d.child("Grid_Button/Toggle_ClothPreview", &Self::m_kClothPreviewToggle);
  d.child("Group_ClothPreview", &Self::m_kClothPreviewGroup).child("Button_Random/Text", &Self::m_kRandomText);
  d.operation("OnClickRandom", &Self::OnClickRandom).operation("OnClickCustomizing", &Self::OnClickCustomizing);
  d.operation("OnClothPreviewValueChanged", &Self::OnClothPreviewValueChanged);
  d.operation("OnClickClothPreview", &Self::OnClickClothPreview);
}

void MMOCharacterCreationPresetPanel::onCreate() {
  m_iToggleGroup = engine::Toggle::newGroup();
  if (m_kClothPreviewGroup) m_kClothPreviewGroup->setActive(false);
  if (m_kRandomText) m_kRandomText->setText(StringManager::GetString(string_id::Random));
}

void MMOCharacterCreationPresetPanel::Initialize(IMMOCharacterCreationUIEventHandler* kEventHandler,
                                                 std::span<const std::int32_t> arrPresetID, int iSelectedID,
                                                 bool bShowRealID) {
  // Set before the presets are added, because adding the selected one can already call the
  // handler.
  m_kEventHandler = kEventHandler;
  ItemList list(m_kGrid.get());
  list.Clear();
  int number = 0;
  for (const std::int32_t id : arrPresetID) {
    // Unknown IDs take no number, so the numbers have no gaps: with 11, 12 and 15 where 12 is
    // missing, 15 becomes number 2.
    if (MMOResourceTableManager::Instance().FindUserPresetData(id) == nullptr) continue;
    ++number;
    AddPreset(id, number, bShowRealID ? id : number, id == iSelectedID);
  }
  // Centring reads the item's place, so the grid must be laid out first.
  list.Layout();
  ShowChosen();
}

void MMOCharacterCreationPresetPanel::ShowChosen() {
  const engine::Toggle* chosen = engine::Toggle::active(m_iToggleGroup);
  auto* scroll = m_kGrid ? m_kGrid->getAbove<engine::ScrollView>() : nullptr;
  if (chosen == nullptr || scroll == nullptr) return;
  scroll->invalidateBounds();
  // moveBy takes a distance, so the present position is subtracted: from 50 to a target of 120 it
  // moves 70.
  scroll->moveBy(scroll->positionCentering(chosen->object()) - engine::Vec2(scroll->object().localPosition()));
}

void MMOCharacterCreationPresetPanel::AddPreset(int iPresetID, int iNumber, int iShownNumber, bool bSelected) {
  engine::SceneObject* item = ItemList(m_kGrid.get()).Add();
  auto* toggle = item ? item->get<engine::Toggle>() : nullptr;
  if (toggle == nullptr) return;
  ShowText(*item, "Text_Name", StringManager::GetString(string_id::Preset) + " #" + engine::padded(iShownNumber, 3));
  ShowSprite(*item, "Image", "Preset_thum_" + engine::padded(iNumber, 2));
  // Starts silently at false, so that setting the value after the listener is added reports the
  // selected preset to the handler.
  toggle->setValue(false, engine::Notice::Silent);
  ListenToChoice(*toggle, [this, iPresetID] { m_kEventHandler->OnPresetSelected(iPresetID); });
  toggle->setValue(bSelected);
  toggle->setGroup(m_iToggleGroup);
}

void MMOCharacterCreationPresetPanel::OnClothPreviewValueChanged() {
  if (m_kClothPreviewGroup && m_kClothPreviewToggle) m_kClothPreviewGroup->setActive(m_kClothPreviewToggle->value());
}

}  // namespace client
