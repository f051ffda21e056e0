/*
 * Feeds positions to a networked avatar and a target to a camera, then checks where each is after
 * an exact number of steps. The avatar is either given a single point or led along a list of them;
 * the camera closes in on its place little by little. As the clock is manual, the expected places
 * can be written down as numbers.
 */
#include <gtest/gtest.h>

#include "tests/village/actors/actor_world.h"
#include "village/actors/camera_manager.h"
#include "village/actors/mmo_actor_net.h"

namespace client {
namespace {

using engine::Vec3;

struct SampledMovementTest : testing::Test, ActorWorld {
  SampledMovementTest() { engine::registerClasses<MMOActorNet, CameraManager>(); }
};

TEST_F(SampledMovementTest, AnAvatarFollowsThePointsThatItHears) {
  auto& ann = actor<MMOActorNet>({0, 0, 0});
  const auto at = [&ann] { return ann.object().position(); };
  ann.SetRecvSyncData(Vec3(4, 0, 1), Vec3(0));
  run(0.1f);
  EXPECT_EQ(at(), Vec3(4, 0, 1)) << "put there, and it stays";

  ann.SetRecvSyncData({{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {2, 0, 1}, {2, 0, 2}, {2, 0, 3}});
  // Three steps. The corner is at (0, 0, 1), and the expected point cuts it on the inside.
  run(0.075f, 0.025f);
  EXPECT_LT(glm::distance(at(), Vec3(0.25f, 0, 0.75f)), 0.01f) << "around the corner, not into it";
  run(0.25f, 0.025f);
  // The list goes on to (2, 0, 3), but the avatar waits one point earlier, still walking, until
  // the next call brings it to its end.
  EXPECT_EQ(at(), Vec3(2, 0, 2));
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_WALK);
  ann.SetRecvSyncData(Vec3(2, 0, 4), Vec3(0));
  run(0.2f, 0.025f);
  EXPECT_EQ(at(), Vec3(2, 0, 4));

  ann.SetRecvSyncData(Vec3(7, 0, 7), Vec3(1, 0, 0));
  ann.SetRecvSyncData({{7, 0, 7}, {8, 0, 7}});  // too few for a curve
  run(0.2f, 0.025f);
  ann.SetRecvSyncData(Vec3(8, 0, 7), Vec3(0));
  run(0.6f, 0.025f);
  EXPECT_LT(glm::distance(at(), Vec3(8, 0, 7)), 0.01f);
}

TEST_F(SampledMovementTest, ACameraEasesAfterItsTarget) {
  engine::SceneObject& eye = *world.create("eye");
  eye.setPosition({0, 5, 0});
  auto& camera = *eye.add<CameraManager>();
  // Without a target the camera stays where it was put.
  run(0.1f);
  EXPECT_EQ(eye.position(), Vec3(0, 5, 0));
  engine::SceneObject& target = *world.create("target");
  target.setPosition({10, 0, 0});
  camera.SetTarget(&target, 90, -30, 5);
  // With a pitch of 30 degrees the place is 4 * 0.5 = 2 high, so this one step lowers the eye from
  // 5 to 4.7.
  world.step(0.02f, 1);
  // From 4 behind and above the point before the target, a tenth of the way.
  const Vec3 place = Vec3(10, 0, 1) - 4.0f * (engine::fromEuler({30, 90, 0}) * engine::kForward);
  EXPECT_LT(glm::distance(eye.position(), engine::lerp(Vec3(0, 5, 0), place, 0.1f)), 0.001f);
  run(3);
  EXPECT_LT(glm::distance(eye.position(), place), 0.001f);
  EXPECT_LT(glm::distance(eye.forward(), engine::normalizedOrZero(Vec3(10, 0, 1) - place)), 0.001f);
}

}  // namespace
}  // namespace client
