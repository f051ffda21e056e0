/*
 * Checks in a running match what bullets do to others when they burst or get pulled in. The
 * fixture starts the match, and shoot() puts single bullets with chosen HP and speed into it, past
 * the usual weapons. One test follows the credit for a kill from a broken bubble back to the hero,
 * the other lets several whirls compete for one ball.
 */
#include <gtest/gtest.h>

#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "tests/games/played_match.h"

namespace client {
namespace {

struct ShootingBursts : testing::Test {
  ShootingBullet* shoot(const char* name, const IVector3& place, int hp, int speed = 0,
                        ShootingActorBase* by = nullptr) {
    BulletData data;
    data.m_iHP = IFloat::Create(hp);
    data.m_iDamage = IFloat::iTen;
    data.m_fSpeed = IFloat::Create(speed);
    // Without an actor the bullet is the enemy's and nobody owns it; with one it takes that
    // actor's team.
    return game.SpawnBullet(name, data, by ? by->GetTeam() : eTeam::Enemy, place, IFloat::Zero, "", by);
  }

  PlayedMatch match{"Shooting", 1 / 25.0f};
  // Must stay below match: members are built in this order, and the instance is dereferenced here.
  ShootingManager& game = *ShootingManager::Instance();
};

TEST_F(ShootingBursts, WhoShootsABubbleGetsWhatItsStarsHit) {
  const ShootingUserData& me = *game.GetUserData(0);
  ShootingEnemy* foe = nullptr;
  ASSERT_TRUE(match.until(
      [&] {
        // Written anew at each check, so after the wait foe is the very one that passed the
        // conditions.
        foe = match.world().findFirst<ShootingEnemy>();
        return foe && foe->IsState(eActorState::Active) && foe->GetPosition().Z < IFloat::Create(15);
      },
      60));
  foe->SetHP(IFloat::iOne);
  const IVector3 place = foe->GetPosition() + IVector3{IFloat::iTwo, IFloat::Zero, IFloat::Zero};
  const std::int64_t before = me.GetScore();
  ShootingBullet* bubble = shoot("Bullet_FoeStarBubble", place, 5);
  ASSERT_TRUE(match.until([&] { return bubble->IsState(eActorState::Active); }, 1));
  // Ten damage is more than the bubble's five HP. The bubble was spawned without an owner, so the
  // score below can't come from whoever fired it, but has to come through the hero's star that
  // broke it.
  bubble->DoDamage(IFloat::iTen, shoot("Bullet_FoeStar", {}, -1, 0, me.GetPlayerUnit()), IFloat::Zero, false);
  EXPECT_TRUE(match.until([&] { return foe->GetIsHpZero(); }, 2));
  EXPECT_TRUE(match.until([&] { return me.GetScore() > before; }, 1));
}

// A later whirl takes over bullets that are nearer to it than they were to the first one when that began.
TEST_F(ShootingBursts, ABulletFollowsTheNearerWhirl) {
  const auto at = [](float x) { return IVector3{IFloat::Create(x), IFloat::Zero, IFloat::iTen}; };
  const ShootingBullet* ball = shoot("Bullet_FoeBall", at(0), -1, 2);
  const auto whirl = [&](float x) { game.SpawnDeadPhase("DeadPhase_FoeWhirl", *shoot("Bullet_FoeBall", at(x), -1)); };
  const auto comesTo = [&](float x) {
    return match.until([&] { return IVector3::Distance(ball->GetPosition(), at(x)) < IFloat::iHalf; }, 1.5f);
  };
  match.run(0.1f);
  // The ball lies about 2 from this whirl. The next one, at 3.2, is about 1.2 from the ball by
  // then, so it takes over. The last, at -3, is about 6 away and must not.
  whirl(2);
  ASSERT_TRUE(comesTo(2));
  whirl(3.2f);
  EXPECT_TRUE(comesTo(3.2f));
  whirl(-3);
  EXPECT_FALSE(comesTo(-3));
}

}  // namespace
}  // namespace client
