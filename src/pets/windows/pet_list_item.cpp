/*
 * Fills one entry of a pet list, either from a table row alone or from a row and the player's
 * record. SetPetListItem stores the record, callback and clipping group, then hands the row to
 * SetForm, which refreshes the texts and bars and rebuilds the figure. A null record is what
 * selects the shop look over the inventory look throughout. A press on the entry marks it as
 * selected and passes row and record to the callback.
 */
#include "pets/windows/pet_list_item.h"

#include <utility>

#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "foundation/scene/render_queue_modifier.h"
#include "goods/mmo_pet_utility.h"
#include "pets/windows/mmo_pet_model_viewer.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "screens/common/window_model.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

void ShowShare(const engine::Ref<engine::ProgressBar>& kBar, float fShare) {
  // Silent, so that filling the bar from data does not notify listeners as a change of value.
  if (kBar) kBar->setValue(fShare, engine::Notice::Silent);
}

}  // namespace

void PetListItem::describe(engine::Description& d) {
  using C = PetListItem;
  d.child("Label_ID", &C::m_labelID).child("Toggle_Select", &C::m_toggleSelect).child("Group_Model", &C::m_kModelPos);
  d.child("Group_Shop", &C::m_groupShop).child("Group_Shop/Sprite_New", &C::m_objGroupNew);
  d.child("Group_Shop/Group_Price/Sprite_Icon", &C::m_spritePrice);
  d.child("Group_Shop/Group_Price/Label_Price", &C::m_labelPrice);
  d.child("Group_Shop/Group_Price/Sprite_Sale", &C::m_objGroupSale);
  d.child("Group_Inven", &C::m_groupInven).child("Group_Inven/Toggle_Equipment", &C::m_toggleEquipment);
  d.child("Group_Inven/Progress_Friendship", &C::m_progressFriendship);
  d.child("Group_Inven/Progress_Growth", &C::m_progressGrowth).child("Group_Inven/Icon_Reward", &C::m_objReward);
  d.operation("OnButtonItem", &C::OnButtonItem).operation("OnButtonInfo", &C::OnButtonInfo);
}

void PetListItem::SetPetListItem(const Data_Actor& kItemData, MMOPetObjectPtr kItemObject,
                                 OnSelectPetListItem funcOnSelect, int iClippingGroup) {
  m_kItemObject = std::move(kItemObject);
  m_funcOnSelect = std::move(funcOnSelect);
  m_iClippingGroup = iClippingGroup;
  // An entry may be filled again for another pet, so an earlier selection is cleared, without
  // telling the toggle's listeners.
  if (m_toggleSelect) m_toggleSelect->setValue(false, engine::Notice::Silent);
  // Last, because the refresh reads the record and the clipping group stored above.
  SetForm(kItemData);
}

void PetListItem::SetForm(const Data_Actor& kItemData) {
  // Keeps a pointer, so the row must outlive this entry or its next SetForm. Called alone, this
  // leaves record, callback and selection as they were.
  m_kItemData = &kItemData;
  UpdateItemListItem();
  UpdateModel();
}

void PetListItem::UpdateItemListItem() {
  ShowObject(m_groupShop, m_kItemObject == nullptr);
  ShowObject(m_groupInven, m_kItemObject != nullptr);
  SetLabelText(m_labelID, m_kItemObject ? m_kItemObject->m_strName : StringManager::GetString(m_kItemData->TitleID));
  ShowPrice(m_spritePrice, m_labelPrice, m_kItemData->CostType, m_kItemData->CostValue);
  for (const auto& mark : {m_objGroupSale, m_objGroupNew, m_objReward}) ShowObject(mark, false);
  if (m_toggleEquipment) {
    // The null test comes first, so a shop entry shows as not equipped without touching a record.
    m_toggleEquipment->setValue(m_kItemObject && m_kItemObject->m_bEquip, engine::Notice::Silent);
  }
  UpdateUIProgress();
}

void PetListItem::UpdateUIProgress() {
  if (m_kItemObject == nullptr) return;
  const Data_Actor& row = *m_kItemData;
  ShowShare(m_progressFriendship, MMOPetUtility::GetValueShare(m_kItemObject->m_iFriendshipValue, row.FriendshipMax));
  // The last form has no next pet and shows a full bar instead of a share of GrowMax.
  ShowShare(m_progressGrowth,
            row.NextPetID > 0 ? MMOPetUtility::GetValueShare(m_kItemObject->m_iGrowValue, row.GrowMax) : 1);
}

void PetListItem::UpdateModel() {
  constexpr float kTurn = 200;
  // The old figure goes first, even when there is no place for a new one, so two figures never
  // stand in one entry.
  if (m_kModel) m_kModel->destroyNow();
  if (!m_kModelPos) return;
  m_kModel = PlacePetModel(m_kItemData->ID, *m_kModelPos, ms_fModelScale, kTurn);
  if (!m_kModel) return;
  // A figure can have several renderers, and the clipping group is set on each one separately.
  for (engine::Renderer* part : m_kModel->allBelow<engine::Renderer>()) SetClippingGroup(*part, m_iClippingGroup);
  RenderQueueModifier::PutBefore(object().get<engine::Widget>(), *m_kModel);
}

void PetListItem::OnButtonItem() {
  // Not silent, unlike the reset in SetPetListItem, so listeners of the toggle hear of the
  // selection.
  if (m_toggleSelect) m_toggleSelect->setValue(true);
  // A copy, since the callback may refill this entry and so replace m_funcOnSelect while it is
  // still running.
  const OnSelectPetListItem func = m_funcOnSelect;
  Call(func, *m_kItemData, m_kItemObject);
}

void PetListItem::OnButtonInfo() { TellAbout(m_kItemData->TitleID, m_kItemData->DescID); }

}  // namespace client
