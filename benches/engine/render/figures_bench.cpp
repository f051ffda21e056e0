/*
 * Times the drawing of two hundred skinned figures, the same triangles drawn as one rigid mesh,
 * and the moving of particles. The first two share a stage that holds the window, the world, the
 * renderer and the figures, and the same drawing loop. For the rigid case the figures are baked
 * into one mesh and switched off before that loop starts.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <vector>

#include "engine/graphics/image.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_simulation.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kFigures = 200;
constexpr std::size_t kBones = 15;

// A body of fifteen balls, each on a bone of its own: 1,300 triangles.
MeshData figureShape() {
  MeshData data;
  for (std::size_t bone = 0; bone < kBones; ++bone) {
    // Three columns and five rows: bone 7 is in column 1, row 2, which puts its ball at x = 0, y =
    // 0.8.
    const Vec3 place(static_cast<float>(bone % 3) * 0.25f - 0.25f, static_cast<float>(bone / 3) * 0.3f + 0.2f, 0);
    appendShape(data, sphereShape(0.18f, 6), composeMatrix(place, kNoRotation, Vec3(1)));
    BoneWeights weights;
    // Each ball follows its own bone by 0.8 and the next one by 0.2, which together make 1. The
    // last bone, 14, is paired with bone 0.
    weights.bones = {static_cast<std::uint16_t>(bone), static_cast<std::uint16_t>((bone + 1) % kBones), 0, 0};
    weights.weights = {0.8f, 0.2f, 0, 0};
    // Only the vertices just added get these weights, since resize() leaves the earlier ones as
    // they are. It must therefore follow appendShape() for each ball.
    data.weights.resize(data.positions.size(), weights);
  }
  data.bindPoses.assign(kBones, Mat4(1));
  return data;
}

// The members are made in this order and destroyed in reverse, so the window is there before the
// world, the renderer and the material, and goes after them.
struct Stage {
  std::unique_ptr<Window> window = Window::open({.width = 1280, .height = 720, .offscreen = true, .samples = 0});
  World world{Clock::Source::Manual};
  RenderSystem system{world};
  std::shared_ptr<Material> material = std::make_shared<Material>("Unlit");
  std::vector<SkinnedMeshRenderer*> figures;

  Stage() {
    renderSettings().shadowReach = 0;
    SceneObject* camera = world.create("Camera");
    camera->setPose({0, 9, -14}, fromEuler({32, 0, 0}));
    camera->add<Camera>()->clear = ClearMode::Color;
    const auto mesh = std::make_shared<Mesh>(figureShape());
    for (int i = 0; i < kFigures; ++i) {
      SceneObject* figure = world.create("Figure");
      // Twenty figures to a row: figure 45 is in column 5, row 2, at x = -4.5, z = -0.8.
      figure->setPosition({static_cast<float>(i % 20) * 1.1f - 10, 0, static_cast<float>(i / 20) * 1.6f - 4});
      std::vector<Ref<SceneObject>> bones;
      for (std::size_t b = 0; b < kBones; ++b) bones.push_back(world.create("Bone", figure));
      figures.push_back(figure->add<SkinnedMeshRenderer>());
      // All figures share one mesh and one material; only the bones are their own.
      figures.back()->setSharedMesh(mesh);
      figures.back()->setSharedMaterial(material);
      figures.back()->setBones(std::move(bones));
    }
  }

  void draw(benchmark::State& state) {
    if (!window) return state.SkipWithError("no window");
    system.drawAll();
    window->capture();  // the first picture compiles its shader
    for (auto _ : state) {
      system.drawAll();
      // Both benchmarks take the picture out in each round, so its cost is part of both times.
      benchmark::DoNotOptimize(window->capture());
    }
    state.counters["calls"] = system.counts().calls;
  }
};

void drawFigures(benchmark::State& state) { Stage().draw(state); }
BENCHMARK(drawFigures)->Name("200 skinned figures drawn")->Unit(benchmark::kMillisecond);

// The same triangles as one rigid mesh: what the device itself needs.
void drawRigid(benchmark::State& state) {
  Stage stage;
  MeshData all;
  for (SkinnedMeshRenderer* figure : stage.figures) {
    // The baked shape is relative to its figure, and the figure's matrix brings it to its place in
    // the world. The new object can then stay at the origin.
    appendShape(all, figure->bake(), figure->object().matrix());
    // Otherwise the figures would be drawn along with the rigid mesh.
    figure->setEnabled(false);
  }
  auto* rigid = stage.world.create("All")->add<MeshRenderer>();
  rigid->setSharedMesh(std::make_shared<Mesh>(std::move(all)));
  rigid->setSharedMaterial(stage.material);
  stage.draw(state);
}
BENCHMARK(drawRigid)->Name("200 skinned figures drawn/peer")->Unit(benchmark::kMillisecond);

void moveParticles(benchmark::State& state) {
  ParticleSettings settings;
  settings.maxParticles = 10000;
  // Long enough that none dies while measured: at 0.016 a step it would take 62.5 million steps.
  // With all 10,000 emitted before the loop, each round moves the same number.
  settings.startLifetime = 1e6f;
  settings.gravity = 0.1f;
  ParticleSimulation simulation;
  simulation.emit(10000, settings, {});
  for (auto _ : state) simulation.step(0.016f, settings, {});
}
BENCHMARK(moveParticles)->Name("10,000 particles moved")->Unit(benchmark::kMicrosecond);

}  // namespace
