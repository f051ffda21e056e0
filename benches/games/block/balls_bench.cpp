/*
 * Times a frame of 300 balls on a crowded board, and beside it the bare sweeps of those balls in
 * the 3D physics. Board builds walls, bricks, items and balls in the studio's world and runs it
 * warm before either benchmark starts. It also notes each obstacle and item as a flat box, from
 * which sweepsInSpace builds its 3D colliders.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <bit>
#include <string>
#include <vector>

#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics2d/classes.h"
#include "engine/physics2d/collider2d.h"
#include "engine/scene/templates.h"
#include "engine/ui/classes.h"
#include "foundation/effects/classes.h"
#include "games/block/ball.h"
#include "games/block/brick.h"
#include "games/block/classes.h"
#include "games/block/item.h"
#include "tests/counted_memory/counted_memory.h"
#include "tools/avatar_studio/avatar_studio.h"

using namespace client;
using engine::Vec2;
using engine::Vec3;

namespace {

constexpr int kBalls = 300, kBricks = 40, kItems = 20;
constexpr int kColumns = 6;
constexpr float kFrame = 1 / 60.0f;
constexpr float kUnit = 1 / 420.0f, kCell = BlockGameConst::BRICK_WIDTH * kUnit;
constexpr float kWidth = kColumns * kCell, kHeight = 11 * kCell;

// A closed board full of bricks that never break, and balls that fly among them at full speed.
struct Board {
  struct Box {
    Vec2 place, size;
    int layer;
  };

  AvatarStudio studio{CLIENT_CONTENT};
  engine::Random random{1};
  std::vector<Ball*> balls;
  std::vector<Box> boxes;  // all that a ball may meet

  Board() {
    engine::registerPhysics2dClasses();
    engine::registerUiClasses();
    RegisterEffectClasses();
    RegisterBlockGame();
    // The walls are 2 thick and centred 1 outside the board, so their inner faces lie at 0, kWidth
    // and kHeight.
    wall({-1, kHeight / 2}, {2, kHeight + 4});
    wall({kWidth + 1, kHeight / 2}, {2, kHeight + 4});
    wall({kWidth / 2, kHeight + 1}, {kWidth + 4, 2});
    wall({kWidth / 2, -1}, {kWidth + 4, 2});
    for (int i = 0; i < kBricks + kItems; ++i) {
      // In cells, and with whole-number division for the row: i = 7 gives column 1, row 1 and so
      // (1.5, 2). The 60 places fill rows at heights 1 to 10.
      const Vec3 place(Vec2(i % kColumns + 0.5f, i / kColumns + 1) * kCell, 0);
      // One in three is an item: 20 of the 60, which leaves 40 bricks.
      if (i % 3 == 2) {
        put("blocks/item/Item_Spread", place);
      } else {
        constexpr int kStrong = 1'000'000'000;
        put("blocks/brick/Brick" + std::to_string(i % 5), place)
            ->get<Brick>()
            ->Initialize(kStrong, BrickType::Normal, {});
      }
    }
    for (int i = 0; i < kBalls; ++i) {
      // A quarter cell up is below the lowest row, whose cells begin at half a cell.
      const Vec3 place{random.range(0.1f, kWidth - 0.1f), kCell / 4, 0};
      Ball* ball = put("blocks/ball/Ball_Zunder", place)->get<Ball>();
      // Fanned out up to 80 degrees to either side; random has a fixed seed, so the balls start
      // alike in each run.
      ball->object().setLocalRotation(engine::angleAxis(random.range(-80.0f, 80.0f), engine::kForward));
      ball->Initialize(
          {.fSpeed = BlockGameConst::BALL_MAX_SPEED},
          {.onTouchBrick = {}, .onTouchGround = {}, .onTouchItem = [](Ball&, Item&) {}, .onTouchWall = {}});
      balls.push_back(ball);
    }
    // Until every brick has made each of its movements once.
    constexpr int kWarmUp = 4000;
    // 4,000 steps of 0.05 seconds are 200 seconds of play. What is set up on first use has time to
    // happen here, before volley counts allocations.
    for (int i = 0; i < kWarmUp; ++i) studio.world().step(3 * kFrame);
  }

  // Clones a template, which must exist, and activates the copy last, when its place and scale are
  // set.
  engine::SceneObject* put(const std::string& name, const Vec3& place) {
    engine::SceneObject* object = studio.world().clone(*studio.world().templates().find(name));
    object->setPose(place, engine::kNoRotation);
    object->setLocalScale(Vec3(kUnit));
    object->setActive(true);
    // Bricks and items are noted as squares of one cell. The balls are told apart by "ball" in the
    // template's name, so no other template put here may contain it.
    if (name.find("ball") == std::string::npos) boxes.push_back({Vec2(place), Vec2(kCell), object->layer()});
    return object;
  }

  void wall(Vec2 place, Vec2 size) {
    engine::SceneObject* object = studio.world().create("wall");
    object->setPosition(Vec3(place, 0));
    // Turns a mask into a layer number: the index of the lowest obstacle bit that isn't a brick's,
    // as 0b1000 gives 3. The mask must not be empty.
    object->setLayer(std::countr_zero(BlockGameConst::kObstacles & ~BlockGameConst::kBricks));
    object->add<engine::BoxCollider2D>()->setSize(size);
    boxes.push_back({place, size, object->layer()});
  }
};

void volley(benchmark::State& state) {
  Board board;
  startCountingAllocations();
  for (auto _ : state) board.studio.world().step(kFrame);
  // The count covers the whole timed loop, so a single allocation in any of the 2,000 frames fails
  // the run.
  if (stopCountingAllocations() != 0) state.SkipWithError("memory was taken in a frame");
}
BENCHMARK(volley)->Name("300 balls among 40 bricks and 20 items")->Unit(benchmark::kMicrosecond)->Iterations(2000);

// What each ball asks in a frame, and nothing else.
void sweepsInSpace(benchmark::State& state) {
  Board board;
  engine::World& world = board.studio.world();
  for (const Board::Box& flat : board.boxes) {
    engine::SceneObject* box = world.create("box");
    box->setPosition(Vec3(flat.place, 0));
    box->setLayer(flat.layer);
    // One deep and centred on z = 0, the plane in which the balls' paths lie.
    box->add<engine::BoxCollider>()->setSize(Vec3(flat.size, 1));
  }
  engine::Physics& physics = engine::Physics::of(world);
  // The way a ball makes in one frame at full speed, and so the length of its sweeps.
  constexpr float kWay = BlockGameConst::BALL_MAX_SPEED * kFrame;
  std::array<engine::RayHit, 8> hits;
  for (auto _ : state) {
    // The world isn't stepped here, so the balls stand still and each pass asks the same
    // questions.
    for (const Ball* ball : board.balls) {
      const engine::Ray way{ball->object().position(), ball->GetDirection()};
      constexpr float kRadius = BlockGameConst::BALL_RADIUS;
      // Items are asked for as a list, up to eight of them; the sweep for obstacles returns a
      // single answer.
      benchmark::DoNotOptimize(physics.sweepSphereAll(way, kRadius, kWay, hits, BlockGameConst::kItems));
      benchmark::DoNotOptimize(physics.sweepSphere(way, kRadius, kWay, BlockGameConst::kObstacles));
    }
  }
}
BENCHMARK(sweepsInSpace)
    ->Name("300 balls among 40 bricks and 20 items/peer")
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(500);

}  // namespace
