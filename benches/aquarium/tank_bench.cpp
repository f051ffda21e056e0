/*
 * Measures what an open water tank with fifty fish adds to a frame of the client in the village
 * scene. Both benchmarks run the same function, which waits for the local player, sets the clock,
 * lets sixty frames pass, and only in one of them fills the tank and opens its window.
 */
#include <benchmark/benchmark.h>

#include <string>

#include "aquarium/mmo_water_tank_fish.h"
#include "engine/core/log.h"
#include "engine/scene/world.h"
#include "net/web/recv_global_data.h"
#include "tests/client_in_scene.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_manager.h"

using namespace client;

namespace {

constexpr int kFish = 50;
constexpr float kFrame = 1 / 60.0f;

// Of all kinds and sizes, and hungry.
void fillTank() {
  constexpr std::int32_t kFirst = 131001, kKinds = 24;
  RecvMMOWarehouseData& tank = RecvGlobalData::Instance().m_kRecvMMOWarehouseData;
  tank.m_bNeedRefresh = false;
  tank.m_dicDatas.clear();
  for (int i = 1; i <= kFish; ++i) {
    auto fish = std::make_shared<MMOWarehouseItemObject>();
    fish->m_IDX = i;
    // The ids go round through 24 kinds: fish 23 gets 131024, fish 24 starts again at 131001, and
    // fish 50 gets 131003.
    fish->m_iItemID = kFirst + i % kKinds;
    tank.m_dicDatas[i] = fish;
  }
}

void swim(benchmark::State& state, bool withTank) {
  const engine::LogCapture quiet;
  ClientInScene application("Village");
  const auto run = [&application](int frames) {
    for (int i = 0; i < frames; ++i) application.frame(kFrame);
  };
  while (!MMOActorManager::ms_kLocalPlayer) run(1);
  application.world().clock().setUtcNow(*engine::DateTime::parse("2026-01-01 12:00:00"));
  run(60);
  if (withTank) {
    fillTank();
    WindowManager::OpenWaterTank(RecvGlobalData::Instance().m_lIdx, "", {});
    run(300);
    // An error set before the loop keeps the loop from running, so a half-filled tank gives no
    // time.
    if (application.world().findAll<MMOWaterTankFish>().size() != kFish) state.SkipWithError("the tank isn't full");
  }
  for (auto _ : state) run(1);
}

BENCHMARK_CAPTURE(swim, tank, true)
    ->Name("a water tank with 50 fish, a frame without drawing")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(swim, peer, false)
    ->Name("a water tank with 50 fish, a frame without drawing/peer")
    ->Unit(benchmark::kMicrosecond);

}  // namespace
