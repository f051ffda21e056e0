/*
 * Runs Tasks with two workers to check on which thread work and results run, and what is left of
 * them once their owner is gone. Work runs away from the main thread, and its result waits until
 * deliver() is called there. The fixture's finish() keeps delivering until idle, because a result
 * may start further work.
 */
#include "engine/core/tasks.h"

#include <gtest/gtest.h>

#include <string>

#include "tests/until.h"

namespace engine {
namespace {

struct Owner : Tracked {};

class TasksTest : public testing::Test {
 protected:
  void finish() {
    ASSERT_TRUE(happens([this] { return tasks.idle(); }, [this] { tasks.deliver(); }));
  }

  Tasks tasks{2};
  std::unique_ptr<Owner> owner = std::make_unique<Owner>();
};

TEST_F(TasksTest, ResultsReachTheMainThreadOnlyWithADelivery) {
  const auto main = std::this_thread::get_id();
  int sum = 0;
  for (int i = 1; i <= 100; ++i) {
    // Work run on the main thread would return 0 and spoil the sum of 5050.
    tasks.start(
        *owner, [i, main] { return std::this_thread::get_id() == main ? 0 : i; },
        [&](int value) {
          EXPECT_EQ(std::this_thread::get_id(), main);
          sum += value;
          // A result may lead to more work.
          if (value == 100)
            tasks.start(
                *owner, [] { return std::string("more"); }, [&](std::string) { sum += 1000; });
        });
  }
  EXPECT_EQ(sum, 0);
  finish();
  EXPECT_EQ(sum, 5050 + 1000);
}

TEST_F(TasksTest, WithItsOwnerAllWorkIsForgotten) {
  std::atomic<int> begun = 0;
  std::atomic<bool> goOn = false;
  bool told = false;
  for (int i = 0; i < 50; ++i) {
    tasks.start(
        *owner,
        [&] {
          ++begun;
          while (!goOn) std::this_thread::yield();
          return 1;
        },
        [&told](int) { told = true; });
  }
  while (begun < 2) std::this_thread::yield();
  // Two tasks are held running and 48 wait. The owner must go before goOn is set, or the workers
  // would take up more.
  owner.reset();
  tasks.deliver();
  goOn = true;
  finish();
  EXPECT_FALSE(told);
  EXPECT_EQ(begun, 2) << "what hadn't begun";
}

}  // namespace
}  // namespace engine
