/*
 * Fills one button of a custom popup from its data and counts down its timer. A click, the back
 * key and a timer that runs out all meet in OnButtonAction, which first asks the popup above to
 * close and then runs the button's function. The popup drives the countdown through UpdateTimer.
 */
#include "ui/windows/popup_custom_button.h"

#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "ui/windows/label_text.h"
#include "ui/windows/panel_popup_custom.h"
#include "ui/windows/string_ids.h"

namespace client {

void PopupCustomButton::describe(engine::Description& d) {
  d.child("Label_Name", &PopupCustomButton::m_labelName).child("Group_Timer", &PopupCustomButton::m_objGroupTimer);
  d.child("Group_Timer/Label_Timer", &PopupCustomButton::m_labelTimer);
  d.operation("OnButtonAction", &PopupCustomButton::OnButtonAction);
}

void PopupCustomButton::SetCustomButton(const PopupCustomButtonData& kData) {
  m_kCustomButtonData = kData;
  auto* sprite = object().get<engine::SpriteWidget>();
  if (sprite && !kData.m_strButtonSpriteName.empty()) sprite->setSprite(kData.m_strButtonSpriteName);
  if (kData.m_strButtonName.empty()) {
    SetLabelText(m_labelName, string_id::Ok);
  } else {
    SetLabelText(m_labelName, kData.m_strButtonName);
  }
  if (m_labelName) m_labelName->setColor(kData.m_colorButtonName);

  m_fTimer = kData.m_fAutoActionTime;
  if (m_objGroupTimer) m_objGroupTimer->setActive(m_fTimer > 0);
  // No time passes here: a timer of 5 seconds shows 5 at once instead of waiting for the next
  // frame.
  UpdateTimer(0);
}

void PopupCustomButton::UpdateTimer(float fSeconds) {
  // Holds for a button without a timer as well as for one whose time is up, so the automatic press
  // comes once.
  if (m_fTimer <= 0) return;
  m_fTimer -= fSeconds;
  // Cut toward zero, so 4.9 seconds show as 4. The label is only written when the whole number
  // changes.
  const auto iSeconds = static_cast<std::int32_t>(m_fTimer);
  if (iSeconds != m_iVisibleTime) {
    m_iVisibleTime = iSeconds;
    SetLabelText(m_labelTimer, std::to_string(iSeconds));
  }
  if (m_fTimer <= 0) OnButtonAction();
}

void PopupCustomButton::OnButtonAction() {
  if (auto* popup = object().getAbove<Panel_PopupCustom>()) popup->LeaveWindow();
  // A copy: the popup may go while the function runs.
  const CommonCallBack func = m_kCustomButtonData.m_funcOnButton;
  Call(func);
}

bool PopupCustomButton::OnBackClose() {
  if (m_kCustomButtonData.m_bOnBackAction) OnButtonAction();
  return m_kCustomButtonData.m_bOnBackAction;
}

}  // namespace client
