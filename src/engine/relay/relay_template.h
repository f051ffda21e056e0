#pragma once

#include <string>

#include "engine/relay/relay_view.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace engine {

// Enters a template for RelayClient::create that consists of a view and this one component.
template <class T>
void addRelayTemplate(World& world, const std::string& name) {
  SceneObject* stored = world.createStored(name);
  stored->add<RelayView>();
  stored->add<T>();
  world.templates().add(name, *stored);
}

}  // namespace engine
