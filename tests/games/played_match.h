/*
 * Runs a game's real scene frame by frame at a chosen frame length, so that tests can wait for
 * conditions in game time. PlayedMatch starts the scene and waits for the lockstep to begin; the
 * function below plays the same match at two frame rates and compares hashes of the state.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <map>
#include <string>

#include "fixed/frame_timer.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/state_hash.h"
#include "tests/client_in_scene.h"
#include "tests/until.h"

namespace client {

// The real scene of a game that runs in step, without servers.
class PlayedMatch {
 public:
  PlayedMatch(const std::string& strScene, float fFrame) : m_fFrame(fFrame), m_kApplication(strScene) {
    EXPECT_TRUE(until([] { return LockStepManager::ms_startGame; }, 30));
  }

  template <class Condition>
  bool until(Condition condition, float seconds) {
    return happensWithin(seconds, m_fFrame, condition, [this] { m_kApplication.frame(m_fFrame); });
  }
  void run(float seconds) {
    // The condition never holds, so this simply lets the time pass.
    until([] { return false; }, seconds);
  }
  engine::World& world() { return m_kApplication.world(); }

 private:
  float m_fFrame;
  ClientInScene m_kApplication;
};

// What happens doesn't depend on how often the screen is drawn.
template <class Play, class Begin>
void ExpectSameOnAFastAndASlowDevice(Begin begin) {
  const auto play = [&](float fFrame) {
    std::map<std::int32_t, std::uint64_t> states;
    Play device(fFrame);
    begin();
    device.until(
        [&] {
          // Noted when the condition is checked, so a slow device, which runs several game frames
          // per drawn one, leaves gaps. Only frames that both have noted are compared.
          states[FrameTimer::ms_iFrame] = HashState(Play::game());
          return FrameTimer::ms_iFrame > 1500;
        },
        60);
    return states;
  };
  const auto fast = play(1 / 50.0f), slow = play(1 / 10.0f);
  int compared = 0;
  for (const auto& [frame, state] : slow) {
    const auto other = fast.find(frame);
    if (other == fast.end()) continue;
    ++compared;
    ASSERT_EQ(state, other->second) << "in game frame " << frame;
  }
  // Guards against passing with hardly a frame in common.
  EXPECT_GT(compared, 100);
}

}  // namespace client
