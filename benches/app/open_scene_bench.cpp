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
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tests/own_folder.h"

namespace {

using Clock = std::chrono::steady_clock;

double secondsSince(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

// By then games have made what they need, others are dressed, and what only older scenes have used is released.
constexpr int kFramesAfter = 150;

struct Opening {
  double longestFrame = 0;  // the main thread's work in it; drawing apart
  double duration = 0;
};

// From the order to open the scene until it has stood for a while.
Opening openScene(const std::string& scene, const std::string& files) {
  engine::dropAllAssets();
  client::Application application({.options = {.offscreen = true, .scene = scene},
                                   .content = CLIENT_CONTENT,
                                   .files = files,
                                   .window = false,
                                   .sound = false});
  // The client's start has read these tables, and the login has told how the player looks.
  client::MMOResourceTableManager::Instance().Initialize();
  client::RecvGlobalData::Instance().SetUserCustomData(client::MMOCustomUtility::GetDefaultUserCustomData());
  const Clock::time_point start = Clock::now();
  Opening result;
  for (int after = 0; after < kFramesAfter; after += application.world().activeScene() == scene) {
    const Clock::time_point frame = Clock::now();
    const double work = mainThreadSeconds();
    application.frame(1.0f / 60);
    result.longestFrame = std::max(result.longestFrame, mainThreadSeconds() - work);
    if (after == 0) result.duration = secondsSince(start);
    std::this_thread::sleep_until(frame + std::chrono::milliseconds(16));
  }
  return result;
}

// The best of three: what else the machine does makes frames longer, never shorter.
void longestFrame(benchmark::State& state, const char* scene) {
  const OwnFolder files;
  const engine::LogCapture quiet;
  for (auto _ : state) {
    Opening best = openScene(scene, files.path);
    for (int i = 1; i < 3; ++i) {
      const Opening next = openScene(scene, files.path);
      best = {std::min(best.longestFrame, next.longestFrame), std::min(best.duration, next.duration)};
    }
    state.SetIterationTime(best.longestFrame);
    state.counters["opens_after_ms"] = best.duration * 1000;
  }
}

#define OPENING(scene)                               \
  BENCHMARK_CAPTURE(longestFrame, scene, #scene)     \
      ->Name("longest frame while " #scene " opens") \
      ->UseManualTime()                              \
      ->Unit(benchmark::kMillisecond)                \
      ->Iterations(1)

OPENING(Lobby);
OPENING(CharacterCreation);
OPENING(GalleryVillage);
OPENING(Village);
OPENING(Playground);
OPENING(BigForest);
OPENING(MyRoom);
OPENING(FishingArea);
OPENING(Memory);
OPENING(Block);
OPENING(Shooting);
OPENING(Run);
OPENING(Sandbox);
OPENING(HideSeek);

}  // namespace
