/*
 * Measures how long avatars take to be dressed, animated, drawn, reshaped and merged. For the
 * crowds, actors are created with their dressing put off, and the world is then stepped until the
 * last one is combined, while the times of these steps are gathered. One run of that kind serves
 * three benchmarks, each of which reports another of the gathered values. Merging is set against a
 * plain copy of the same arrays.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <cstring>
#include <fstream>

#include "avatar/mmo_custom_actor.h"
#include "benches/main_thread.h"
#include "engine/animation/animator.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tools/avatar_studio/avatar_studio.h"

using namespace client;

namespace {

constexpr float kFrame = 1.0f / 60;

// --- a crowd that comes at once ---

std::vector<MMOCustomActor*> createCrowd(AvatarStudio& studio, int count) {
  const auto& presets = MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData;
  std::vector<MMOCustomActor*> crowd;
  for (int i = 0; i < count; ++i) {
    crowd.push_back(studio.CreateAvatar());
    // Rows of ten, one unit apart and centred on x = 0: actor 23 stands at x = 3 - 4.5 = -1.5 and
    // z = 2. The division by ten is done in whole numbers before the cast.
    crowd.back()->object().setLocalPosition({static_cast<float>(i % 10) - 4.5f, 0, static_cast<float>(i / 10)});
    // The presets are used in turn and start again when the crowd is larger than their table,
    // which must not be empty.
    const auto& preset = presets[static_cast<std::size_t>(i) % presets.size()];
    crowd.back()->InitializeLater(MMOCustomUtility::ConvertToUserCustomData(preset), true, false);
  }
  return crowd;
}

// The second number in statm is the resident memory in pages. With pages of 4 KiB, 256 of them
// make a megabyte, so 51,200 pages give 200. If the file can't be opened, both numbers stay 0 and
// so does the result.
double megabytesInUse() {
  double all = 0, resident = 0;  // pages
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident / 256;
}

// What their shapes and pictures take as bare bytes, packed as the device reads them.
double bareMegabytes(const std::vector<MMOCustomActor*>& crowd) {
  constexpr std::size_t kVertex = 12 + 4 + 8 + 12;  // position, normal, texture coordinates, weights
  // Each smaller copy has a quarter of the pixels of the one before, and 1 + 1/4 + 1/16 and so on
  // comes to 4/3.
  constexpr double kWithSmaller = 4.0 / 3;          // a picture's smaller copies
  double bytes = 0;
  for (const MMOCustomActor* actor : crowd) {
    // The combined mesh and its material are used without a check, so the crowd must have been
    // through dress() before.
    const engine::SkinnedMeshRenderer& renderer = *actor->GetCombineRenderer();
    const engine::MeshData& data = renderer.sharedMesh()->data();
    bytes += static_cast<double>(data.positions.size() * kVertex + data.subMeshes[0].size() * sizeof(std::uint16_t));
    for (const char* name : {"_ColorTexture", "_ShadowTexture"}) {
      const auto picture = renderer.sharedMaterial()->getTexture(name);
      // Four bytes a pixel: a picture of 1024 by 1024 counts as 4 MB, and as about 5.3 MB with its
      // smaller copies.
      bytes += picture->width() * picture->height() * 4 * kWithSmaller;
    }
  }
  return bytes / (1 << 20);
}

// The sums and maxima of one call of dress(). The two maxima are kept apart, so they may come from
// different frames.
struct Frames {
  double total = 0, longest = 0;  // seconds
  double work = 0;                // the main thread's most in one frame, without waiting for others
};

// Lets the crowd be dressed, as long as anyone waits for it.
Frames dress(AvatarStudio& studio, const std::vector<MMOCustomActor*>& crowd) {
  using Clock = std::chrono::steady_clock;
  Frames frames;
  // Only the last actor is asked, so the crowd must have at least one. If that one is combined
  // already, no step is made and all values stay 0.
  while (!crowd.back()->IsCombined()) {
    const auto start = Clock::now();
    const double work = mainThreadSeconds();
    studio.world().step(kFrame);
    frames.work = std::max(frames.work, mainThreadSeconds() - work);
    const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
    frames.total += seconds;
    frames.longest = std::max(frames.longest, seconds);
  }
  return frames;
}

// The pointer to a member chooses which value of Frames becomes the time of a round, so that the
// three benchmarks below share all the rest.
void dressCrowd(benchmark::State& state, double Frames::*measured) {
  // Declared before the studio, the window is destroyed after it and is there as long as the
  // studio is.
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  AvatarStudio studio(CLIENT_CONTENT);
  // These six are not destroyed with the later crowds. They stay in the world and are stepped
  // along in each round.
  dress(studio, createCrowd(studio, 6));  // everything is loaded
  double memory = 0, bare = 0;
  for (auto _ : state) {
    // Taken before the crowd is created, so the growth includes the actors themselves and not just
    // their dressing.
    const double before = megabytesInUse();
    const auto crowd = createCrowd(studio, 50);
    // With manual time only this value counts. Creating the crowd, reading the memory and
    // destroying the actors stay out of it.
    state.SetIterationTime(dress(studio, crowd).*measured);
    // Later rounds use the same memory again.
    memory = std::max(memory, megabytesInUse() - before);
    bare = bareMegabytes(crowd);
    // Each round ends with the crowd gone, so that the next one starts with the same six avatars
    // in the world.
    for (MMOCustomActor* actor : crowd) actor->object().destroyNow();
  }
  if (measured != &Frames::total) return;  // the first of them has filled the heap
  state.counters["MB"] = memory;
  state.counters["peer_MB"] = bare;
}
void dressCrowdInAll(benchmark::State& state) { dressCrowd(state, &Frames::total); }
void dressCrowdFrame(benchmark::State& state) { dressCrowd(state, &Frames::longest); }
void dressCrowdWork(benchmark::State& state) { dressCrowd(state, &Frames::work); }
BENCHMARK(dressCrowdInAll)
    ->Name("50 avatars dressed and combined")
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(dressCrowdFrame)
    ->Name("50 avatars: longest frame")
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(dressCrowdWork)
    ->Name("50 avatars: main thread's work in it")
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);

// --- frames ---

void animateCrowd(benchmark::State& state, bool drawn) {
  const auto window = engine::Window::open({.width = 1280, .height = 720, .offscreen = true});
  AvatarStudio studio(CLIENT_CONTENT);
  const auto crowd = createCrowd(studio, 100);
  // The crowd is fully dressed before the loop, so the frames measured there hold no dressing.
  dress(studio, crowd);
  for (MMOCustomActor* actor : crowd) {
    // Only the drawn case adds a camera here. Culling is set alike in both, so that the animation
    // work doesn't depend on what a camera sees.
    actor->GetAnimator()->culling = engine::AnimatorCulling::AlwaysAnimate;
    actor->PlayAnimation("Walk", 0);
  }
  if (drawn) {
    engine::SceneObject* eye = studio.world().create("Camera");
    eye->setPose({0, 3, -7}, engine::fromEuler({16, 0, 0}));
    eye->add<engine::Camera>();
  }
  for (auto _ : state) {
    studio.world().step(kFrame);
    // Waits until the device has carried out its commands. Without it the time could end when they
    // are merely handed over.
    if (drawn) glFinish();
  }
}
void animated(benchmark::State& state) { animateCrowd(state, false); }
void animatedAndDrawn(benchmark::State& state) { animateCrowd(state, true); }
BENCHMARK(animated)->Name("100 animated avatars, a frame")->Unit(benchmark::kMillisecond)->Iterations(500);
BENCHMARK(animatedAndDrawn)->Name("100 animated avatars, a drawn frame")->Unit(benchmark::kMillisecond)->Iterations(10);

// --- one avatar ---

void moveSliders(benchmark::State& state) {
  AvatarStudio studio(CLIENT_CONTENT);
  MMOCustomActor* actor = studio.CreateAvatar();
  actor->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
  std::uint8_t value = 0;
  for (auto _ : state) {
    // The value is raised before its first use and then given to the face as well, so both sliders
    // change in each round. Being eight bits wide, it goes from 255 back to 0 and stays in range
    // however many rounds are run.
    actor->UpdateBodyValue(3, ++value);
    actor->UpdateFaceValue(3, value);
  }
}
BENCHMARK(moveSliders)->Name("shape sliders of an avatar")->Unit(benchmark::kMicrosecond);

// --- merging ---

std::vector<MeshPiece> makePieces() {
  // Once a large block was freed, the heap keeps later ones, and their pages aren't fetched again each time.
  benchmark::DoNotOptimize(std::make_unique_for_overwrite<char[]>(16 << 20));
  constexpr std::size_t kVertices = 3000;
  std::vector<MeshPiece> pieces;
  // Only the sizes of the lists matter here, so positions, normals, texture coordinates and
  // weights keep their default values. Twelve pieces make 36,000 vertices in all.
  for (int i = 0; i < 12; ++i) {
    engine::MeshData data;
    data.positions.resize(kVertices);
    data.normals.resize(kVertices);
    data.uvs[0].resize(kVertices);
    data.weights.resize(kVertices);
    auto& indices = data.subMeshes.emplace_back();
    // Six indices for each vertex, 18,000 a piece, which is 6,000 triangles. The remainder keeps
    // them valid: k = 3,001 refers to vertex 1.
    for (std::uint32_t k = 0; k < kVertices * 6; ++k) indices.push_back(k % kVertices);
    pieces.push_back({std::make_shared<engine::Mesh>(std::move(data))});
  }
  return pieces;
}

void merge(benchmark::State& state) {
  const std::vector<MeshPiece> pieces = makePieces();
  const std::vector<engine::Mat4> bindPoses(60, engine::Mat4(1));
  for (auto _ : state) benchmark::DoNotOptimize(MeshCombiner::Merge(pieces, bindPoses, true));
}
BENCHMARK(merge)->Name("merging 12 pieces of 3,000 vertices")->Unit(benchmark::kMicrosecond);

// The same bytes into new memory.
void copy(benchmark::State& state) {
  const std::vector<MeshPiece> pieces = makePieces();
  // Passes the bytes of each list to the visitor, piece by piece and in a fixed order. It is used
  // once to add up the size and then in each round to copy, so the target is exactly as large as
  // what is written into it.
  const auto each = [&pieces](const auto& visit) {
    for (const MeshPiece& piece : pieces) {
      const engine::MeshData& data = piece.kMesh->data();
      const auto visitList = [&visit](const auto& list) { visit(list.data(), list.size() * sizeof(list[0])); };
      visitList(data.positions);
      visitList(data.normals);
      visitList(data.uvs[0]);
      visitList(data.weights);
      visitList(data.subMeshes[0]);
    }
  };
  std::size_t size = 0;
  each([&size](const void*, std::size_t bytes) { size += bytes; });
  for (auto _ : state) {
    // The block is left uninitialised, since clearing it first would add a second pass over the
    // memory to the copy's time.
    const auto target = std::make_unique_for_overwrite<char[]>(size);
    char* to = target.get();
    each([&to](const void* from, std::size_t bytes) {
      std::memcpy(to, from, bytes);
      to += bytes;
    });
    // The target is never read, so the compiler could drop the copy. These two calls make it count
    // as used.
    benchmark::DoNotOptimize(*target.get());
    benchmark::ClobberMemory();
  }
}
BENCHMARK(copy)->Name("merging 12 pieces of 3,000 vertices/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
