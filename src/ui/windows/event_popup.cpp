/*
 * Shows an event's web page with a tick box for not seeing it again today. Opening resets the box
 * and loads the page; closing shuts the page and the window, tells the opener, and stores the date
 * if the box is ticked.
 */
#include "ui/windows/event_popup.h"

#include <utility>

#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

void EventPopup::describe(engine::Description& d) {
  WebPagePopup::describe(d);
  d.child("Group_Button/Button_Close/Label", &EventPopup::m_labelClose);
}

void EventPopup::SetEventPopup(const std::string& strURL, CommonCallBack funcOnClose) {
  SetLabelText(m_labelToggle, string_id::NotAgainToday);
  SetLabelText(m_labelClose, string_id::Close);
  // Starts each opening unticked, without sending a change notice.
  if (m_toggle) m_toggle->setValue(false, engine::Notice::Silent);
  m_funcOnClose = std::move(funcOnClose);
  OpenURL(strURL);
}

void EventPopup::OnButtonClose() {
  CloseWebview();
  CloseWindow(false);
  const CommonCallBack func = std::exchange(m_funcOnClose, {});
  Call(func);
  if (!m_toggle || !m_toggle->value()) return;
  // Keeps the day without the time.
  kept::EventClosed.Set(world().clock().now().date().format());
}

}  // namespace client
