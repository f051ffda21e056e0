#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

// The components that get one kind of per-frame callback. Members may join and leave while it runs:
// who leaves is no longer called, who joins is called from the next time on.
struct CallbackLine {
  std::vector<Component*> members;
  std::size_t holes = 0;

  void join(Component& component, Component::Line line) {
    component.lines_[line] = this;
    component.places_[line] = static_cast<std::uint32_t>(members.size());
    members.push_back(&component);
  }

  void leave(Component& component, Component::Line line) {
    members[component.places_[line]] = nullptr;
    component.lines_[line] = nullptr;
    ++holes;
  }

  template <void (Component::*Callback)()>
  void run(Component::Line line) {
    if (holes > 0) compact(line);
    const std::size_t count = members.size();
    for (std::size_t i = 0; i < count; ++i) {
      if (Component* component = members[i]) (component->*Callback)();
    }
  }

 private:
  void compact(Component::Line line) {
    std::size_t kept = 0;
    for (Component* component : members) {
      if (component == nullptr) continue;
      component->places_[line] = static_cast<std::uint32_t>(kept);
      members[kept++] = component;
    }
    members.resize(kept);
    holes = 0;
  }
};

}  // namespace engine
