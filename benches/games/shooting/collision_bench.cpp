/*
 * Sets one collision pass of the shooting game's own cast against overlap queries in the general
 * physics engine. Both scatter 100 shots and 760 targets over a field of 30 by 30 units and do so
 * before the loop, so that searching alone is timed. Fixed seeds give the same places in each run.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/core/random.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "games/shooting/match/shooting_cast.h"
#include "tests/games/shooting/figure.h"

using namespace client;

namespace {

constexpr int kShots = 100, kEnemies = 60, kBullets = 700;

// Places all over the field.
std::vector<engine::Vec3> places(int count, std::uint32_t seed) {
  engine::Random random{seed};
  std::vector<engine::Vec3> all;
  for (int i = 0; i < count; ++i) all.emplace_back(random.range(-15.0f, 15.0f), 0, random.range(0.0f, 30.0f));
  return all;
}

void passInFixedPoint(benchmark::State& state) {
  engine::World world{engine::Clock::Source::Manual};
  AddEye(world);
  ShootingCast cast;
  const auto add = [&](eTeam eTeam, const Kind& kKind, const engine::Vec3& place) {
    auto* figure = world.create("figure")->add<Figure>();
    figure->Set(eTeam, kKind, IVector3::Create(place));
    cast.OnSpawnActor(*figure);
  };
  for (const engine::Vec3& place : places(kShots, 1)) add(eTeam::Player, kBullet, place);
  for (const engine::Vec3& place : places(kEnemies, 2)) add(eTeam::Enemy, kBody, place);
  for (const engine::Vec3& place : places(kBullets, 3)) add(eTeam::Enemy, kBullet, place);
  // Called once after the last spawn and outside the loop, so its cost is not part of a pass.
  cast.ApplyReserves();
  for (auto _ : state) cast.CheckCollision({});
}
BENCHMARK(passInFixedPoint)->Name("100 shots among 760 discs")->Unit(benchmark::kMicrosecond);

void sameInBullet(benchmark::State& state) {
  engine::World world{engine::Clock::Source::Manual};
  engine::registerPhysicsClasses();
  // Bodies and bullets are all spheres of radius 1 here, so one call places the 60 + 700.
  for (const engine::Vec3& place : places(kEnemies + kBullets, 2)) {
    engine::SceneObject* disc = world.create("disc");
    disc->setPosition(place);
    disc->add<engine::SphereCollider>()->setRadius(1);
  }
  // The same count and seed as in the other benchmark give the shots the same places.
  const std::vector<engine::Vec3> shots = places(kShots, 1);
  engine::Physics& physics = engine::Physics::of(world);
  for (auto _ : state) {
    // One iteration makes 100 queries, to match a pass that handles all shots at once. Without
    // DoNotOptimize the compiler could drop results that nobody reads.
    for (const engine::Vec3& shot : shots) benchmark::DoNotOptimize(physics.overlapSphere(shot, 1));
  }
}
BENCHMARK(sameInBullet)->Name("the same discs in Bullet")->Unit(benchmark::kMicrosecond);

}  // namespace
