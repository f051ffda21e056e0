/*
 * Checks how a camera converts between world, screen and viewport places, and how the right camera
 * is found in a world. Conversions are tested there and back with a turned camera, in perspective
 * and orthographic mode. Lookups run on a scene read from text.
 */
#include "engine/render/camera.h"

#include <gtest/gtest.h>

#include "engine/graphics/window.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z; }

TEST(Camera, TurnsScreenPointsIntoPlacesAndBack) {
  // Fixes the pixel size the conversions rely on, so the middle of the screen is (640, 360).
  setScreenSizeWithoutWindow(1280, 720);
  World world(Clock::Source::Manual);
  SceneObject* object = world.create("camera");
  auto* camera = object->add<Camera>();
  object->setPose({3, 2, -5}, fromEuler({10, 40, 0}));

  const Vec3 ahead = object->toWorld({0, 0, 7});
  // The third number is the distance ahead of the camera, not a value from 0 to 1. screenToWorld
  // needs it to find the place again.
  expectNear(camera->worldToScreen(ahead), {640, 360, 7});
  // Right of the camera is right on the screen, and up is up.
  EXPECT_GT(camera->worldToScreen(ahead + object->right()).x, 640);
  EXPECT_GT(camera->worldToScreen(ahead + object->up()).y, 360);

  for (const bool flat : {false, true}) {
    camera->orthographic = flat;
    // The right half of the screen, x from 640 to 1280 with its middle at 960. A point right of
    // the camera's axis must land beyond that.
    camera->viewport = {0.5f, 0, 0.5f, 1};
    const Vec3 point = object->toWorld({1, -0.5f, 12});
    const Vec3 screen = camera->worldToScreen(point);
    EXPECT_GT(screen.x, 960);
    expectNear(camera->screenToWorld(screen), point);
    const Ray ray = camera->screenRay(Vec2(screen));
    // The cross product of parallel directions is zero, so this holds when the ray runs through
    // the point.
    expectNear(glm::cross(ray.direction, normalizedOrZero(point - ray.origin)), Vec3(0));
    const auto corners = camera->corners(12);
    // Corner 0 is the lower left of the view at that distance and corner 2 the upper right, where
    // the viewport runs from 0 to 1.
    expectNear(camera->worldToViewport(corners[0]), {0, 0, 12});
    expectNear(camera->worldToViewport(corners[2]), {1, 1, 12});
  }
}

TEST(Camera, IsFoundByWhatItIsFor) {
  World world(Clock::Source::Manual);
  // Must come before the scene is read, so that the key Camera is known.
  registerClasses<Camera>();
  ASSERT_TRUE(readScene(world, R"({"children": [
      {"name": "Game", "Camera": {"main": true, "cullingMask": 1}},
      {"name": "Interface", "Camera": {"clear": "Depth", "cullingMask": 32, "depth": 5}}]})",
                        "scene"));
  auto* game = world.findObject("Game")->get<Camera>();
  auto* interface = world.findObject("Interface")->get<Camera>();
  EXPECT_EQ(Camera::main(world), game);
  EXPECT_EQ(Camera::forLayer(world, 5), interface);
  EXPECT_EQ(Camera::forLayer(world, 7), nullptr);
  EXPECT_EQ(interface->clear, ClearMode::Depth);
  game->setEnabled(false);
  // A disabled camera doesn't count, and the other one doesn't take its place because it isn't
  // marked as main.
  EXPECT_EQ(Camera::main(world), nullptr);
}

}  // namespace
}  // namespace engine
