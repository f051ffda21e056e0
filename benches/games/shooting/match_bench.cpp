/*
 * Measures the shooting match under full load and over a long plain stretch. Match starts the
 * scene with application frames until lockstep has begun and from then on steps ShootingManager
 * directly. fill() crowds the field with enemies, bullets and a boss, plays on until that has
 * settled and replaces lost bullets, all before the timing starts. The players and whatever is
 * listed in targets get full health before each step.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/match/spawn_unit.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "lockstep/play/lockstep_manager.h"
#include "tests/client_in_scene.h"
#include "tests/counted_memory/counted_memory.h"

using namespace client;

namespace {

constexpr int kEnemies = 60, kBullets = 700;

// The real scene. Its frames are the game's alone: nothing is drawn.
struct Match {
  ClientInScene application{"Shooting"};
  ShootingManager* game = nullptr;
  std::vector<ShootingActorBase*> targets;

  Match() {
    ShootingManager::ReserveUserData({{0, eHeroDefine::Zunder}, {1, eHeroDefine::Zunder}});
    while (!LockStepManager::ms_startGame) application.frame(0.04f);
    game = ShootingManager::Instance();
    // Three seconds at fifty frames each; targets is still empty, so just the two players are kept
    // alive.
    run(150);
    for (int player = 0; player < 2; ++player) game->UseReadyItem(player, 4, true);
  }

  void frame() {
    // Simulate() is called without the application's frame around it, so the frame timer has to be
    // moved on by hand first.
    FrameTimer::UpdateFrame();
    for (int player = 0; player < 2; ++player) keepAlive(game->GetUserData(player)->GetPlayerUnit());
    for (ShootingActorBase* target : targets) keepAlive(target);
    game->Simulate();
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) frame();
  }
  // Null is skipped, so a user without a unit can be passed as it is.
  static void keepAlive(ShootingActorBase* actor) {
    if (actor) actor->SetHP(actor->GetMaxHP());
  }

  // Behind and beside the heroes' fire there is room for everybody.
  void fill() {
    // Static like the bullet data below, so both stay valid after fill() returns, while enemies
    // and bullets made from them are still in play.
    static const UnitData kUnit = [] {
      UnitData unit;
      unit.m_strResource = "Foe_Muffel";
      return unit;
    }();
    static const BulletData kBullet;
    ObjectPoolingManager::ExpandPool(kUnit.m_strResource, kEnemies, 2 * kEnemies, ePool::ShootingEnemy);
    ObjectPoolingManager::ExpandPool("Bullet_FoeBall", kBullets, 2 * kBullets, ePool::ShootingBullet);
    for (int i = 0; i < kEnemies; ++i) {
      auto* enemy = ObjectPoolingManager::GetObjectFromQueue<ShootingEnemy>(kUnit.m_strResource, ePool::ShootingEnemy);
      enemy->LogicInit(place(i, 10), IFloat::HalfMaxDeg);
      enemy->SetUnitData(kUnit, nullptr, IFloat::Zero, {});
      enemy->object().setActive(true);
      enemy->ChangeState(eActorState::Spawn, true);
      targets.push_back(enemy);
    }
    // Takes the number of bullets already there: 0 fires all 700, 650 fires the last 50, and 700
    // or more fires none.
    const auto fireFrom = [this](int first) {
      for (int i = first; i < kBullets; ++i) {
        game->SpawnBullet("Bullet_FoeBall", kBullet, eTeam::Enemy, place(i, 35), IFloat::Zero, {}, nullptr);
      }
    };
    fireFrom(0);
    ShootingActorBase* boss = game->SpawnBoss(1, IVector3::Create(0, 0, 18), nullptr);
    // The list holds actors that keepAlive() reads, so it takes the boss just when there is one.
    if (boss) targets.push_back(boss);
    run(3000);  // until everything has been in use
    // Enemies that were shot down have taken some bullets with them: fires the missing ones again.
    fireFrom(static_cast<int>(game->GetSpawnBullet(eTeam::Enemy).size()));
  }
  // Fills rows from x = -15 towards 15, starting at z = 8 with 0.9 between rows. Bullet 37 of 35
  // columns is in column 2 of row 1: x = 2 * 30 / 35 - 15, about -13.3, and z = 8.9. The 700
  // bullets make 20 rows, up to z = 25.1.
  static IVector3 place(int i, int columns) {
    return IVector3::Create(static_cast<float>(i % columns) * 30 / static_cast<float>(columns) - 15, 0,
                            static_cast<float>(i / columns) * 0.9f + 8);
  }
};

void crowdedFrame(benchmark::State& state) {
  Match match;
  match.fill();
  // Frames that allocated at all; 1000 iterations allow 1000 / 50 + 10 = 30 before the benchmark
  // reports an error.
  benchmark::IterationCount takers = 0;
  for (auto _ : state) {
    startCountingAllocations();
    match.frame();
    takers += stopCountingAllocations() > 0;
  }
  // An arriving wave may allocate memory.
  if (takers > state.iterations() / 50 + 10) state.SkipWithError("too many frames take memory");
  state.counters["taking_memory"] = static_cast<double>(takers) / static_cast<double>(state.iterations());
  // Read once after the loop, so it tells the number at the end and not an average.
  state.counters["bullets"] = static_cast<double>(match.game->GetSpawnBullet(eTeam::Enemy).size());
}
BENCHMARK(crowdedFrame)->Name("a game frame with 60 enemies, a boss and 700 bullets")->Unit(benchmark::kMicrosecond);

void tenMinutes(benchmark::State& state) {
  Match match;
  // 30000 frames in one iteration, without the crowd that fill() would add.
  for (auto _ : state) match.run(10 * 60 * 50);
}
BENCHMARK(tenMinutes)->Name("ten minutes of a match")->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
