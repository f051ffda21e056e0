/*
 * Connects components to scene objects by path and writes such paths out. Child binding fills only
 * references that are still empty, while the path search serves references written relative to an
 * owner, from the root or to a template.
 */
#include "engine/scene/binding.h"

#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/component.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace engine {

void BindContext::problem(std::string_view what) const { logWarning(place + ": " + std::string(what)); }

std::vector<const Field*> bindChildren(Component& component) {
  std::vector<const Field*> missing;
  const SceneObject& object = component.object();
  for (const Field& field : component.classInfo().description->fields()) {
    if (field.type->refer == nullptr) continue;
    void* reference = field.in(static_cast<void*>(&component));
    if (!field.type->refersToNothing(reference)) continue;
    SceneObject* child = object.find(field.path.empty() ? field.name : field.path);
    // A child that is found can still be refused by the field's type; then it counts as missing
    // just like an absent one, though only expected fields are reported.
    const bool isFound = child != nullptr && field.type->refer(reference, child);
    if (!isFound && field.isExpected) missing.push_back(&field);
  }
  return missing;
}

namespace detail {

SceneObject* findForBinding(const BindContext& context, std::string_view path) {
  constexpr std::string_view kTemplate = "template:";
  if (path.starts_with(kTemplate)) {
    return World::current().templates().find(path.substr(kTemplate.size()));
  }
  SceneObject* from = context.owner;
  if (from == nullptr) return nullptr;
  if (path.starts_with('/')) {
    from = &from->root();
    path.remove_prefix(1);
    return from->find(path);
  }
  // Each step up eats its part of the path: from Lamp in Hall in House, "../../Door" climbs to
  // House and looks for "Door". At the root the climb ends, and what is left goes to the ordinary
  // search.
  while ((path == ".." || path.starts_with("../")) && from->parent()) {
    from = from->parent();
    path.remove_prefix(path.size() == 2 ? 2 : 3);
  }
  return path.empty() || path == "." ? from : from->find(path);
}

void writeObjectPath(const SceneObject* object, JsonWriter& writer) {
  if (object) {
    writer.value(std::string_view("/" + object->path()));
  } else {
    writer.null();
  }
}

}  // namespace detail
}  // namespace engine
