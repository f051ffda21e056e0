/*
 * Times the drawing of a crowded stage, with and without its mirror. The world isn't stepped
 * inside the loop, so each round draws the same moment from the fullest view.
 */
#include <benchmark/benchmark.h>

#include "benches/village/stage.h"
#include "engine/graphics/gl.h"
#include "engine/render/render_system.h"

using namespace client;

namespace {

// The pictures of all cameras for one frame.
void drawCrowd(benchmark::State& state, const char* scene, bool withMirror) {
  Stage stage(scene);
  stage.addCrowd();
  stage.lookAtMost();
  engine::RenderSystem system(stage.world());
  for (auto _ : state) {
    system.drawAll();
    if (withMirror) system.draw(*stage.mirror());
    // Waits until the graphics commands are carried out. Otherwise the time would cover little
    // more than handing them over.
    glFinish();
  }
  // Counted after the loop, so the extra drawing isn't timed.
  state.counters["calls"] = stage.countDrawn(withMirror).calls;
}

// The last call has no semicolon, as the line that uses the macro brings it.
#define CROWD(scene)                                                 \
  BENCHMARK_CAPTURE(drawCrowd, scene##Mirror, #scene, true)          \
      ->Name(#scene "'s fullest view, 20 avatars, with mirror")      \
      ->Unit(benchmark::kMillisecond)                                \
      ->Iterations(5);                                               \
  BENCHMARK_CAPTURE(drawCrowd, scene, #scene, false)                 \
      ->Name(#scene "'s fullest view, 20 avatars, with mirror/peer") \
      ->Unit(benchmark::kMillisecond)                                \
      ->Iterations(5)

CROWD(Village);
CROWD(FishingArea);
CROWD(BigForest);

}  // namespace
