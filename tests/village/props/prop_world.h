#pragma once

#include <string>

#include "engine/physics/classes.h"
#include "engine/scene/description.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "net/web/recv_global_data.h"
#include "tests/village/actors/actor_world.h"
#include "village/actors/classes.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/props/classes.h"

namespace client {

// Events of content can count here.
struct Counter : engine::Component {
  static void describe(engine::Description& d) { d.operation("Up", &Counter::Up).operation("Down", &Counter::Down); }
  void Up() { ++ups; }
  void Down() { ++downs; }
  int ups = 0, downs = 0;
};

// A small ground with things written as content writes them. The user has the number 1.
struct PropWorld : ActorWorld {
  PropWorld() {
    engine::registerPhysicsClasses();
    RegisterVillageActorsClasses();
    RegisterVillagePropClasses();
    engine::registerClasses<Counter>();
    RecvGlobalData::SetInstance(nullptr);
    RecvGlobalData::Instance().m_lIdx = 1;
    MMOActorManager::ms_fLimitHeight = 5;
  }

  engine::SceneObject& place(const std::string& tree) {
    EXPECT_TRUE(engine::readScene(world, R"({"children": [)" + tree + "]}", "test"));
    return *world.roots().back();
  }
  // A stage whose manager only knows who is there. The first target is where one arrives.
  MMOActorManager& stage(const std::string& targets = R"({"name": "Spawn"})") {
    engine::SceneObject* avatar = world.createStored("Avatar");
    world.create("Model", avatar);
    world.templates().add("Avatar", *avatar);
    engine::SceneObject& object = place(R"({"name": "Stage", "MMOActorManager": {
        "viewerActorTemplate": "template:Avatar", "listPortalTarget": ["Spawn"]}, "children": [)" +
                                        targets + "]}");
    auto* manager = object.get<MMOActorManager>();
    manager->setEnabled(false);
    return *manager;
  }
  MMOActorPlayer& user(std::int64_t idx, engine::Vec3 position = engine::Vec3(0)) {
    MMOActorPlayer& made = actor(position);
    made.SetIdx(idx);
    return made;
  }
};

}  // namespace client
