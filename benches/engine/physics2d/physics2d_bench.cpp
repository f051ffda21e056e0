/*
 * Compares moving circles in the engine's 2D physics with moving spheres in its 3D physics on the
 * same board. One template builds the bricks and the balls' flights and runs the frames. The
 * benchmarks give it only the kind of collider and the cast, so nothing else differs between them.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <vector>

#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/physics2d/collider2d.h"
#include "engine/physics2d/physics2d.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kBalls = 100, kColumns = 10, kRows = 10;
constexpr float kRadius = 0.048f, kStep = 0.08f;  // a fast ball's way in a frame

struct Flight {
  Vec2 from, along;
};

// A board full of bricks, of which one breaks or moves before each frame.
template <class Box, class Cast>
void castsAmongBricks(benchmark::State& state, Cast cast) {
  World world(Clock::Source::Manual);
  std::vector<SceneObject*> bricks;
  for (int i = 0; i < kColumns * kRows; ++i) {
    bricks.push_back(world.create("brick"));
    // Ten bricks to a row, 0.4 apart: brick 37 is in column 7, row 3, at 2.8, 1.2.
    bricks.back()->setPosition(Vec3(i % kColumns, i / kColumns, 0) * 0.4f);
    bricks.back()->setLocalScale(Vec3(0.23f));
    bricks.back()->template add<Box>();
  }
  Random random(1);
  std::vector<Flight> flights;
  for (int i = 0; i < kBalls; ++i) {
    // The direction is brought to length 1 below, so that kStep alone says how far a ball goes.
    const Vec2 along{random.range(-1.0f, 1.0f), random.range(-1.0f, 1.0f)};
    flights.push_back({{random.range(0.0f, 4.0f), random.range(0.0f, 4.0f)}, glm::normalize(along)});
  }
  std::size_t frame = 0;
  for (auto _ : state) {
    // The bricks take turns, and after a hundred frames the first comes again.
    SceneObject* moved = bricks[frame++ % bricks.size()];
    // The position is written back as it was. The engine is told of a position in each frame, yet
    // the board stays the same for all of them.
    moved->setPosition(moved->position());
    for (const Flight& flight : flights) cast(world, flight);
  }
}

// Each ball asks twice a frame: what it passes and what stops it.
void flat(benchmark::State& state) {
  castsAmongBricks<BoxCollider2D>(state, [](World& world, const Flight& flight) {
    Physics2D& physics = Physics2D::of(world);
    // Room for eight hits, held on the stack so that no cast has to allocate for them.
    std::array<RayHit2D, 8> hits;
    benchmark::DoNotOptimize(physics.sweepCircleAll(flight.from, kRadius, flight.along, kStep, hits));
    benchmark::DoNotOptimize(physics.sweepCircle(flight.from, kRadius, flight.along, kStep));
  });
}
BENCHMARK(flat)->Name("100 balls among 100 bricks, a frame")->Unit(benchmark::kMicrosecond);

void inSpace(benchmark::State& state) {
  castsAmongBricks<BoxCollider>(state, [](World& world, const Flight& flight) {
    Physics& physics = Physics::of(world);
    // The flight stays in the plane z = 0, where the bricks' centres lie.
    const Ray ray{Vec3(flight.from, 0), Vec3(flight.along, 0)};
    std::array<RayHit, 8> hits;
    benchmark::DoNotOptimize(physics.sweepSphereAll(ray, kRadius, kStep, hits));
    benchmark::DoNotOptimize(physics.sweepSphere(ray, kRadius, kStep));
  });
}
BENCHMARK(inSpace)->Name("100 balls among 100 bricks, a frame/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
