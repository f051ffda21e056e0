/*
 * Declares a list entry that serves both the shop and the player's own pets, told apart by whether
 * m_kItemObject is null. SetPetListItem must run before the button operations, because both
 * dereference the row.
 */
#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/component.h"
#include "net/web/recv_mmo_pet_data.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

struct Data_Actor;

// A pet in a list: one that can be bought, or, with its record, one of the player's own.
class PetListItem : public engine::Component {
 public:
  using OnSelectPetListItem = std::function<void(const Data_Actor& kRow, const MMOPetObjectPtr& kPet)>;
  static constexpr float ms_fModelScale = 270;
  static void describe(engine::Description& d);

  void SetPetListItem(const Data_Actor& kItemData, MMOPetObjectPtr kItemObject, OnSelectPetListItem funcOnSelect,
                      int iClippingGroup);
  void SetForm(const Data_Actor& kItemData);  // it has grown
  // Refreshes the two bars from the current record without rebuilding the figure; does nothing for
  // a pet in the shop.
  void UpdateUIProgress();
  void OnButtonItem();
  void OnButtonInfo();
  const MMOPetObjectPtr& GetItemObject() const { return m_kItemObject; }

 private:
  void UpdateItemListItem();
  void UpdateModel();

  engine::Ref<engine::Label> m_labelID;
  engine::Ref<engine::Toggle> m_toggleSelect;

  engine::Ref<engine::SceneObject> m_groupShop, m_objGroupSale, m_objGroupNew;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
  engine::Ref<engine::Label> m_labelPrice;

  engine::Ref<engine::SceneObject> m_groupInven, m_objReward;
  engine::Ref<engine::Toggle> m_toggleEquipment;
  engine::Ref<engine::ProgressBar> m_progressFriendship, m_progressGrowth;

  engine::Ref<engine::SceneObject> m_kModelPos, m_kModel;
  // Not owned: it points at the row given to SetForm, which has to stay alive as long as it is
  // shown here.
  const Data_Actor* m_kItemData = nullptr;
  MMOPetObjectPtr m_kItemObject;  // none in the shop
  OnSelectPetListItem m_funcOnSelect;
  // Read when the figure is built, so a new value takes effect with the next UpdateModel.
  int m_iClippingGroup = -1;
};

}  // namespace client
