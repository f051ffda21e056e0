#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/ref.h"

namespace engine {
class Button;
class Grid;
class Label;
class SceneObject;
class SpriteWidget;
}  // namespace engine

namespace client {

enum class eInvenDetailActionType : std::int32_t {
  None,
  ShopSell,
  Equip,
  UnEquip,
  Use,
  FriendGift,
  BaitEquip,
  BaitUnEquip,
  InvenExtend,
  Tent,
  RegWarehouse,
  OutWarehouse,
  WarehouseExtend,
  ChangeName
};

// What was paid in jewels isn't sold; anything else brings half its price.
bool CanBeSold(std::int32_t iCostType);

// One of a detail pane's buttons, with a price where it has one.
class InvenDetailActionButton {
 public:
  explicit InvenDetailActionButton(engine::Button& kButton);

  void SetActive(bool bActive, bool bEnableToo);
  // Disabled with a notice it only looks so: a press still reaches the pane, which says why not.
  void SetEnable(bool bEnable, bool bNotifyOnDisable);
  void SetUIName(const std::string& strName);
  void SetUIPrice(std::int32_t iPriceType, const std::string& strPrice);  // an empty one hides it

 private:
  engine::Ref<engine::Button> m_kButton;
  engine::Ref<engine::Label> m_labelButton, m_labelPrice;
  engine::Ref<engine::SceneObject> m_objGroupPrice;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
};

// All of them, in a grid.
class InvenDetailActionButtons {
 public:
  using Actions = std::array<eInvenDetailActionType, 2>;  // one a button
  using CaptionOf = std::int64_t (*)(eInvenDetailActionType eAction);

  void Find(const engine::Ref<engine::Grid>& gridButtons);
  void Show(const Actions& eActions, CaptionOf funcCaption, std::int32_t iCostType, std::int32_t iCostValue);

 private:
  engine::Ref<engine::Grid> m_gridButtons;
  std::vector<InvenDetailActionButton> m_listButton;
};

}  // namespace client
