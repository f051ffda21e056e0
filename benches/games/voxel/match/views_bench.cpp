/*
 * Times how the land of blocks is drawn from two places, and how long the main thread is busy when
 * new chunks come in. Land starts an offscreen client and runs frames until its player is active;
 * its methods then find a place, load the land around it and turn the camera. The views are drawn
 * repeatedly without running a frame in between, as a frame would give the camera back to its
 * player. A village scene serves as the peer for comparison.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "app/application.h"
#include "benches/main_thread.h"
#include "benches/village/stage.h"
#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/graphics/gl.h"
#include "engine/render/camera.h"
#include "engine/render/render_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/world/block_voxel_world.h"
#include "tests/own_folder.h"

using namespace client;
using engine::Vec3;

namespace {

constexpr float kEyeHeight = 2;  // above the ground, as from behind a player

// A client that plays in the land of blocks, drawn into a window that nobody sees.
class Land {
 public:
  Land()
      : application_({.options = {.offscreen = true, .width = 1280, .height = 720, .scene = "Sandbox"},
                      .content = CLIENT_CONTENT,
                      .files = files_.path,
                      .sound = false,
                      .clock = engine::Clock::Source::Manual}) {
    // The player may not exist in the first frames, hence the test for null before it is asked.
    const auto plays = [this] {
      const auto* player = application_.world().findFirst<VoxelWorldGamePlayer>();
      return player != nullptr && player->IsActive();
    };
    while (!plays()) frame();
  }

  engine::World& world() { return application_.world(); }

  // Answers how long the main thread worked.
  double frame() {
    const double start = mainThreadSeconds();
    application_.frame(1 / 60.0f);
    const double worked = mainThreadSeconds() - start;
    // Outside the measured span. While tasks are pending, the pause leaves the workers some real
    // time, so that load() does not race through frames waiting for them.
    if (!engine::Tasks::current().idle()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return worked;
  }
  // The longest frame until the land around the place is drawn.
  double load(Vec3 place) {
    bool drawn = false;
    double longest = 0;
    // The callback writes to a local variable by reference, so this method must not return before
    // it has been called.
    BlockVoxelWorld::Instance()->LoadAdditionalChunkRequest(
        place, [&drawn] { drawn = true; }, false);
    while (!drawn) longest = std::max(longest, frame());
    return longest;
  }

  // Walks down from the top to the first block above Air in the enum. A column without one answers
  // y = 0.
  Vec3 ground(int x, int z) const {
    const WorldData& data = BlockVoxelWorld::Instance()->GetWorldData();
    int y = data.chunkHeight - 1;
    while (y > 0 && data.GetBlockType({x, y, z}) <= BlockVoxel_BlockType::Air) --y;
    return Vec3(x, y, z);
  }
  Vec3 highestGround() const {
    // With nothing above y = 0 the answer stays the origin; among equal heights the first one
    // found wins.
    Vec3 highest{0};
    for (int x = -100; x <= 100; ++x) {
      for (int z = -100; z <= 100; ++z) {
        const Vec3 place = ground(x, z);
        if (place.y > highest.y) highest = place;
      }
    }
    return highest;
  }

  // Turns the camera to where most is to be drawn.
  void lookAtMostFrom(Vec3 place) {
    // Tries eight directions, 45 degrees apart. A tie keeps the earlier one, and if nothing is
    // drawn the yaw stays 0.
    int most = 0;
    float fullest = 0;
    for (float yaw = 0; yaw < 360; yaw += 45) {
      look(place, yaw);
      const int triangles = countDrawn().triangles;
      if (triangles <= most) continue;
      most = triangles;
      fullest = yaw;
    }
    // The loop leaves the camera at 315 degrees, so it has to be turned back to the best
    // direction.
    look(place, fullest);
  }
  engine::DrawCounts countDrawn() {
    // A system of its own, so the counts belong to this one drawing.
    engine::RenderSystem counter(world());
    counter.drawAll();
    return counter.counts();
  }

 private:
  // Until the next frame, when the camera goes back to its player.
  void look(Vec3 place, float yaw) {
    engine::Camera::main(world())->object().setPose(place + Vec3(0, kEyeHeight, 0), engine::fromEuler({15, yaw, 0}));
  }

  // The order of these members matters: the application is given the folder's path when it is
  // built, and being last it is destroyed first, while folder and log capture still exist.
  const engine::LogCapture quiet_;
  OwnFolder files_;
  Application application_;
};

// A template, so that Stage and Land can both be drawn; all it needs of them is world().
template <class Place>
void drawPlace(benchmark::State& state, Place& place, engine::DrawCounts counts) {
  engine::RenderSystem system(place.world());
  for (auto _ : state) {
    system.drawAll();
    // Waits until the graphics commands are done; otherwise the loop would time little more than
    // issuing them.
    glFinish();
  }
  state.counters["calls"] = counts.calls;
  state.counters["triangles"] = counts.triangles;
}

void drawVillage(benchmark::State& state) {
  Stage village("Village");
  village.addCrowd();
  village.lookAtMost();
  drawPlace(state, village, village.countDrawn(false));
}

void drawFromStart(benchmark::State& state) {
  Land land;
  land.lookAtMostFrom(land.ground(0, 0));
  drawPlace(state, land, land.countDrawn());
}

void drawFromHill(benchmark::State& state) {
  Land land;
  const Vec3 hill = land.highestGround();
  // The hill can be up to 100 blocks away on either axis, so its surroundings are loaded before
  // the triangles are compared.
  land.load(hill);
  land.lookAtMostFrom(hill);
  drawPlace(state, land, land.countDrawn());
}

// Joins name and "/peer" as adjacent literals, so name has to be a string literal.
#define BESIDE_VILLAGE(draw, name)                                            \
  BENCHMARK(draw)->Name(name)->Unit(benchmark::kMillisecond)->Iterations(10); \
  BENCHMARK(drawVillage)->Name(name "/peer")->Unit(benchmark::kMillisecond)->Iterations(10)

BESIDE_VILLAGE(drawFromStart, "land of blocks from its start, village's fullest view");
BESIDE_VILLAGE(drawFromHill, "land of blocks from a hill, village's fullest view");

// The main thread's part, beside a frame in which nothing new comes.
void showNewChunks(benchmark::State& state, bool loads) {
  Land land;
  for (auto _ : state) {
    // Loads around two places 16 units apart and keeps the longer frame of both; the other variant
    // times one frame without a request.
    const double longest = loads ? std::max(land.load({16, 30, 16}), land.load({0, 30, 0})) : land.frame();
    state.SetIterationTime(longest);
  }
}
BENCHMARK_CAPTURE(showNewChunks, loads, true)
    ->Name("frame that shows 33 new chunks, other frames")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);
BENCHMARK_CAPTURE(showNewChunks, stays, false)
    ->Name("frame that shows 33 new chunks, other frames/peer")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

}  // namespace
