/*
 * Lets a player write a question with four answers and send it. The texts live in an array of
 * five, index 0 for the question and 1 to 4 for the answers; opening fills the input fields from
 * it, and the submit operations write back to it. Applying checks that array, not the fields, and
 * passes it to the window with the number of the right answer.
 */
#include "screens/quiz/workbook_exam.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/string_ids.h"
#include "screens/quiz/workbook_answer.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

std::string MMOWorkbook_Exam::GetMissing(std::size_t uText) {
  if (uText == 0) return StringManager::GetString(string_id::QuestionMissing);
  return engine::fill(StringManager::GetString(string_id::AnswerMissing), {std::to_string(uText)});
}

void MMOWorkbook_Exam::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  using C = MMOWorkbook_Exam;
  d.child("List/Table", &C::m_tableList).child("List/Table/Question", &C::m_kInputQuestion);
  d.child("Button_Apply/Label", &C::m_labelApply);
  d.operation("OnButtonInputQuestion", &C::OnButtonInputQuestion).operation("OnSummitQuestion", &C::OnSummitQuestion);
  d.operation("OnSummitAnswer", &C::OnSummitAnswer).operation("OnButtonApply", &C::OnButtonApply);
}

void MMOWorkbook_Exam::Init() {
  if (m_tableList) {
    // Setup runs before the page is shown, so inactive answers have to be found as well.
    for (MMOWorkbookAnswer* answer : m_tableList->allBelow<MMOWorkbookAnswer>(engine::Include::Inactive)) {
      m_dicAnswer.emplace_back(answer);
      answer->SetAnswer({}, [this](MMOWorkbookAnswer& chosen) { OnButtonRightAnswer(chosen); });
    }
  }
  // The base calls SetUIString, which walks m_dicAnswer for the placeholders, so the answers must
  // be collected before this.
  MMOWorkbook_Contents::Init();
}

void MMOWorkbook_Exam::SetUIString() {
  if (m_kInputQuestion) m_kInputQuestion->setPlaceholder(GetMissing(0));
  for (const auto& answer : m_dicAnswer) {
    if (answer->GetInput()) answer->GetInput()->setPlaceholder(GetMissing(static_cast<std::size_t>(answer->GetNo())));
  }
  SetLabelText(m_labelApply, string_id::SendQuestion);
}

void MMOWorkbook_Exam::OpenWorkbookContents() {
  MMOWorkbook_Contents::OpenWorkbookContents();
  if (m_kInputQuestion) m_kInputQuestion->setText(m_strExam[0], engine::Notice::Silent);
  for (const auto& answer : m_dicAnswer) {
    // The cast would turn a negative number into a huge one, so the single bound check covers that
    // case too.
    const auto number = static_cast<std::size_t>(answer->GetNo());
    if (answer->GetInput() && number < m_strExam.size()) {
      answer->GetInput()->setText(m_strExam[number], engine::Notice::Silent);
    }
    answer->SetToggle(answer->GetNo() == m_iRightAnswer);
  }
  LayoutList(m_tableList.get());
}

// --- writing ---

void MMOWorkbook_Exam::OnButtonInputQuestion() {
  if (m_kInputQuestion) m_kInputQuestion->setSelected(true);
}

void MMOWorkbook_Exam::OnSummitQuestion() { m_strExam[0] = m_kInputQuestion->text(); }

void MMOWorkbook_Exam::OnSummitAnswer() {
  // The operation names no sender; the field that is current at this moment tells which answer was
  // submitted.
  const engine::InputField* input = engine::InputField::current();
  for (const auto& answer : m_dicAnswer) {
    const auto number = static_cast<std::size_t>(answer->GetNo());
    if (answer->GetInput() == input && number < m_strExam.size()) m_strExam[number] = input->text();
  }
}

void MMOWorkbook_Exam::OnButtonRightAnswer(MMOWorkbookAnswer& kAnswer) {
  m_iRightAnswer = kAnswer.GetNo();
  // Setting each toggle from the stored number keeps the choice exclusive: picking 3 marks the
  // answer numbered 3 and clears the others.
  for (const auto& answer : m_dicAnswer) answer->SetToggle(answer->GetNo() == m_iRightAnswer);
}

// --- sending and leaving ---

void MMOWorkbook_Exam::OnButtonApply() {
  for (std::size_t i = 0; i < m_strExam.size(); ++i) {
    // The first gap ends the check: if answers 2 and 4 are empty, the popup names 2 and nothing is
    // sent.
    if (!m_strExam[i].empty()) continue;
    WindowManager::OpenDialogPopup(ePopupType::Popup_OK, GetMissing(i), {});
    return;
  }
  Panel_MMOWorkbook::instance->AddWorkbook(m_strExam, m_iRightAnswer, IfAlive(this, &MMOWorkbook_Exam::OnApplySuccess));
}

void MMOWorkbook_Exam::OnApplySuccess() {
  // This resets the stored draft only; the fields and toggles follow when the page next opens.
  m_strExam = {};
  m_iRightAnswer = 1;
}

void MMOWorkbook_Exam::OnButtonClose() {
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskStopWriting, [self = engine::Ref(this)] {
    // The page may be gone when the player says yes, so the reference is tested, while the change
    // of page goes ahead either way.
    if (self) self->OnApplySuccess();
    Panel_MMOWorkbook::GoTo(Panel_MMOWorkbook::eMMOWorkbookContents::Mode);
  });
}

}  // namespace client
