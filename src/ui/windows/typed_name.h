#pragma once

#include <string>

#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/input_field.h"

namespace client {

// Without the spaces that phone keyboards add, and that nobody sees. A window's template may lack the field.
inline std::string GetTypedName(const engine::Ref<engine::InputField>& kInput) {
  return kInput ? std::string(engine::trim(kInput->text())) : std::string();
}

}  // namespace client
