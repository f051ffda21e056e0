/*
 * Shows how close an opponent is by the size of an icon, with an extra sign at touching distance
 * and an arrow for above or below. SetActiveRangeIndicator picks the icon and resets the display,
 * then SetRange redraws it from each distance it is given.
 */
#include "games/hideseek/hide_seek_ui_range_indicator.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr float kNear = 2;        // players this close can touch each other
constexpr float kNearMin = 1.5f;  // the sign grows up to twice this distance

}  // namespace

void HideSeekUIRangeIndicator::describe(engine::Description& d) {
  using C = HideSeekUIRangeIndicator;
  d.field("m_colorUp", &C::m_colorUp).field("m_colorDown", &C::m_colorDown);
  d.child("Sprite_Icon", &C::m_spriteRangeIcon).child("Sprite_IconBG", &C::m_spriteRangeIconBG);
  d.child("Sprite_UpDown", &C::m_spriteUpDown).child("Group_Near", &C::m_objRangeNear);
  d.child("Label_Name", &C::m_labelName);
}

void HideSeekUIRangeIndicator::SetActiveRangeIndicator(bool bActive, bool bSeeker) {
  object().setActive(bActive);
  SetName({});
  if (!bActive) return;
  for (const auto& icon : {m_spriteRangeIcon, m_spriteRangeIconBG}) {
    // The icon shows the side being looked for: the seeker sees the hiders' sign, a hider the
    // seeker's.
    if (icon) icon->setSprite(bSeeker ? "hideseek_state_default" : "hideseek_state_seeker");
  }
  // One beyond the limit gives size 0, so icon, arrow and near sign stay hidden until a real
  // distance comes.
  SetRange(ms_fNearMax + 1, 0);
}

void HideSeekUIRangeIndicator::SetRange(float fDistance, int iUpDown) {
  const float reach = ms_fNearMax - kNearMin;
  // Full size up to 3, then shrinking over 13.5: 9.75 gives 0.5 and 15 gives about 0.11. Beyond 15
  // it drops straight to 0 and the icon is hidden.
  const float size = fDistance > ms_fNearMax ? 0 : 1 - engine::clamp01((fDistance - 2 * kNearMin) / reach);
  if (m_spriteRangeIcon) {
    m_spriteRangeIcon->object().setActive(size > 0);
    if (size > 0) m_spriteRangeIcon->object().setLocalScale(engine::Vec3(size));
  }
  ShowObject(m_objRangeNear, fDistance < kNear);
  if (!m_spriteUpDown) return;
  // No arrow on the same level or out of range. The one sprite serves both directions, flipped for
  // a positive iUpDown.
  m_spriteUpDown->object().setActive(size > 0 && iUpDown != 0);
  m_spriteUpDown->setFlip(false, iUpDown > 0);
  m_spriteUpDown->setColor(iUpDown > 0 ? m_colorUp : m_colorDown);
}

void HideSeekUIRangeIndicator::SetName(std::string_view strName) {
  if (m_labelName) m_labelName->setText(strName);
}

}  // namespace client
