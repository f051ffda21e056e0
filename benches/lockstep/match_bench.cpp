/*
 * Times 100,000 frames of a lockstep match that has no network behind it. Random presses go in,
 * GameFrameTurn carries the turns forward, and the bytes to send end at an optimizer barrier. The
 * benchmark also reports an error when a timed frame allocates memory, so the warm-up has to come
 * before the counting starts.
 */
#include <benchmark/benchmark.h>

#include "engine/core/clock.h"
#include "lockstep/lockstep_turns.h"
#include "tests/counted_memory/counted_memory.h"
#include "tests/lockstep/two_figures.h"

using namespace client;

namespace {

struct Match : LockStepTurns {
  TwoFigures game;
  bool TakesActions() const override { return true; }
  PlayerBase* GetPlayer(int iPlayerID) override { return &game.Of(iPlayerID); }
  void ChangePlayerID(int, int) override {}
  void SendAction(std::span<const std::uint8_t> bytes) override { benchmark::DoNotOptimize(bytes.data()); }
  void SendConfirmAction(std::int32_t) override {}
};

void Frames(benchmark::State& state) {
  constexpr int kFrames = 100'000;
  const engine::Clock clock(engine::Clock::Source::Manual);
  // The fixed seed gives the same row of random numbers in each run.
  std::mt19937 random(8);
  FrameTimer::InitFrame();
  Match match;
  match.PrepareTurns(&match.game, 1, 0);
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      PressSomething(match, random);
      match.GameFrameTurn();
    }
  };
  play(10'000);  // the pool and the lists reach their size
  startCountingAllocations();
  for (auto _ : state) play(kFrames);
  if (stopCountingAllocations() != 0) state.SkipWithError("memory was taken in a frame");
  state.SetItemsProcessed(state.iterations() * kFrames);
}
BENCHMARK(Frames)->Name("100k frames of a lockstep match")->Unit(benchmark::kMillisecond);

}  // namespace
