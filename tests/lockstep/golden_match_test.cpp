#include <gtest/gtest.h>

#include <random>

#include "engine/core/clock.h"
#include "lockstep/lockstep_turns.h"
#include "tests/lockstep/two_figures.h"

// A whole match, and the state in which every device must end it. Built like the other golden table.
namespace client {
namespace {

struct Alone : LockStepTurns {
  TwoFigures game;
  bool TakesActions() const override { return true; }
  PlayerBase* GetPlayer(int iPlayerID) override { return &game.Of(iPlayerID); }
  void ChangePlayerID(int, int) override {}
  void SendAction(std::span<const std::uint8_t>) override {}
  void SendConfirmAction(std::int32_t) override {}
};

TEST(Golden, Match) {
  const engine::Clock clock(engine::Clock::Source::Manual);
  std::mt19937 random(8);
  FrameTimer::InitFrame();
  Alone match;
  match.PrepareTurns(&match.game, 1, 0);
  for (int frame = 0; frame < 20000; ++frame) {
    PressSomething(match, random);
    match.GameFrameTurn();
  }
  EXPECT_EQ(HashState(match.game), 1473626989866755523u);
}

}  // namespace
}  // namespace client
