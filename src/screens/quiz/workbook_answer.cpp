/*
 * Runs one numbered answer of a question, which can be chosen by its toggle or typed into its
 * field. SetAnswer gives it text and a callback; a press then hands the answer itself to that
 * callback, and the owner sets the marks with SetToggle.
 */
#include "screens/quiz/workbook_answer.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "ui/windows/label_text.h"

namespace client {

void MMOWorkbookAnswer::describe(engine::Description& d) {
  using C = MMOWorkbookAnswer;
  // Text label and input field are optional, so one class serves answers that are shown and
  // answers that are typed.
  d.field("m_iNo", &C::m_iNo).child("Label_No", &C::m_labelNo).optionalChild("Label_Answer", &C::m_labelAnswer);
  d.optionalChild("Input", &C::m_kInput).child("Toggle", &C::m_toggle);
  d.operation("OnButtonAnswer", &C::OnButtonAnswer).operation("OnButtonInput", &C::OnButtonInput);
}

void MMOWorkbookAnswer::SetAnswer(const std::string& strValue, OnButtonMMOWorkbookAnswer funcOnButton) {
  m_funcOnButton = std::move(funcOnButton);
  SetLabelText(m_labelNo, std::to_string(m_iNo) + ".");
  SetLabelText(m_labelAnswer, strValue);
}

void MMOWorkbookAnswer::SetToggle(bool bChosen) {
  if (m_toggle) m_toggle->setValue(bChosen, engine::Notice::Silent);
}

// Passing itself lets one callback serve several answers and tell them apart by GetNo.
void MMOWorkbookAnswer::OnButtonAnswer() { Call(m_funcOnButton, *this); }

void MMOWorkbookAnswer::OnButtonInput() {
  if (m_kInput) m_kInput->setSelected(true);
}

}  // namespace client
