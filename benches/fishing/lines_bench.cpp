/*
 * Times a world step with 20 avatars that have thrown their lines, and with the same avatars
 * without rods; the difference is the price of rod, line and fish. Both runs go through fish,
 * which builds the avatars, plays the throw and lets the world run on. It starts timing after two
 * checks: the expected number of bobbers is down at the water, and 120 frames took no memory. If a
 * check fails, the run ends with an error.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "avatar/mmo_custom_actor.h"
#include "benches/village/village_classes.h"
#include "engine/graphics/window.h"
#include "engine/scene/templates.h"
#include "fishing/classes.h"
#include "fishing/play/mmo_fishing_rod.h"
#include "fishing/play/village_fishing.h"
#include "fishing/show/mmo_fishing_actor.h"
#include "records/mmo_custom_utility.h"
#include "tests/counted_memory/counted_memory.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "village/actors/mmo_actor_player.h"

using namespace client;

namespace {

constexpr int kFishers = 20;
constexpr float kFrame = 1 / 60.0f;
constexpr std::int32_t kRod = 110001, kFish = 131001;

// Avatars that have thrown and wait, each with a line and a fish at it; or the same without a rod.
void fish(benchmark::State& state, bool withRods) {
  // Not named again, but held to the end of the function; as the first local it is destroyed last.
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  RegisterVillage();
  RegisterFishingClasses();
  VillageFishing front;
  AvatarStudio studio(CLIENT_CONTENT);
  engine::World& world = studio.world();
  // The template has to exist, since the result is dereferenced at once.
  const engine::SceneObject& villager = *world.templates().find("things/villager");
  const auto run = [&world](int frames) {
    for (int i = 0; i < frames; ++i) world.step(kFrame);
  };
  std::vector<MMOActorPlayer*> fishers;
  for (int i = 0; i < kFishers; ++i) {
    // The view comes with the clone; the player is added to the same object and must be given the
    // view before it is equipped.
    auto* view = world.clone(villager)->get<MMOCustomActor>();
    view->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
    fishers.push_back(view->object().add<MMOActorPlayer>());
    fishers.back()->SetViewActor(view);
    fishers.back()->SetPosImm3({i, 0.6f, 0});
    // The one difference between the two runs: the throw below is played with or without a rod.
    if (withRods) fishers.back()->EquipItem(static_cast<std::uint8_t>(eMMOAttachableBone::RightHand), kRod);
  }
  run(60);
  for (MMOActorPlayer* fisher : fishers) fisher->PlayAction(MMO_ACTOR_ACTION_FISHING_THROW, engine::Vec3(0), kFish);
  // Five seconds at 60 frames each, for the bobbers to come down.
  run(300);
  const auto rods = world.findAll<MMOFishingRod>();
  const auto floats = [](const MMOFishingRod* rod) {
    // A bobber counts as floating when its centre is less than two radii above the water, so one
    // still high in the air doesn't.
    return rod->GetBobber()->position().y < MMOFishingActor::WATER_HEIGHT + 2 * MMOFishingActor::BOBBER_RADIUS;
  };
  // Without rods the count must be 0, which shows that the peer really has no lines.
  if (std::ranges::count_if(rods, floats) != (withRods ? kFishers : 0)) return state.SkipWithError("nobody fishes");
  startCountingAllocations();
  run(120);
  if (stopCountingAllocations() > 0) return state.SkipWithError("a frame asks for memory");
  for (auto _ : state) world.step(kFrame);
}

void lines(benchmark::State& state) { fish(state, true); }
void noLines(benchmark::State& state) { fish(state, false); }
BENCHMARK(lines)->Name("20 fishing lines, a frame without drawing")->Unit(benchmark::kMicrosecond);
BENCHMARK(noLines)->Name("20 fishing lines, a frame without drawing/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
