/*
 * Pins down the random numbers and the frame clock to exact values. The generator is compared with
 * known numbers and with a twin of the same seed that is stepped by hand. The clock tests share
 * the static state of FrameTimer, so each starts with Begin, then advances by whole frames and
 * compares elapsed time in ticks.
 */
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/frame_pace.h"
#include "fixed/delphi_random.h"
#include "fixed/frame_timer.h"

namespace client {
namespace {

TEST(DelphiRandom, DrawsTheKnownNumbers) {
  DelphiRandom random(0);
  EXPECT_EQ(random.GetNext(), 1);
  // The numbers fit seed * 134775813 + 1, kept to 32 bits and read as signed: 0 gives 1, and 1
  // gives 134775814.
  EXPECT_EQ(random.GetNext(), 134775814);
  EXPECT_EQ(DelphiRandom(127).GetNext(), -63340932);
  // Scales the state instead of taking a remainder: 4231626364 * 100 / 2^32 is 98.5, cut to 98.
  EXPECT_EQ(DelphiRandom(127).Next(100), 98);
  EXPECT_EQ(DelphiRandom(127).RandomInRange(10, 1), DelphiRandom(127).RandomInRange(1, 10));
  EXPECT_EQ(DelphiRandom(127).RandomInRange(INT32_MIN, INT32_MAX), INT32_MIN);
}

TEST(DelphiRandom, StaysInRangeAndMovesOneStepANumber) {
  DelphiRandom random(7);
  DelphiRandom twin(7);
  for (int i = 0; i < 1000; ++i) {
    const int whole = random.RandomInRange(-3, 3);
    EXPECT_TRUE(whole >= -3 && whole <= 3);
    const float fraction = random.RandomInRangeF(1.0f, 0.0f);
    EXPECT_TRUE(fraction >= 0 && fraction < 1);
    const glm::vec3 place = random.RandomInRange(glm::vec3(0, 5, 9), glm::vec3(1, 5, 2));
    // Makes up for the two numbers drawn above. If any draw took more or less than one step, the
    // twins would part here.
    for (int skipped = 0; skipped < 2; ++skipped) twin.GetNext();
    EXPECT_EQ(place.x, twin.RandomInRangeF(0.0f, 1.0f));
    // Equal bounds still use up a number, otherwise z would differ.
    EXPECT_EQ(place.y, twin.RandomInRangeF(5.0f, 5.0f));
    EXPECT_EQ(place.z, twin.RandomInRangeF(9.0f, 2.0f));
  }
  EXPECT_EQ(random.RandomInRangeF(IFloat::Zero, IFloat::iOne), IFloat::Create(twin.RandomInRangeF(0.0f, 1.0f)));
}

class GameClock : public testing::Test {
 protected:
  void Begin(bool single) {
    FrameTimer::SetFrameTick(single);
    FrameTimer::InitFrame();
  }
  static void Run(int frames) {
    for (int i = 0; i < frames; ++i) FrameTimer::UpdateFrame();
  }

  engine::Clock clock{engine::Clock::Source::Manual};
};

TEST_F(GameClock, MovesByOneTickAFrame) {
  Begin(false);
  EXPECT_EQ(clock.fixedStep(), 0.02f);
  EXPECT_EQ(engine::FramePace::target(), 50);
  Run(50);
  // 0.02 * 65536 is 1310.72, rounded to 1311, and 50 of these make 65550 instead of 65536. The
  // rounding adds up, and that is expected.
  EXPECT_EQ(FrameTimer::ms_fGameTick.Value, 65550);
  Begin(true);
  EXPECT_EQ(clock.fixedStep(), 0.016f);
  Run(60);
  EXPECT_EQ(FrameTimer::ms_fGameTick.Value, 62940);

  FrameTimer::PauseFrame();
  const FrameTimer timer;
  Run(5);
  // Begin had set the count back, so only the 60 frames before the pause are in it.
  EXPECT_EQ(FrameTimer::ms_iFrame, 60);
  EXPECT_EQ(timer.GetElapsedTime(), IFloat::Zero);
  FrameTimer::ResumeFrame();
  Run(1);
  EXPECT_EQ(timer.GetElapsedTime(), IFloat::SingleStepTick);
}

TEST_F(GameClock, HaltedTimeDoesNotCount) {
  Begin(true);
  const IFloat tick = IFloat::SingleStepTick;
  FrameTimerStop timer;
  timer.Resume();  // nothing to resume
  Run(2);
  timer.Stop();
  Run(3);
  EXPECT_EQ(timer.GetElapsedTime(), tick * 2);
  timer.Stop();  // the span between both halts counts after all
  Run(4);
  timer.Resume();
  Run(1);
  // Of ten frames only the four after the second halt are left out: 2 + 3 + 1.
  EXPECT_EQ(timer.GetElapsedTime(), tick * 6);
  timer.Stop();
  timer.Reset();
  Run(1);
  EXPECT_FALSE(timer.IsStop());
  EXPECT_EQ(timer.GetElapsedTime(), tick);
}

}  // namespace
}  // namespace client
