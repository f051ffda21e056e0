/*
 * Fetches the text again whenever the object is enabled, which overwrites whatever the label held
 * in between.
 */
#include "ui/string_label.h"

#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "tables/string_manager.h"

namespace client {

void StringLabel::describe(engine::Description& d) { d.field("id", &StringLabel::id); }

void StringLabel::onEnable() {
  if (auto* label = object().get<engine::Label>()) label->setText(StringManager::GetString(id));
}

}  // namespace client
