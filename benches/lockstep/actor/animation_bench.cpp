/*
 * Compares the cost of a frame for 60 models under the lockstep AnimationController and under the
 * scene's ClipPlayer. Both benchmarks build the same models from generated clips, start one clip
 * and fade to the next over a very long time, so that the blending goes on while frames are timed.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/clip_reader.h"
#include "engine/scene/world.h"
#include "fixed/frame_timer.h"
#include "lockstep/actor/animation_controller.h"

using namespace client;

namespace {

constexpr int kModels = 60;
constexpr int kClips = 15;
constexpr int kBones = 20;

// Writes the clip set as JSON: clips "0" to "14", each a loop of length 1 in which bones "0" to
// "19" turn to 40 at the middle and back. The comma is put before all entries but the first.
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

constexpr const char* kName = "60 lockstep models with 15 clips, a frame";

engine::ClipPlayer* makeModel(engine::World& world, const std::shared_ptr<const engine::ClipSet>& clips) {
  engine::SceneObject* model = world.create("model");
  // The children bear the same numbers as the bones in the clips, which is how a clip's turns find
  // them.
  for (int bone = 0; bone < kBones; ++bone) world.create(std::to_string(bone), model);
  auto* player = model->add<engine::ClipPlayer>();
  // The set is shared, so 60 models do not hold 60 copies of it.
  player->clips = {clips};
  return player;
}

// An enemy wave at its worst: every model changes from one clip to another.
void animatedModels(benchmark::State& state) {
  engine::World world(engine::Clock::Source::Manual);
  const auto clips = engine::readClips(makeClips(), "bench");
  std::vector<AnimationController*> models;
  for (int i = 0; i < kModels; ++i) {
    models.push_back(makeModel(world, clips)->object().add<AnimationController>());
    models.back()->Play(std::to_string(i % kClips));
    // The remainder wraps around: model 14 fades from clip "14" to "0". Four models start with
    // each clip.
    models.back()->CrossFade(std::to_string((i + 1) % kClips), IFloat::iThousand);
  }
  for (auto _ : state) {
    // Steps the controllers directly; animation is not installed in this world and the world
    // itself is not stepped.
    for (AnimationController* model : models) model->Simulate();
  }
}
BENCHMARK(animatedModels)->Name(kName)->Unit(benchmark::kMicrosecond);

// The same with the scene's own player, which no two devices need to agree on.
void playedModels(benchmark::State& state) {
  engine::World world(engine::Clock::Source::Manual);
  // Here the world's step is what moves the players, so animation has to be installed in it.
  engine::installAnimation(world);
  const auto clips = engine::readClips(makeClips(), "bench");
  for (int i = 0; i < kModels; ++i) {
    engine::ClipPlayer* player = makeModel(world, clips);
    player->play(std::to_string(i % kClips));
    // A fade of 1e9 hardly advances in steps of 0.02, so both clips stay in the mix.
    player->crossFade(std::to_string((i + 1) % kClips), 1e9f);
  }
  for (auto _ : state) world.step(0.02f, 0);
}
BENCHMARK(playedModels)->Name(std::string(kName) + "/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
