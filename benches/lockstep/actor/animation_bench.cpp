#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "engine/animation/clip_reader.h"
#include "engine/scene/world.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/frame_timer.h"

using namespace client;

namespace {

constexpr int kModels = 60;
constexpr int kClips = 15;
constexpr int kBones = 20;

std::string makeClips() {
  std::string text = "{";
  for (int clip = 0; clip < kClips; ++clip) {
    text += (clip > 0 ? ",\"" : "\"") + std::to_string(clip) + R"(": {"length": 1, "wrap": "Loop", "turn": {)";
    for (int bone = 0; bone < kBones; ++bone) {
      text += (bone > 0 ? ",\"" : "\"") + std::to_string(bone) + R"(": [[0, 0, 0, 0], [0.5, 40, 0, 0], [1, 0, 0, 0]])";
    }
    text += "}}";
  }
  return text + "}";
}

// An enemy wave at its worst: every model changes from one clip to another.
void animatedModels(benchmark::State& state) {
  engine::World world(engine::Clock::Source::Manual);
  const auto clips = engine::readClips(makeClips(), "bench");
  std::vector<AnimationController*> models;
  for (int i = 0; i < kModels; ++i) {
    engine::SceneObject* model = world.create("model");
    for (int bone = 0; bone < kBones; ++bone) world.create(std::to_string(bone), model);
    model->add<engine::ClipPlayer>()->clips = {clips};
    models.push_back(model->add<AnimationController>());
    models.back()->Play(std::to_string(i % kClips));
    models.back()->CrossFade(std::to_string((i + 1) % kClips), IFloat::iThousand);
  }
  for (auto _ : state) {
    for (AnimationController* model : models) model->Simulate();
  }
}
BENCHMARK(animatedModels)->Name("60 lockstep models with 15 clips, a frame")->Unit(benchmark::kMicrosecond);

}  // namespace
