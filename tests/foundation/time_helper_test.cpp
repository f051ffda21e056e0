/*
 * Checks the stopwatches for game time, real time, ticks and the calendar, with their stops,
 * additions and the wrap of the tick counter. The fixture moves one manual clock and starts each
 * test ten seconds in, so that a watch counting from zero differs from one that was just started.
 * What the three stoppable kinds share is written once, as typed tests.
 */
#include "foundation/time_helper.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <limits>

using namespace client;
using engine::Clock;

namespace {

struct TimeHelperTest : testing::Test {
  TimeHelperTest() { pass(10); }
  // In steps that count in full: a long frame is cut short.
  void pass(float seconds) {
    // 2.7 seconds become ten frames of 0.25 and one of 0.2.
    for (; seconds > 0; seconds -= 0.25f) clock.beginFrame(std::min(seconds, 0.25f));
  }
  Clock clock{Clock::Source::Manual};
};

template <class T>
struct StoppableTest : TimeHelperTest {};
using Kinds = testing::Types<TimeHelper, TimeHelperReal, TimeHelperTick>;
TYPED_TEST_SUITE(StoppableTest, Kinds);

TYPED_TEST(StoppableTest, AStopIsLeftOut) {
  TypeParam watch(true);
  this->pass(5);
  watch.Stop();
  this->pass(3);
  EXPECT_NEAR(watch.GetElapsedTime(), 5, 1e-3);
  watch.Resume();
  this->pass(1);
  watch.Resume();  // running already
  // 5 before the stop and 1 after it; the 3 between don't count, and the second Resume must not
  // begin anew.
  EXPECT_NEAR(watch.GetElapsedTime(), 6, 1e-3);
  TypeParam copy = watch;
  watch.Reset();
  EXPECT_NEAR(watch.GetElapsedTime(), 0, 1e-3);
  EXPECT_NEAR(copy.GetElapsedTime(), 6, 1e-3);
}

TYPED_TEST(StoppableTest, NeverStartedItReadsTheWholeClock) {
  EXPECT_NEAR(TypeParam(false).GetElapsedTime(), 10, 1e-3);
}

TEST_F(TimeHelperTest, WholeSecondsOfAStoppedOne) {
  TimeHelper game(true);
  TimeHelperReal real(true);
  pass(2.7f);
  EXPECT_EQ(game.GetElapsedTimeToSecond(), 2);
  game.Stop();
  real.Stop();
  // Once stopped, game reads no whole seconds at all, while real keeps its 2.7, cut to 2.
  EXPECT_EQ(game.GetElapsedTimeToSecond(), 0);
  EXPECT_EQ(real.GetElapsedTimeToSecond(), 2);
}

TEST_F(TimeHelperTest, OnlyRealTimeRunsWhileTheGameStands) {
  TimeHelper game(true);
  TimeHelperReal real(true);
  clock.setTimeScale(0);
  pass(4);
  EXPECT_EQ(game.GetElapsedTime(), 0);
  EXPECT_NEAR(real.GetElapsedTime(), 4, 1e-3);
  real.SetAddTick(2);
  real.SetAddTick(3);
  // A later addition replaces the earlier one: 4 + 3, not 4 + 2 + 3.
  EXPECT_NEAR(real.GetElapsedTime(), 7, 1e-3);
}

TEST_F(TimeHelperTest, TicksMayWrap) {
  // Leaves 500 ticks up to the maximum, so the 1000 of the next second carry the counter into the
  // negative. The difference must still be 1000.
  clock.setTicks(std::numeric_limits<std::int32_t>::max() - 500);
  TimeHelperTick watch(true);
  pass(1);
  EXPECT_LT(clock.ticks(), 0);
  EXPECT_NEAR(watch.GetElapsedTimeInt(), 1000, 1);
  watch.SetAddTick(50);
  EXPECT_NEAR(watch.GetElapsedTimeInt(), 1050, 1);
  watch.Stop();
  EXPECT_NEAR(watch.GetElapsedTimeInt(), 1050, 1);
  EXPECT_NEAR(watch.GetElapsedTime(), 1.0f, 2e-3) << "stopped, the seconds leave the addition out";

  TimeHelperTick never(false);
  EXPECT_EQ(never.GetElapsedTimeInt(), 2000);
  pass(1);
  EXPECT_NEAR(never.GetElapsedTimeInt(), 3000, 1);
}

TEST_F(TimeHelperTest, TheCalendarCountsOnThroughAStop) {
  TimeHelperDate watch;
  watch.Stop();
  pass(65.5f);
  EXPECT_TRUE(watch.IsStopped());
  EXPECT_EQ(watch.GetElapsedTimeToSecond(), 65);
}

}  // namespace
