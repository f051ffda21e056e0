/*
 * Tests the clock and the frame pace. Manual clocks are moved by hand and give exact results,
 * while system clocks read the machine's time through the clock_gettime below, with which a test
 * can pretend that the device slept. Frames drive the game's time and its fixed steps, and real
 * time runs beside them.
 */
#include "engine/core/clock.h"

#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <ctime>
#include <memory>

#include "engine/core/frame_pace.h"

namespace {
std::atomic<std::time_t> g_slept = 0;  // seconds
}

// This program's machine can sleep: then only the clock that counts from its start goes on.
extern "C" int clock_gettime(clockid_t clock, std::timespec* time) noexcept {
  // Asks the kernel directly, because calling clock_gettime here would call this very function.
  const long result = syscall(SYS_clock_gettime, clock, time);
  // On Linux this clock counts sleep and the monotonic one doesn't, so only this one gets the
  // extra seconds.
  if (clock == CLOCK_BOOTTIME) time->tv_sec += g_slept;
  return static_cast<int>(result);
}

namespace engine {
namespace {

TEST(Clock, RealTimeGoesOnWhileTheDeviceSleeps) {
  constexpr std::time_t kNight = 8 * 3600;
  Clock clock(Clock::Source::System);
  const std::int32_t ticks = clock.ticks();
  g_slept += kNight;
  EXPECT_GE(clock.realTime(), kNight);
  // Ticks are milliseconds: 8 hours are 28,800,000.
  EXPECT_GE(clock.ticks() - ticks, kNight * 1000);
  clock.beginFrame(clock.measureFrame());
  EXPECT_LT(clock.deltaTime(), 1) << "the game goes on from where it was";
}

TEST(Clock, NewestOneAliveIsCurrentInAnyOrderOfDestruction) {
  Clock first(Clock::Source::Manual);
  auto second = std::make_unique<Clock>(Clock::Source::Manual);
  auto third = std::make_unique<Clock>(Clock::Source::Manual);
  EXPECT_EQ(&Clock::current(), third.get());
  // Removing one from the middle must not change which is current.
  second.reset();
  EXPECT_EQ(&Clock::current(), third.get());
  third.reset();
  EXPECT_EQ(&Clock::current(), &first);
}

TEST(Clock, SystemOneIsMadeWhenNoneExists) {
  Clock& clock = Clock::current();
  EXPECT_GT(clock.utcNow().parts().year, 2020);
  EXPECT_GE(clock.measureFrame(), 0.0f);
}

struct StepCase {
  float fixedStep;
  float scale;
  float frame;
  int frames;
  int expectedSteps;
};

TEST(Clock, FixedStepsFollowScaledTime) {
  constexpr StepCase kCases[] = {
      {0.016f, 1, 1.0f / 60, 600, 625},  // 62.5 a second, whatever the frame rate
      {0.016f, 1, 1.0f / 25, 250, 625},
      {0.02f, 1, 0.02f, 500, 500},  // one a frame, never none and then two
      {0.02f, 0.02f, 1.0f / 60, 600, 10},
      {0.02f, 0, 1.0f / 60, 600, 0},
      {0.02f, 1, 5.0f, 1, 16},  // a hitch leaves a third of a second at most
      {0, 1, 0.1f, 10, 0},
  };
  for (const StepCase& item : kCases) {
    Clock clock(Clock::Source::Manual);
    clock.setFixedStep(item.fixedStep);
    clock.setTimeScale(item.scale);
    int steps = 0;
    for (int i = 0; i < item.frames; ++i) steps += clock.beginFrame(item.frame);
    // Long runs may be one step off through rounding; short ones must match exactly.
    EXPECT_NEAR(steps, item.expectedSteps, item.expectedSteps > 100 ? 1 : 0) << item.fixedStep << " " << item.scale;
  }
}

TEST(Clock, ManualTimeMovesOnlyByHand) {
  Clock clock(Clock::Source::Manual);
  clock.setTicks(2147483647);
  clock.setUtcNow(*DateTime::parse("2021-12-31 23:59:59"));
  clock.setUtcOffset(-3.5 * 3600);
  EXPECT_EQ(clock.realTime(), 0.0f);
  EXPECT_EQ(clock.ticks(), 2147483647);
  clock.beginFrame(0.1f);
  // With the frame before it this makes one second of real time. Only the frame moves the game's
  // time, which therefore stays at 0.1.
  for (int i = 0; i < 9; ++i) clock.advance(0.1);
  EXPECT_FLOAT_EQ(clock.realTime(), 1.0f);
  EXPECT_EQ(clock.ticks(), -2147483648 + 999);  // wraps
  EXPECT_EQ(clock.utcNow().format(), "2022-01-01 00:00:00");
  EXPECT_EQ(clock.now().format(), "2021-12-31 20:30:00");
  // Three and a half hours behind are cut toward zero, not rounded down to -4.
  EXPECT_EQ(clock.utcOffsetHours(), -3);
  EXPECT_FLOAT_EQ(clock.time(), 0.1f);
}

TEST(Clock, SmoothedFrameTimeEvensOutAHitch) {
  Clock clock(Clock::Source::Manual);
  for (int i = 0; i < 10; ++i) clock.beginFrame(0.02f);
  EXPECT_FLOAT_EQ(clock.smoothDeltaTime(), 0.02f);
  clock.beginFrame(0.12f);
  EXPECT_GT(clock.smoothDeltaTime(), 0.02f);
  EXPECT_LT(clock.smoothDeltaTime(), 0.05f);
}

TEST(FramePace, KeepsFramesApart) {
  const Clock clock(Clock::Source::System);
  const int before = FramePace::target();
  FramePace::setTarget(200);
  FramePace pace;
  // 200 frames a second are 5 ms each, so 12 waits take about 60 ms. The bound of 40 leaves some
  // slack.
  for (int i = 0; i < 12; ++i) pace.wait();
  EXPECT_GT(clock.realTime(), 0.04f);
  // The target is shared by the whole program, so it is put back for the tests that follow.
  FramePace::setTarget(before);
}

}  // namespace
}  // namespace engine
