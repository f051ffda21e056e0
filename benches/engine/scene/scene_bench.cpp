/*
 * Times the scene's basic work: moving a tree of objects, stepping components and routines,
 * reading through handles and cloning a window. Setup comes before the timed loop, and worlds run
 * on a manual clock, so a step lasts as long as the benchmark says. Runs named "/peer" do the same
 * work in a barer way, with plain virtual calls or raw pointers.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kObjects = 10000;
constexpr int kBranch = 10;  // children an inner object has

// --- moved objects in a tree ---

void movedObjects(benchmark::State& state) {
  World world(Clock::Source::Manual);
  // Object n gets object (n - 1) / 10 as its parent, so 1 to 10 hang under the root and 11 to 20
  // under object 1.
  std::vector<SceneObject*> objects{world.create("root")};
  while (objects.size() < kObjects) objects.push_back(world.create("o", objects[(objects.size() - 1) / kBranch]));
  float x = 0;
  for (auto _ : state) {
    // Moves on with each pass, so that the objects aren't set to the place they already have.
    x += 0.01f;
    for (SceneObject* object : objects) object->setLocalPosition({x, 1, 2});
    // Read in a second loop, when the parents have moved too; otherwise a matrix could be asked
    // for before the rest of the tree is in place.
    for (SceneObject* object : objects) benchmark::DoNotOptimize(object->matrix());
  }
}
BENCHMARK(movedObjects)->Name("10,000 moved objects")->Unit(benchmark::kMicrosecond);

// --- per-frame callbacks ---

struct Counter : Component {
  int count = 0;
  void onFrame() override { ++count; }
};
// Doesn't override onFrame, so it shows what components without a frame callback add to a step.
struct Idle : Component {};

void frameOfComponents(benchmark::State& state) {
  World world(Clock::Source::Manual);
  for (int i = 0; i < kObjects; ++i) world.create("o")->add<Counter>();
  for (int i = 0; i < kObjects; ++i) world.create("o")->add<Idle>();
  // One step ahead of the loop keeps the first frame of the new components out of the time.
  world.step(0.01f, 0);
  for (auto _ : state) world.step(0.01f, 0);
}
BENCHMARK(frameOfComponents)->Name("frame of 10,000 components")->Unit(benchmark::kMicrosecond);

void virtualCalls(benchmark::State& state) {
  std::vector<std::unique_ptr<Counter>> counters;
  for (int i = 0; i < kObjects; ++i) counters.push_back(std::make_unique<Counter>());
  for (auto _ : state) {
    // Called through the base class, as a caller that knows nothing of Counter would do it.
    for (const auto& counter : counters) static_cast<Component&>(*counter).onFrame();
    benchmark::ClobberMemory();
  }
}
BENCHMARK(virtualCalls)->Name("frame of 10,000 components/peer")->Unit(benchmark::kMicrosecond);

struct Walker : Component {
  Routine walk() {
    // Doesn't end, so all 10,000 routines are still there to be resumed in each step.
    for (;;) co_await nextFrame();
  }
};

void routines(benchmark::State& state) {
  World world(Clock::Source::Manual);
  for (int i = 0; i < kObjects; ++i) {
    auto* walker = world.create("o")->add<Walker>();
    walker->run(walker->walk());
  }
  for (auto _ : state) world.step(0.01f, 0);
}
BENCHMARK(routines)->Name("10,000 routines advanced")->Unit(benchmark::kMicrosecond);

// --- handles ---

template <class Handle>
void handleAccess(benchmark::State& state) {
  World world(Clock::Source::Manual);
  std::vector<Handle> handles;
  for (int i = 0; i < kObjects; ++i) handles.push_back(world.create("o")->add<Counter>());
  for (auto _ : state) {
    // Goes through the handle for each access and writes to the counter, which ClobberMemory keeps
    // from being optimized away.
    for (const Handle& handle : handles) ++handle->count;
    benchmark::ClobberMemory();
  }
}
BENCHMARK(handleAccess<Ref<Counter>>)->Name("10,000 handles read")->Unit(benchmark::kMicrosecond);
BENCHMARK(handleAccess<Counter*>)->Name("10,000 handles read/peer")->Unit(benchmark::kMicrosecond);

// --- cloning a window ---

struct Row : Component {
  std::string text;
  Vec3 place{0};
  Ref<SceneObject> icon;
  static void describe(Description& d) {
    d.field("text", &Row::text).field("place", &Row::place).field("icon", &Row::icon);
  }
};

void cloneWindow(benchmark::State& state) {
  // Must come before readTemplate, since the text names Row as a component.
  registerClasses<Row>();
  World world(Clock::Source::Manual);
  std::string text = R"({"children": [)";
  for (int i = 0; i < 49; ++i) {
    text += (i ? "," : "") +
            std::string(R"({"name": "row", "Row": {"text": "a line of text"}, "children": [{"name": "icon"}]})");
  }
  const SceneObject* window = readTemplate(world, text + "]}", "window");
  for (auto _ : state) {
    // The step frees what was destroyed, and does so with the timer stopped: the time holds the
    // clone and destroyNow.
    world.clone(*window)->destroyNow();
    state.PauseTiming();
    world.step(0, 0);
    state.ResumeTiming();
  }
}
BENCHMARK(cloneWindow)->Name("window of 100 objects cloned")->Unit(benchmark::kMicrosecond);

}  // namespace
