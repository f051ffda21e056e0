/*
 * Puts the settings panel into a window of its own. OpenWindow keeps the caller's callback and
 * opens the panel; OnCloseWindow closes the panel first and calls the callback last.
 */
#include "shell/settings/panel_mmo_option.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "shell/settings/panel_setting.h"
#include "shell/settings/string_ids.h"
#include "shell/settings/texts.h"

namespace client {

void Panel_MMOOption::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Panel_Setting", &Panel_MMOOption::m_kSetting).child("BG/Title_Label", &Panel_MMOOption::m_labelTitle);
}

void Panel_MMOOption::onCreate() {
  if (m_kSetting) m_kSetting->object().setActive(false);
  SetText(m_labelTitle, string_id::Settings);
}

void Panel_MMOOption::SetUIString() {
  SetText(m_labelTitle, string_id::Settings);
  if (m_kSetting) m_kSetting->SetUIString();
}

void Panel_MMOOption::OpenWindow(const WindowArguments& kArguments) {
  m_funcOnClose = kArguments.funcClose;
  // The panel gets no callback of its own, since the window tells the caller itself.
  if (m_kSetting) m_kSetting->OpenPanel({});
}

void Panel_MMOOption::OnCloseWindow() {
  // The first time may only cancel the choice of a colour.
  if (m_kSetting && !m_kSetting->ClosePanel(true, true)) m_kSetting->ClosePanel(true, true);
  // The member is emptied before the call, so the callback runs once, and one that opens the
  // window again doesn't lose its new callback.
  Call(std::exchange(m_funcOnClose, nullptr));
}

}  // namespace client
