/*
 * Finds the longest frame, in main-thread seconds, of a village where fifty avatars keep walking,
 * once with pets and once without. The constructor waits for the local player, places the crowd
 * around it and runs frames until the avatars are dressed. Each iteration then plays 600 frames
 * and reports the worst one as its time.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <string>

#include "avatar/mmo_custom_actor.h"
#include "benches/main_thread.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "tests/client_in_scene.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"

using namespace client;
using engine::Vec3;

namespace {

constexpr int kCrowd = 50;
constexpr float kFrame = 1 / 60.0f;

// The village with a crowd that walks between its houses, with or without pets. Nothing is drawn.
class Village {
 public:
  explicit Village(bool withPets) {
    while (!MMOActorManager::ms_kLocalPlayer) application_.frame(kFrame);
    for (int i = 1; i <= kCrowd; ++i) {
      message::VillageUser user{.idx = i, .pose = {place(), engine::kNoRotation}, .name = "Ben"};
      user.look.record = MMOCustomUtility::GetDefaultUserCustomData();
      // Pet ids run from 201 to 208: player 1 gets 202, player 8 gets 201. Without pets the id is
      // 0.
      MMOActorManager::Instance()->CreatePlayerActor({user, true, withPets ? 201 + i % 8 : 0, "Coco"});
    }
    const auto isDressed = [](int i) { return MMOActorManager::GetMMOActorPlayer(i)->GetViewActor()->IsCombined(); };
    // The bool adds 0 or 1, so i stays on one avatar, a frame at a time, until that avatar is
    // combined.
    for (int i = 1; i <= kCrowd; i += isDressed(i)) frame();
    for (int i = 0; i < 300; ++i) frame();
  }

  // Each gets a new target twice a second.
  void frame() {
    // The crowd is split over 30 frames: the first call takes avatars 1 and 31, the next 2 and 32,
    // and the 21st only 21, as 51 is beyond the crowd.
    for (int i = 1 + next_++ % 30; i <= kCrowd; i += 30) {
      MMOActorPlayer& ben = *MMOActorManager::GetMMOActorPlayer(i);
      ben.SetAgentTargetPos(near(ben.GetRenderPos(), 6), true);
    }
    application_.frame(kFrame);
  }

 private:
  Vec3 near(Vec3 from, float reach) {
    const Vec3 there = from + Vec3(random_.range(-reach, reach), 0, random_.range(-reach, reach));
    // When the navigation finds no point for the random place, the start itself is the target.
    return engine::Navigation::of(application_.world()).nearest(there, 3).value_or(from);
  }
  Vec3 place() { return near(MMOActorManager::ms_kLocalPlayer->GetRenderPos(), 9); }

  // Members are built in this order, so the capture is there before the application starts and
  // outlives it.
  const engine::LogCapture quiet_;
  ClientInScene application_{"Village"};
  engine::Random random_{1};
  int next_ = 0;
};

// The longest of the frames of ten seconds.
void worstFrame(benchmark::State& state, bool withPets) {
  Village village(withPets);
  for (auto _ : state) {
    double worst = 0;
    for (int i = 0; i < 600; ++i) {
      const double start = mainThreadSeconds();
      village.frame();
      worst = std::max(worst, mainThreadSeconds() - start);
    }
    state.SetIterationTime(worst);
  }
}
BENCHMARK_CAPTURE(worstFrame, pets, true)
    ->Name("50 avatars walk with pets, worst frame without drawing")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(worstFrame, alone, false)
    ->Name("50 avatars walk with pets, worst frame without drawing/peer")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

}  // namespace
