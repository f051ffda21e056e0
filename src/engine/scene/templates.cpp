#include "engine/scene/templates.h"

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {

SceneObject* Templates::find(std::string_view name) {
  if (const auto known = templates_.find(name); known != templates_.end()) return known->second.get();
  // Entered first, so that a template that includes itself ends here.
  Ref<SceneObject>& entry = templates_[std::string(name)];
  if (maker_) entry = maker_(world_, std::string(name));
  if (entry) return entry.get();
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

void Templates::forgetMissing() {
  std::erase_if(templates_, [](const auto& entry) { return !entry.second; });
}

}  // namespace engine
