/*
 * Mirrors an input field into an emoji label, styled by whether anything is typed, and empties
 * such a field.
 */
#include "screens/people/typed_text.h"

#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "ui/widgets/emoji_label.h"

namespace client {

void ShowTypedText(const engine::Ref<engine::InputField>& kInput, const engine::Ref<EmojiLabel>& kEmoji) {
  engine::Label* shown = kEmoji ? kEmoji->GetLabel() : nullptr;
  if (!kInput || !kInput->label() || !shown) return;
  const bool bTyped = !kInput->text().empty();
  shown->setStyle(bTyped ? "input" : "hint");
  // The words come from the field's label, which holds the hint while the field's own text is
  // empty.
  kEmoji->SetLabelText(kInput->label()->text(), bTyped);
}

void ClearInput(const engine::Ref<engine::InputField>& kInput) {
  if (!kInput) return;
  kInput->setSelected(false);
  kInput->setText({});
}

}  // namespace client
