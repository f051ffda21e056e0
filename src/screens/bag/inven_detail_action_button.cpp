/*
 * Fills the buttons of a detail pane from a list of actions. Find collects the buttons below a
 * grid once, and Show then gives each the action at its own index, with caption, price and state,
 * and hides those left over. The price appears only on a sale that is possible.
 */
#include "screens/bag/inven_detail_action_button.h"

#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "screens/common/purchase.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

// A price of 1 is enough to learn the currency: if that one unit turns up as jewels, the item
// can't be sold.
bool CanBeSold(std::int32_t iCostType) { return Cost::Of(iCostType, 1).lJewel == 0; }

InvenDetailActionButton::InvenDetailActionButton(engine::Button& kButton)
    : m_kButton(&kButton),
      m_labelButton(kButton.object().find<engine::Label>("Label")),
      m_labelPrice(kButton.object().find<engine::Label>("Group_Price/Label_Price")),
      m_objGroupPrice(kButton.object().find("Group_Price")),
      m_spritePrice(kButton.object().find<engine::SpriteWidget>("Group_Price/Sprite_Icon")) {
  ShowObject(m_objGroupPrice, false);
}

void InvenDetailActionButton::SetActive(bool bActive, bool bEnableToo) {
  if (m_kButton) m_kButton->object().setActive(bActive);
  if (bActive && bEnableToo) SetEnable(true, false);
}

// With (false, true) the button looks disabled but takes presses, with (false, false) it takes
// none, and with bEnable true the second value makes no difference.
void InvenDetailActionButton::SetEnable(bool bEnable, bool bNotifyOnDisable) {
  if (!m_kButton) return;
  m_kButton->setEnabled(bEnable || bNotifyOnDisable);
  m_kButton->setLooksDisabled(!bEnable);
}

void InvenDetailActionButton::SetUIName(const std::string& strName) { SetLabelText(m_labelButton, strName); }

void InvenDetailActionButton::SetUIPrice(std::int32_t iPriceType, const std::string& strPrice) {
  ShowObject(m_objGroupPrice, !strPrice.empty());
  if (m_spritePrice) m_spritePrice->setSprite(GetMoneyIcon(iPriceType));
  SetLabelText(m_labelPrice, strPrice);
}

void InvenDetailActionButtons::Find(const engine::Ref<engine::Grid>& gridButtons) {
  // A second call changes nothing, so the same buttons aren't listed twice.
  if (!gridButtons || m_gridButtons) return;
  m_gridButtons = gridButtons;
  for (engine::Button* button : gridButtons->object().allBelow<engine::Button>(engine::Include::Inactive)) {
    m_listButton.emplace_back(*button);
  }
}

void InvenDetailActionButtons::Show(const Actions& eActions, CaptionOf funcCaption, std::int32_t iCostType,
                                    std::int32_t iCostValue) {
  using enum eInvenDetailActionType;
  for (std::size_t i = 0; i < m_listButton.size(); ++i) {
    InvenDetailActionButton& button = m_listButton[i];
    const eInvenDetailActionType action = i < eActions.size() ? eActions[i] : None;
    const bool bSold = action == ShopSell && CanBeSold(iCostType);
    // Enables the button as well, which clears what an earlier item left behind; the disabling of
    // an impossible sale below must therefore come after it.
    button.SetActive(action != None, true);
    button.SetUIName(StringManager::GetString(funcCaption(action)));
    button.SetUIPrice(iCostType, bSold ? "+" + engine::grouped(std::int64_t{GetSalePrice(iCostValue)}) : std::string());
    if (action == ShopSell && !bSold) button.SetEnable(false, true);
  }
  // Only now is it settled which buttons are visible, and the grid places them by that.
  if (m_gridButtons) m_gridButtons->layoutNow();
}

}  // namespace client
