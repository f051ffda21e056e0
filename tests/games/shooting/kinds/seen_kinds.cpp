/*
 * Walks through the scene's active objects and asks the functions in the table of kinds about
 * their components. A kind's bit is set once a function says yes and is never cleared, so the set
 * grows from one look() to the next. Which kinds a component can be asked about depends on its
 * class alone and is worked out once for each class.
 */
#include "tests/games/shooting/kinds/seen_kinds.h"

#include <type_traits>
#include <variant>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/shooting/actor/fx_follow_chunk.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/match/shooting_spawner.h"
#include "games/shooting/track/chunk_item.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/shooting_dead_phase.h"
#include "games/shooting/weapon/shooting_laser.h"
#include "tests/games/shooting/kinds/kinds.h"

namespace client {
namespace {

// The second parameter only lets the compiler deduce T from the alternative that std::visit has
// picked; its value isn't used.
template <class T>
bool isA(const engine::Component& component, Kind::IsShownBy<T>) {
  return dynamic_cast<const T*>(&component) != nullptr;
}
// The cast isn't checked. It holds because look() asks only about kinds that kindsOf() has found
// fitting with isA().
template <class T>
bool shows(const engine::Component& component, Kind::IsShownBy<T> isShownBy) {
  return isShownBy(static_cast<const T&>(component));
}

}  // namespace

void SeenKinds::look(const engine::World& world) {
  for (const auto& root : world.roots()) look(*root);
}

void SeenKinds::look(const engine::SceneObject& object) {
  // Leaves out the whole branch, children included.
  if (!object.active()) return;
  for (const auto& component : object.components()) {
    for (const std::size_t kind : kindsOf(*component)) {
      if (seen_[kind]) continue;
      seen_[kind] =
          std::visit([&](auto isShownBy) { return shows(*component, isShownBy); }, allKinds()[kind].isShownBy);
    }
  }
  for (const auto& child : object.children()) look(*child);
}

const std::vector<std::size_t>& SeenKinds::kindsOf(const engine::Component& component) {
  // An empty list is kept as well, so a class without kinds isn't examined again. The returned
  // reference survives later insertions, as a rehash doesn't move the map's elements.
  const auto [entry, isNew] = kindsOf_.try_emplace(&component.classInfo());
  for (std::size_t kind = 0; isNew && kind < allKinds().size(); ++kind) {
    const auto isAsked = [&](auto isShownBy) { return isA(component, isShownBy); };
    if (std::visit(isAsked, allKinds()[kind].isShownBy)) entry->second.push_back(kind);
  }
  return entry->second;
}

}  // namespace client
