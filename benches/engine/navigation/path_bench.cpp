/*
 * Measures path finding and the baking of a navigation mesh in a village of random houses. The
 * village is built with its mesh and a hundred pairs of points, and its paths are then searched
 * either through the engine or with Detour alone on the same mesh data. The third benchmark bakes
 * the same world over and over.
 */
#include <benchmark/benchmark.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>

#include "engine/core/random.h"
#include "engine/navigation/nav_baker.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kPaths = 100;

// 200 metres of ground with 300 houses.
struct Village {
  World world{Clock::Source::Manual};
  std::vector<std::pair<Vec3, Vec3>> ways;

  Village() {
    // The seed is fixed, so that each benchmark gets the same houses and the same ways.
    Random random(1);
    // The ground's top lies at y = 0. The houses below are 4 high and centred at y = 1, so they
    // reach from -1 to 3 and leave no gap beneath.
    box({0, -0.5f, 0}, {200, 1, 200});
    for (int i = 0; i < 300; ++i) {
      const Vec3 size(random.range(2.0f, 8.0f), 4, random.range(2.0f, 8.0f));
      box({random.range(-95.0f, 95.0f), 1, random.range(-95.0f, 95.0f)}, size);
    }
    Navigation& navigation = Navigation::of(world);
    navigation.setMesh(bakeNavMesh(world, kAllLayers, {}, "village"));
    // Comes after setMesh(), since the points are looked up on the mesh. A pair with an end for
    // which nothing is found is dropped and drawn again, until there are a hundred.
    while (ways.size() < kPaths) {
      const auto from = navigation.nearest({random.range(-95.0f, 95.0f), 0, random.range(-95.0f, 95.0f)}, 1);
      const auto to = navigation.nearest({random.range(-95.0f, 95.0f), 0, random.range(-95.0f, 95.0f)}, 1);
      if (from && to) ways.emplace_back(*from, *to);
    }
  }
  void box(Vec3 position, Vec3 size) {
    SceneObject* object = world.create("box");
    object->setPosition(position);
    object->add<BoxCollider>()->setSize(size);
  }
};

void paths(benchmark::State& state) {
  Village village;
  const Navigation& navigation = Navigation::of(village.world);
  for (auto _ : state) {
    for (const auto& [from, to] : village.ways) benchmark::DoNotOptimize(navigation.findPath(from, to));
  }
}
BENCHMARK(paths)->Name("100 paths through a village")->Unit(benchmark::kMicrosecond);

// The pathfinder alone: ends known, no corners.
void plainPaths(benchmark::State& state) {
  Village village;
  // A copy that can be written to and must live as long as the mesh. Detour works in this memory
  // and, with flags of 0, neither copies nor frees it.
  std::string tile = Navigation::of(village.world).mesh()->bytes().substr(40);
  dtNavMesh mesh;
  mesh.init(reinterpret_cast<unsigned char*>(tile.data()), static_cast<int>(tile.size()), 0);
  dtNavMeshQuery query;
  query.init(&mesh, 8192);
  const dtQueryFilter filter;
  std::vector<std::array<dtPolyRef, 2>> ends;
  const Vec3 reach(1);
  // The search needs the polygon of each end. They are looked up here once, outside the measured
  // loop, and the nearest point that comes with them isn't used.
  for (const auto& [from, to] : village.ways) {
    Vec3 point;
    auto& [start, end] = ends.emplace_back();
    query.findNearestPoly(&from.x, &reach.x, &filter, &start, &point.x);
    query.findNearestPoly(&to.x, &reach.x, &filter, &end, &point.x);
  }
  // Room for the polygons of one way, used again for each. The same 1024 is given to findPath() as
  // the limit.
  std::array<dtPolyRef, 1024> polygons;
  for (auto _ : state) {
    for (std::size_t i = 0; i < ends.size(); ++i) {
      int count = 0;
      query.findPath(ends[i][0], ends[i][1], &village.ways[i].first.x, &village.ways[i].second.x, &filter,
                     polygons.data(), &count, 1024);
      benchmark::DoNotOptimize(count);
    }
  }
}
BENCHMARK(plainPaths)->Name("100 paths through a village/peer")->Unit(benchmark::kMicrosecond);

void bake(benchmark::State& state) {
  Village village;
  // The result isn't given to the world, so each round bakes from the same colliders.
  for (auto _ : state) benchmark::DoNotOptimize(bakeNavMesh(village.world, kAllLayers, {}, "village"));
}
BENCHMARK(bake)->Name("navigation mesh of a village baked")->Unit(benchmark::kMillisecond);

}  // namespace
