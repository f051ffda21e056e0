#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <string>
#include <thread>

#include "app/application.h"
#include "benches/main_thread.h"
#include "engine/core/log.h"
#include "engine/render/assets.h"
#include "engine/scene/world.h"
#include "tests/own_folder.h"

namespace {

using Clock = std::chrono::steady_clock;

double secondsSince(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

// The main thread's work in the longest frame from the order to open a scene until it has stood for a while; drawing
// apart.
void openScene(benchmark::State& state, const char* scene) {
  const OwnFolder files;
  const engine::LogCapture quiet;
  double opening = 0;
  for (auto _ : state) {
    engine::dropAllAssets();
    client::Application application({.options = {.offscreen = true, .scene = scene},
                                     .content = CLIENT_CONTENT,
                                     .files = files.path,
                                     .window = false,
                                     .sound = false});
    const Clock::time_point start = Clock::now();
    double longest = 0;
    for (int after = 0; after < 30; after += application.world().activeScene() == scene) {
      const Clock::time_point frame = Clock::now();
      const double work = mainThreadSeconds();
      application.frame(1.0f / 60);
      longest = std::max(longest, mainThreadSeconds() - work);
      if (after == 0) opening = secondsSince(start);
      std::this_thread::sleep_until(frame + std::chrono::milliseconds(16));
    }
    state.SetIterationTime(longest);
  }
  state.counters["opens_after_ms"] = opening * 1000;
}

#define OPENING(scene)                               \
  BENCHMARK_CAPTURE(openScene, scene, #scene)        \
      ->Name("longest frame while " #scene " opens") \
      ->UseManualTime()                              \
      ->Unit(benchmark::kMillisecond)                \
      ->Iterations(3)

OPENING(Lobby);
OPENING(CharacterCreation);
OPENING(GalleryVillage);
OPENING(Village);
OPENING(FishingArea);
OPENING(Memory);
OPENING(Block);
OPENING(Shooting);
OPENING(Sandbox);

}  // namespace
