/*
 * Declares a pane that pairs a pet's table row, kept by PetPane, with the player's own record of
 * it. SetInventoryDetail supplies both, and the two button operations index the same action list
 * that the buttons are filled from.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "net/web/recv_mmo_pet_data.h"
#include "pets/windows/pet_pane.h"
#include "screens/bag/inven_detail_action_button.h"

namespace engine {
class Grid;
class SpriteWidget;
}  // namespace engine

namespace client {

class UISmoothProgress;

// One of the player's pets: how it is, and what can be done with it.
class PetInventoryDetail : public PetPane {
 public:
  using OnButtonInvenAction = std::function<bool(const MMOPetObjectPtr& kPet, bool bFlag)>;
  using Handlers = std::map<eInvenDetailActionType, OnButtonInvenAction>;
  using Actions = InvenDetailActionButtons::Actions;
  static void describe(engine::Description& d);

  void InitDetail(Handlers dicAction);
  void SetInventoryDetail(const Actions& eActions, MMOPetObjectPtr kRecvItemData, const Data_Actor& kItemData);
  // Changes the buttons alone. A pet must have been set before, because the price for the buttons
  // is read from its row.
  void SetActionType(const Actions& eActions);
  void UpdateUIProgress(bool bImmediate);
  void OnButtonAction1() { ExcuteAction(m_eActions[0]); }
  void OnButtonAction2() { ExcuteAction(m_eActions[1]); }
  const MMOPetObjectPtr& GetRecvItemData() const { return m_kRecvItemData; }

  void onFrame() override;

 private:
  void SetUIButton();
  void ExcuteAction(eInvenDetailActionType eAction);

  engine::Ref<engine::Grid> m_gridProgress, m_gridButtons;
  engine::Ref<UISmoothProgress> m_progressGrowth, m_progressFriendship;
  engine::Ref<engine::SpriteWidget> m_spriteGrowth, m_spriteFriendship;  // fill until the next check
  engine::Ref<engine::SceneObject> m_objReward;
  InvenDetailActionButtons m_listButtonAction;
  Handlers m_dicAction;
  // Zeroed until a pet is set; a press before that stops in ExcuteAction, where the record is
  // still null.
  Actions m_eActions{};
  MMOPetObjectPtr m_kRecvItemData;
};

}  // namespace client
