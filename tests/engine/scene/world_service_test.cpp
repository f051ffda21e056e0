/*
 * Checks that a world makes its own Counter when first asked, updates it once a step and destroys
 * it in the end.
 */
#include "engine/scene/world_service.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Counter {
  explicit Counter(World&) { ++alive; }
  ~Counter() { --alive; }
  void update() { ++updates; }
  int updates = 0;
  static inline int alive = 0;
};

TEST(WorldService, OneForEachWorldAlsoWhenItIsFirstAskedForInItsOwnPhase) {
  {
    World world(Clock::Source::Manual), other(Clock::Source::Manual);
    std::string padding = "long enough to live outside the function object";
    for (int i = 0; i < 5; ++i) {
      // The first call registers the service in the phase that is just running. The captured copy
      // must still be intact afterwards, so the running function may not be moved or freed.
      world.addPhase(Phase::Draw, [&world, padding, text = &padding] {
        serviceOf<Counter>(world, Phase::Draw);
        EXPECT_EQ(padding, *text);
      });
    }
    world.step(0.1f, 0);
    world.step(0.1f, 0);
    EXPECT_EQ(serviceOf<Counter>(world).updates, 2);
    EXPECT_NE(&serviceOf<Counter>(world), &serviceOf<Counter>(other));
    EXPECT_EQ(Counter::alive, 2);
  }
  EXPECT_EQ(Counter::alive, 0);
}

}  // namespace
