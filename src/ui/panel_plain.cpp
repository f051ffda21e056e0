/*
 * Puts a screen's title into the shared top bar as the screen opens, and leads its back button to
 * the panel stack.
 */
#include "ui/panel_plain.h"

#include <utility>

#include "engine/scene/description.h"
#include "ui/panel_changer.h"
#include "ui/string_ids.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"

namespace client {

void Panel_Plain::describe(engine::Description& d) {
  PanelBase::describe(d);
  d.field("m_lTitleID", &Panel_Plain::m_lTitleID).operation("OnButtonLater", &Panel_Plain::OnButtonLater);
}

void Panel_Plain::OpenPanel(OnCommonFunc funcOnClose) {
  PanelBase::OpenPanel(std::move(funcOnClose));
  SetUIString();
}

void Panel_Plain::ClickBButton() {
  if (PanelChanger* panels = PanelChanger::Instance()) panels->GoBack();
}

void Panel_Plain::SetUIString() {
  TopTitle* title = TopTitle::Instance();
  // Without a top bar the screen still opens, only untitled.
  if (title == nullptr) return;
  title->SetTitleText(m_lTitleID);
  // Panel_GameSelect is what the home button opens, so it alone goes without that button.
  title->ShowButtonHome(m_eType != ePanelType::Panel_GameSelect);  // which is home
}

void Panel_Plain::OnButtonLater() {
  WindowManager* windows = WindowManager::Instance();
  if (windows) windows->OpenDialogPopup(ePopupType::Popup_OK, string_id::OpensSoon);
}

}  // namespace client
