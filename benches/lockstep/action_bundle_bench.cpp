/*
 * Times a million round trips of one turn: a sender encodes the bundle, a receiver decodes the
 * bytes and gets the decoded bundle back afterwards.
 */
#include <benchmark/benchmark.h>

#include <utility>

#include "lockstep/action_generator.h"

using namespace client;

namespace {

// An ordinary turn: the stick held, a tap, a release.
void Bundles(benchmark::State& state) {
  ActionGenerator sender, receiver;
  LockStepActionNet bundle{5, 1, 40, 20, {}};
  bundle.m_listActions = {{.id = eLockStepAction::StickAButtonAction, .m_iAngle = IFloat::i45},
                          {.id = eLockStepAction::BButtonAction},
                          {.id = eLockStepAction::BButtonReleaseAction}};
  for (auto _ : state) {
    // The counter is the bundle's own frame number, so successive bundles differ, and it starts
    // from 0 again in each iteration.
    for (bundle.Frame = 0; bundle.Frame < 1'000'000; ++bundle.Frame) {
      auto received = receiver.GenActions(sender.GetBytes(bundle));
      benchmark::DoNotOptimize(received->m_listActions.data());
      // Gives the bundle away, so nothing may read received after this.
      receiver.Restore(std::move(received));
    }
  }
}
BENCHMARK(Bundles)->Name("1M action bundles encoded and decoded")->Unit(benchmark::kMillisecond);

}  // namespace
