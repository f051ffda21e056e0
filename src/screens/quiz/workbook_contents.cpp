/*
 * Opens and closes the quiz pages and passes presses on choice buttons to the window. Opening a
 * page first runs its one-time setup, then shows it through a tween where the object has one;
 * closing simply switches the object off.
 */
#include "screens/quiz/workbook_contents.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/tween_player.h"
#include "screens/common/row_list.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {

void MMOWorkbook_Contents::describe(engine::Description&) {}

void MMOWorkbook_Contents::Init() {
  m_playPopup = object().get<engine::TweenPlayer>();
  SetUIString();
}

void MMOWorkbook_Contents::OpenWorkbookContents() {
  // The flag is set before Init runs, so setup happens on the first opening and is not repeated,
  // even where the page is active already.
  if (!std::exchange(m_bInit, true)) Init();
  if (object().activeSelf()) return;
  if (!m_playPopup) return object().setActive(true);
  ShowStart(*m_playPopup);
  m_playPopup->playForward();
}

void MMOWorkbook_Contents::CloseWorkbookContents() { object().setActive(false); }

void MMOWorkbook_Contents::OnButtonClose() { WindowManager::CloseMMOWorkbook(true); }

void MMOWorkbook_Contents::LayoutList(engine::SceneObject* kList) {
  RowListBase list;
  list.Create({}, kList);
  list.Layout();
  list.ScrollToStart(RowListBase::Fitting::Centered);
}

// --- buttons ---

void MMOWorkbookButton::describe(engine::Description& d) {
  using C = MMOWorkbookButton;
  d.field("m_iValue", &C::m_iValue).field("m_iStringID", &C::m_iStringID);
  d.field("m_labelCaption", &C::m_labelCaption).operation("OnButton", &C::OnButton);
}

void MMOWorkbookButton::SetUIString() {
  // With an ID of 0 the caption stays as it is, so a text written through the overload below
  // survives this call.
  if (m_iStringID > 0) SetLabelText(m_labelCaption, m_iStringID);
}

void MMOWorkbookButton::SetUIString(const std::string& strCaption) { SetLabelText(m_labelCaption, strCaption); }

void MMOWorkbookButton::OnButton() {
  if (Panel_MMOWorkbook::instance) Panel_MMOWorkbook::instance->OnButtonChoice(*this);
}

}  // namespace client
