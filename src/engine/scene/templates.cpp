/*
 * Keeps template trees by name and builds one when it is first asked for. Reading a tree may call
 * find() again for its parts, so reading_ points to the entry being built, which collects the
 * names. find() stamps entries with the scene number, and dropUnused() destroys the trees whose
 * stamp is old and that no used entry needs.
 */
#include "engine/scene/templates.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {

SceneObject* Templates::find(std::string_view name) {
  if (reading_ != nullptr) reading_->parts.emplace_back(name);
  if (const auto known = templates_.find(name); known != templates_.end()) {
    if (known->second.scene != kAlways) known->second.scene = scene_;
    return known->second.tree.get();
  }
  // Entered first, so that a template that includes itself ends here.
  Entry& entry = templates_[std::string(name)];
  // Nested reads insert further entries while this reference is held; a std::map keeps it valid.
  entry.scene = scene_;
  read(entry, std::string(name));
  return entry.tree.get();
}

void Templates::read(Entry& entry, const std::string& name) {
  Entry* const outer = std::exchange(reading_, &entry);
  if (maker_) entry.tree = maker_(world_, name);
  if (!entry.tree) {
    if (const std::optional<std::string> text = source_ ? source_(name) : std::nullopt) {
      entry.tree = readTemplate(world_, *text, name);
    } else {
      logWarning("There is no template \"" + name + "\"");
    }
  }
  reading_ = outer;
}

void Templates::add(std::string name, SceneObject& stored) { templates_[std::move(name)] = {&stored, {}, kAlways}; }

void Templates::forget(std::string_view name) {
  if (const auto known = templates_.find(name); known != templates_.end()) templates_.erase(known);
}

void Templates::forgetMissing() {
  std::erase_if(templates_, [](const auto& entry) { return !entry.second.tree; });
}

void Templates::keepParts(const Entry& entry) {
  for (const std::string& name : entry.parts) {
    const auto part = templates_.find(name);
    if (part == templates_.end() || part->second.scene == scene_ || part->second.scene == kAlways) continue;
    // Stamped before the descent, so that templates that refer to each other in a circle end the
    // recursion.
    part->second.scene = scene_;
    keepParts(part->second);
  }
}

void Templates::dropUnused() {
  const auto isUsed = [this](const Entry& entry) { return entry.scene == scene_ || entry.scene == kAlways; };
  // A known template doesn't ask for its parts again. If A is used in scene 4 and its part B was
  // last asked for in scene 3, B gets the stamp 4 here and stays.
  for (const auto& [name, entry] : templates_) {
    if (isUsed(entry)) keepParts(entry);
  }
  std::erase_if(templates_, [&isUsed](const auto& place) {
    const Entry& entry = place.second;
    if (isUsed(entry) && entry.tree) return false;
    if (entry.tree) entry.tree->destroyNow();
    return true;
  });
}

}  // namespace engine
