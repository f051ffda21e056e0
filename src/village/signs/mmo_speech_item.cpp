/*
 * Carries a sentence's number to the label and back out: SetItem shows the text for it and keeps
 * it beside the callback, and a tap hands that same number to the callback.
 */
#include "village/signs/mmo_speech_item.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "ui/windows/label_text.h"

namespace client {

void MMOSpeechItem::describe(engine::Description& d) {
  d.child("Label", &MMOSpeechItem::m_labelSpeech).operation("OnButtonItem", &MMOSpeechItem::OnButtonItem);
}

void MMOSpeechItem::SetItem(std::int32_t iStringID, CommonCallBackInt funcOnButton) {
  m_iStringID = iStringID;
  m_funcOnButton = std::move(funcOnButton);
  SetLabelText(m_labelSpeech, std::int64_t{iStringID});
}

void MMOSpeechItem::OnButtonItem() { Call(m_funcOnButton, m_iStringID); }

}  // namespace client
