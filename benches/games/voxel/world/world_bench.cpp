/*
 * Times a sample block world in three situations: creating the first land, loading and digging
 * while running, and taking many scattered changes. The first is measured in real time from the
 * request until the world is created. The other two step the world through frame(), which keeps to
 * sixty frames a second, so that background work gets real time to proceed, and report just the
 * main thread's share.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <thread>

#include "benches/main_thread.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "tests/games/voxel/sample_world.h"

using namespace client;
using engine::Vec3;

namespace {

constexpr int kFramesASecond = 60;
constexpr float kSpeed = 10;  // far more than any player's, so that there is always something to load

// Searches from the top down. Level 0 is never looked at, as it is the answer when nothing is
// found above it.
IVec3 surfaceAt(const WorldData& data, int x, int z) {
  for (int y = data.chunkHeight - 1; y > 0; --y) {
    if (data.GetBlockType({x, y, z}) > BlockVoxel_BlockType::Air) return {x, y, z};
  }
  return {x, 0, z};
}

// One frame in its time; answers how long the main thread worked.
double frame(SampleWorld& sample) {
  // The deadline, 16666 microseconds ahead, is set before the work, so the work uses up part of
  // it. After a step that takes longer, sleep_until() returns at once.
  const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(1'000'000 / kFramesASecond);
  const double start = mainThreadSeconds();
  sample.world.step(1.0f / kFramesASecond, 1);
  const double worked = mainThreadSeconds() - start;
  std::this_thread::sleep_until(next);
  return worked;
}

void firstLand(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto sample = std::make_unique<SampleWorld>();
    state.ResumeTiming();
    sample->land->CreateWorld(7);
    sample->RunUntil([&] { return sample->land->IsWorldCreated(); });
    // The world is destroyed by hand while the timer stands still; left to the end of the scope,
    // its destruction would be timed.
    state.PauseTiming();
    sample.reset();
    state.ResumeTiming();
  }
}
// Real time, because the processor time of the main thread would miss what other threads do.
BENCHMARK(firstLand)->Name("first land of blocks: 361 chunks, 289 drawn")->Unit(benchmark::kMillisecond)->UseRealTime();

// Slantwise through the land, with a body on the ground and always digging.
void runAndDig(benchmark::State& state) {
  SampleWorld sample;
  sample.land->CreateWorld(7);
  sample.RunUntil([&] { return sample.land->IsWorldCreated(); });
  engine::SceneObject* player = sample.world.create("player");
  player->add<engine::CapsuleCollider>();
  player->add<engine::RigidBody>()->fixedRotation = true;
  // Where the player is on both axes, and where it was at the last request for land.
  float place = 0, loaded = 0;
  for (auto _ : state) {
    double longest = 0;
    // 600 frames are ten seconds and 100 units on each axis; a single longest frame stands for all
    // of them.
    for (int i = 0; i < 10 * kFramesASecond; ++i) {
      place += kSpeed / kFramesASecond;
      const IVec3 ground = surfaceAt(sample.land->GetWorldData(), static_cast<int>(place), static_cast<int>(place));
      player->setPosition({place, ground.y + 1, place});
      // Asks for more land after 8 units, about 48 frames, and not while the last request is still
      // loading. Then the request waits for a later frame.
      if (place - loaded > 8 && !sample.land->IsLoadingChunks()) {
        loaded = place;
        sample.land->LoadAdditionalChunkRequest({place, 30, place}, {}, false);
      }
      // Twelve blocks a second. The call itself is outside the measurement in frame(); what the
      // step does because of it is inside.
      if (i % 5 == 0) sample.land->SetBlock(ground, BlockVoxel_BlockType::Air);
      longest = std::max(longest, frame(sample));
    }
    state.SetIterationTime(longest);
  }
}
BENCHMARK(runAndDig)
    ->Name("running and digging: main thread's longest frame")
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);

void othersDig(benchmark::State& state) {
  SampleWorld sample;
  sample.land->CreateWorld(7);
  sample.RunUntil([&] { return sample.land->IsWorldCreated(); });
  engine::Random random(1);
  for (auto _ : state) {
    double worked = 0;
    for (int i = 0; i < kFramesASecond; ++i) {
      const double start = mainThreadSeconds();
      // 1000 / 60 + 1 is 17 in whole numbers, so a second brings 1020 changes: nine stones and
      // eight holes a frame.
      for (int k = 0; k < 1000 / kFramesASecond + 1; ++k) {
        const IVec3 cell{random.range(-128, 128), random.range(0, 60), random.range(-128, 128)};
        sample.land->SetBlock(cell, k % 2 != 0 ? BlockVoxel_BlockType::Air : BlockVoxel_BlockType::Stone);
      }
      worked += mainThreadSeconds() - start + frame(sample);
    }
    // The mean of sixty frames, unlike the longest frame in runAndDig.
    state.SetIterationTime(worked / kFramesASecond);
  }
}
BENCHMARK(othersDig)
    ->Name("a thousand block changes a second: main thread's frame")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

}  // namespace
