/*
 * Measures how long the main thread is held up when a whole crowd arrives at once. A stage is
 * loaded once, and then arrive() empties it, creates all avatars in a single frame and steps the
 * world until each is combined. What it returns is the longest of these frames, not their sum, and
 * that is reported as the iteration's time.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "avatar/mmo_custom_actor.h"
#include "benches/main_thread.h"
#include "benches/village/village_classes.h"
#include "engine/core/log.h"
#include "engine/graphics/window.h"
#include "engine/scene/tree_reader.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"

using namespace client;

namespace {

constexpr int kCrowd = 50;

bool allDressed() {
  for (int i = 1; i <= kCrowd; ++i) {
    // An avatar that doesn't exist yet counts as not dressed.
    const MMOActorPlayer* player = MMOActorManager::GetMMOActorPlayer(i);
    if (!player || !player->GetViewActor()->IsCombined()) return false;
  }
  return true;
}

// One message tells of the whole room, as when the player enters a full stage.
void crowdArrives(benchmark::State& state) {
  const engine::LogCapture quiet;  // the stage has more than a crowd needs
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  RegisterVillage();
  AvatarStudio studio(CLIENT_CONTENT);
  engine::readScene(studio.world(), R"({"children": [{"name": "Stage", "include": "things/village_stage", "children": [
      {"name": "HUD", "active": false}, {"name": "Camera", "active": false}]}]})",
                    "stage");
  MMOActorManager& manager = *MMOActorManager::Instance();
  const auto& presets = MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData;
  const auto arrive = [&] {
    MMOActorManager::DeleteAll();
    // The old crowd's removal gets a frame of its own before the clock starts, so it doesn't count
    // as arrival.
    studio.world().step(1 / 60.0f);
    double longest = 0;
    // The first pass runs in any case and creates the crowd. Later passes only step the world
    // until all are dressed.
    for (bool created = false; !created || !allDressed(); created = true) {
      const double start = mainThreadSeconds();
      for (int i = 1; i <= kCrowd && !created; ++i) {
        // Rows of ten: number 37 stands at x 7, z 3.
        message::VillageUser user{.idx = i, .pose = {{i % 10, 0, i / 10}, engine::kNoRotation}, .name = "Ben"};
        const auto& preset = presets[static_cast<std::size_t>(i) % presets.size()];
        user.look.record = MMOCustomUtility::ConvertToUserCustomData(preset);
        manager.CreatePlayerActor({user, true, 0, {}});
      }
      studio.world().step(1 / 60.0f);
      // Frames of 4, 9 and 6 milliseconds give 9.
      longest = std::max(longest, mainThreadSeconds() - start);
    }
    return longest;
  };
  arrive();  // everything is loaded
  for (auto _ : state) state.SetIterationTime(arrive());
}
BENCHMARK(crowdArrives)
    ->Name("50 avatars arrive: main thread's work in the longest frame")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

}  // namespace
