/*
 * Checks how a runner moves: running, jumping, landing, sliding, being stopped and falling to his
 * death. The buttons are pressed through the same actions that a player uses, and frames are
 * stepped until the expected state comes. Some tests first put him at a height or give him a
 * velocity, to reach cases that a plain run would seldom show.
 */
#include "tests/counted_memory/counted_memory.h"
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

using Movement = RunnerTest;

void press(RunPlayer& who) {
  who.Action_AButton();
  who.Action_AButtonRelease();
}

TEST_F(Movement, HeRunsByHimselfAndNeedsNoMemory) {
  RunPlayer& who = runner();
  seconds(2);
  EXPECT_EQ(who.GetState(), PlayerState::Active);
  EXPECT_NEAR(x(who), 10, 0.3f);
  EXPECT_EQ(y(who), 0);
  who.StartCommonSkill(Skill::Item_Giant);
  who.StartCommonSkill(Skill::Invalid);
  press(who);
  seconds(1);
  // The effects and a jump have been used once before the counting starts. Both skills last 2 s
  // and the 40 frames take 0.8 s, so they stay active throughout and neither starts nor ends in
  // between.
  startCountingAllocations();
  for (int i = 0; i < 40; ++i) {
    if (i == 5) press(who);
    // Done by hand, as frame() would also lay ground. He gets about 4 units further, and the
    // ground already reaches 20 ahead.
    FrameTimer::UpdateFrame();
    who.Simulate();
    match->Simulate();
  }
  EXPECT_EQ(stopCountingAllocations(), 0u);
}

TEST_F(Movement, JumpsAndTheirRefusals) {
  constexpr int kBlock = RunPlayer::JUMP_STEP_BLOCK, kEscape = RunPlayer::JUMP_STEP_ESCAPE;
  struct Row {
    int step;        // that he is in
    float velocity;  // and rises with
    float height;
    int next;  // after another press; the same: refused
    float speed;
  };
  heroes({R"("maxJumpStep": 4)"});
  RunPlayer& who = runner();
  seconds(0.2f);
  // While he stands or falls, a jump starts at 8; while he rises, it adds 4, so 8 becomes 12 and 5
  // becomes 9. Falling from step 3 he may jump once more at height 3 but not at 4, and step 4 is
  // the last. From kBlock he has to fall first; from kEscape he may jump while rising, but not
  // while falling at height 4.
  for (const Row& row : {Row{0, 0, 0, 1, 8}, Row{1, 8, 1, 2, 12}, Row{1, -2, 1, 2, 8}, Row{2, -2, 5, 3, 8},
                         Row{3, -2, 3, 4, 8}, Row{3, -2, 4, 3, -2}, Row{4, -2, 1, 4, -2}, Row{kBlock, 5, 1, kBlock, 5},
                         Row{kBlock, -1, 4, 2, 8}, Row{kEscape, 5, 1, 2, 9}, Row{kEscape, -1, 4, kEscape, -1}}) {
    who.SetPositionY(IFloat::Create(row.height));
    // No frame runs between this and the checks, so gravity can't change the speeds and they are
    // compared exactly.
    who.DoJump(row.step, IFloat::Create(row.velocity), false);
    press(who);
    EXPECT_EQ(who.GetJumpStep(), row.next) << row.step << " at " << row.height;
    EXPECT_EQ(who.GetVelocity().AsFloat(), row.speed) << row.step << " at " << row.height;
  }
  ASSERT_TRUE(until([&] { return !who.IsFalling(); }, 3));
  EXPECT_EQ(who.GetJumpStep(), 0);
}

// However fast he falls, and however fast the game runs.
TEST_F(Movement, FloorsHoldHim) {
  RunPlayer& who = runner();
  seconds(0.2f);
  for (const float speed : {1.0f, 1.3f}) {
    RunTimer::ms_fGameSpeed = IFloat::Create(speed);
    for (const float velocity : {0.0f, 8.0f, 20.0f, 28.0f, -15.0f, -25.0f}) {
      who.SetPositionY(IFloat::iTwo);
      who.DoJump(1, IFloat::Create(velocity), true);
      ASSERT_TRUE(until([&] { return !who.IsFalling(); }, 4)) << velocity;
      EXPECT_EQ(y(who), 0) << velocity;
      // One more frame shows that he rests on the ground and does not begin to fall again.
      frame();
      EXPECT_FALSE(who.IsFalling());
    }
  }
}

TEST_F(Movement, WallsAndRoofsStopHim) {
  RunPlayer& who = runner();
  seconds(0.2f);
  RunBlock& wall = put("wall", 6, 0);
  put("roof", 3, 1.5f);
  seconds(0.5f);
  // He is at about 3.5, already below the roof that spans 3 to 7, with its underside at 1.5.
  press(who);
  float highest = 0;
  for (int i = 0; i < 50; ++i) {
    frame();
    highest = std::max(highest, y(who));
  }
  EXPECT_NEAR(highest, 0.5f, 0.001f);  // his head at the roof
  seconds(1);
  // The wall's left side is at 6, and he is held 0.2 before it without losing health.
  EXPECT_NEAR(x(who), 5.8f, 0.001f);
  EXPECT_EQ(hp(who), 100);
  wall.ChangeState(eRunActorState::Despawn);
  seconds(1);
  EXPECT_GT(x(who), 9);
}

TEST_F(Movement, ASpringThrowsHimUpAndAGapEndsHisRun) {
  // Ahead of runner(), which lays the first ground up to 20 at once.
  gap(20, 28);
  RunPlayer& who = runner();
  seconds(0.2f);
  put("spring", 4, 0);
  ASSERT_TRUE(until([&] { return who.GetJumpStep() == RunPlayer::JUMP_STEP_BLOCK; }, 2));
  ASSERT_TRUE(until([&] { return !who.IsFalling(); }, 2));
  ASSERT_TRUE(becomes(who, PlayerState::Despawn));
  EXPECT_LT(y(who), -4);
  EXPECT_FALSE(who.IsKilledByObstacle());
  EXPECT_EQ(hp(who), 100);
}

TEST_F(Movement, SlidingTakesHimBelowABeam) {
  RunPlayer& who = runner();
  seconds(0.2f);
  const auto height = [&who] { return who.GetHeight().AsFloat(); };
  press(who);
  // Pressed in the air and held: the slide must begin by itself when he lands.
  who.Action_BButton();
  frame();
  EXPECT_FALSE(who.IsSliding());  // not in the air
  ASSERT_TRUE(until([&] { return who.IsSliding(); }, 2));
  EXPECT_NEAR(height(), 0.4f, 0.001f);
  put("beam", x(who) + 2, 0);
  seconds(1);
  EXPECT_EQ(hp(who), 100);
  who.Action_BButtonRelease();
  frame();
  EXPECT_NEAR(height(), 0.8f, 0.001f);
  // The same beam again, now met standing at 0.8, which is above its lower edge of 0.5.
  put("beam", x(who) + 2, 0);
  seconds(1);
  EXPECT_LT(hp(who), 100);

  who.Action_BButton();
  frame();
  who.SetHP(IFloat::Zero);
  ASSERT_TRUE(becomes(who, PlayerState::Despawn));
  EXPECT_FALSE(who.IsSliding());  // the button is still held
}

}  // namespace
}  // namespace client
