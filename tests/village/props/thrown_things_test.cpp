/*
 * Follows a thrown die and a fired shot from start to disappearance, and reads kinds of ground
 * from the colours of a texture. The thrown things destroy themselves, so the tests hold them in
 * references that turn false once the object has gone. The ground is asked for through a static
 * function, whose answer depends on whether a map has been initialised and still exists.
 */
#include <gtest/gtest.h>

#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/render_system.h"
#include "tests/village/props/prop_world.h"
#include "village/actors/mmo_actor_dice.h"
#include "village/actors/mmo_actor_projectile.h"
#include "village/actors/mmo_area_index_checker.h"

namespace client {
namespace {

using engine::Color32;
using engine::Vec3;

struct ThrownThingsTest : testing::Test, PropWorld {
  ThrownThingsTest() { engine::RenderSystem::registerComponents(); }
};

// Counted from the throw, the mesh is hidden at 1.3 seconds and visible at 1.9, when the die is
// above 1.5 although it began at height 1. At 2.7 it lies at its target, at 5.8 it is still there
// and by 6.3 it has gone.
TEST_F(ThrownThingsTest, ADieShowsWhenTheHandOpensHopsToItsPlaceAndGoes) {
  engine::Ref<engine::SceneObject> die = &place(R"({"name": "Die", "at": [0, 1, 0], "MMOActorDice": {},
      "children": [{"name": "Model", "MeshRenderer": {}}]})");
  const auto* mesh = die->find<engine::MeshRenderer>("Model");
  die->get<MMOActorDice>()->DoDice({0, 0, 3}, 4);
  run(1.3f);
  EXPECT_FALSE(mesh->enabled());
  run(0.6f);
  EXPECT_TRUE(mesh->enabled());
  EXPECT_GT(die->position().y, 1.5f);
  run(0.8f);
  EXPECT_LT(glm::distance(die->position(), Vec3(0, 0, 3)), 0.001f);
  run(3.1f);
  EXPECT_TRUE(die);
  run(0.5f);
  EXPECT_FALSE(die) << "it has no movement for that face, and goes all the same";
}

// The child is inactive at 0.05 seconds and active at 0.55, when the shot has reached its target.
// By 1.1 the whole object has gone.
TEST_F(ThrownThingsTest, AShotFliesFromTheHandAndVanishesWhereItLands) {
  engine::Ref<engine::SceneObject> shot =
      &place(R"({"name": "Shot", "MMOActorProjectile": {}, "children": [{"name": "Drop"}]})");
  shot->get<MMOActorProjectile>()->DoFire({0, 0, 1.2f}, nullptr);
  run(0.05f);
  EXPECT_FALSE(shot->child(0)->active());
  run(0.5f);
  EXPECT_TRUE(shot->child(0)->active());
  EXPECT_LT(glm::distance(shot->position(), Vec3(0, 0, 1.2f)), 0.001f);
  run(0.55f);
  EXPECT_FALSE(shot);
}

TEST_F(ThrownThingsTest, TheGroundIsReadFromAPaintedMap) {
  // Seen from above: north is up.
  engine::Image picture(3, 2, {40, 40, 40, 255});
  picture.at(0, 0) = {255, 0, 0, 255};
  picture.at(1, 0) = {0, 255, 0, 255};
  picture.at(0, 1) = {0, 0, 255, 255};
  picture.at(1, 1) = {255, 255, 0, 255};
  // Turned by 90 degrees the picture lies flat, covering x from -5 to 25 and z from -10 to 10.
  // Each of its 3 by 2 pixels is thus 10 by 10, with centres at x = 0, 10, 20 and z = 5, -5, where
  // the samples below are taken.
  engine::SceneObject& map = place(R"({"name": "Map", "at": [10, 0, 0], "turn": [90, 0, 0], "size": [30, 20, 1],
      "MeshRenderer": {}, "MMOAreaIndexChecker": {}})");
  const auto material = std::make_shared<engine::Material>("Unlit");
  material->setTexture(engine::Material::mainTexture(), std::make_shared<engine::Texture>(picture));
  map.get<engine::Renderer>()->setSharedMaterial(material);
  MMOActorPlayer& ann = user(1);
  const auto groundAt = [&ann](float x, float z) { return MMOAreaIndexChecker::GetAreaIndex({x, 0, z}, ann); };
  EXPECT_EQ(groundAt(0, 5), MMOAreaIndexChecker::None) << "no map yet";
  map.get<MMOAreaIndexChecker>()->Init();
  // Init hides the picture, which serves for reading and not for showing.
  EXPECT_FALSE(map.get<engine::Renderer>()->enabled());
  EXPECT_EQ(groundAt(0, 5), MMOAreaIndexChecker::Sand);
  EXPECT_EQ(groundAt(10, 5), MMOAreaIndexChecker::Grass);
  EXPECT_EQ(groundAt(0, -5), MMOAreaIndexChecker::Swamp);
  EXPECT_EQ(groundAt(10, -5), MMOAreaIndexChecker::Dirt);
  // This falls on a pixel of the third column, which kept the dark fill colour and matches no kind
  // of ground.
  EXPECT_EQ(groundAt(20, -5), MMOAreaIndexChecker::None);
  EXPECT_EQ(groundAt(-1e9f, 1e9f), MMOAreaIndexChecker::Sand) << "beyond it its edge goes on";
  map.destroyNow();
  EXPECT_EQ(groundAt(0, 5), MMOAreaIndexChecker::None);
}

}  // namespace
}  // namespace client
