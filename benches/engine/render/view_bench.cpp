/*
 * Times RenderSystem::drawAll on scenes that are built once, before the clock runs: one effect of
 * 10,000 particles, or 20,000 box props. Each benchmark makes a View, fills its world and passes
 * the state to View::draw. The world isn't stepped, so each pass draws the same scene.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// Has no window: what a picture costs before the driver gets it.
struct View {
  World world{Clock::Source::Manual};
  // Built from world, so it must be declared after it.
  RenderSystem system{world};

  View() {
    SceneObject* camera = world.create("Camera");
    camera->setPosition({0, 2, 0});
    camera->add<Camera>()->clear = ClearMode::Color;
  }
  void draw(benchmark::State& state) {
    for (auto _ : state) system.drawAll();
  }
};

void drawParticles(benchmark::State& state, float ahead) {
  View view;
  SceneObject* effect = view.world.create("Effect");
  // At the camera's height, so the sign of ahead alone puts the effect behind the camera or in
  // front of it.
  effect->setPosition({0, 2, ahead});
  auto* particles = effect->add<ParticleSystem>();
  // Raised before emit, so that the limit isn't below the 10,000 asked for.
  particles->settings().maxParticles = 10000;
  particles->emit(10000);
  view.draw(state);
}
BENCHMARK_CAPTURE(drawParticles, behind, -20)
    ->Name("10,000 particles behind the camera")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawParticles, ahead, 20)
    ->Name("10,000 particles behind the camera/peer")
    ->Unit(benchmark::kMicrosecond);

// A village with the player in its middle: 40 things, each with two materials, 500 times each. Where each has a mesh of
// its own, which may change at any time, every one is looked at.
void drawProps(benchmark::State& state, bool ownMeshes) {
  // 141 is near the root of 20,000: the props fill 141 full rows and 119 places of one more.
  constexpr int kProps = 20000, kKinds = 40, kRow = 141;
  View view;
  std::vector<std::shared_ptr<Mesh>> kinds;
  for (int i = 0; i < kKinds; ++i) {
    kinds.push_back(std::make_shared<Mesh>(boxShape(Vec3(0.5f + 0.05f * static_cast<float>(i)))));
  }
  const std::vector<std::shared_ptr<Material>> materials{std::make_shared<Material>("Unlit"),
                                                         std::make_shared<Material>("UnlitTransparent")};
  for (int i = 0; i < kProps; ++i) {
    SceneObject* prop = view.world.create("Prop");
    // Whole-number division centres the grid on the camera: x runs from -210 to 210 in steps of 3,
    // and prop 9940 (70 * 141 + 70) lands at the origin.
    prop->setPosition({static_cast<float>(i % kRow - kRow / 2) * 3, 0, static_cast<float>(i / kRow - kRow / 2) * 3});
    auto* renderer = prop->add<MeshRenderer>();
    renderer->setSharedMesh(kinds[static_cast<std::size_t>(i % kKinds)]);
    renderer->setSharedMaterials(materials);
    // The result is dropped: the call is made for what it does to the renderer, and is all that
    // sets the two runs apart.
    if (ownMeshes) renderer->mesh();
  }
  view.draw(state);
}
BENCHMARK_CAPTURE(drawProps, shared, false)
    ->Name("20,000 standing props culled and listed")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawProps, own, true)
    ->Name("20,000 standing props culled and listed/peer")
    ->Unit(benchmark::kMicrosecond);

}  // namespace
