#include "engine/scene/templates.h"

#include "engine/core/log.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {

SceneObject* Templates::find(std::string_view name) {
  if (const auto known = templates_.find(name); known != templates_.end()) return known->second.get();
  // Entered first, so that a template that includes itself ends here.
  Ref<SceneObject>& entry = templates_[std::string(name)];
  const std::optional<std::string> text = source_ ? source_(std::string(name)) : std::nullopt;
  if (text) {
    entry = readTemplate(world_, *text, name);
  } else {
    logWarning("There is no template \"" + std::string(name) + "\"");
  }
  return entry.get();
}

void Templates::add(std::string name, SceneObject& stored) { templates_[std::move(name)] = &stored; }

void Templates::forget(std::string_view name) {
  if (const auto known = templates_.find(name); known != templates_.end()) templates_.erase(known);
}

}  // namespace engine
