/*
 * Keeps one use-item button up to date and passes its clicks on. The item type, a field filled
 * from the scene, decides through GetPrice() which of two forms the button takes: an upgrade with
 * a price and a reward, or an item with a count. A price whose iPay is 0 marks the second form, so
 * onCreate() and UpdateItemCount() branch on that number. The owner supplies the callback, the
 * ball template for the icons and the counts.
 */
#include "games/block/block_use_item.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "foundation/scene/render_queue_modifier.h"
#include "games/block/still_ball.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void BlockUseItem::describe(engine::Description& d) {
  using C = BlockUseItem;
  d.field("m_eUseItemType", &C::m_eUseItemType).optionalChild("Label_Count", &C::m_labelCount);
  d.optionalChild("Group_Price/Label_Count", &C::m_labelPrice);
  d.optionalChild("Group_Reward/Label_Count", &C::m_labelReward);
  d.optionalChild("Sprite_Disable", &C::m_objDisable).optionalChild("ProgressBar", &C::m_kProgress);
  d.operation("OnButtonUseItem", &C::OnButtonUseItem);
}

BlockPrice BlockUseItem::GetPrice() const {
  using Const = BlockGameConst;
  if (m_eUseItemType == eBlockUseItemType::UpgradePower) {
    return {BallType::Normal, BallType::Power, Const::ITEM_POWER_BALL_MATERIAL_COUNT,
            Const::ITEM_POWER_BALL_PRODUCT_COUNT};
  }
  if (m_eUseItemType == eBlockUseItemType::UpgradeUltraPower) {
    return {BallType::Power, BallType::UltraPower, Const::ITEM_ULTRA_POWER_BALL_MATERIAL_COUNT,
            Const::ITEM_ULTRA_POWER_BALL_PRODUCT_COUNT};
  }
  return {};
}

void BlockUseItem::onCreate() {
  m_button = object().get<engine::Button>();
  if (m_kProgress) m_kProgress->object().setActive(false);
  const BlockPrice price = GetPrice();
  if (price.iPay == 0) return;
  // The price is stored as a positive number and negated only for display, so an iPay of 3 reads
  // "-3".
  SetLabelText(m_labelPrice, std::to_string(-price.iPay));
  SetLabelText(m_labelReward, "+" + std::to_string(price.iGet));
}

void BlockUseItem::InitUseItemBallIcon(const engine::SceneObject& kBall) {
  const auto show = [&](const char* strGroup, BallType eType) {
    ShowStillBall(object().find<RenderQueueModifier>(strGroup), kBall, eType);
  };
  const BlockPrice price = GetPrice();
  if (price.iPay > 0) {
    show("Group_Price/Group_Ball", price.ePay);
    show("Group_Reward/Group_Ball", price.eGet);
  } else if (m_eUseItemType == eBlockUseItemType::Ball) {
    show("Group_Ball", BallType::Normal);
  }
}

void BlockUseItem::UpdateItemCount(int iCount) {
  const BlockPrice price = GetPrice();
  // An upgrade is measured against its price: with an iPay of 3, a count of 2 hides the whole
  // button and 3 shows it. It returns here, so the count label and the enabled state are left
  // alone.
  if (price.iPay > 0) return object().setActive(iCount >= price.iPay);
  SetLabelText(m_labelCount, std::to_string(iCount));
  if (m_button) m_button->setEnabled(iCount > 0);
  ShowObject(m_objDisable, iCount <= 0);
}

void BlockUseItem::UpdateProgress(float fShare) {
  if (!m_kProgress) return;
  m_kProgress->object().setActive(fShare >= 0);
  if (fShare >= 0) m_kProgress->setValue(fShare);
}

void BlockUseItem::OnButtonUseItem() {
  if (m_funcOnUse) m_funcOnUse(*this);
}

}  // namespace client
