/*
 * Plays one match twice, once as each of two devices, and expects the same state hash after every
 * game frame. Both runs get the same presses from a seeded generator; they differ in whose runner
 * is their own and in how often the world is shown. A difference therefore means that something
 * local to a device has got into the shared state.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "fixed/delphi_random.h"
#include "games/run/match/run_manager.h"
#include "games/run/runner/run_player.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/state_hash.h"
#include "tests/client_in_scene.h"

namespace client {
namespace {

// Each device shows a runner of its own, and not as often as the other.
struct Device {
  int player;
  int framesShown;  // one of so many
};

struct Stubborn {
  bool GetUp() {
    ++deaths;
    runner->Revive(IFloat::iOne);
    return true;
  }
  RunPlayer* runner;
  int deaths = 0;
};

// Two children who press whatever they find: the state after each game frame.
std::vector<std::uint64_t> play(const Device& device, int minutes) {
  RunManager::ReserveUserData({{0, eHeroDefine::Zunder}, {1, eHeroDefine::Pemma}});
  ClientInScene application{"Run"};
  while (!LockStepManager::ms_startGame) {
    LockStepManager::ms_iMyPlayerID = device.player;
    application.frame(0.04f);
  }
  RunManager& game = *RunManager::Instance();
  std::array runners{Stubborn{game.GetPlayer(0)}, Stubborn{game.GetPlayer(1)}};
  for (Stubborn& child : runners) child.runner->DieHandler.Add<&Stubborn::GetUp>(child, 0, false);
  EXPECT_EQ(game.GetMyPlayer(), runners[static_cast<std::size_t>(device.player)].runner);

  using Press = void (RunPlayer::*)();
  constexpr std::array<Press, 5> kButtons{&RunPlayer::Action_AButton, &RunPlayer::Action_AButtonRelease,
                                          &RunPlayer::Action_BButton, &RunPlayer::Action_BButtonRelease,
                                          &RunPlayer::Action_CButton};
  DelphiRandom random(5);
  std::vector<std::uint64_t> states;
  for (int frame = 0; frame < minutes * 60 * 50; ++frame) {
    for (const Stubborn& child : runners) {
      // Two draws a frame for each child, in an order that doesn't depend on the device, keep the
      // presses of both runs alike. 5 of 60 outcomes press a button, about four a second at 50
      // frames; 1 in 3000 gives all nine letters.
      const auto button = static_cast<std::size_t>(random.Next(60));
      if (button < kButtons.size()) (child.runner->*kButtons[button])();
      if (random.Next(3000) > 0) continue;
      for (int letter = 0; letter < 9; ++letter) child.runner->SetBonusFlag(letter, true);
    }
    LockStepManager::Instance->GameFrameTurn();
    if (frame % device.framesShown == 0) application.world().step(0.02f, 0);
    states.push_back(HashState(game));
  }
  for (const Stubborn& child : runners) {
    // Equal hashes would prove little if the runners had never died or had hardly moved.
    EXPECT_GT(child.deaths, 0);
    EXPECT_GT(child.runner->GetPosition().X, IFloat::iThousand * IFloat::iTwo);
  }
  return states;
}

TEST(RunOnTwoDevices, ComesToTheSameForTenMinutes) {
  RunField::g_bTestPlay = true;
  const std::vector<std::uint64_t> first = play({.player = 0, .framesShown = 3}, 10),
                                   second = play({.player = 1, .framesShown = 7}, 10);
  // Index of the first unequal hash. Without one it is the size, which is 10 * 60 * 50 = 30000.
  const auto differs = std::ranges::mismatch(first, second).in1 - first.begin();
  EXPECT_EQ(static_cast<std::size_t>(differs), first.size()) << "the first frame that differs";
  RunField::g_bTestPlay = false;
  LockStepManager::ms_iMyPlayerID = 0;
}

}  // namespace
}  // namespace client
