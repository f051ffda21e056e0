/*
 * Drives shooting actors frame by frame and checks damage, volleys, paths, boss phases and reuse
 * against worked numbers. Actors are cloned from JSON templates, while a Range takes the place of
 * the field: it hands out the game state and notes shots instead of making bullets. A test
 * advances the shared FrameTimer and then simulates the actors it is about, so they move only when
 * told to. Timer, limits, data managers and bullet speed are static, which is why the fixture sets
 * them up or puts them back around each test.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/actor/fx_follow_chunk.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/track/chunk_player.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/auto_turret_group_item.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/turret_group.h"
#include "tables/data_manager.h"

namespace client {
namespace {

using State = eActorState;

// An actor with little more than health and armour, put straight into Active so that a test
// needn't simulate its spawning.
struct Body : ShootingActorBase {
  void Set(eTeam eTeam, IFloat fHP, IFloat fArmor = IFloat::Zero) {
    m_eTeam = eTeam;
    m_bExistAnimation = false;
    m_iMaxHP = m_iHP = fHP;
    m_fArmor = fArmor;
    SpawnInit();
    SetStateValue(State::Active);
  }
  static void describe(engine::Description& d) { ShootingActorBase::describe(d); }
};

// Notes what is fired. Nobody is there but who the test puts there.
struct Range : ShootingField {
  struct Shot {
    std::string name;
    // Whole numbers, so that shots can be compared exactly. The frame is the FrameTimer's count at
    // the moment of firing.
    int frame, yaw, speed, hp;
    bool operator==(const Shot&) const = default;
  };
  eGameState GetGameState() const override { return state; }
  bool IsBoss() const override { return boss != nullptr; }
  ShootingActorBase* GetBoss() const override { return boss; }
  void OnActiveBoss() override { state = eGameState::BossPlay; }
  void OnBossDead() override { state = eGameState::BossDead; }
  // Records the shot in the order of firing and returns null, so no bullet is left in the scene
  // that could hit somebody.
  ShootingBullet* SpawnBullet(const std::string& strResource, const BulletData& kData, eTeam, const IVector3&,
                              IFloat fRotationY, const std::string&, ShootingActorBase*) override {
    shots.push_back({strResource, FrameTimer::ms_iFrame, IFloat::RoundToInt(fRotationY), kData.m_fSpeed.AsInt(),
                     kData.m_iHP.AsInt()});
    return nullptr;
  }

  eGameState state = eGameState::Play;
  ShootingActorBase* boss = nullptr;
  std::vector<Shot> shots;
};

struct ShootingActors : testing::Test {
  ShootingActors() {
    // Templates name their components, so these classes have to be registered before the first
    // template is read.
    engine::registerClasses<Body, ShootingCamera, ShootingPlayer, ShootingItem, ShootingEnemy, ShootingBoss,
                            ShootingBullet, ShootingChargeShield, TurretGroup, TurretGroupItem, AutoTurretGroup,
                            AutoTurretGroupItem, SimpleMaterialControl, engine::MeshRenderer>();
    FrameTimer::InitFrame();
    FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
    ShootingLimits::Reset();
    engine::SceneObject* eye = world.create("Eye");
    eye->setPose({0, 12, -8}, engine::angleAxis(45, engine::kRight));
    eye->add<ShootingCamera>();
  }
  ~ShootingActors() override {  // there were no tables to read
    ShootingDataManager::SetInstance(nullptr);
    DataManager::SetInstance(nullptr);
    ShootingField::ms_fBulletSpeedScale = IFloat::iOne;
  }
  // Clones a freshly read template and returns the component on the root of the clone. The result
  // is dereferenced unchecked, so the text must give its root a T.
  template <class T>
  T& add(const std::string& text) {
    return *world.clone(*engine::readTemplate(world, text, "trial"))->get<T>();
  }
  Body& body(eTeam eTeam, int hp) {
    Body& made = add<Body>(R"({"name": "Body", "Body": {"m_iCollisionRadius": 100}})");
    made.Set(eTeam, IFloat::Create(hp));
    return made;
  }
  // The clock moves before the step, so the first step already sees the next frame. 50 frames make
  // a second.
  template <class Step>
  static void frames(int count, Step step) {
    for (int i = 0; i < count; ++i) {
      FrameTimer::UpdateFrame();
      step();
    }
  }

  engine::World world{engine::Clock::Source::Manual};
  Range range;
};

TEST_F(ShootingActors, ArmourTakesItsShareOfAHit) {
  struct Row {
    int armor;
    bool breaks;
    const char* limit;
    std::int64_t taken;  // of 30, in 65536ths
  };
  Body& gun = body(eTeam::Player, 10);
  // The results lie a little under 30 * 65536 = 1966080 because a hundredth is 655 in 65536ths:
  // without armour that gives 100 * 655 * 30 = 1965000, with 50 half of it, and with -50 half as
  // much again. Armour above 100 doesn't heal, and breaking it counts as having none. A limit of 5
  // caps the hit at 5 * 65536, but leaves the smaller 1 * 655 * 30 = 19650 alone.
  for (const Row& row : {Row{0, false, "0", 1965000}, Row{50, false, "0", 982500}, Row{-50, false, "0", 2947500},
                         Row{100, false, "0", 0}, Row{150, false, "0", 0}, Row{100, true, "0", 1965000},
                         Row{0, false, "5", 5 << 16}, Row{99, false, "5", 19650}}) {
    Body& foe = add<Body>(R"({"name": "Foe", "Body": {"m_fLimitDamageFromAttack": )" + std::string(row.limit) + "}}");
    // Each row needs a foe of its own, since a hit leaves its attacker and the invalid state
    // behind, and both are checked below.
    foe.Set(eTeam::Enemy, IFloat::iHundred, IFloat::Create(row.armor));
    foe.DoDamage(IFloat::i30, &gun, IFloat::iOne, row.breaks);
    EXPECT_EQ((IFloat::iHundred - foe.GetHP()).Value, row.taken) << row.armor;
    // A hit that takes nothing must leave no trace: no attacker is remembered and the foe doesn't
    // become invalid.
    EXPECT_EQ(foe.GetLastAttacker() == &gun, row.taken > 0) << row.armor;
    EXPECT_EQ(foe.IsInvalid(), row.taken > 0) << row.armor;
  }
}

TEST_F(ShootingActors, ABulletThatPiercesIsUsedUpByWhomItHits) {
  ShootingBullet& bullet =
      add<ShootingBullet>(R"({"name": "Shot", "ShootingBullet": {"m_bPenetration": true, "m_iCollisionRadius": 100}})");
  BulletData data;
  // The bullet starts with 25. The first foe has only 10 to lose, which leaves 15 for the second;
  // that one drops from 100 to 85, and the bullet has nothing left.
  data.m_iDamage = data.m_iHP = IFloat::Create(25);
  data.m_fHitCycle = IFloat::iHalf;
  bullet.SetBulletData(data, eTeam::Player, nullptr);
  bullet.ChangeState(State::Spawn);
  frames(3, [&] { bullet.Simulate(); });
  ASSERT_TRUE(bullet.IsState(State::Active));

  Body &first = body(eTeam::Enemy, 10), &second = body(eTeam::Enemy, 100);
  EXPECT_TRUE(bullet.CheckCollision(first, true));
  EXPECT_TRUE(first.GetIsHpZero());
  // The damage is worked out in fixed point and loses a little on the way, as in the armour rows,
  // hence the tolerance.
  EXPECT_NEAR(bullet.GetDamage().AsFloat(), 15, 0.1f);
  EXPECT_FALSE(bullet.CheckCollision(first, true));  // not again so soon
  EXPECT_TRUE(bullet.CheckCollision(second, true));
  EXPECT_NEAR(second.GetHP().AsFloat(), 85, 0.1f);
  EXPECT_TRUE(bullet.GetDamage().IsZero());
  // The collisions only use the bullet up; it gets one more Simulate in which to turn Dead.
  frames(1, [&] { bullet.Simulate(); });
  EXPECT_TRUE(bullet.IsState(State::Dead));
}

TEST_F(ShootingActors, ATurretFiresItsVolleysAndWaits) {
  Body& owner = add<Body>(R"({"name": "Owner", "Body": {}, "children": [{"name": "Gun", "AutoTurretGroup": {
      "m_iLimitLoopCount": 2, "m_iTurretFireCount": 3, "m_fTurretFireDelay": 0.2, "m_fTurretStartDelay": 1,
      "m_fTurretLoopDelay": 2}, "children": [{"name": "1", "AutoTurretGroupItem": {"m_strBulletResourceName": "Ball",
      "m_iTurretWay": 2, "m_fTurretWayAngle": 20, "m_fBulletSpeed": 5, "m_fBulletFireAddSpeed": 2}}, {"name": "2",
      "AutoTurretGroupItem": {"m_strBulletResourceName": "Dart", "m_bIgnoreBulletSpeedScale": false,
      "m_fBulletSpeed": 5, "m_fBulletFireAddSpeed": 2}}]}]})");
  owner.Set(eTeam::Player, IFloat::iTen);
  // Only Dart takes part in the scale, because it sets m_bIgnoreBulletSpeedScale to false. Ball
  // leaves the field out and keeps its own speed.
  ShootingField::ms_fBulletSpeedScale = IFloat::iThree;  // of the stage
  AutoTurretGroup& gun = *owner.object().child(0)->get<AutoTurretGroup>();
  gun.SetAutoTurret(owner);
  int stops = 0;
  ASSERT_TRUE(gun.StartAutoTurret([&stops] { ++stops; }));
  // The last volley comes at frame 192. A third cycle, 121 frames after the second, would begin at
  // 293 and so still be noticed.
  frames(300, [&] { gun.Simulate(); });

  std::vector<Range::Shot> expected;
  // The start delay of 1 s puts the first volley at frame 51, and 0.2 s between volleys gives 61
  // and 71. The loop delay of 2 s counts from the last volley, so the second cycle begins at 172.
  for (const int cycle : {51, 172}) {
    for (int volley = 0; volley < 3; ++volley) {
      // Two ways 20 degrees apart lie at -10 and 10. Each volley adds 2 to the speed, so it goes
      // 5, 7, 9, and the second cycle starts from 5 again.
      for (const int yaw : {-10, 10}) expected.push_back({"Ball", cycle + 10 * volley, yaw, 5 + 2 * volley, -1});
      // A single way goes straight ahead, and the scale applies to the sum: 15, 21, 27.
      expected.push_back({"Dart", cycle + 10 * volley, 0, 3 * (5 + 2 * volley), -1});
    }
  }
  EXPECT_EQ(range.shots, expected);
  EXPECT_EQ(stops, 1);
  EXPECT_FALSE(gun.IsActive());
}

TEST_F(ShootingActors, TheChargeDecidesOnTheShot) {
  ShootingChargeShield& shield =
      add<ShootingChargeShield>(R"({"name": "Shield", "ShootingChargeShield": {}, "children": [
      {"name": "1", "TurretGroup": {}, "children": [{"name": "1", "TurretGroupItem": {"m_strBulletResourceName": "weak"}}]},
      {"name": "2", "TurretGroup": {}, "children": [{"name": "1", "TurretGroupItem": {"m_strBulletResourceName": "good"}}]},
      {"name": "3", "TurretGroup": {}, "children": [{"name": "1", "TurretGroupItem": {"m_strBulletResourceName": "best"}}]}
      ]})");
  ChargeShieldData data;
  data.m_fMaxHP = IFloat::i30;
  data.m_fChargeTime = IFloat::iThree;
  data.m_fBulletDamageMultiplier = IFloat::iTwo;
  Body& hero = body(eTeam::Player, 10);
  // Starts the shield anew for each charge and forgets earlier shots, so the first noted shot
  // belongs to this charge. An empty text means that nothing was fired.
  const auto fires = [&](int charge) {
    range.shots.clear();
    shield.InitChargeShield(hero, data);
    shield.SetHP(IFloat::Create(charge));
    shield.DoFire();
    return range.shots.empty() ? "" : range.shots[0].name + " " + std::to_string(range.shots[0].hp);
  };
  EXPECT_EQ(fires(0), "");
  // The share of the maximum of 30 picks the group: 9 is below a third, 10 reaches it, and 30 is
  // full. The bullet's HP is the charge times the multiplier of 2, so 9 gives 18.
  EXPECT_EQ(fires(9), "weak 18");
  EXPECT_EQ(fires(10), "good 20");
  EXPECT_EQ(fires(30), "best 60");
}

TEST_F(ShootingActors, AnEnemyKeepsToItsPath) {
  const auto at = [](int x, int z) { return IVector3::Create(static_cast<float>(x), 0, static_cast<float>(z)); };
  ShootingWaveData wave;
  wave.m_fDuration = IFloat::iTwo;
  wave.m_iMultiPoint = ShootingWaveData::Curves;
  // Two curves of three points each that share the middle one: the enemy passes through the first,
  // third and fifth, while the second and fourth only bend the way. Points are offsets from where
  // the enemy starts, so (3, -3) from (1, 20) is (4, 17).
  wave.m_vecPoints = {at(0, 0), at(3, 0), at(3, -3), at(3, -6), at(0, -6)};
  UnitData unit;
  unit.m_eMoveType = eShootingMoveType::Stop;
  ShootingEnemy& enemy = add<ShootingEnemy>(R"({"name": "Foe", "ShootingEnemy": {}})");
  enemy.LogicInit(at(1, 20), IFloat::Zero);
  enemy.SetUnitData(unit, &wave, IFloat::Zero, {});
  enemy.ChangeState(State::Spawn, true);
  for (const IVector3& place : {at(4, 17), at(1, 14), at(1, 14)}) {  // a curve a second, and then it stops
    frames(50, [&] { enemy.Simulate(); });
    EXPECT_NEAR(enemy.GetPosition().X.AsFloat(), place.X.AsFloat(), 0.02f);
    EXPECT_NEAR(enemy.GetPosition().Z.AsFloat(), place.Z.AsFloat(), 0.02f);
  }

  // The time is a share of the duration: half of 2 s is frame 50. Both attacks are due at once and
  // are handed out one per call, in the order of the list.
  wave.m_listWaveAttackInfo = {{IFloat::iHalf, 7, IFloat::iOne}, {IFloat::iHalf, 3, IFloat::iOne}};
  EnemyWave path;
  path.Set(&wave);
  // The path follows the FrameTimer from here on, so the frames below need no step of their own.
  path.Start();
  frames(49, [] {});
  EXPECT_FALSE(path.TakeDueAttack());
  frames(1, [] {});
  EXPECT_EQ(path.TakeDueAttack(), 7);
  EXPECT_EQ(path.TakeDueAttack(), 3);
  EXPECT_FALSE(path.TakeDueAttack());
}

TEST_F(ShootingActors, ABossPlaysEveryPhase) {
  BossData row;
  row.m_bDead = true;
  row.m_listPhaseInfo.resize(2);
  // The phases share the 50 percent mark: the first lasts from 100 down to it, the second from
  // there on.
  row.m_listPhaseInfo[0].m_iMinHPPer = row.m_listPhaseInfo[1].m_iMaxHPPer = IFloat::Create(50);
  row.m_listPhaseInfo[0].m_iMaxHPPer = IFloat::iHundred;
  ShootingBoss& boss = add<ShootingBoss>(R"({"name": "Boss", "ShootingBoss": {}})");
  range.boss = &boss;
  // The boss itself has to move the range on, by calling OnActiveBoss once it is ready to fight.
  range.state = eGameState::BossReady;
  boss.LogicInit(IVector3::Zero, IFloat::Zero);
  boss.InitBossData(row, nullptr);
  const IFloat full = boss.GetMaxHP();
  boss.ChangeState(State::Spawn, true);
  const auto fights = [&] {
    // 110 frames are 2.2 s, a little more than the change needs.
    frames(110, [&] { boss.Simulate(); });  // the change takes two seconds
    return boss.IsState(State::Active);
  };
  ASSERT_TRUE(fights());
  EXPECT_EQ(range.state, eGameState::BossPlay);
  EXPECT_EQ(boss.GetCurrPhase(), 0);
  // Twice the full health would kill at once, but a hit can't go below the lower mark of the
  // current phase, so the second phase is still played.
  boss.DoDamage(full * IFloat::iTwo, nullptr, IFloat::Zero, false);
  EXPECT_NEAR(boss.GetHP().AsFloat(), full.AsFloat() / 2, 0.001f);  // the rest of the hit is lost
  ASSERT_TRUE(fights());
  EXPECT_EQ(boss.GetCurrPhase(), 1);
  // The last phase has no other after it, so this hit kills. The state and the field follow with
  // the next Simulate.
  boss.DoDamage(full, nullptr, IFloat::Zero, false);
  frames(1, [&] { boss.Simulate(); });
  EXPECT_TRUE(boss.IsState(State::Dead));
  EXPECT_EQ(range.state, eGameState::BossDead);
}

// Its last clip has hidden it, and somebody waited for its end.
TEST_F(ShootingActors, WhoComesAgainFromThePoolIsNew) {
  engine::SceneObject* model =
      engine::readTemplate(world, R"({"name": "Foe", "ShootingEnemy": {"m_iCollisionRadius": 50},
                 "children": [{"name": "Model", "MeshRenderer": {}}]})",
                           "foe");
  // One made in advance and one at most, so the second life has to use the very object of the
  // first.
  ObjectPoolingManager::CreatePool(*model, 1, 1, {}, ePool::ShootingEnemy);
  UnitData unit;
  unit.m_eMoveType = eShootingMoveType::Stop;
  Body& hero = body(eTeam::Player, 10);
  std::vector<int> ends;
  for (int life = 0; life < 2; ++life) {
    // The second time round this is null unless the enemy has gone back to the pool within the
    // frames at the end of the loop.
    auto* enemy = ObjectPoolingManager::GetObjectFromQueue<ShootingEnemy>("Foe", ePool::ShootingEnemy);
    ASSERT_NE(enemy, nullptr);
    const auto* look = enemy->object().find("Model")->get<engine::MeshRenderer>();
    enemy->LogicInit(IVector3::Forward * IFloat::iTen, IFloat::Zero);
    // Each life brings its own callback. Ends of exactly 0 and 1 show that the first isn't called
    // again when the second life is over.
    enemy->SetUnitData(unit, nullptr, IFloat::Zero, [&ends, life](ShootingActorBase&) { ends.push_back(life); });
    enemy->ChangeState(State::Spawn, true);
    // In the second life the hero's hit from the first must be forgotten, and the hidden model
    // must be visible again.
    EXPECT_EQ(enemy->GetLastAttacker(), nullptr);
    EXPECT_TRUE(look->enabled());
    frames(1, [&] { enemy->Simulate(); });
    EXPECT_TRUE(enemy->EnableCollision());
    enemy->DoDamage(IFloat::iHundred, &hero, IFloat::Zero, false);
    frames(1, [&] { enemy->Simulate(); });
    // Does by hand what a last clip does to the model, so that the next life begins with it
    // hidden.
    enemy->GetMatController()->ShowImm(false);
    enemy->GetMatController()->SetShowFunEnable(false);
    // Time enough for the dead enemy to report its end and return to the pool.
    frames(30, [&] { enemy->Simulate(); });
  }
  EXPECT_EQ(ends, (std::vector{0, 1}));
  ObjectPoolingManager::ClearPool();
}

TEST_F(ShootingActors, AThingIsTakenOnce) {
  ShootingItem& item = add<ShootingItem>(R"({"name": "Heart", "ShootingItem": {"m_iCollisionRadius": 50}})");
  auto &first = add<ShootingPlayer>(R"({"name": "A", "ShootingPlayer": {}})"),
       &second = add<ShootingPlayer>(R"({"name": "B", "ShootingPlayer": {}})");
  item.LogicInit({}, IVector3::Zero, false);
  item.OnSpawn();
  // Both players are within reach of the item in the same frame. The contact with the first must
  // rule out the second, or one item would count twice.
  ASSERT_TRUE(item.CheckCollision(first));
  item.OnPlayerContact(first);
  EXPECT_FALSE(item.CheckCollision(second));
}

TEST_F(ShootingActors, SmokeStaysBehindWithTheTrack) {
  engine::registerClasses<FXFollowChunk, ChunkPlayer, engine::ParticleSystem>();
  const auto speed = [this](const std::string& space) {
    FXFollowChunk& effect = add<FXFollowChunk>(
        R"({"name": "Smoke", "FXFollowChunk": {}, "ParticleSystem": {"effect": {"velocity": {"z": 1}, "space": ")" +
        space + "\"}}}");
    effect.onFrame();
    const engine::ParticleMotion& velocity = effect.object().get<engine::ParticleSystem>()->settings().velocity;
    // A velocity that is switched off counts as 0.
    return velocity.on ? velocity.at(0, 0).z : 0;
  };
  EXPECT_EQ(speed("World"), 0);
  auto* track = world.create("Track")->add<ChunkPlayer>();
  track->ChangeSpeed(IFloat::iThree, IFloat::Zero);
  track->Simulate();
  // The smoke's own 1 less the track's 3. Particles in local space move along with their object,
  // so the track's speed isn't taken from them.
  EXPECT_EQ(speed("World"), -2);
  EXPECT_EQ(speed("Local"), 0);
}

}  // namespace
}  // namespace client
