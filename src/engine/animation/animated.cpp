/*
 * Keeps one list of enabled animated components for all worlds; each world's animation phase walks
 * it and moves only its own members, by that world's frame time.
 */
#include "engine/animation/animated.h"

#include "engine/core/active_list.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

ActiveList<Animated>& active() {
  static ActiveList<Animated> list;
  return list;
}

}  // namespace

void Animated::onEnable() { active().join(*this); }
void Animated::onDisable() { active().leave(*this); }

void installAnimation(World& world) {
  world.addPhase(Phase::Animation, [&world] {
    for (Animated& animated : active()) {
      if (&animated.world() == &world) animated.animate(world.clock().deltaTime());
    }
  });
}

}  // namespace engine
