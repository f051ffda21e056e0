/*
 * Measures rays, the making of mesh colliders and the stepping of bodies on a wavy terrain. Rays
 * through the engine are compared with rays in a plain Bullet world, and both take their terrain,
 * box places and starting points from the same helpers. The other benchmarks use a smaller
 * terrain, which is either set anew in each round or lies still beneath fifty bodies.
 */
#include <benchmark/benchmark.h>
#include <btBulletCollisionCommon.h>

#include <cmath>

#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kCells = 200;  // 80,000 triangles, about a village
constexpr int kRays = 1000;
constexpr int kHouses = 600;

// A square grid of points one unit apart around the origin, with two triangles to a cell. 200
// cells a side give 40,401 points and 80,000 triangles; 70 give 5,041 points and 9,800 triangles.
struct Terrain {
  std::vector<Vec3> points;
  std::vector<std::uint32_t> triangles;

  explicit Terrain(int cells) {
    for (int z = 0; z <= cells; ++z) {
      for (int x = 0; x <= cells; ++x) {
        // The product of sine and cosine lies between -1 and 1, so the heights stay between -2 and
        // 2.
        const float height = std::sin(static_cast<float>(x) * 0.2f) * std::cos(static_cast<float>(z) * 0.3f) * 2;
        points.push_back({x - cells / 2, height, z - cells / 2});
      }
    }
    const auto row = static_cast<std::uint32_t>(cells) + 1;
    for (std::uint32_t z = 0; z + 1 < row; ++z) {
      for (std::uint32_t x = 0; x + 1 < row; ++x) {
        // a is a corner of the cell and b the one beside it in the next row. With 70 cells a row
        // has 71 points, so the first cell gives 0, 71, 72 and 0, 72, 1. In this order both
        // triangles face up.
        const std::uint32_t a = z * row + x, b = a + row;
        triangles.insert(triangles.end(), {a, b, b + 1, a, b + 1, a + 1});
      }
    }
  }
};

// The seed is fixed, so both ray benchmarks get the same starts. They lie at y = 20, above the
// terrain's highest points, and within its edges at 100.
std::vector<Vec3> rayStarts() {
  Random random(1);
  std::vector<Vec3> starts;
  for (int i = 0; i < kRays; ++i) starts.push_back({random.range(-90.0f, 90.0f), 20, random.range(-90.0f, 90.0f)});
  return starts;
}

// Thirty places to a row, 6 apart in x and 9 in z: place 31 is at -84, -81 and the last, 599, at
// 84, 81. The divisions are meant in whole numbers.
Vec3 housePlace(int i) { return {i % 30 * 6 - 90, 0, i / 30 * 9 - 90}; }

// Beside the terrain stand 600 boxes, of which 100 move between the rays.
void rays(benchmark::State& state) {
  World world(Clock::Source::Manual);
  Physics& physics = Physics::of(world);
  const Terrain terrain(kCells);
  world.create("terrain")->add<MeshCollider>()->setMesh(terrain.points, terrain.triangles);
  std::vector<SceneObject*> objects;
  for (int i = 0; i < kHouses; ++i) {
    objects.push_back(world.create("object"));
    objects.back()->setPosition(housePlace(i));
    objects.back()->add<BoxCollider>();
  }
  const std::vector<Vec3> starts = rayStarts();
  for (auto _ : state) {
    for (int i = 0; i < kRays; ++i) {
      // Before every tenth ray one box is put where that ray starts: ray 0 takes box 0 and ray 990
      // takes box 99. The world thus changes while the rays are cast, and the other 500 boxes
      // stand still.
      if (i % 10 == 0) objects[static_cast<std::size_t>(i / 10)]->setPosition(starts[static_cast<std::size_t>(i)]);
      benchmark::DoNotOptimize(physics.raycast({starts[static_cast<std::size_t>(i)], {0, -1, 0}}, 100));
    }
  }
}
BENCHMARK(rays)->Name("1,000 rays into a village")->Unit(benchmark::kMicrosecond);

// The library's own rays, in a village that never moves.
void plainRays(benchmark::State& state) {
  Terrain terrain(kCells);
  // Bullet keeps pointers to these lists and doesn't copy them, so the terrain must stay unchanged
  // as long as the shape is in use. The strides are three indices to a triangle and one Vec3 to a
  // point.
  btTriangleIndexVertexArray array(static_cast<int>(terrain.triangles.size() / 3),
                                   reinterpret_cast<int*>(terrain.triangles.data()), 3 * sizeof(int),
                                   static_cast<int>(terrain.points.size()), &terrain.points[0].x, sizeof(Vec3));
  btBvhTriangleMeshShape shape(&array, true);
  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher(&configuration);
  btDbvtBroadphase broadphase;
  btCollisionWorld world(&dispatcher, &broadphase, &configuration);
  btCollisionObject ground;
  ground.setCollisionShape(&shape);
  world.addCollisionObject(&ground);
  btBoxShape box(btVector3(0.5f, 0.5f, 0.5f));
  // The world holds plain pointers to the objects. Each therefore has its own allocation, which
  // stays in place when the list grows.
  std::vector<std::unique_ptr<btCollisionObject>> houses;
  for (int i = 0; i < kHouses; ++i) {
    const Vec3 place = housePlace(i);
    houses.push_back(std::make_unique<btCollisionObject>());
    houses.back()->setCollisionShape(&box);
    houses.back()->getWorldTransform().setOrigin({place.x, place.y, place.z});
    world.addCollisionObject(houses.back().get());
  }
  const std::vector<Vec3> starts = rayStarts();
  for (auto _ : state) {
    for (const Vec3 start : starts) {
      // The ray goes down from y = 20 to -80, the same length of 100 as in the engine's benchmark.
      const btVector3 from(start.x, start.y, start.z), to(start.x, start.y - 100, start.z);
      btCollisionWorld::ClosestRayResultCallback result(from, to);
      world.rayTest(from, to, result);
      benchmark::DoNotOptimize(result.m_hitPointWorld);
    }
  }
  // The objects are declared after the world and so are destroyed before it. They are taken out
  // first, because the world's destructor still goes through those it holds.
  for (const auto& house : houses) world.removeCollisionObject(house.get());
  world.removeCollisionObject(&ground);
}
BENCHMARK(plainRays)->Name("1,000 rays into a village/peer")->Unit(benchmark::kMicrosecond);

// Gives the collider a new mesh in each round and then asks it something. Without bodies the
// player is an object with no collider; with them it is a capsule standing in the mesh.
void meshMade(benchmark::State& state, bool withBodies) {
  World world(Clock::Source::Manual);
  Physics& physics = Physics::of(world);
  const Terrain terrain(70);
  auto* mesh = world.create("chunk")->add<MeshCollider>();
  SceneObject* player = world.create("player");
  if (withBodies) {
    player->add<CapsuleCollider>();
    player->add<RigidBody>();
  }
  for (auto _ : state) {
    // Of 5,041 points, number 2,520 is in row 35, column 35, the middle of the terrain. The player
    // is put back there each round, as the update may have moved it.
    player->setPosition(terrain.points[terrain.points.size() / 2]);  // a mesh is made ready for those that touch it
    mesh->setMesh(terrain.points, terrain.triangles);
    physics.update();
    // Aimed down at the middle, so that each round includes a question to the new mesh.
    benchmark::DoNotOptimize(physics.raycast({{0, 20, 0}, {0, -1, 0}}));
  }
}
BENCHMARK_CAPTURE(meshMade, rays, false)->Name("mesh collider of 10,000 triangles")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(meshMade, bodies, true)
    ->Name("mesh collider of 10,000 triangles for bodies")
    ->Unit(benchmark::kMicrosecond);

void bodies(benchmark::State& state) {
  World world(Clock::Source::Manual);
  Physics& physics = Physics::of(world);
  const Terrain terrain(70);
  world.create("ground")->add<MeshCollider>()->setMesh(terrain.points, terrain.triangles);
  std::vector<RigidBody*> all;
  for (int i = 0; i < 50; ++i) {
    SceneObject* object = world.create("body");
    // Five rows of ten, 5 units apart, from x = -20 to 25 and z = -10 to 10. They start at y = 4,
    // above the terrain's highest points and well within its edges at 35.
    object->setPosition({i % 10 * 5 - 20, 4, i / 10 * 5 - 10});
    object->add<CapsuleCollider>();
    all.push_back(object->add<RigidBody>());
  }
  for (auto _ : state) {
    // Bodies that have come to rest fall asleep and are then hardly worked on. Waking them keeps
    // later rounds as costly as the first.
    for (RigidBody* body : all) body->wakeUp();
    physics.update();
  }
}
BENCHMARK(bodies)->Name("step of 50 bodies on terrain")->Unit(benchmark::kMicrosecond);

}  // namespace
