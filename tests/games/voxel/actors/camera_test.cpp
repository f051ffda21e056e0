/*
 * Checks where the camera stands as the player turns, runs, zooms or has a wall behind him.
 * Distances are taken from the eyes, which are the player's place plus the camera's target offset.
 * Except at zoom 0, where the camera is in the eyes, the expected distance is the zoom plus 0.75,
 * so the full zoom of 2 gives 2.75.
 */
#include <algorithm>
#include <utility>

#include "tests/games/voxel/actors/actor_scene.h"

namespace client {
namespace {

using engine::Vec3;

struct CameraTest : ActorScene {
  // Starts again with a zoom of 2 in place of the scene's 0; this also turns the view down to 40
  // again.
  CameraTest() { camera->InitCamera(*player, 2); }
  Vec3 eye() const { return place() + camera->GetTargetLocalPos(); }
  float distance() const { return glm::distance(camera->object().position(), eye()); }
  void buildsBehind(float fDistance, BlockVoxel_BlockType eType) {  // the player looks along z
    for (int y = kFloor + 1; y < kFloor + 6; ++y) {
      // Behind is towards smaller z. For 1.5 the row is 8 - 1.5 - 0.5 = 6, and its near side at
      // 6.5 is 1.5 from the player.
      for (int x = 6; x < 11; ++x) put({x, y, engine::roundToInt(kMiddle.z - fDistance - 0.5f)}, eType);
    }
    settle();
  }
};

TEST_F(CameraTest, StandsBehindAndLooksWhereThePlayerLooks) {
  run(1);
  EXPECT_NEAR(distance(), 2.75f, 0.01f);
  EXPECT_NEAR(player->GetCameraRotatePitch(), 40, 0.01f) << "down to where one digs";
  player->SetCameraRotateYaw(90);
  player->SetCameraRotatePitch(0);
  frame();
  EXPECT_LT(glm::distance(camera->object().forward(), Vec3{1, 0, 0}), 0.01f);
  EXPECT_LT(camera->object().position().x, eye().x - 2.7f);
}

TEST_F(CameraTest, StaysOutOfWalls) {
  player->SetCameraRotatePitch(0);
  buildsBehind(1.5f, Stone);
  frame();
  EXPECT_NEAR(camera->GetZoom(), 0.65f, 0.02f);
  // This leaves 0.1 to the wall at 1.5.
  EXPECT_NEAR(distance(), 1.4f, 0.02f);
  buildsBehind(1.5f, TreeLeafesTransparent);
  run(1);
  EXPECT_NEAR(camera->GetZoom(), 2, 0.02f) << "leaves are no wall";

  buildsBehind(0.5f, Stone);
  frame();
  EXPECT_EQ(distance(), 0) << "no room: it looks out of the eyes";
  camera->SetGroundPicking(false);
  run(1);
  EXPECT_NEAR(distance(), 2.75f, 0.02f);
}

TEST_F(CameraTest, ZoomsBetweenTheEyesAndBehind) {
  player->SetCameraRotatePitch(0);
  camera->AddZoom(-5);
  run(1);
  EXPECT_EQ(distance(), 0);
  camera->AddZoom(0.1f);
  run(1);
  // The -5 before had stopped at 0 and left no debt, so 0.1 takes effect at once.
  EXPECT_NEAR(distance(), 0.85f, 0.01f);
  camera->AddZoom(9);
  run(1);
  EXPECT_NEAR(distance(), 2.75f, 0.01f);
}

TEST_F(CameraTest, RunsAlongWithoutJerks) {
  player->SetCameraRotateYaw(90);
  for (const float frames : {30.0f, 60.0f, 144.0f}) {  // a second
    stands({2, kGround, 8});
    float before = 0, slowest = 1, fastest = 0;
    for (int i = 0; i < 60; ++i) {
      player->MoveDir(0);
      // Steps the world directly, because frame() has a fixed length.
      sample.world.step(1 / frames);
      // The first way is measured from 0 and means nothing; it falls among the 20 that are
      // skipped.
      const float way = camera->object().position().x - std::exchange(before, camera->object().position().x);
      if (i < 20) continue;  // it sets out
      slowest = std::min(slowest, way);
      fastest = std::max(fastest, way);
    }
    // He runs two blocks a second, so at 30 frames each one moves the camera by 0.067.
    EXPECT_NEAR(slowest, 2 / frames, 0.002f) << frames;
    EXPECT_NEAR(fastest, 2 / frames, 0.002f) << frames;
  }
}

TEST_F(CameraTest, GlidesToItsPlace) {
  run(1);
  const Vec3 before = camera->object().position();
  player->SetPose({kMiddle + Vec3{3, 0, 3}, engine::kNoRotation});
  camera->SetFollow(1);
  run(0.1f);
  // The player has jumped by about 4.2, of which the camera may have covered only a part so far.
  EXPECT_LT(glm::distance(camera->object().position(), before), 1.5f);
  run(1.2f);
  EXPECT_NEAR(distance(), 2.75f, 0.01f);
}

}  // namespace
}  // namespace client
