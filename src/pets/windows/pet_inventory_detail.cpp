/*
 * Shows one owned pet with its growth and friendship, and runs the actions offered for it.
 * InitDetail has to come first, since it stores the handlers and finds the buttons that
 * SetInventoryDetail then fills. SetInventoryDetail sets the record and the table row on which the
 * buttons, the bars and onFrame depend. A pressed button goes through ExcuteAction, which looks up
 * the handler by action and turns down sales that are not allowed.
 */
#include "pets/windows/pet_inventory_detail.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "goods/mmo_pet_utility.h"
#include "pets/windows/string_ids.h"
#include "tables/data_rows.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/widgets/ui_smooth_progress.h"

namespace client {
namespace {

using enum eInvenDetailActionType;

// An action without a case gets 0 as its caption, so a new action that is to have a button text
// needs a case here.
std::int64_t GetCaption(eInvenDetailActionType eAction) {
  switch (eAction) {
    case ShopSell:
      return string_id::SellPet;
    case Equip:
      return string_id::TakePetAlong;
    case UnEquip:
      return string_id::LeavePetAtHome;
    default:
      return 0;
  }
}

}  // namespace

void PetInventoryDetail::describe(engine::Description& d) {
  // The base binds its own widgets, which are private to it and cannot be named from here.
  PetPane::describe(d);
  using C = PetInventoryDetail;
  d.child("Group_Info/Grid_Progress", &C::m_gridProgress);
  d.child("Group_Info/Grid_Progress/Progress_Growth", &C::m_progressGrowth);
  d.child("Group_Info/Grid_Progress/Progress_Growth/Icon", &C::m_spriteGrowth);
  d.child("Group_Info/Grid_Progress/Progress_Friendship", &C::m_progressFriendship);
  d.child("Group_Info/Grid_Progress/Progress_Friendship/Icon", &C::m_spriteFriendship);
  d.child("Group_Info/Grid_Progress/Progress_Friendship/Icon_Reward", &C::m_objReward);
  d.child("Group_Info/Grid_Buttons", &C::m_gridButtons);
  d.operation("OnButtonAction1", &C::OnButtonAction1).operation("OnButtonAction2", &C::OnButtonAction2);
}

void PetInventoryDetail::InitDetail(Handlers dicAction) {
  m_dicAction = std::move(dicAction);
  ShowObject(m_objReward, false);
  m_listButtonAction.Find(m_gridButtons);
}

// --- what it shows ---

void PetInventoryDetail::SetInventoryDetail(const Actions& eActions, MMOPetObjectPtr kRecvItemData,
                                            const Data_Actor& kItemData) {
  // The parameter is empty after the move, so the next line reads the name from the member. The
  // record must not be null.
  m_kRecvItemData = std::move(kRecvItemData);
  // Sets m_kItemData, which both calls after it dereference, so it has to stay ahead of them.
  ShowPet(kItemData, m_kRecvItemData->m_strName);
  SetActionType(eActions);
  UpdateUIProgress(true);
}

void PetInventoryDetail::SetActionType(const Actions& eActions) {
  m_eActions = eActions;
  SetUIButton();
}

void PetInventoryDetail::SetUIButton() {
  m_listButtonAction.Show(m_eActions, GetCaption, m_kItemData->CostType, m_kItemData->CostValue);
}

void PetInventoryDetail::UpdateUIProgress(bool bImmediate) {
  // A row without a next form is fully grown: its growth bar is hidden and set to 1, and GrowMax
  // is not used.
  const bool bGrows = m_kItemData->NextPetID > 0;
  if (m_progressGrowth) {
    m_progressGrowth->object().setActive(bGrows);
    m_progressGrowth->SetValue(
        bGrows ? MMOPetUtility::GetValueShare(m_kRecvItemData->m_iGrowValue, m_kItemData->GrowMax) : 1, bImmediate);
  }
  if (m_progressFriendship) {
    m_progressFriendship->SetValue(
        MMOPetUtility::GetValueShare(m_kRecvItemData->m_iFriendshipValue, m_kItemData->FriendshipMax), bImmediate);
  }
  // Comes last because the growth bar may just have been switched on or off, which changes what
  // the grid has to place.
  if (m_gridProgress) m_gridProgress->layoutNow();
}

void PetInventoryDetail::onFrame() {
  // No pet has been set yet. Once the record is there the row is too, as SetInventoryDetail sets
  // both.
  if (m_kRecvItemData == nullptr) return;
  const Data_Actor& row = *m_kItemData;
  if (m_spriteFriendship) {
    m_spriteFriendship->setFillAmount(
        MMOPetUtility::GetCycleShare(m_kRecvItemData->m_kFriendshipDate, row.FriendshipCycle));
  }
  if (m_spriteGrowth) {
    m_spriteGrowth->setFillAmount(
        row.NextPetID > 0 ? MMOPetUtility::GetCycleShare(m_kRecvItemData->m_kGrowDate, row.GrowCycle) : 1);
  }
}

// --- what can be done ---

void PetInventoryDetail::ExcuteAction(eInvenDetailActionType eAction) {
  const auto handler = m_dicAction.find(eAction);
  // An action without a handler is ignored silently, before any sound or message.
  if (handler == m_dicAction.end() || m_kRecvItemData == nullptr) return;
  if (eAction != ShopSell) {
    ClientFront::current().PlayUISound(eUISound::Positive);
  } else if (!CanBeSold(m_kItemData->CostType)) {
    return TellPlayer(string_id::JewelsNotSold, {});
  } else if (m_kRecvItemData->m_bEquip) {
    return TellPlayer(string_id::CompanionNotSold, {});
  }
  // Copies: it may end with another pet in this pane.
  const OnButtonInvenAction func = handler->second;
  const MMOPetObjectPtr pet = m_kRecvItemData;
  // The flag is true for Equip and false for UnEquip and ShopSell; the handler's result is not
  // used.
  func(pet, eAction == Equip);
}

}  // namespace client
