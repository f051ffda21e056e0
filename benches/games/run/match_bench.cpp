/*
 * Times the two-runner game in three ways: single frames in a crowd, one long plain run, and the
 * slowest frame around a change of stage. The first two step the game alone through RunMatch,
 * while the last drives the whole application. Matches are built before the timing loops, so
 * starting the scene is not measured.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "benches/games/run/run_crowd.h"
#include "benches/games/run/run_match.h"
#include "benches/main_thread.h"
#include "tests/counted_memory/counted_memory.h"

using namespace client;

namespace {

void crowdedFrame(benchmark::State& state) {
  RunMatch match;
  RunCrowd crowd{match};
  // Frames that took memory, not allocations: a frame adds at most one. With 1000 iterations the
  // limit below is 1000 / 25 + 20 = 60 such frames.
  benchmark::IterationCount takers = 0;
  std::size_t blocks = 0;
  for (auto _ : state) {
    startCountingAllocations();
    crowd.frame();
    takers += stopCountingAllocations() > 0;
    blocks += match.game->GetBlocks().size();
  }
  // Landing and the start of a stage may allocate memory.
  if (takers > state.iterations() / 25 + 20) state.SkipWithError("too many frames take memory");
  const auto frames = static_cast<double>(state.iterations());
  state.counters["taking_memory"] = static_cast<double>(takers) / frames;
  state.counters["blocks"] = static_cast<double>(blocks) / frames;
}
BENCHMARK(crowdedFrame)->Name("a game frame with two runners and 300 blocks")->Unit(benchmark::kMicrosecond);

void threeMinutes(benchmark::State& state) {
  RunMatch match;
  for (auto _ : state) match.run(3 * 60 * 50);
}
BENCHMARK(threeMinutes)->Name("three minutes of a run by two")->Unit(benchmark::kMillisecond)->Iterations(1);

// From one stage to the next, with all that a frame does besides drawing.
void newStage(benchmark::State& state) {
  RunMatch match;
  for (auto _ : state) {
    double longest = 0;
    // A hundred frames of 0.02 are two seconds; the 89 after the change catch work that is spread
    // over later frames.
    for (int frame = 0; frame < 100; ++frame) {
      const double work = mainThreadSeconds();
      // Lies inside the measured span, so the call's own cost counts towards this frame.
      if (frame == 10) match.runners()[0]->GoToNextStage();
      match.application.frame(0.02f);
      longest = std::max(longest, mainThreadSeconds() - work);
    }
    state.SetIterationTime(longest);
  }
}
BENCHMARK(newStage)
    ->Name("longest frame while a run's next stage begins")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(6);

}  // namespace
