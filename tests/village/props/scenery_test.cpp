/*
 * Steps small scenes through time and checks props that react to where things are or how long they
 * have run: a wall before the camera, a marked camping area, a delayed line and an animated
 * material. Expected moments are probed from both sides where they matter, so a change that comes
 * too early fails as well as one that comes too late. Materials are compared by pointer, which
 * tells the original from a copy with equal values.
 */
#include <gtest/gtest.h>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/render_system.h"
#include "tests/village/props/prop_world.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/target_attach_camera.h"
#include "village/props/mmo_camera_blocker.h"
#include "village/props/mmo_camping_area.h"
#include "village/props/mmo_material_property_animator.h"

namespace client {
namespace {

using engine::Vec3;

// The scene texts name renderers, so the render classes must be registered before a test reads its
// scene.
struct SceneryTest : testing::Test, PropWorld {
  SceneryTest() { engine::RenderSystem::registerComponents(); }
  static std::string shaderOf(const engine::Renderer& renderer) { return renderer.sharedMaterial()->shader()->name(); }
};

// The wall spans z from 4.5 to 5.5, between the camera at 10 and the user at the origin. At z = 4
// the camera has passed it and nothing is left to fade.
TEST_F(SceneryTest, AWallBeforeTheCameraFadesAndComesBack) {
  ground({0, 0, 0}, {20, 20});
  engine::SceneObject& wall = box({0, 1, 5}, {4, 4, 1}, CommonActorUnitValue::g_iWallLayer);
  auto& renderer = *wall.add<engine::MeshRenderer>();
  const auto own = std::make_shared<engine::Material>("Unlit");
  renderer.setSharedMaterial(own);
  wall.add<MMOCameraBlocker>();
  engine::SceneObject* eye = world.create("Camera");
  eye->setPosition({0, 1, 10});
  eye->add<engine::Camera>();
  eye->add<TargetAttachCamera>()->SetTarget(&user(1));

  run(0.65f);
  // The fade works on a material with a transparent shader. After 0.65 seconds its alpha is still
  // on the way, and half a second later it has reached its final value.
  ASSERT_EQ(shaderOf(renderer), "UnlitTransparent");
  const float half = renderer.sharedMaterial()->getFloat("_Alpha");
  EXPECT_TRUE(half < 0.9f && half > 0.5f) << half;
  run(0.5f);
  EXPECT_FLOAT_EQ(renderer.sharedMaterial()->getFloat("_Alpha"), MMOCameraBlocker::FADE_OUT_ALPHA);
  eye->setPosition({0, 1, 4});
  run(1);
  EXPECT_EQ(renderer.sharedMaterial(), own);
}

// The box is 4 wide around the origin and so reaches from -2 to 2: a player at x = 1 is inside and
// one at x = 3 is outside, though the ground carries both.
TEST_F(SceneryTest, NoTentsWhereAnAreaIsMarked) {
  engine::SceneObject& areas = place(R"({"name": "Areas", "MMOCampingManager": {}, "children": [
      {"name": "Square", "BoxCollider": {"size": [4, 0.2, 4]}, "MMOCampingArea": {"m_kNoAreaObj": "Marker"},
       "children": [{"name": "Marker", "active": false}]}]})");
  stage().CreateLocalPlayerActor(1);
  const engine::SceneObject* marker = areas.find("Square/Marker");
  // The 0.35 seconds give the area time to notice the move before the static reference is read as
  // a yes or no.
  const auto standsOn = [this](Vec3 place) {
    MMOActorManager::ms_kLocalPlayer->SetPosImm3(place);
    run(0.35f);
    return static_cast<bool>(MMOCampingManager::ms_kCurCampingArea);
  };
  ground({0, 0, 0}, {20, 20});
  EXPECT_TRUE(standsOn({1, 0, 1}));
  EXPECT_FALSE(standsOn({3, 0, 1}));
  // The marker starts inactive, is still shown after 2.9 seconds and has gone by 3.1.
  EXPECT_TRUE(MMOCampingManager::Instance()->PlayNoArea());
  run(2.9f);
  EXPECT_TRUE(marker->active());
  run(0.2f);
  EXPECT_FALSE(marker->active());
  EXPECT_TRUE(standsOn({1, 0, 1}));
  areas.destroyNow();
  EXPECT_FALSE(MMOCampingManager::ms_kCurCampingArea);
}

// With a delay of 1 and a duration of 2, the line is absent 0.9 seconds after the lamp goes on,
// present at 1.1 and gone again at 3.1.
TEST_F(SceneryTest, ALineFollowsWhatItBelongsToWithItsDelays) {
  engine::SceneObject& line = place(R"({"name": "Line", "LineRenderer": {}, "MMOLineRendererONOFF": {
      "IndexObj": "Lamp", "m_fActiveDelay": 1, "m_fDuration": 2}, "children": [{"name": "Lamp", "active": false}]})");
  const auto shows = [&](float seconds) {
    run(seconds);
    return line.get<engine::LineRenderer>()->enabled();
  };
  EXPECT_FALSE(shows(0.5f));
  line.find("Lamp")->setActive(true);
  EXPECT_FALSE(shows(0.9f));
  EXPECT_TRUE(shows(0.2f));
  EXPECT_FALSE(shows(2));
  // Off and on within one frame goes unnoticed. A restart would show the line from second 1 to
  // second 3, so its absence after two seconds proves there was none. The later pause of 0.1
  // seconds is what lets the off state be seen.
  line.find("Lamp")->setActive(false);
  line.find("Lamp")->setActive(true);
  EXPECT_FALSE(shows(2));
  line.find("Lamp")->setActive(false);
  run(0.1f);
  line.find("Lamp")->setActive(true);
  run(0.5f);
  line.find("Lamp")->setActive(false);
  EXPECT_FALSE(shows(1)) << "it went before the line came";
}

// Both curves rise in a straight line over 2 seconds, so one second in they are halfway: alpha
// goes from 1 towards 0 and reads 0.5, and green does the same because the target is pure red.
TEST_F(SceneryTest, AMaterialChangesForAWhileAndIsItselfAgain) {
  engine::SceneObject& effect = place(R"({"name": "Glow", "MMOMaterialPropertyAnimator": {"targetRenderer": "Lamp",
      "curveData": {"duration": 2, "curves": [{"propertyName": "_Alpha", "targetValue": 0, "curve": [[0, 0], [1, 1]]},
        {"propertyName": "_Color", "propertyType": "Color", "targetColor": "#FF0000", "curve": [[0, 0], [1, 1]]}]}},
      "children": [{"name": "Lamp", "MeshRenderer": {"materials": [{"shader": "Unlit"}]}}]})");
  const auto& renderer = *effect.find<engine::MeshRenderer>("Lamp");
  const auto own = renderer.sharedMaterial();
  ASSERT_TRUE(own);
  run(1);
  EXPECT_EQ(renderer.sharedMaterial(), own);
  effect.get<MMOMaterialPropertyAnimator>()->Play();
  run(1);
  EXPECT_NEAR(renderer.sharedMaterial()->getFloat("_Alpha"), 0.5f, 0.02f);
  EXPECT_NEAR(renderer.sharedMaterial()->getColor("_Color").g, 0.5f, 0.02f);
  run(1.1f);
  // After 2.1 seconds the very same material is back, with its alpha at 1, so other users of it
  // see no lasting change.
  EXPECT_EQ(renderer.sharedMaterial(), own);
  EXPECT_EQ(own->getFloat("_Alpha"), 1);
}

}  // namespace
}  // namespace client
