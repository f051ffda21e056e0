/*
 * Moves actors through small worlds of ground, walls and water and checks where they end and which
 * animation they show. A test lays out its geometry, calls findWays where paths are needed, gives
 * orders and lets time run. Ground added after findWays can be stood on but has no ways, which
 * some tests use on purpose. Expected places follow from the speeds: walking covers 1 unit a
 * second, running 2, and swimming 1 even when a run was ordered.
 */
#include <gtest/gtest.h>

#include "tests/village/actors/actor_world.h"
#include "village/actors/mmo_actor_manager.h"

namespace client {
namespace {

using engine::Vec3;

class ActorMovementTest : public testing::Test, protected ActorWorld {
 protected:
  // The limit is static and JumpsEndWhereTheyMust changes it, so it is set anew for each test.
  ActorMovementTest() { MMOActorManager::ms_fLimitHeight = 5; }
};

TEST_F(ActorMovementTest, WalksAndRunsAroundCornersAndStandsStillThere) {
  ground({0, 0, 0}, {20, 20});
  box({0, 1, 0}, {6, 2, 1}, CommonActorUnitValue::g_iWallLayer);
  findWays();
  for (const bool run : {false, true}) {
    MMOActorPlayer& ann = actor({0, 0, -3});
    ASSERT_TRUE(ann.SetAgentTargetPos({0, 0, 3}, run));
    // The loop's variable hides the method of the same name, hence this->.
    this->run(1);
    EXPECT_EQ(ann.GetCurAniState(), run ? MMO_ACTOR_ANISTATE_RUN : MMO_ACTOR_ANISTATE_WALK);
    const Vec3 before = ann.GetRenderPos();
    this->run(0.5f);
    EXPECT_NEAR(levelDistance(before, ann.GetRenderPos()), run ? 1 : 0.5f, 0.02f);
    EXPECT_GT(glm::dot(ann.GetForward(), glm::normalize(ann.GetRenderPos() - before)), 0.99f);
    // Around the wall's end, at x = 3, the way is about 9 units long. A walk needs some 9 of the
    // 12.5 seconds given in all.
    this->run(11);
    EXPECT_LT(levelDistance(ann.object().position(), {0, 0, 3}), 0.05f);
    EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
    EXPECT_FALSE(ann.IsPathAlive());
  }
}

// A ladder goes straight up, and nobody climbs it.
TEST_F(ActorMovementTest, APathEndsStraightBelowItsCornerAndARefusedOneChangesNothing) {
  ground({0, 0, 0}, {20, 20});
  ground({0, 4, 0}, {4, 4});
  findWays();
  auto* ladder = world.create("ladder")->add<engine::NavLink>();
  ladder->object().setPosition({1, 0, 1});
  ladder->end = world.create("top");
  ladder->end->setPosition({1, 4, 1});
  MMOActorPlayer& ann = actor({1, 0, 1});
  // The goal lies straight above the start. The order is accepted, but the path has to end here
  // below instead of being kept alive for a height that can't be reached.
  ASSERT_TRUE(ann.SetAgentTargetPos({1, 4, 1}, false));
  run(5);
  EXPECT_FALSE(ann.IsPathAlive());
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);

  ASSERT_TRUE(ann.SetAgentTargetPos({5, 0, 1}, false));
  run(1);
  // The refused order must leave the earlier walk alone: 4 units in 1 + 4 seconds.
  EXPECT_FALSE(ann.SetAgentTargetPos({5, 90, 1}, false));
  run(4);
  EXPECT_LT(levelDistance(ann.object().position(), {5, 0, 1}), 0.05f);
}

TEST_F(ActorMovementTest, WhoHasJumpedToWhereNoWaysAreWalksBack) {
  ground({0, 0, 0}, {6, 6});
  findWays();
  // Added after findWays, so from x = 3 to 9 there is floor without ways. One start is half a unit
  // beyond the edge, the other 4 units.
  ground({6, 0, 0}, {6, 6});
  for (const float far : {3.5f, 7.0f}) {
    MMOActorPlayer& ann = actor({far, 0, 0});
    ASSERT_TRUE(ann.SetAgentTargetPos({0, 0, 1}, true)) << far;
    run(6);
    EXPECT_LT(levelDistance(ann.object().position(), {0, 0, 1}), 0.05f) << far;
  }
  MMOActorPlayer& ben = actor({7, 0, 0});
  ASSERT_TRUE(ben.SetAgentTargetPos({8, 0, 0}, true)) << "where the stick points there is no way either";
  run(6);
  EXPECT_LT(ben.object().position().x, 3.5f);
  // Now it stands on the ways again, and the same goal that was accepted from outside is refused.
  EXPECT_FALSE(ben.SetAgentTargetPos({8, 0, 0}, true)) << "from a way nobody goes where none are";
}

// Both where its template has a path follower of the engine and where it has none.
TEST_F(ActorMovementTest, AWalkOrderedInTheAirBeginsAtTheLanding) {
  ground({0, 0, 0}, {20, 20});
  findWays();
  for (const bool agent : {false, true}) {
    MMOActorPlayer& ann = actor({0, 0, 0}, agent);
    run(0.1f);
    ann.DoJump({0, 0, 7}, MMOActorPlayer::kJumpPitch);
    run(0.3f);
    ASSERT_TRUE(ann.IsJump());
    // The order is accepted during the flight but doesn't cut it short. The jump leads past the
    // goal, so the actor has to walk back after landing.
    ASSERT_TRUE(ann.SetAgentTargetPos({0, 0, 1}, true));  // it flies past
    run(0.1f);
    EXPECT_TRUE(ann.IsJump());
    run(4);
    EXPECT_LT(levelDistance(ann.object().position(), {0, 0, 1}), 0.05f);
    EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
  }
}

// As off a chair, while the stick is pushed on.
TEST_F(ActorMovementTest, ALowJumpLandsThoughAWalkIsOrderedAtOnce) {
  ground({0, 0, 0}, {20, 20});
  findWays();
  MMOActorPlayer& ann = actor({0, 0, 0});
  run(0.1f);
  ann.DoJump({0, 0, 2.2f}, MMOActorPlayer::kJumpPitch);
  ASSERT_TRUE(ann.SetAgentTargetPos({0, 0, 4}, true));
  // At 30 frames a second the steps are long compared with so low a jump. The landing must still
  // be noticed, or the walk would never begin.
  run(4, 1 / 30.0f);
  EXPECT_FALSE(ann.IsJump());
  EXPECT_LT(levelDistance(ann.object().position(), {0, 0, 4}), 0.05f);
}

TEST_F(ActorMovementTest, LongFramesTakeNobodyThroughTheGroundNorOffAPier) {
  ground({0, -3, 0}, {40, 40}, CommonActorUnitValue::g_iWaterLayer);
  ground({0, 0, 0}, {2, 12});
  findWays();
  MMOActorPlayer& falling = actor({0, 60, 0});
  // With only about three frames a second a fall from 60 covers far more than the ground's
  // thickness in one step.
  run(5, 0.34f);
  EXPECT_NEAR(falling.object().position().y, 0, 0.01f);

  // The pier ends at z = 6. A running step of 0.34 s is 0.68 units long, so one that isn't cut
  // short at the goal could end beyond the edge, and the actor would drop to the water at -3.
  ASSERT_TRUE(falling.SetAgentTargetPos({0, 0, 5.7f}, true));
  run(5, 0.34f);
  EXPECT_NEAR(falling.object().position().y, 0, 0.01f);
  EXPECT_LT(levelDistance(falling.object().position(), {0, 0, 5.7f}), 0.5f);
}

TEST_F(ActorMovementTest, JumpsEndWhereTheyMust) {
  ground({0, 0, 0}, {40, 40});
  box({0, 1, 2}, {4, 4, 0.4f}, CommonActorUnitValue::g_iWallLayer);
  findWays();
  // Lets a new actor jump and follows it for at most 600 frames, that is ten seconds. Returns
  // where it landed and the greatest height it had. Whatever the jump, it must end on the ground
  // and in the idle animation.
  const auto jump = [this](Vec3 from, Vec3 direction, float ceiling) {
    MMOActorManager::ms_fLimitHeight = ceiling;
    MMOActorPlayer& ann = actor(from);
    run(0.1f);
    ann.PlayAction(MMO_ACTOR_ACTION_JUMP, direction, 0);
    EXPECT_TRUE(ann.IsJump());
    float top = 0;
    for (int i = 0; i < 600 && ann.IsJump(); ++i) {
      world.step(1 / 60.0f);
      top = std::max(top, ann.object().position().y);
    }
    run(0.1f);
    EXPECT_FALSE(ann.IsJump());
    EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
    EXPECT_NEAR(ann.object().position().y, 0, 0.01f);
    return std::pair(ann.object().position(), top);
  };
  const auto [onTheSpot, top] = jump({5, 0, 5}, Vec3(0), 5);
  EXPECT_LT(levelDistance(onTheSpot, {5, 0, 5}), 0.001f);
  EXPECT_NEAR(top, 49 / 40.0f, 0.15f);
  EXPECT_GT(jump({5, 0, 5}, {0, 0, 7}, 5).first.z, 6);
  // The wall's near side is at 2 - 0.2 = 1.8.
  EXPECT_LT(jump({0, 0, 1}, {0, 0, 7}, 5).first.z, 1.8f);         // against the wall
  EXPECT_LT(jump({5, 0, 5}, Vec3(0), 0.6f).second, 0.6f);         // below the ceiling
  EXPECT_LT(jump({5, 0, 5}, {0, 0, 7}, -1).first.z, 5.2f);        // where there is no room at all
  EXPECT_LT(jump({5, 0, 5}, {0, 1e30f, 1e30f}, 5).second, 5.1f);  // whatever another client sends
}

TEST_F(ActorMovementTest, SwimsAtWalkingPaceAndWalksOnAshore) {
  ground({-5, 0, 0}, {10, 6});
  ground({5, 0, 0}, {10, 6}, CommonActorUnitValue::g_iWaterLayer);
  ground({15, 0, 0}, {10, 6});
  findWays();
  MMOActorPlayer& ann = actor({-2, 0, 0});
  ASSERT_TRUE(ann.SetAgentTargetPos({14, 0, 0}, true));
  // One second of running leads to the water at x = 0, the next one of swimming to about x = 1.
  run(2);
  ASSERT_TRUE(ann.IsOnWater());
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_SWIM);
  const float before = ann.GetRenderPos().x;
  run(1);
  EXPECT_NEAR(ann.GetRenderPos().x - before, 1, 0.05f);
  // From about x = 2 it takes 8 seconds to the shore at 10, and half a second is left on land.
  // There it walks, although a run was ordered.
  run(8.5f);
  EXPECT_FALSE(ann.IsOnWater());
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_WALK);
  ann.DoMoveStopAndStopPathFind();
  ASSERT_TRUE(ann.SetAgentTargetPos({5, 0, 0}, false));
  run(10);
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_SWIM_IDLE);
}

TEST_F(ActorMovementTest, APushWithoutGravityGlidesUntilItIsSpent) {
  ground({0, 0, 0}, {40, 40});
  MMOActorPlayer& ann = actor({0, 2, 0});
  // Starting at 4 and slowing by 4 a second, the push lasts one second. After 0.9 s the height is
  // therefore still 2, and the fall begins only when the push is spent.
  ann.DoForce(engine::kForward, 0, 4, 4, false);
  run(0.9f);
  EXPECT_NEAR(ann.GetRenderPos().y, 2, 0.01f);
  run(2);
  EXPECT_NEAR(ann.object().position().z, 2, 0.01f);  // 4 squared, by twice 4
  EXPECT_NEAR(ann.object().position().y, 0, 0.01f);
}

TEST_F(ActorMovementTest, WhoFallsOutOfTheWorldIsHeldThereAndCanComeBack) {
  ground({0, 0, 0}, {4, 4});
  MMOActorPlayer& ann = actor({30, 0, 0});
  run(10);
  // Exactly -100: the fall stops there instead of going on without end.
  EXPECT_EQ(ann.object().position().y, -100);
  ann.SetPosImm3({0, 0, 0});
  ann.SetJumpClear();
  run(0.5f);
  EXPECT_NEAR(ann.object().position().y, 0, 0.01f);
}

TEST_F(ActorMovementTest, WildPlacesFromAnotherClientDoNoLastingHarm) {
  ground({0, 0, 0}, {20, 20});
  findWays();
  MMOActorPlayer& ann = actor({0, 0, 0});
  // At 1e6 a float is already coarse, the square of 1e30 overflows, and 3e38 is so near the
  // largest float that even a doubling gives infinity.
  for (const float far : {1e6f, 1e30f, 3e38f}) {
    for (const Vec3 place : {Vec3(far), Vec3(-far), Vec3(0, far, 0), Vec3(far, 0, -far)}) {
      ann.SetAgentTargetPos(place, true);
      ann.SetPosImm(place);
      ann.PlayAction(MMO_ACTOR_ACTION_JUMP, place, 0);
      run(1);
      // The result isn't checked, as the actor still stands at the wild place. Only the same order
      // after its return has to succeed.
      ann.SetAgentTargetPos({1, 0, 0}, true);
      ann.SetPosImm3({0, 0, 0});
      ann.SetJumpClear();
      run(0.2f);
      // The actor serves all rounds, so an infinity or a NaN left in its state would show here or
      // in a later one.
      ASSERT_TRUE(ann.SetAgentTargetPos({1, 0, 0}, true)) << far;
      run(2);
      ASSERT_LT(glm::distance(ann.object().position(), {1, 0, 0}), 0.05f) << far;
    }
  }
}

}  // namespace
}  // namespace client
