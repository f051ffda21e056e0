/*
 * Compares a frame of a walking crowd with the bare engine work below it. Both benchmarks build a
 * Square, whose constructor sets up ground and houses and then bakes the navigation mesh from
 * them. The first one invites avatars, sends some to new targets in each frame and steps the
 * world. The second one has no avatars and no world step: it makes as many path searches as the
 * first gives orders, and one ray down to the ground for each position.
 */
#include <benchmark/benchmark.h>

#include "avatar/mmo_custom_actor.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/navigation/nav_baker.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/scene/class_info.h"
#include "engine/scene/templates.h"
#include "foundation/sound/classes.h"
#include "records/mmo_custom_utility.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "village/actors/classes.h"
#include "village/actors/mmo_actor_player.h"

using namespace client;
using engine::Vec3;

namespace {

constexpr int kCrowd = 60;
constexpr float kFrame = 1 / 60.0f;
// 10 orders a frame reach 60 avatars in 6 frames, which at 60 frames a second is ten times for
// each.
constexpr int kOrdersAFrame = kCrowd / 6;  // each gets a new target ten times a second
constexpr std::uint32_t kGround = CommonActorUnitValue::g_iGroundLayer, kWall = CommonActorUnitValue::g_iWallLayer;

// 60 metres of ground with 40 houses, and a crowd that walks between them.
struct Square {
  // Stands before the studio because members are built in this order: the capture is already there
  // while the studio is set up, and outlives it.
  const engine::LogCapture quiet;  // a villager can do more than walk
  AvatarStudio studio{CLIENT_CONTENT};
  // The fixed seed gives both benchmarks the same houses, run after run.
  engine::Random random{1};
  std::vector<MMOActorPlayer*> crowd;
  int next = 0;

  Square() {
    engine::registerPhysicsClasses();
    RegisterSoundClasses();
    RegisterVillageActorsClasses();
    // Centred at -0.5 and 1 high, the ground has its top at 0. The houses, centred at 2 and 4
    // high, stand on it.
    box({0, -0.5f, 0}, {60, 1, 60}, kGround);
    for (int i = 0; i < 40; ++i) {
      box(place() + Vec3(0, 2, 0), {random.range(1.0f, 4.0f), 4, random.range(1.0f, 4.0f)}, kWall);
    }
    // Comes after all boxes, or the mesh would lack those added later.
    engine::Navigation::of(studio.world()).setMesh(engine::bakeNavMesh(studio.world(), kGround | kWall, {}, "square"));
  }

  void invite() {
    const engine::SceneObject& villager = *studio.world().templates().find("things/villager");
    while (crowd.size() < kCrowd) {
      const auto position = engine::Navigation::of(studio.world()).nearest(place(), 1);
      // A place with no mesh within reach is dropped and another drawn, so the crowd gets its full
      // number however many tries it takes.
      if (!position) continue;
      auto* view = studio.world().clone(villager)->get<MMOCustomActor>();
      view->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
      crowd.push_back(view->object().add<MMOActorPlayer>());
      crowd.back()->SetViewActor(view);
      crowd.back()->SetPosImm3(*position);
    }
  }

  void box(Vec3 position, Vec3 size, std::uint32_t mask) {
    engine::SceneObject* object = studio.world().create("box");
    object->setPosition(position);
    // Turns a mask into the layer's index, so 256 becomes 8. The mask must have exactly one bit
    // set: of several only the lowest would count.
    object->setLayer(std::countr_zero(mask));
    object->add<engine::BoxCollider>()->setSize(size);
  }
  // Stays 2 metres inside the ground's edge, which lies at 30.
  Vec3 place() { return {random.range(-28.0f, 28.0f), 0, random.range(-28.0f, 28.0f)}; }
  Vec3 near(Vec3 from) { return from + Vec3(random.range(-6.0f, 6.0f), 0, random.range(-6.0f, 6.0f)); }
};

void walking(benchmark::State& state) {
  Square square;
  square.invite();
  for (auto _ : state) {
    for (int i = 0; i < kOrdersAFrame; ++i) {
      MMOActorPlayer& ann = *square.crowd[static_cast<std::size_t>(square.next++ % kCrowd)];
      ann.SetAgentTargetPos(square.near(ann.GetRenderPos()), true);
    }
    square.studio.world().step(kFrame);
  }
}
BENCHMARK(walking)->Name("60 avatars walk, a frame without drawing")->Unit(benchmark::kMicrosecond);

void raysAndPaths(benchmark::State& state) {
  Square square;
  engine::Physics& physics = engine::Physics::of(square.studio.world());
  const engine::Navigation& navigation = engine::Navigation::of(square.studio.world());
  std::vector<Vec3> crowd;
  while (crowd.size() < kCrowd) {
    if (const auto position = navigation.nearest(square.place(), 1)) crowd.push_back(*position);
  }
  for (auto _ : state) {
    for (int i = 0; i < kOrdersAFrame; ++i) {
      const Vec3 from = crowd[static_cast<std::size_t>(square.next++ % kCrowd)];
      benchmark::DoNotOptimize(navigation.findPath(from, square.near(from)));
    }
    for (const Vec3& position : crowd) {
      // The ray starts at kUp above the position and is 1.1 long, so it ends a little below the
      // ground. DoNotOptimize keeps the compiler from dropping a result that nobody reads.
      benchmark::DoNotOptimize(
          physics.raycast({position + engine::kUp, -engine::kUp}, 1.1f, CommonActorUnitValue::GroundArea));
    }
  }
}
BENCHMARK(raysAndPaths)->Name("60 avatars walk, a frame without drawing/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
