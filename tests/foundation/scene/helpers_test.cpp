/*
 * Builds small scenes from JSON and checks billboards, camera areas, movers and activators as time
 * passes. Each test opens its text, moves the world in steps of an eighth of a second and reads
 * the transforms or the camera back. The screen size is shared by the process, so tests that
 * change it put 1280 by 720 back at their end.
 */
#include <gtest/gtest.h>

#include <array>

#include "engine/graphics/window.h"
#include "engine/render/render_system.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "foundation/scene/billboards.h"
#include "foundation/scene/camera_helpers.h"
#include "foundation/scene/classes.h"
#include "foundation/scene/model_movers.h"
#include "foundation/scene/scene_helpers.h"

using namespace client;
using engine::SceneObject;
using engine::Vec3;

namespace {

struct HelpersTest : testing::Test {
  HelpersTest() {
    // The texts name components by class, so these must be known before a scene is read.
    RegisterSceneHelperClasses();
    engine::RenderSystem::registerComponents();
  }
  // Puts the text's objects into the scene and gives the first.
  SceneObject* open(const std::string& children) {
    EXPECT_TRUE(engine::readScene(world, R"({"children": [)" + children + "]}", "test"));
    // The world is new for each test, so the first root is the first object of the text.
    return world.roots()[0].get();
  }
  void pass(float seconds) {
    for (float done = 0; done < seconds - 0.01f; done += 0.125f) world.step(0.125f, 0);
  }
  engine::World world{engine::Clock::Source::Manual};
};

constexpr const char* kCamera = R"({"name": "Camera", "at": [0, 0, -10], "Camera": {"main": true}})";

TEST_F(HelpersTest, BillboardsTurnOnceASecond) {
  SceneObject* board = open(std::string(R"({"name": "Board", "CameraFacingBillboard": {}}, )") + kCamera);
  SceneObject* camera = world.findObject("Camera");
  pass(0.25f);
  // The board looks against the camera's forward direction, not at its position.
  EXPECT_TRUE(engine::nearlyEqual(board->forward(), {0, 0, -1}));
  camera->setLocalEuler({0, 90, 0});
  // The camera has turned, but at 0.75 seconds the next turn of the board isn't due. A second
  // later the board has followed.
  pass(0.5f);
  EXPECT_TRUE(engine::nearlyEqual(board->forward(), {0, 0, -1}));
  pass(1);
  EXPECT_TRUE(engine::nearlyEqual(board->forward(), {-1, 0, 0}));
}

TEST_F(HelpersTest, AreaOfAGame) {
  engine::setScreenSizeWithoutWindow(1920, 1080);
  open(R"({"name": "Port", "GameViewPort": {"targetCamera": "/Camera"}}, )" + std::string(kCamera));
  // Copied before the screen size goes back, so the checks see the area for 1920 by 1080. The
  // values are shares of the screen: a width of 0.7125 is 1368 pixels and a height of 0.630556 is
  // about 681.
  const engine::Rect area = world.findObject("Camera")->get<engine::Camera>()->viewport;
  engine::setScreenSizeWithoutWindow(1280, 720);
  EXPECT_NEAR(area.x, 0.14375f, 1e-5);
  EXPECT_NEAR(area.y, 0.2125f, 1e-5);
  EXPECT_NEAR(area.width, 0.7125f, 1e-5);
  EXPECT_NEAR(area.height, 0.630556f, 1e-5);
}

TEST_F(HelpersTest, AllScreensShowTheSame) {
  engine::Camera& camera = *open(kCamera)->get<engine::Camera>();
  const auto seenOn = [&camera](int width) {
    engine::setScreenSizeWithoutWindow(width, 720);
    KeepSameView(camera);
    return camera.corners(10);
  };
  // The sizes are applied to one camera in turn, so each call must also undo the one before. The
  // narrow screen shows the usual corners, while the wide one keeps only the height.
  const std::array<Vec3, 4> usual = seenOn(1280), narrow = seenOn(960), wide = seenOn(1600);
  EXPECT_TRUE(engine::nearlyEqual(narrow[0], usual[0]) && engine::nearlyEqual(narrow[2], usual[2]));
  EXPECT_NEAR(wide[2].y, usual[2].y, 1e-3) << "and more at its sides";
  seenOn(960);
  EXPECT_EQ(camera.pixelCorner(), engine::Vec2(0));
  // On the narrow screen the picture keeps the shape of 1280 by 720: 960 * 9 / 16 = 540.
  EXPECT_EQ(camera.pixelSize(), engine::Vec2(960, 540));
  engine::setScreenSizeWithoutWindow(1280, 720);
}

TEST_F(HelpersTest, Movers) {
  open(R"({"name": "Swing", "ModelUpDown": {"Up": [0, 4, 0], "Down": [0, 0, 0], "Speed": 2}},
          {"name": "Float", "at": [7, 9, 7], "ModelUpDown2": {"Up": [0, 4, 0], "Speed": 2}},
          {"name": "Walk", "turn": [0, 90, 0], "ModelLeftRight": {"speed": 2, "tick": 1}},
          {"name": "Turn", "ModelRotate": {"speed": 90}},
          {"name": "Spin", "SimpleRotater": {"speed": [0, 0, 90]}})");
  const auto at = [this](const char* name) { return world.findObject(name); };
  pass(0.25f);
  // Halfway up after a quarter second. The floating one takes its height from Up and Down but
  // keeps its own x and z.
  EXPECT_NEAR(at("Swing")->position().y, 2, 0.01f);
  EXPECT_TRUE(engine::nearlyEqual(at("Float")->position(), {7, 2, 7}));
  pass(0.5f);
  EXPECT_GT(at("Swing")->position().y, 0.5f) << "on the way back";
  // Turned by 90 degrees, its left points along z, so 0.75 seconds at speed 2 make 1.5. The
  // turning ones reach 0.75 * 90 = 67.5 degrees.
  EXPECT_NEAR(at("Walk")->position().z, 1.5f, 0.01f) << "to its own left";
  EXPECT_NEAR(at("Turn")->euler().y, 67.5f, 0.01f);
  EXPECT_NEAR(at("Spin")->euler().z, 67.5f, 0.01f);
  pass(1);
  // The walk turns round after its tick of one second, so by 1.75 seconds it is on its way back.
  EXPECT_LT(at("Walk")->position().z, 1.5f);
  at("Turn")->get<ModelRotate>()->Stop();
  const float angle = at("Turn")->euler().y;
  pass(0.5f);
  EXPECT_EQ(at("Turn")->euler().y, angle);
}

TEST_F(HelpersTest, SwitchingOthers) {
  // The text contains a bracket followed by a quote, which would end a plain raw string, hence the
  // json delimiter.
  open(R"json({"name": "Trigger", "active": false, "ActiveTrigger": {"onActive": "/Timer:SetActiveDelayed(0)"}},
          {"name": "Timer", "DelayedActivator": {"target": "/Lamp"}},
          {"name": "Lamp", "active": false})json");
  SceneObject* lamp = world.roots()[2].get();
  // Switching the trigger on calls the timer. Even with a delay of 0 the lamp waits for a world
  // step.
  world.roots()[0]->setActive(true);
  EXPECT_FALSE(lamp->active()) << "not inside the call";
  pass(0.25f);
  EXPECT_TRUE(lamp->active());
}

}  // namespace
