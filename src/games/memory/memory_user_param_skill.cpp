/*
 * Drives the button of one ready item: its icon, count, colour, toggle and press.
 * SetMemoryUserParamSkill fills it from the item's data and ends in SetCount, which leaves it
 * switched off. SetActive has to follow before a press reaches the callback.
 */
#include "games/memory/memory_user_param_skill.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "games/memory/memory_ready_item.h"
#include "lobby/ready_item.h"
#include "ui/windows/label_text.h"

namespace client {

void MemoryUserParamSkill::describe(engine::Description& d) {
  using C = MemoryUserParamSkill;
  d.field("m_iParamID", &C::m_iParamID).child("Icon", &C::m_spriteIcon).child("Sprite_IconDeco", &C::m_spriteDeco);
  d.child("Label_Counter", &C::m_labelCount).child("Sprite_BG", &C::m_button).child("Toggle", &C::m_toggleUse);
  d.operation("OnButton", &C::OnButton);
}

void MemoryUserParamSkill::SetMemoryUserParamSkill(std::int32_t iCount, CommonCallBackInt funcOnButton) {
  const MemoryReadyItem item = MemoryReadyItem::Find(m_iParamID);
  // An item that isn't consumed hides its button, while an unknown one leaves the object as it
  // was.
  if (item.bExists) object().setActive(item.bConsumed);
  if (item.bConsumed) SetIcon(m_spriteIcon, item.strIcon);
  m_funcOnButton = std::move(funcOnButton);
  SetCount(iCount);
}

void MemoryUserParamSkill::SetCount(std::int32_t iCount) {
  SetLabelText(m_labelCount, engine::grouped(std::int64_t{iCount}));
  m_iCount = iCount;
  SetActive(false);
}

void MemoryUserParamSkill::SetActive(bool bActive) {
  constexpr engine::Color kWhite, kGray{0.5f, 0.5f, 0.5f, 1};
  // With a count of 0 the button stays off whatever is asked.
  m_bActive = bActive && m_iCount > 0;
  if (m_button) m_button->setEnabled(m_bActive);
  for (const auto& sprite : {m_spriteDeco, m_spriteIcon}) {
    if (sprite) sprite->setColor(m_bActive ? kWhite : kGray);
  }
}

void MemoryUserParamSkill::SetToggle(bool bOn) {
  if (m_toggleUse) m_toggleUse->setValue(bOn, engine::Notice::Silent);
}

void MemoryUserParamSkill::OnButton() {
  // Tested here too, so that a press follows SetActive's rule even where m_button is missing.
  if (m_bActive) Call(m_funcOnButton, m_iParamID);
}

}  // namespace client
