/*
 * Asks for a line of text and hands it to the opener's function. The two OpenPopup forms store the
 * functions and share Open, which fills the labels and the field and selects it. Confirming leaves
 * the popup open and may be repeated, while closing ends it.
 */
#include "ui/windows/input_popup.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"
#include "ui/windows/typed_name.h"

namespace client {

void InputPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window/Input", &InputPopup::m_kInput).child("Window/MainDesc", &InputPopup::m_labelDescription);
  d.child("Window/Button_Yes/Label", &InputPopup::m_labelButtonConfirm);
  d.child("Window/Button_Cancel/Label", &InputPopup::m_labelButtonCancel);
  d.operation("OnButtonConfirm", &InputPopup::OnButtonConfirm);
}

void InputPopup::OpenPopup(std::int64_t lMessageID, std::int64_t lDefaultID, std::int64_t lButtonID,
                           OnInputConfirm funcOnConfirm, OnCommonFunc funcOnClose) {
  m_funcOnConfirm = std::move(funcOnConfirm);
  m_funcOnClose = std::move(funcOnClose);
  // Passes the default only as a hint, so a player who types nothing hasn't entered it.
  Open(lMessageID, StringManager::GetString(lDefaultID), {}, lButtonID);
}

void InputPopup::OpenPopup(std::int64_t lMessageID, const std::string& strDefault, std::int64_t lButtonID, int iLimit,
                           OnInputConfirm funcOnConfirm, OnCommonFunc funcOnClose) {
  constexpr float kHigher = 160;
  m_funcOnConfirm = std::move(funcOnConfirm);
  m_funcOnClose = std::move(funcOnClose);
  // A default of blanks alone counts as none. Other text keeps its outer blanks, as trim only
  // serves the test.
  const std::string strText = engine::trim(strDefault).empty() ? std::string() : strDefault;
  // The limit is set before Open puts the text in, so it already applies to the starting text.
  SetLimit(iLimit);
  // The same text is also the hint, so it shows again once the player empties the field.
  Open(lMessageID, strText, strText, lButtonID);
  object().setLocalPosition({0, kHigher, 0});
}

void InputPopup::Open(std::int64_t lMessageID, const std::string& strHint, const std::string& strText,
                      std::int64_t lButtonID) {
  SetLabelText(m_labelDescription, lMessageID);
  SetLabelText(m_labelButtonConfirm, lButtonID);
  SetLabelText(m_labelButtonCancel, string_id::Cancel);
  if (!m_kInput) return;
  m_kInput->setPlaceholder(strHint);
  m_kInput->setText(strText, engine::Notice::Silent);
  m_kInput->refresh();
  m_kInput->setSelected(true);
}

void InputPopup::SetLimit(int iLimit) {
  if (m_kInput) m_kInput->setLimit(iLimit);
}

std::string InputPopup::GetValue() const { return GetTypedName(m_kInput); }

void InputPopup::FocusInput(bool bFocus) {
  if (m_kInput) m_kInput->setSelected(bFocus);
}

void InputPopup::OnButtonConfirm() {
  // A copy: the opener may close the popup meanwhile.
  const OnInputConfirm func = m_funcOnConfirm;
  if (func) func(GetValue());
}

void InputPopup::OnButtonClose() {
  // Dropped first, so that nothing the close function sets off can still confirm. That function is
  // moved out before it runs, so a second close doesn't repeat it.
  m_funcOnConfirm = {};
  const OnCommonFunc func = std::exchange(m_funcOnClose, {});
  Call(func);
  CloseWindow();
}

}  // namespace client
