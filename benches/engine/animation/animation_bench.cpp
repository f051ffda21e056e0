/*
 * Compares the engine's animation of a crowd with the least that such movement can cost. Both
 * benchmarks build the same hundred models from one list of bone paths. In the first, animators
 * play looping clips while the world is stepped; in the second, a pose is written straight into
 * each bone.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kAvatars = 100;
constexpr int kBones = 25;

// A tree in which each bone has up to three children.
std::vector<std::string> bonePaths() {
  // A new bone's parent is found by its place in the list. With five paths there, the next is b5
  // under paths[(5 - 1) / 3], which is root/b1, so it becomes root/b1/b5.
  std::vector<std::string> paths{"root"};
  while (paths.size() < kBones) paths.push_back(paths[(paths.size() - 1) / 3] + "/b" + std::to_string(paths.size()));
  return paths;
}

SceneObject* makeModel(World& world, const std::vector<std::string>& paths) {
  SceneObject* model = world.create("model");
  for (const std::string& path : paths) {
    const std::size_t slash = path.rfind('/');
    // Parents come before their children in the list, so find() meets an object that exists. The
    // root has no slash and hangs on the model itself; npos + 1 wraps to 0, and the whole path
    // becomes its name.
    SceneObject* parent = slash == std::string::npos ? model : model->find(path.substr(0, slash));
    world.create(path.substr(slash + 1), parent)->setLocalPosition({0, 0.2f, 0});
  }
  return model;
}

std::shared_ptr<const Clip> makeClip(const std::vector<std::string>& paths, const char* name, float turn) {
  Clip clip;
  clip.name = name;
  clip.wrap = WrapMode::Loop;
  for (const std::string& path : paths) {
    BoneTracks tracks;
    tracks.bone = path;
    // Twelve keys from 0 to 1.1 seconds, whose angles repeat after three: with a turn of 30 they
    // are 0, 30, 60, 0 and so on.
    for (int key = 0; key < 12; ++key) {
      tracks.rotation.times.push_back(0.1f * static_cast<float>(key));
      tracks.rotation.values.push_back(fromEuler({turn * static_cast<float>(key % 3), 0, 0}));
    }
    clip.bones.push_back(tracks);
  }
  // Has to come while the clip can still be changed, as it is shared as const from the next line
  // on.
  finishClip(clip);
  return std::make_shared<const Clip>(std::move(clip));
}

void animatedAvatars(benchmark::State& state) {
  World world(Clock::Source::Manual);
  installAnimation(world);
  const std::vector<std::string> paths = bonePaths();
  auto clips = std::make_shared<ClipSet>();
  clips->clips = {makeClip(paths, "Idle", 5), makeClip(paths, "Walk", 30)};
  const auto controller =
      readAnimatorController(R"({"layers": [{"states": [{"name": "Idle"}, {"name": "Walk"}]}]})", "bench");
  std::vector<Animator*> animators;
  // The fade is started for 34 of the hundred, at i = 0, 3 up to 99. Its length of 1e9 keeps it
  // from ending while the benchmark runs.
  for (int i = 0; i < kAvatars; ++i) {
    Animator* animator = makeModel(world, paths)->add<Animator>();
    animator->clips = {clips};
    animator->setController(controller);
    // A third of them changes from one movement to the other.
    if (i % 3 == 0) animator->crossFade("Walk", 1e9f);
    animators.push_back(animator);
  }
  for (auto _ : state) world.step(0.01f, 0);
}
BENCHMARK(animatedAvatars)->Name("100 avatars of 25 bones animated")->Unit(benchmark::kMicrosecond);

// What it costs at least: so many poses written by hand.
void writtenPoses(benchmark::State& state) {
  World world(Clock::Source::Manual);
  const std::vector<std::string> paths = bonePaths();
  std::vector<SceneObject*> bones;
  for (int i = 0; i < kAvatars; ++i) {
    const SceneObject* model = makeModel(world, paths);
    for (const std::string& path : paths) bones.push_back(model->find(path));
  }
  float angle = 0;
  for (auto _ : state) {
    // Each round brings another angle, so the bones are not given the rotation they already have.
    angle += 1;
    const Quat turn = fromEuler({angle, 0, 0});
    for (SceneObject* bone : bones) bone->setLocalPose({0, 0.2f, 0}, turn, Vec3(1));
  }
}
BENCHMARK(writtenPoses)->Name("100 avatars of 25 bones animated/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
