/*
 * Checks when routines run, wait and end. Worker's routines append letters to its log, and a test
 * starts them with run(), steps the world by 0.1 s a frame and compares the letters. What is
 * written before the first wait appears already inside run().
 */
#include <gtest/gtest.h>

#include "engine/scene/class_info.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

struct Worker : Component {
  std::string log;
  bool ready = false;

  Routine immediate() {
    log += 'i';
    co_return;
  }
  // Writes before it waits: with a count of 2 the marks come in the call and in the first step,
  // the closing dot in the second.
  Routine frames(char mark, int count) {
    for (int i = 0; i < count; ++i) {
      log += mark;
      co_await nextFrame();
    }
    log += '.';
  }
  Routine timed() {
    co_await waitSeconds(0.25f);
    log += 't';
    co_await waitUntil([this] { return ready; });
    log += 'r';
  }
  Routine nested() {
    co_await frames('n', 2);
    log += '!';
  }
  Routine waitsFor(RoutineHandle other) {
    co_await other;
    log += 'w';
  }
  Routine atEnd() {
    co_await endOfFrame();
    log += 'e';
  }
};

struct RoutineTest : testing::Test {
  World world{Clock::Source::Manual};
  Worker& worker = *world.create("worker")->add<Worker>();
  // Takes the log of the fixture's worker and empties it; after(0) shows what was written without
  // any step.
  std::string after(int frames) {
    for (int i = 0; i < frames; ++i) world.step(0.1f, 0);
    return std::exchange(worker.log, {});
  }
};

TEST_F(RoutineTest, RunsToItsFirstWaitInsideTheCall) {
  EXPECT_FALSE(worker.run(worker.immediate()).running());
  const RoutineHandle handle = worker.run(worker.frames('a', 2));
  EXPECT_EQ(after(0), "ia");
  EXPECT_EQ(after(1), "a");
  EXPECT_TRUE(handle.running());
  EXPECT_EQ(after(3), ".");
  EXPECT_FALSE(handle.running());
}

TEST_F(RoutineTest, WaitsForTimeAndConditions) {
  worker.run(worker.timed());
  // Two steps make 0.2 s, still short of 0.25; the third passes it.
  EXPECT_EQ(after(2), "");
  EXPECT_EQ(after(1), "t");
  EXPECT_EQ(after(5), "");
  worker.ready = true;
  EXPECT_EQ(after(1), "r");
}

TEST_F(RoutineTest, WaitsForTheEndOfTheFrame) {
  worker.run(worker.atEnd());
  EXPECT_EQ(after(0), "");
  EXPECT_EQ(after(1), "e");
}

TEST_F(RoutineTest, NestedOnesStopWithTheirCallerStartedOnesRunOn) {
  RoutineHandle outer = worker.run(worker.nested());
  EXPECT_EQ(after(3), "nn.!");

  outer = worker.run(worker.nested());
  // frames() is awaited directly and so ends with its caller, leaving the one letter from the
  // call. Below, inner was started by its own run() and outlives the routine waiting for it.
  outer.stop();
  EXPECT_EQ(after(3), "n");

  const RoutineHandle inner = worker.run(worker.frames('x', 2));
  outer = worker.run(worker.waitsFor(inner));
  outer.stop();
  EXPECT_EQ(after(3), "xx.");
  worker.run(worker.waitsFor(inner));
  EXPECT_EQ(after(0), "w") << "the other has ended already";
}

TEST_F(RoutineTest, EndsWithItsObjectsActivity) {
  worker.run(worker.frames('a', 9));
  worker.object().setActive(false);
  // On an inactive object the routine doesn't even reach its first letter, and activation doesn't
  // revive the one stopped before: the log holds a single "a".
  EXPECT_FALSE(worker.run(worker.frames('b', 9)).running());
  worker.object().setActive(true);
  EXPECT_EQ(after(2), "a");

  worker.run(worker.frames('c', 9));
  worker.setEnabled(false);
  EXPECT_EQ(after(1), "cc") << "disabling the component alone stops nothing";
  worker.stopAllRoutines();
  EXPECT_EQ(after(2), "");
}

TEST_F(RoutineTest, CleaningUpMayStopAndStartOthersWhileAllAreStopped) {
  struct Cleaner : Worker {
    RoutineHandle other;
    struct Guard {
      Cleaner& owner;
      // Runs when the stopped routine's locals are destroyed, in the midst of stopAllRoutines().
      // The routine started here must survive that: "o", then "n" at once and the dot a step
      // later.
      ~Guard() {
        owner.other.stop();
        owner.run(owner.frames('n', 1));
      }
    };
    Routine guarded() {
      const Guard guard{*this};
      co_await nextFrame();
    }
  };
  auto& cleaner = *world.create("cleaner")->add<Cleaner>();
  cleaner.other = cleaner.run(cleaner.frames('o', 9));
  cleaner.run(cleaner.guarded());
  cleaner.stopAllRoutines();
  // Used for its steps alone; the text it returns belongs to the fixture's worker, not to cleaner.
  after(3);
  EXPECT_EQ(cleaner.log, "on.");
}

TEST_F(RoutineTest, WhoStopsItselfGoesOnToItsNextWait) {
  struct Starter : Worker {
    RoutineHandle own;
    Routine later() {
      // Waiting first lets run() return, so that own is set before it is used.
      co_await nextFrame();
      own.stop();
      log += 's';
      co_await nextFrame();
      log += "never";
    }
  };
  auto& starter = *world.create("starter")->add<Starter>();
  starter.own = starter.run(starter.later());
  after(3);
  EXPECT_EQ(starter.log, "s");
}

}  // namespace
