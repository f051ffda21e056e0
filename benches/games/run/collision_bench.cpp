/*
 * Times the collision questions that the runners of a match ask in a frame, first of the game's
 * own RunManager and then of the engine's 3D physics. Both benchmarks set up the same match and
 * crowd; sameInBullet also copies each block into a box collider. The loops ask and move nothing,
 * so every pass meets the same scene. The shapes asked for must stay alike in both functions, or
 * the times can't be compared.
 */
#include <benchmark/benchmark.h>

#include <array>

#include "benches/games/run/run_crowd.h"
#include "benches/games/run/run_match.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"

using namespace client;

namespace {

// What a runner asks in every game frame: is there a floor, does he run into something, what can he pick up, and what
// does his magnet reach?
constexpr float kFloor = 0.3f, kWidth = 0.4f, kHeight = 1.6f, kReach = 0.8f, kMagnet = 6;

void probes(benchmark::State& state) {
  RunMatch match;
  RunCrowd crowd{match};
  const RunManager& game = *match.game;
  const IFloat reach = IFloat::Create(kReach), magnet = IFloat::Create(kMagnet), far = IFloat::iFive;
  RunField::Blocks found;
  for (auto _ : state) {
    for (const RunPlayer* runner : match.runners()) {
      const IVector3 place = runner->GetPosition();
      // The middle is half the height, 0.8, above the feet; the searches for items start from
      // there.
      const IVector2 feet = place.ToIVector2(), middle = feet + IVector2::Create(0.0f, kHeight / 2);
      // The four corners in order around the box, from the lower left. The feet are at its left
      // edge, so it reaches 0.4 ahead of them.
      const auto box = [feet](float low, float high) {
        return std::array{feet + IVector2::Create(0.0f, low), feet + IVector2::Create(kWidth, low),
                          feet + IVector2::Create(kWidth, high), feet + IVector2::Create(0.0f, high)};
      };
      RunRaycastHit hit;
      using Layer = eRunCollisionLayerMask;
      const IFloat any = -IFloat::MaxValue;
      // Starts 0.3 above the feet and goes 0.6 down, so it ends 0.3 below them.
      benchmark::DoNotOptimize(game.Raycast(feet + IVector2::Create(0.0f, kFloor), IVector2::Down,
                                            IFloat::Create(2 * kFloor), Layer::Jump, hit, runner, true));
      benchmark::DoNotOptimize(
          game.OverlapPolygon(box(-kFloor, kFloor), Layer::Track, runner, any, place, IFloat::iOneHalf, true));
      for (const Layer layer : {Layer::Obstacle, Layer::Wall}) {
        benchmark::DoNotOptimize(game.OverlapPolygon(box(0, kHeight), layer, runner, any, place, far, true));
      }
      // Emptied once for each runner; the three searches then share the list.
      found.clear();
      for (const IFloat radius : {reach, reach, magnet}) {
        game.FindBlocksInRange(eRunBlockType::Item, middle, radius, true, runner, false, found);
      }
      benchmark::DoNotOptimize(found.data());
    }
  }
}
BENCHMARK(probes)->Name("what two runners touch of 300 blocks")->Unit(benchmark::kMicrosecond);

// Each runner's blocks lie in layers of their own, one for each kind.
int layerOf(eRunBlockType type, const RunnerBase* runner) {
  // A type of 2 lies in layer 10 for my player and in 18 for the other, or for a block without a
  // runner. Types must stay below 8, or the two groups would overlap.
  return static_cast<int>(type) + (runner && runner->IsMyPlayer() ? 8 : 16);
}

void sameInBullet(benchmark::State& state) {
  RunMatch match;
  RunCrowd crowd{match};
  // Comes before the first BoxCollider is added to the world.
  engine::registerPhysicsClasses();
  engine::World& world = match.application.world();
  for (const RunBlock* block : match.game->GetBlocks()) {
    const engine::Vec2 low = block->GetMinBound().AsVector2(), high = block->GetMaxBound().AsVector2();
    engine::SceneObject* box = world.create("box");
    // Bounds become centre and size: from (2, 0) to (4, 1) gives the centre (3, 0.5) and, below,
    // the size (2, 1), one deep.
    box->setPosition(engine::Vec3((low + high) * 0.5f, 0));
    box->setLayer(layerOf(block->GetBlockType(), block->GetPlayer()));
    box->add<engine::BoxCollider>()->setSize(engine::Vec3(high - low, 1));
  }
  engine::Physics& physics = engine::Physics::of(world);
  for (auto _ : state) {
    for (const RunPlayer* runner : match.runners()) {
      const engine::Vec3 feet = runner->GetPosition().AsVector3(), middle = feet + engine::Vec3(0, kHeight / 2, 0);
      // Builds the mask from layerOf, the function that placed the blocks, so a runner finds the
      // blocks of his own group.
      const auto layer = [runner](eRunBlockType type) { return engine::layerMask(layerOf(type, runner)); };
      const std::uint32_t ground = layer(eRunBlockType::Ground), items = layer(eRunBlockType::Item);
      benchmark::DoNotOptimize(
          physics.raycast({feet + engine::Vec3(0, kFloor, 0), {0, -1, 0}}, 2 * kFloor, layer(eRunBlockType::Jump)));
      // overlapBox takes a centre and half sizes. Moved ahead by 0.2 with a half width of 0.2, the
      // box covers the 0.4 from the feet on, just as the polygon in probes does.
      const engine::Vec3 ahead(kWidth / 2, 0, 0);
      benchmark::DoNotOptimize(
          physics.overlapBox(feet + ahead, {kWidth / 2, kFloor, 0.1f}, engine::kNoRotation, ground));
      // Two boxes of full height, as in probes, asked of the obstacle and ground layers.
      for (const std::uint32_t solid : {layer(eRunBlockType::Obstacle), ground}) {
        benchmark::DoNotOptimize(
            physics.overlapBox(middle + ahead, {kWidth / 2, kHeight / 2, 0.1f}, engine::kNoRotation, solid));
      }
      // The same three radii as in probes: 0.8 twice, then 6.
      for (const float radius : {kReach, kReach, kMagnet}) {
        benchmark::DoNotOptimize(physics.overlapSphere(middle, radius, items));
      }
    }
  }
}
BENCHMARK(sameInBullet)->Name("what two runners touch of 300 blocks/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
