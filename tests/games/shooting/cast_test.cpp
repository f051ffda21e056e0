/*
 * Tests ShootingCast without a match: who collides with whom, who is found by a search, and when a
 * group leaves its item. The figures count the calls they get, and the world's clock is manual, so
 * nothing moves by itself. Spawning and despawning are merely noted by the cast, therefore the
 * tests call ApplyReserves() before they expect a change to show.
 */
#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/match/shooting_cast.h"
#include "games/shooting/match/spawn_unit_group.h"
#include "tests/games/shooting/figure.h"

namespace client {
namespace {

struct CastTest : testing::Test {
  CastTest() { AddEye(world); }
  Figure& add(eTeam eTeam, const Kind& kKind, float x = 0, float z = 0) {
    auto* figure = world.create("figure")->add<Figure>();
    figure->Set(eTeam, kKind, IVector3::Create(x, 0, z));
    // The cast holds the figure back until ApplyReserves(); the world owns it.
    cast.OnSpawnActor(*figure);
    return *figure;
  }

  // Declared before cast, so it is destroyed after it and the figures outlast the cast that refers
  // to them.
  engine::World world{engine::Clock::Source::Manual};
  ShootingCast cast;
};

TEST_F(CastTest, WhoMeetsWhom) {
  struct Row {
    Kind player, enemy;
    float apart;
    int playerCalls, enemyCalls;
  };
  // Each figure has a radius of one, so two bodies meet at 1.9 and miss each other at 2.1. The
  // player's figure gets the call, except where the enemy is a laser, which is then called itself.
  // A laser is asked even at a distance of 9. Bullets meet each other if the enemy's one has HP,
  // and lasers meet neither lasers nor bullets.
  for (const Row& row : {Row{kBody, kBody, 1.9f, 1, 0}, Row{kBody, kBody, 2.1f, 0, 0}, Row{kBullet, kBody, 0, 1, 0},
                         Row{kBullet, kBullet, 0, 0, 0}, Row{kBullet, kSoftBullet, 0, 1, 0},
                         Row{kBody, kLaser, 9, 0, 1}, Row{kLaser, kBody, 9, 1, 0}, Row{kLaser, kLaser, 0, 0, 0},
                         Row{kLaser, kBullet, 0, 0, 0}, Row{kBullet, kLaser, 0, 0, 0}}) {
    // A fresh cast forgets the figures of the row before, which still exist in the world.
    cast = {};
    const Figure &player = add(eTeam::Player, row.player), &enemy = add(eTeam::Enemy, row.enemy, row.apart);
    cast.ApplyReserves();
    cast.CheckCollision({});
    EXPECT_EQ(player.calls, row.playerCalls) << static_cast<int>(row.player.type) << " " << row.apart;
    EXPECT_EQ(enemy.calls, row.enemyCalls) << static_cast<int>(row.enemy.type) << " " << row.apart;
  }
}

TEST_F(CastTest, WhoIsGoneMeetsNobodyMore) {
  Figure& bullet = add(eTeam::Player, kSoftBullet);
  // Loses its HP at the first meeting. Both enemies are within reach, at 0 and 0.5, so a second
  // call would show that the dead bullet was still asked.
  bullet.fragile = true;
  add(eTeam::Enemy, kBody);
  add(eTeam::Enemy, kBody, 0.5f);
  cast.CheckCollision({});
  EXPECT_EQ(bullet.calls, 0);  // nobody is there before the game frame's end
  cast.ApplyReserves();
  cast.CheckCollision({});
  EXPECT_EQ(bullet.calls, 1);
}

TEST_F(CastTest, FindsTheNearestAndWhoStandsInABox) {
  Figure& far = add(eTeam::Enemy, kBody, 0, 9);
  Figure& near = add(eTeam::Enemy, kBody, 0, 4);
  // Nearer than both bodies, so a search that ignored the type would find this one.
  add(eTeam::Enemy, kBullet, 0, 1);
  cast.ApplyReserves();
  const IVector3 here = IVector3::Zero;
  EXPECT_EQ(cast.FindNearActor(eActorType::Actor, here, eTeam::Enemy), &near);
  EXPECT_EQ(cast.FindNearActor(eActorType::Bullet, here, eTeam::Enemy), nullptr);  // nothing shoots it down
  const auto in = [&](int turn, int width, int height) {
    return cast.FindActorsInRange(eActorType::Actor, here, IFloat::Create(turn), IFloat::Create(width),
                                  IFloat::Create(height), eTeam::Enemy);
  };
  // The box is centred on the place: a height of 10 reaches 5 ahead, which takes in the figure at
  // 4 but not the one at 9. Turned by 90 degrees, a width of 20 reaches 10 that way and takes in
  // both.
  EXPECT_EQ(in(0, 2, 10), ShootingCast::Actors{&near});
  EXPECT_EQ(in(90, 20, 2), (ShootingCast::Actors{&far, &near}));

  cast.OnDespawnActor(near);
  cast.OnSpawnActor(near);  // the same body comes again at once
  cast.ApplyReserves();
  // If the quick return had entered the body twice, one copy would outlast this and be found
  // below.
  cast.OnDespawnActor(near);
  cast.ApplyReserves();
  EXPECT_EQ(cast.FindNearActor(eActorType::Actor, here, eTeam::Enemy), &far);
}

struct Drops : ShootingField {
  void SpawnItem(std::int32_t iItemID, const IVector3&, eHeroDefine, bool) override { items.push_back(iItemID); }
  std::vector<std::int32_t> items;
};

// A group leaves its item only if all of its enemies were shot down.
TEST_F(CastTest, AGroupMustFallToTheLast) {
  // The watch isn't handed this field, yet its items arrive here, so the field must exist while
  // play() runs.
  Drops field;
  UnitGroupData group;
  group.m_iDropItemID = 5;
  Figure& hero = add(eTeam::Player, kBody);
  const auto play = [&](const std::vector<const char*>& fates) {
    field.items.clear();
    // The watch is told the group's size beforehand and then hears of each enemy once, either as a
    // failed spawn or as a despawn.
    GroupWatch watch(group, static_cast<std::int32_t>(fates.size()));
    for (const std::string_view fate : fates) {
      if (fate == "lost") {
        watch.OnSpawn(false);
        continue;
      }
      Figure& foe = add(eTeam::Enemy, kBody);
      // An enemy that goes "away" keeps its HP and has no attacker.
      if (fate == "shot") foe.Kill(&hero);
      watch.OnDespawn(foe);
    }
    return field.items.size();
  };
  EXPECT_EQ(play({"shot", "shot", "shot"}), 1u);
  EXPECT_EQ(play({"shot", "away", "shot"}), 0u);
  EXPECT_EQ(play({"lost", "shot", "shot"}), 1u);  // there was no room for one
  // The same fates as in the row above, but the failed spawn comes last, and then no item follows:
  // it takes a shot enemy to complete the group.
  EXPECT_EQ(play({"shot", "shot", "lost"}), 0u);
  EXPECT_EQ(play({}), 0u);
}

}  // namespace
}  // namespace client
