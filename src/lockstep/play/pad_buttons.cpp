/*
 * Keeps the look of the pad's buttons and, for the digital ones, their bits in
 * DigitalMoveHandler::PadValue. That value is shared by the digital buttons, so each press or
 * release changes just the bits of its own button. With the pad off, presses and releases are
 * ignored, but disabling a button still clears its bits.
 */
#include "lockstep/play/pad_buttons.h"

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "lockstep/play/digital_move_handler.h"
#include "lockstep/play/pad_root.h"
#include "ui/show_object.h"

namespace client {

void DigitalButton::describe(engine::Description& d) {
  d.field("BitValue", &DigitalButton::BitValue).field("BitValue2", &DigitalButton::BitValue2);
  d.field("OnObject", &DigitalButton::OnObject).field("OnObject2", &DigitalButton::OnObject2);
}

void DigitalButton::onCreate() {
  ShowObject(OnObject, false);
  ShowObject(OnObject2, false);
}

void DigitalButton::onPress(const engine::Pointer&) {
  if (PadRoot::ms_bEnable) Show(true);
}

void DigitalButton::onRelease(const engine::Pointer&) {
  if (PadRoot::ms_bEnable) Show(false);
}

void DigitalButton::Show(bool bPressed) {
  ShowObject(OnObject, bPressed);
  ShowObject(OnObject2, bPressed);
  // The fields are bit numbers, not masks: 1 and 2 give 2 | 4 = 6, which are up and right in
  // AngleConst. With & 31 the shift stays within an int's width, so 33 counts as 1.
  const int mask = 1 << (BitValue & 31) | 1 << (BitValue2 & 31);
  int& value = DigitalMoveHandler::PadValue;
  value = bPressed ? value | mask : value & ~mask;
}

void CButton::describe(engine::Description& d) {
  d.child("Sprite_Enabled", &CButton::m_kEnabledSprite).child("Sprite_Disabled", &CButton::m_kDisabledSprite);
}

void CButton::SetSprite(std::string_view strEnabled, std::string_view strDisabled) {
  if (m_kEnabledSprite) m_kEnabledSprite->setSprite(strEnabled);
  if (m_kDisabledSprite) m_kDisabledSprite->setSprite(strDisabled);
}

void CButton::EnableButton(bool bEnable) {
  // One of the two sprites is shown at a time; either may be absent.
  if (m_kEnabledSprite) m_kEnabledSprite->object().setActive(bEnable);
  if (m_kDisabledSprite) m_kDisabledSprite->object().setActive(!bEnable);
}

void CButton::ShowButton(bool bShow) { object().setActive(bShow); }

}  // namespace client
