#include "ui/panel_plain.h"

#include <utility>

#include "engine/scene/description.h"
#include "ui/panel_changer.h"
#include "ui/top_title.h"

namespace client {

void Panel_Plain::describe(engine::Description& d) {
  PanelBase::describe(d);
  d.field("m_lTitleID", &Panel_Plain::m_lTitleID);
}

void Panel_Plain::OpenPanel(OnCommonFunc funcOnClose) {
  PanelBase::OpenPanel(std::move(funcOnClose));
  SetUIString();
}

void Panel_Plain::ClickBButton() {
  if (PanelChanger* panels = PanelChanger::Instance()) panels->GoBack();
}

void Panel_Plain::SetUIString() {
  if (TopTitle* title = TopTitle::Instance()) title->SetTitleText(m_lTitleID);
}

}  // namespace client
