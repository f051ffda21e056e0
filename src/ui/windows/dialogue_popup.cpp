/*
 * Shows a message and passes the player's yes or no to the opener's functions. The buttons and the
 * close action meet in Answer, which lets one answer through, plays its sound and closes the
 * dialog. If the dialog is destroyed unanswered, onDestroy may still report a no, depending on
 * m_eNo.
 */
#include "ui/windows/dialogue_popup.h"

#include <utility>

#include "engine/ui/label.h"
#include "foundation/client_front.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

void DialoguePopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window/MainDesc", &DialoguePopup::m_labelMainDesc).child("Window/Desc", &DialoguePopup::m_labelSubDesc);
  // The second button is optional, since a plain OK dialog can do without it.
  d.child("Button_Yes/Price", &DialoguePopup::m_labelYes).optionalChild("Button_No/Price", &DialoguePopup::m_labelNo);
  d.operation("OnButtonYes", &DialoguePopup::OnButtonYes).operation("OnButtonNo", &DialoguePopup::OnButtonNo);
}

void DialoguePopup::SetButtonString(bool bYesno) {
  SetLabelText(m_labelYes, bYesno ? string_id::Yes : string_id::Ok);
  SetLabelText(m_labelNo, bYesno ? string_id::No : string_id::Cancel);
}

void DialoguePopup::SetCallback(DialoguePopupCallback funcYes, DialoguePopupCallback funcNo) {
  m_callbackYes = std::move(funcYes);
  m_callbackNo = std::move(funcNo);
}

void DialoguePopup::SetMainDesc(const std::string& strText) { SetLabelText(m_labelMainDesc, strText); }
void DialoguePopup::SetSubDesc(const std::string& strText) { SetLabelText(m_labelSubDesc, strText); }

void DialoguePopup::OnButtonYes() { Answer(m_callbackYes, eUISound::Positive); }
void DialoguePopup::OnButtonNo() { Answer(m_callbackNo, eUISound::Negative); }
// OnlyItsButton makes closing an answer that calls neither function, though it still counts as the
// one answer.
void DialoguePopup::OnButtonClose() {
  Answer(m_eNo == eNo::OnlyItsButton ? DialoguePopupCallback{} : m_callbackNo, eUISound::Negative);
}

void DialoguePopup::Answer(const DialoguePopupCallback& func, eUISound eSound) {
  if (std::exchange(m_bCallbackCall, true)) return;  // the answer itself may lead to what closes all dialogs
  Call(func);
  ClientFront::current().PlayUISound(eSound);
  CloseWindow(false);
}

void DialoguePopup::onDestroy() {
  // The flag keeps an answered dialog from reporting a no as well when it is destroyed afterwards.
  if (!m_bCallbackCall && m_eNo == eNo::AnyEnd) Call(m_callbackNo);
}

}  // namespace client
