/*
 * Runs whole matches without a person and checks what becomes of heroes, lives and stages.
 * ShootingPlay starts the scene and gives short ways to the manager and to player 0, who is the
 * hero in most checks. Whatever a match should find when it starts goes into ShootingManager's
 * statics before a ShootingPlay is made. The tests then let time pass with run() or wait for a
 * condition with until().
 */
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "tests/games/played_match.h"
#include "ui/window_manager.h"

namespace client {
namespace {

constexpr std::uint8_t kAutoFire = 4, kAddLife = 5;

class ShootingPlay : public PlayedMatch {
 public:
  explicit ShootingPlay(float fFrame = 1 / 25.0f) : PlayedMatch("Shooting", fFrame) {}

  static ShootingManager& game() { return *ShootingManager::Instance(); }
  // Needs player 0 to be in the match, as GetUserData() gives null for a player who isn't.
  static ShootingUserData& me() { return *game().GetUserData(0); }
  static ShootingPlayer* hero() { return me().GetPlayerUnit(); }
  // A hero may be missing, before he enters or after he has fallen, so this can be asked at any
  // time while player 0 is there.
  static bool fights() { return hero() && hero()->IsState(eActorState::Active); }
};

TEST(ShootingGame, RunsTheSameOnAFastAndASlowDevice) {
  ExpectSameOnAFastAndASlowDevice<ShootingPlay>(
      [] { LockStepManager::Instance->AddUseReadyItemAction(kAutoFire, true); });
}

TEST(ShootingGame, NobodyReturnsWhoIsThere) {
  ShootingPlay device;
  ASSERT_TRUE(device.until(ShootingPlay::fights, 5));
  ShootingManager& game = ShootingPlay::game();
  const ShootingPlayer* hero = ShootingPlay::hero();
  const std::int32_t lives = ShootingPlay::me().GetLife();
  game.GameOverContinue(0);
  game.UseReadyItem(0, kAddLife, true);
  game.GameOverContinue(1);  // who isn't there at all
  game.UseReadyItem(7, kAddLife, true);
  // Leaves time for a return that would only show later.
  device.run(4);
  EXPECT_EQ(ShootingPlay::hero(), hero);
  EXPECT_EQ(ShootingPlay::me().GetLife(), lives);
}

// Both have chosen the same one, and the second player returns with what the pool got back from the first.
TEST(ShootingGame, WhoLeavesTakesNobodyElsesHeroAlong) {
  // These three lines have to come before the device, whose scene starts with what they set.
  ShootingManager::ms_bTestPlay = true;
  ShootingManager::ReserveUserData({{0, eHeroDefine::Korrin}, {1, eHeroDefine::Korrin}});
  ShootingManager::SetReadyData({.iPlayerID = 1, .iParams = {0, 0, 0, 0, 0, 1}});
  ShootingPlay device;
  ShootingManager& game = ShootingPlay::game();
  ASSERT_TRUE(device.until(ShootingPlay::fights, 5));
  for (const std::int32_t player : {0, 1}) {
    game.GetUserData(player)->GetPlayerUnit()->DoDamage(IFloat::Create(5000), nullptr, IFloat::Zero, true);
  }
  device.run(3);
  // Only the second player comes back; the first stays without a hero.
  game.UseReadyItem(1, kAddLife, true);
  device.run(3);
  ShootingPlayer* returned = game.GetUserData(1)->GetPlayerUnit();
  ASSERT_TRUE(returned);

  returned->SetPlayerID(0);  // as the match does before it tells
  game.DeletePlayer(0);
  device.run(0.5f);
  // The second player has moved up to number 0 and kept his hero, so number 1 is empty now.
  EXPECT_EQ(ShootingPlay::hero(), returned);
  EXPECT_TRUE(ShootingPlay::fights());
  EXPECT_EQ(game.GetUserData(1), nullptr);
  // A static outlives the match and would reach the tests that follow.
  ShootingManager::ms_bTestPlay = false;
}

TEST(ShootingGame, TheLastHeroLeadsToTheResult) {
  ShootingPlay device;
  ASSERT_TRUE(device.until(ShootingPlay::fights, 5));
  ShootingPlay::hero()->DoDamage(IFloat::Create(5000), nullptr, IFloat::Zero, true);
  const auto over = [] { return WindowManager::GetWindow(eWindow::Result) != nullptr; };
  // The result must not be there at once; it gets up to 20 seconds to come.
  EXPECT_FALSE(over());
  EXPECT_TRUE(device.until(over, 20));
  EXPECT_TRUE(ShootingPlay::me().IsGameOver());
}

TEST(ShootingGame, AfterTheBossComesTheNextStage) {
  ShootingPlay device;
  ShootingManager& game = ShootingPlay::game();
  // Makes a condition for until(). The inner function outlives this call, so it holds eState by
  // value.
  const auto state = [&game](eGameState eState) { return [&game, eState] { return game.GetGameState() == eState; }; };
  // Fills up the hero's health before each check, so that he outlives the long way to the boss.
  const auto survive = [&](auto condition, float seconds) {
    return device.until(
        [&] {
          if (ShootingPlay::fights()) ShootingPlay::hero()->SetHP(ShootingPlay::hero()->GetMaxHP());
          return condition();
        },
        seconds);
  };
  ASSERT_TRUE(survive([&game] { return game.GetBoss() != nullptr; }, 400));
  ASSERT_TRUE(survive(state(eGameState::BossPlay), 60));
  ASSERT_TRUE(survive(
      [&game] {
        // Hits the boss again at each check until the game ends; the boss may be gone before that.
        if (ShootingActorBase* boss = game.GetBoss()) boss->DoDamage(IFloat::Create(500), nullptr, IFloat::Zero, true);
        return game.GetGameState() == eGameState::End;
      },
      90));
  // Kept while the state is still End, to compare with what the next Play brings.
  const std::int32_t stage = game.GetStageID(), round = ShootingField::ms_iDifficulty;
  ASSERT_TRUE(survive(state(eGameState::Play), 10));
  // Either a later stage follows, or the stages begin again one round harder.
  EXPECT_TRUE(game.GetStageID() > stage || ShootingField::ms_iDifficulty == round + 1);
  EXPECT_FALSE(ShootingLimits::m_bUseBossLimit);
  EXPECT_TRUE(survive(ShootingPlay::fights, 3));
}

}  // namespace
}  // namespace client
