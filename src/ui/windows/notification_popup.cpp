/*
 * Asks whether the player allows notifications, and keeps the answer. The texts are filled in when
 * the popup is created.
 */
#include "ui/windows/notification_popup.h"

#include <utility>

#include "engine/ui/label.h"
#include "foundation/kept.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

void NotificationPopup::describe(engine::Description& d) {
  d.child("Window/MainDesc", &NotificationPopup::m_labelMainDesc);
  d.child("Button_Yes/Label", &NotificationPopup::m_labelYes).child("Button_No/Label", &NotificationPopup::m_labelNo);
  d.operation("OnButtonAgree", &NotificationPopup::OnButtonAgree);
  d.operation("OnButtonDisagree", &NotificationPopup::OnButtonDisagree);
}

void NotificationPopup::onCreate() {
  SetLabelText(m_labelMainDesc, string_id::AskNotices);
  SetLabelText(m_labelYes, string_id::Yes);
  SetLabelText(m_labelNo, string_id::No);
}

void NotificationPopup::Answer(bool bAllowed) {
  // Stored as 1 or 0 before the opener's function runs, so that function already finds the new
  // choice. SendWorkbookReminder reads the same value.
  kept::Notification.Set(bAllowed ? 1 : 0);
  const DialoguePopupCallback func = std::exchange(m_funcOnClose, {});
  Call(func);
  CloseWindow(false);
}

}  // namespace client
