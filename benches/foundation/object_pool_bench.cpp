/*
 * Times taking one object and giving it back while 500 others are in use: from a pool, from a
 * queue, and by cloning and destroying. Game makes the original and the pool. The pool belongs to
 * ObjectPoolingManager's static functions and not to Game, so Game clears it at both ends of its
 * life, and two Games must not overlap.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/scene/class_info.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"

using namespace client;
using engine::SceneObject;

namespace {

constexpr int kBusy = 500;

struct Bullet : engine::Component {
  void onFrame() override {}
};

struct Part : engine::Component {};

// A game in play: all instances but the last one are in use.
struct Game {
  Game() {
    original->add<Bullet>();
    // Five children, so an instance is a tree of six objects.
    for (const char* part : {"model", "trail", "glow", "hit", "shadow"}) world.create(part, original)->add<Part>();
    ObjectPoolingManager::ClearPool();
    // 501 instances: 500 to be busy and one for the loop to take.
    ObjectPoolingManager::CreatePool(*original, kBusy + 1, kBusy + 1);
  }
  // Runs before the members are destroyed, so the pool is cleared while its world still exists.
  ~Game() { ObjectPoolingManager::ClearPool(); }
  engine::World world{engine::Clock::Source::Manual};
  SceneObject* original = world.createStored("Bullet");
};

void scanTake(benchmark::State& state) {
  Game game;
  for (int i = 0; i < kBusy; ++i) ObjectPoolingManager::GetObject("Bullet");
  for (auto _ : state) {
    SceneObject* taken = ObjectPoolingManager::GetObject("Bullet");
    if (taken == nullptr) return state.SkipWithError("the pool is empty");
    // This gives the object back; otherwise the pool would have no free one for the next pass.
    taken->setActive(false);
  }
}
BENCHMARK(scanTake)->Name("take from and return to a pool, 500 busy");

void queueTake(benchmark::State& state) {
  Game game;
  for (int i = 0; i < kBusy; ++i) ObjectPoolingManager::GetObjectFromQueue("Bullet")->setActive(true);
  for (auto _ : state) {
    SceneObject* taken = ObjectPoolingManager::GetObjectFromQueue("Bullet");
    if (taken == nullptr) return state.SkipWithError("the pool is empty");
    taken->setActive(true);
    ObjectPoolingManager::DeactiveObject(*taken);
  }
}
BENCHMARK(queueTake)->Name("take from and return to a queue, 500 busy");

// What a game would do without pools.
void cloneAndDestroy(benchmark::State& state) {
  Game game;
  // Fills the world as the other two do, so that all three work beside 500 instances.
  for (int i = 0; i < kBusy; ++i) game.world.clone(*game.original);
  int sinceFrame = 0;
  for (auto _ : state) {
    game.world.clone(*game.original)->destroyNow();
    // Pausing the timer costs time itself, so the step is made once in 500 passes.
    if (++sinceFrame == kBusy) {
      state.PauseTiming();
      sinceFrame = 0;
      game.world.step(0.01f, 0);  // frees what was destroyed
      state.ResumeTiming();
    }
  }
}
// Registered under two names, so that both the pool and the queue have a peer to be compared with.
BENCHMARK(cloneAndDestroy)->Name("take from and return to a pool, 500 busy/peer");
BENCHMARK(cloneAndDestroy)->Name("take from and return to a queue, 500 busy/peer");

}  // namespace
