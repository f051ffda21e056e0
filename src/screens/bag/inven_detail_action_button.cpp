#include "screens/bag/inven_detail_action_button.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "screens/common/purchase.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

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

}  // namespace client
