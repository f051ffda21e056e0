#pragma once

#include <gtest/gtest.h>

#include <string>

#include "app/application.h"
#include "lockstep/play/lockstep_manager.h"

namespace client {

// The real scene of a game that runs in step, without servers.
class PlayedMatch {
 public:
  PlayedMatch(const std::string& strScene, float fFrame)
      : m_fFrame(fFrame),
        m_kApplication({.options = {.offscreen = true, .scene = strScene},
                        .content = CLIENT_CONTENT,
                        .files = testing::TempDir() + "played_" + strScene,
                        .window = false,
                        .sound = false,
                        .clock = engine::Clock::Source::Manual}) {
    EXPECT_TRUE(until([] { return LockStepManager::ms_startGame; }, 30));
  }

  template <class Condition>
  bool until(Condition condition, float seconds) {
    for (float passed = 0; passed < seconds; passed += m_fFrame) {
      if (condition()) return true;
      m_kApplication.frame(m_fFrame);
    }
    return condition();
  }
  void run(float seconds) {
    until([] { return false; }, seconds);
  }
  engine::World& world() { return m_kApplication.world(); }

 private:
  float m_fFrame;
  Application m_kApplication;
};

}  // namespace client
