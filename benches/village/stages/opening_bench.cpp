/*
 * Measures how long each stage takes to open. One benchmark a stage is registered at start-up, and
 * each starts a client in the village yard. A round drops all assets, times the way to the stage
 * and then goes back to the yard untimed, so that the next round sets out from the same place.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "app/application.h"
#include "engine/core/log.h"
#include "engine/render/assets.h"
#include "engine/scene/world.h"
#include "tests/own_folder.h"
#include "village/actors/mmo_actor_manager.h"

using namespace client;

namespace {

constexpr const char* kStages[] = {"Village",        "SchoolPlayground", "FishingArea",    "SchoolHallway1",
                                   "SchoolHallway2", "SchoolHallway3",   "SchoolClass1-1", "SchoolClass2-1",
                                   "SchoolClass3-1", "SchoolClass4-1",   "SchoolClass5-1", "SchoolClass6-1",
                                   "SchoolCellar",   "MyRoom",           "Playground",     "BigForest"};

// From the wish to go there to the frame that shows the player's avatar, with nothing kept from earlier. The window is
// small: it is not about drawing.
void opens(benchmark::State& state, const char* stage) {
  const engine::LogCapture quiet;
  const OwnFolder files;
  Application application({.options = {.offscreen = true, .width = 320, .height = 180, .scene = "VillageYard"},
                           .content = CLIENT_CONTENT,
                           .files = files.path,
                           .sound = false});
  const auto arrive = [&application](const char* scene) {
    const auto start = std::chrono::steady_clock::now();
    // Only asks for the scene. The frames after it do the work, until the scene is active and its
    // local player exists.
    application.world().loadScene(scene);
    while (application.world().activeScene() != scene || !MMOActorManager::ms_kLocalPlayer) application.frame();
    // One more frame, because the player may have appeared too late in the last one to be drawn.
    application.frame();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  while (!MMOActorManager::ms_kLocalPlayer) application.frame();
  for (auto _ : state) {
    // Without this, the second round would find the assets of the first and look faster.
    engine::dropAllAssets();
    state.SetIterationTime(arrive(stage));
    arrive("VillageYard");
  }
}

// The constant exists for its initialiser, which registers the benchmarks before main() runs them.
const bool kRegistered = [] {
  for (const char* stage : kStages) {
    benchmark::RegisterBenchmark((std::string(stage) + " opens").c_str(), opens, stage)
        ->UseManualTime()
        ->Iterations(2)
        ->Unit(benchmark::kMillisecond);
  }
  return true;
}();

}  // namespace
