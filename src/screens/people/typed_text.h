#pragma once

#include "engine/core/ref.h"

namespace engine {
class InputField;
}

namespace client {

class EmojiLabel;

// Shows what stands in a field, or its hint, with the client's own emoji. The field's label below it is transparent.
void ShowTypedText(const engine::Ref<engine::InputField>& kInput, const engine::Ref<EmojiLabel>& kEmoji);

// Empties a field and lets the keyboard go.
void ClearInput(const engine::Ref<engine::InputField>& kInput);

}  // namespace client
