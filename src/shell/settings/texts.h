/*
 * Puts the text of an id on a label, and does nothing without a label.
 */
#pragma once

#include <cstdint>

#include "engine/core/ref.h"
#include "engine/ui/label.h"
#include "tables/string_manager.h"

namespace client {

inline void SetText(const engine::Ref<engine::Label>& kLabel, std::int64_t lID) {
  if (kLabel) kLabel->setText(StringManager::GetString(lID));
}

}  // namespace client
