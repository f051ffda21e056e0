/*
 * Drives the orbit camera with hand-fed time and checks where it comes to rest. start puts the
 * camera on its own line of sight, with the model ahead of it, and calls Init last, when target
 * and distance are set. Positions are compared after settle, because the camera eases towards
 * them; Pitch and Yaw are read right after a drag.
 */
#include <gtest/gtest.h>

#include "avatar/preview/character_viewer_camera_controller.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {
namespace {

using engine::SceneObject;
using engine::Vec3;

struct OrbitCameraTest : testing::Test {
  engine::World world{engine::Clock::Source::Manual};
  SceneObject* object = world.create("Camera");
  SceneObject* model = world.create("Model");

  MMOCharacterViewerCameraController& start(Vec3 euler, float distance = 5) {
    object->setLocalEuler(euler);
    object->setPosition(object->forward() * -distance);
    auto* camera = object->add<MMOCharacterViewerCameraController>();
    camera->target = model;
    camera->distance = distance;
    camera->Init();
    return *camera;
  }
  void settle() {
    // Ten seconds of world time in steps of 0.05.
    for (int i = 0; i < 200; ++i) world.step(0.05f, 0);
  }
};

TEST_F(OrbitCameraTest, EasesToItsDistanceAndLooksAtTheTarget) {
  auto& camera = start({0, 0, 0}, 30);
  EXPECT_EQ(camera.Distance(), 30);
  settle();
  EXPECT_NEAR(object->position().z, -20, 0.01f);
  // Takes 8 from a distance of 20, which is two fifths; nearer to the target the same step would
  // take less.
  camera.Zoom(0.01f);
  settle();
  EXPECT_NEAR(object->position().z, -12, 0.01f) << "a step is a share of the distance";
  camera.Pan(-100, 100);
  settle();
  EXPECT_NEAR(object->position().x, -1, 0.01f);
  EXPECT_NEAR(object->position().y, -1, 0.01f);
  EXPECT_NEAR(object->position().z, -12, 0.01f);
}

TEST_F(OrbitCameraTest, StartsWithThePitchThatItStandsAt) {
  EXPECT_NEAR(start({350, 0, 0}).Pitch(), -10, 0.01f);
  auto& camera = *object->get<MMOCharacterViewerCameraController>();
  object->setLocalEuler({10, 0, 0});
  // The pitch is the angle less 360: 350 became -10, and 10 becomes -350. Orbit then limits it to
  // -80, even without any movement.
  camera.Init();
  EXPECT_NEAR(camera.Pitch(), -350, 0.01f);
  settle();
  EXPECT_NEAR(object->euler().x, 10, 0.1f) << "the same picture";
  camera.Orbit(0, 0);
  EXPECT_EQ(camera.Pitch(), -80);
}

TEST_F(OrbitCameraTest, SidewaysDragsTurnTheModelOrTheCamera) {
  auto& camera = start({0, 0, 0});
  camera.Orbit(0.1f, 0.1f);
  // A drag of 0.1 is worth 20 degrees to the camera; the model gets 10 of them backwards, and -10
  // reads as 350.
  EXPECT_NEAR(model->euler().y, 350, 0.01f) << "half the speed, the other way";
  EXPECT_NEAR(camera.Yaw(), 0, 0.01f);
  EXPECT_EQ(camera.Pitch(), -20);
  camera.rotateTargetY = false;
  camera.Orbit(0.1f, 0);
  EXPECT_NEAR(camera.Yaw(), 20, 0.01f);
}

}  // namespace
}  // namespace client
