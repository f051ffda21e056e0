#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/ref.h"

namespace engine {
class Label;
}

namespace client {

// A window's template may lack any label.
void SetLabelText(const engine::Ref<engine::Label>& label, std::string_view strText);
void SetLabelText(const engine::Ref<engine::Label>& label, std::int64_t lStringID);

}  // namespace client
