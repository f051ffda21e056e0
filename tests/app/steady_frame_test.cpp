#include <gtest/gtest.h>

#include "tests/client_in_scene.h"
#include "tests/counted_memory/counted_memory.h"

namespace client {
namespace {

// A figure walks and blinks, petals fall, widgets stand: nothing of that asks for memory.
TEST(SteadyFrame, TakesNoMemory) {
  constexpr float kFrame = 1.0f / 30;
  ClientInScene application{"Gallery"};
  const auto allocationsIn = [&application](int frames) {
    startCountingAllocations();
    for (int i = 0; i < frames; ++i) application.frame(kFrame);
    return stopCountingAllocations();
  };
  EXPECT_GT(allocationsIn(300), 1000u) << "the scene opens";
  EXPECT_EQ(allocationsIn(60), 0u);
}

}  // namespace
}  // namespace client
