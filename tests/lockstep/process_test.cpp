/*
 * Checks timed processes, both alone and in the ProcessList that runs them, against a frame clock
 * that the tests move by hand. A duration of IFloat::Zero1 takes five frames here, which is where
 * the frame counts below come from.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "lockstep/process_change_value.h"
#include "lockstep/process_invoke.h"
#include "lockstep/process_list.h"

namespace client {
namespace {

struct ProcessTest : testing::Test {
  ProcessList processes;
  std::string heard;

  ProcessTest() {
    // The clock is static, so each test sets it back and undoes a pause that may be left over.
    FrameTimer::ms_fGameTick = IFloat::Zero;
    FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
    FrameTimer::ResumeFrame();
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) {
      // The clock moves first, so a process has one tick behind it when it is first called.
      FrameTimer::UpdateFrame();
      processes.Process();
    }
  }
};

TEST_F(ProcessTest, AValueGetsToItsEndAndNoFurther) {
  std::vector<IFloat> values;
  const auto note = [&values](IFloat fValue) { values.push_back(fValue); };
  processes.Start(std::make_unique<ProcessChangeValue>(IFloat::iOne, IFloat::iTwo, IFloat::Zero1, note));
  run(4);
  ASSERT_EQ(values.size(), 4u);
  EXPECT_LT(values.back(), IFloat::iTwo);
  EXPECT_GT(values.back(), values.front());
  run(5);
  // Five more frames add a single value: the fifth is exactly the end value, and the process then
  // leaves the list.
  EXPECT_EQ(values.size(), 5u);
  EXPECT_EQ(values.back(), IFloat::iTwo);
  EXPECT_TRUE(processes.IsEmpty());

  processes.Start(std::make_unique<ProcessChangeValue>(IFloat::iOne, IFloat::iThree, IFloat::Zero, note));
  EXPECT_EQ(values.back(), IFloat::iThree);  // at once
  EXPECT_TRUE(processes.IsEmpty());
}

TEST_F(ProcessTest, ACallCanBeRepeatedOnlyWhereItIsWished) {
  for (const bool recycle : {false, true}) {
    ProcessInvoke process(
        IFloat::Zero1, [this] { heard += "!"; }, recycle);
    for (int round = 0; round < 2; ++round) {
      process.Restart(IFloat::Zero1);
      int frames = 0;
      while (process.OnProcess()) FrameTimer::UpdateFrame(), ++frames;
      EXPECT_EQ(frames, 5);
      process.OnEnd();
    }
    // heard is not emptied between the two kinds: two rounds without recycling give one mark, and
    // two with it add two more.
    EXPECT_EQ(heard, recycle ? "!!!" : "!");
  }
}

TEST_F(ProcessTest, WhatIsCutShortLetsGoOfWhatItHolds) {
  struct Holder : ProcessBase {
    explicit Holder(std::string& log, std::function<void()> call = {}) : heard(log), work(std::move(call)) {}
    void OnStart() override {}
    // The comma makes this return true in either case, so a Holder does not end by itself and goes
    // when the list is cleared.
    bool OnProcess() override { return work ? work() : void(), true; }
    void Discard() override { heard += "released "; }
    std::string& heard;
    std::function<void()> work;
  };
  processes.Start(std::make_unique<Holder>(heard));
  processes.Clear();
  EXPECT_EQ(heard, "released ");
  processes.Start(std::make_unique<Holder>(heard));
  processes.Start(std::make_unique<Holder>(heard, [this] { processes.Clear(); }));  // from inside its own call
  run(1);
  EXPECT_EQ(heard, "released released released ");
  EXPECT_TRUE(processes.IsEmpty());
}

TEST_F(ProcessTest, ACallMayChangeTheListThatRunsIt) {
  const auto later = [this](const char* word) {
    return std::make_unique<ProcessInvoke>(
        IFloat::Zero1, [this, word] { heard += word; }, false);
  };
  processes.Start(std::make_unique<ProcessInvoke>(
      IFloat::Zero1,
      [&] {
        processes.Clear();
        processes.Start(later("new"));
      },
      false));
  // The list runs the newest process first. In frame 5 this one therefore speaks before the older
  // one clears the list, and "new" needs five frames of its own after that.
  processes.Start(later("newest first "));
  run(5);
  EXPECT_EQ(heard, "newest first ");
  run(5);
  EXPECT_EQ(heard, "newest first new");
}

}  // namespace
}  // namespace client
