/*
 * Captures stderr to check that a warning repeated with the same text is printed once, while
 * repeated info lines all appear, in call order.
 */
#include "engine/core/log.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(LogTest, WhatFailsAgainAndAgainIsWrittenOnce) {
  testing::internal::CaptureStderr();
  for (int i = 0; i < 3; ++i) {
    logWarning("the door is shut");
    logInfo("a step");
  }
  logError("the key is lost");
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "warning: the door is shut\ninfo: a step\ninfo: a step\ninfo: a step\nerror: the key is lost\n");
}

}  // namespace
}  // namespace engine
