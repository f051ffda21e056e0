/*
 * Sets a label from a text or from a string table id, and does nothing when the label is missing.
 */
#include "ui/windows/label_text.h"

#include "engine/ui/label.h"
#include "tables/string_manager.h"

namespace client {

void SetLabelText(const engine::Ref<engine::Label>& label, std::string_view strText) {
  if (label) label->setText(strText);
}

void SetLabelText(const engine::Ref<engine::Label>& label, std::int64_t lStringID) {
  if (label) label->setText(StringManager::GetString(lStringID));
}

}  // namespace client
