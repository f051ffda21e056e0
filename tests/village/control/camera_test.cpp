/*
 * Puts the follow camera behind a player on a small stage and checks where it goes. Zoom, yaw and
 * the player's place are set in one call and approached over simulated time, so the world has to
 * run between setting a value and reading the result. The constructor opens the stage and waits
 * for the walk out of the portal, so that each test starts from a camera at rest.
 */
#include <glm/geometric.hpp>

#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "tests/village/control/stage.h"

namespace client {
namespace {

using engine::Vec3;

class FollowCameraTest : public StageTest {
 protected:
  FollowCameraTest() {
    open();
    run(8);  // Ann has come out of the portal, and the camera to her
  }
  static TargetAttachCamera& follow() { return *TargetAttachCamera::Instance(); }
  static Vec3 seen() { return camera().object().position(); }
  // The type is chosen once for both fingers, before either is added: with no finger down the call
  // puts both down, otherwise it moves them. They lie evenly about x 640, so 100 gives 590 and
  // 690.
  void pinch(float distance) {
    const auto type =
        input.touchCount() == 0 ? engine::InputEvent::Type::FingerDown : engine::InputEvent::Type::FingerMove;
    input.add({.type = type, .id = 0, .position = {640 - distance / 2, 360}});
    input.add({.type = type, .id = 1, .position = {640 + distance / 2, 360}});
    world.step(0.02f);
  }
};

TEST_F(FollowCameraTest, StandsBehindAndAboveAndLooksLessSteeplyFromNearby) {
  const Vec3 offset = seen() - ann().object().position();
  EXPECT_NEAR(offset.x, 0, 0.05f);
  EXPECT_LT(offset.z, -3);
  EXPECT_GT(offset.y, 1.5f);
  EXPECT_FLOAT_EQ(follow().GetPitch(), 25);
  follow().SetZoom(9);
  run(4);
  EXPECT_FLOAT_EQ(follow().GetPitch(), 40);
  EXPECT_FLOAT_EQ(follow().GetZoom(), 9);
  for (int i = 0; i < 2; ++i) {  // the second time restores nothing
    follow().RestoreZoom();
    run(2);
    EXPECT_FLOAT_EQ(follow().GetZoom(), 4);
  }
}

TEST_F(FollowCameraTest, StaysInsideItsBoxAndBelowAJump) {
  ann().SetPosImm3({0, 0, 0});
  run(4);
  const Vec3 before = seen();
  ann().SetPosImm3({0, 4, 0});
  world.step(0.02f);
  // The avatar rises by 4 at once, but in the single step since then the camera may follow by
  // little more than 1.
  EXPECT_LT(seen().y, before.y + 1.01f);
  ann().SetPosImm3({18, 0, 0});
  run(6);
  EXPECT_NEAR(seen().x, 10, 0.05f) << "at the edge of 20 by 20 around the middle";
}

TEST_F(FollowCameraTest, StaysAboveAHillBehindThePlayer) {
  ann().SetPosImm3({0, 0, 0});
  ground({0, 1.5f, -5}, {40, 3, 6});
  run(4);
  EXPECT_GT(seen().y, 3.4f);
}

TEST_F(FollowCameraTest, TwoFingersZoomButNotDuringATimedZoom) {
  pinch(100);
  // The distance shrinks from 100 to 20 in steps of 8. The later loop widens it from 28 to 180.
  for (int i = 1; i <= 10; ++i) pinch(100 - 8.0f * static_cast<float>(i));
  EXPECT_GT(follow().GetZoom(), 4.1f);
  EXPECT_TRUE(TargetAttachCamera::IsPinched()) << "the stick rests meanwhile";
  follow().ZoomDuration(5, 0.5f, 0);
  for (int i = 1; i <= 20; ++i) pinch(20 + 8.0f * static_cast<float>(i));
  EXPECT_FALSE(TargetAttachCamera::IsPinched());
  EXPECT_GT(follow().GetZoom(), 4.7f) << "the same way with the fingers alone leads to 3";
}

TEST_F(FollowCameraTest, TurnsInTimeShakesAndComesToRest) {
  follow().YawDuration(90, 1, 0);
  run(0.5f);
  EXPECT_NEAR(follow().GetYaw(), 45, 3);
  run(5);
  EXPECT_FLOAT_EQ(follow().GetYaw(), 90);
  const Vec3 still = seen();
  follow().Shock(50, 1);
  world.step(0.02f);
  EXPECT_GT(glm::distance(seen(), still), 0.01f);
  run(1.1f);
  EXPECT_LT(glm::distance(seen(), still), 0.01f);
}

TEST_F(FollowCameraTest, ItsZoomIsKeptInAFile) {
  const std::string folder = testing::TempDir() + "follow_camera";
  const engine::Folders folders(engine::Folders::below(folder));
  follow().SetZoom(8.5f);
  run(3);
  follow().SaveZoomData();
  // Another zoom has to be in place before loading, or finding 8.5 would prove nothing about the
  // file.
  follow().SetImmZoom(3, 20);
  follow().LoadZoomData();
  follow().SetStartYawEffect(true);
  follow().onStart();
  run(5);
  EXPECT_FLOAT_EQ(follow().GetZoom(), 8.5f);
  engine::removeFolder(folder);
}

}  // namespace
}  // namespace client
