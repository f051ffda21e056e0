/*
 * Builds a small world by hand for tests of avatars: boxes for ground or walls, a navigation mesh
 * baked from them, and avatars put on top. The world has a manual clock, so tests move it on
 * through run or by stepping it themselves. Boxes have to be there before findWays, because the
 * mesh is baked from what the world holds at that moment.
 */
#pragma once

#include <bit>

#include "engine/navigation/nav_agent.h"
#include "engine/navigation/nav_baker.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/scene/class_info.h"
#include "engine/scene/world.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

// Ground made of boxes, and avatars on it.
struct ActorWorld {
  engine::World world{engine::Clock::Source::Manual};

  engine::SceneObject& box(engine::Vec3 position, engine::Vec3 size, std::uint32_t mask,
                           engine::SceneObject* parent = nullptr) {
    engine::SceneObject* object = world.create("box", parent);
    object->setPosition(position);
    // The layer is the index of the lowest set bit, so a mask of 8 gives layer 3; a mask should
    // name just one layer.
    object->setLayer(std::countr_zero(mask));
    object->add<engine::BoxCollider>()->setSize(size);
    return *object;
  }
  // Its top is at that height.
  engine::SceneObject& ground(engine::Vec3 top, engine::Vec2 size,
                              std::uint32_t mask = CommonActorUnitValue::g_iGroundLayer) {
    return box(top - engine::Vec3(0, 0.1f, 0), {size.x, 0.2f, size.y}, mask);
  }
  void findWays() {
    engine::Navigation::of(world).setMesh(
        engine::bakeNavMesh(world, CommonActorUnitValue::GroundArea | CommonActorUnitValue::g_iWallLayer, {}, "test"));
  }
  // As the manager makes them: the model is the first child.
  template <class Actor = MMOActorPlayer>
  Actor& actor(engine::Vec3 position, bool agent = false) {
    engine::SceneObject* object = world.create("avatar");
    if (agent) object->add<engine::NavAgent>();
    world.create("Model", object);
    auto* actor = object->add<Actor>();
    actor->SetPosImm3(position);
    return *actor;
  }
  void run(float seconds, float frame = 1 / 60.0f) {
    // Rounded to the nearest whole step: 0.1 s at 1/60 makes 6.
    for (int i = 0; i < static_cast<int>(seconds / frame + 0.5f); ++i) world.step(frame);
  }
};

inline float levelDistance(engine::Vec3 a, engine::Vec3 b) { return glm::length(engine::Vec2(a.x - b.x, a.z - b.z)); }

}  // namespace client
