/*
 * Plays whole stages on a simulated device up to and through their bosses, and checks where things
 * stand, what is shown and how the match goes on. StagePlay chooses the stage before the match is
 * built, and its until() heals the hero before it asks each condition, so that a long wait doesn't
 * end with a dead hero. The tests wait for a game state or a boss first, then let some seconds
 * pass where something has to glide or land, and then compare places with ShootingLimits. The last
 * test needs no match and checks plain angles.
 */
#include "engine/render/camera.h"
#include "games/shooting/data/shooting_limit.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/hud/shooting_gauges.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/track/track_motion.h"
#include "tests/games/played_match.h"

namespace client {
namespace {

// A match that begins with this stage, and whose hero nothing hurts.
class StagePlay {
 public:
  // Begin() is evaluated as an argument for device_, so the stage is set before the match gets
  // built. The body then puts 1 back, because the stage is a static value that would otherwise
  // reach the tests after this one.
  explicit StagePlay(std::int32_t iStage) : device_(Begin(iStage), 1 / 25.0f) { ShootingManager::ms_iStageID = 1; }

  template <class Condition>
  bool until(Condition condition, float seconds) {
    return device_.until(
        [&] {
          // There may be no unit at the moment, hence the check. Healing comes before the
          // condition, so the condition sees a hero with full HP.
          if (ShootingPlayer* hero = game().GetUserData(0)->GetPlayerUnit()) hero->SetHP(hero->GetMaxHP());
          return condition();
        },
        seconds);
  }
  bool until(eGameState eState, float seconds) {
    return until([&] { return game().GetGameState() == eState; }, seconds);
  }
  static ShootingManager& game() { return *ShootingManager::Instance(); }
  engine::World& world() { return device_.world(); }
  // Far enough from the picture's lower edge for a hero to be seen whole.
  bool sees(const IVector3& vPlace) {
    // Counted in pixels and kept at all four edges: in a picture 600 wide, x has to lie between 30
    // and 570, both excluded.
    constexpr float kMargin = 30;
    const engine::Camera* camera = engine::Camera::main(world());
    const engine::Vec2 place(camera->worldToScreen(vPlace.AsVector3())), screen = camera->pixelSize();
    return place.x > kMargin && place.x < screen.x - kMargin && place.y > kMargin && place.y < screen.y - kMargin;
  }

 private:
  static const char* Begin(std::int32_t iStage) {
    ShootingManager::ms_iStageID = iStage;
    return "Shooting";
  }
  PlayedMatch device_;
};

// All screens show the same field.
TEST(ShootingBossFight, BossAndHeroesStayInThePicture) {
  constexpr float kCameraGlides = 1.2f;
  for (const std::int32_t stage : {1, 2, 4}) {
    SCOPED_TRACE(stage);
    StagePlay play(stage);
    // A condition that is never true makes until() a pause of the full length, in which the hero
    // is still healed.
    const auto pass = [&play](float seconds) { play.until([] { return false; }, seconds); };
    ASSERT_TRUE(play.until(eGameState::BossReady, 200));
    // The state changes before the camera has come to rest, and a place projected on the way would
    // land on other pixels.
    pass(kCameraGlides);
    const ShootingLimit& before = ShootingLimits::kPlayer;
    // Both near corners are tried, left and right, as the heroes still have their ordinary room
    // while the boss enters.
    for (const IFloat x : {-before.m_fLimitX, before.m_fLimitX}) {
      EXPECT_TRUE(play.sees({x, IFloat::Zero, before.m_fLimitNearZ})) << "while the boss enters";
    }
    EXPECT_TRUE(play.sees(play.game().GetBoss()->GetPosition()));
    ASSERT_TRUE(play.until(eGameState::BossPlay, 10));
    pass(kCameraGlides);
    // The corners of kBoss mean something to the heroes once this flag is set, so the test stops
    // here if it isn't.
    ASSERT_TRUE(ShootingLimits::m_bUseBossLimit);
    const ShootingLimit& arena = ShootingLimits::kBoss;
    for (const IFloat x : {-arena.m_fLimitX, arena.m_fLimitX}) {
      EXPECT_TRUE(play.sees({x, IFloat::Zero, arena.m_fLimitNearZ}));
      EXPECT_TRUE(play.sees({x, IFloat::Zero, arena.m_fLimitFarZ}));
    }
  }
}

TEST(ShootingBossFight, TheBarGoesWithItsBoss) {
  StagePlay play(1);
  const auto isShown = [&play] { return play.world().findFirst<ShootingBossState>() != nullptr; };
  ASSERT_TRUE(play.until(eGameState::BossPlay, 200));
  EXPECT_TRUE(isShown());
  ASSERT_TRUE(play.until(
      [&play] {
        // Runs again at each check, so the damage adds up until the match ends. No attacker is
        // named, and the last argument lets the hits count against armour.
        play.game().GetBoss()->DoDamage(IFloat::Create(500), nullptr, IFloat::Zero, true);
        return play.game().GetGameState() == eGameState::End;
      },
      90));
  EXPECT_TRUE(play.until([&] { return !isShown(); }, 0.1f));
}

// It neither rides with the track nor hides the heroes.
TEST(ShootingBossFight, OneThatPassesThroughKeepsItsDistance) {
  StagePlay play(2);
  const auto find = [&play] { return play.world().findFirst<ShootingBoss>(); };
  ASSERT_TRUE(play.until([&] { return find() != nullptr; }, 60));
  // Starts at the greatest value, so the first distance measured replaces it. The wait above has
  // already found the boss once.
  IFloat nearest = IFloat::MaxValue;
  EXPECT_TRUE(play.until(
      [&] {
        const ShootingBoss* boss = find();
        if (boss) nearest = IFloat::Min(nearest, boss->GetPosition().Z);
        return boss == nullptr;
      },
      40));
  EXPECT_GT(nearest, ShootingLimits::kPlayer.m_fLimitFarZ);
}

TEST(ShootingBossFight, OneThatPassesThroughIsDrivenAwayByWhatBreaksArmour) {
  StagePlay play(2);
  const auto find = [&play] { return play.world().findFirst<ShootingBoss>(); };
  // Being in the world isn't enough: the boss must also have begun its steps before it gets hit.
  ASSERT_TRUE(play.until([&] { return find() && find()->GetPhaseSteps(); }, 60));
  const ShootingUserData& me = *play.game().GetUserData(0);
  const std::int64_t before = me.GetScore();
  const auto hit = [&](bool breaksArmor) {
    // Both hits do the same damage of one and name the hero as attacker. They differ in the last
    // flag alone, so that flag must be what decides.
    find()->DoDamage(IFloat::iOne, me.GetPlayerUnit(), IFloat::Zero, breaksArmor);
    return find()->GetIsHpZero();
  };
  EXPECT_FALSE(hit(false));
  EXPECT_TRUE(hit(true));
  EXPECT_TRUE(play.until([&] { return find() == nullptr; }, 10));
  EXPECT_GT(me.GetScore(), before);
  // Driving this boss away must not end the match as beating the stage's boss does.
  EXPECT_EQ(play.game().GetGameState(), eGameState::Play);
}

// Not among the heroes, wherever they see it.
TEST(ShootingBossFight, TheTiredBirdRestsOnTheSnowAndTakesOffAgain) {
  StagePlay play(4);
  ASSERT_TRUE(play.until(eGameState::BossPlay, 200));
  ShootingBoss& boss = static_cast<ShootingBoss&>(*play.game().GetBoss());
  const auto beat = [&](bool landed) {
    return play.until(
        [&] {
          // Strikes while the bird isn't yet in the wanted state and stops as soon as it is, so
          // that it isn't beaten further than needed.
          if (boss.IsLanding() != landed) boss.DoDamage(IFloat::Create(60), nullptr, IFloat::Zero, false);
          return boss.IsLanding() == landed;
        },
        60);
  };
  constexpr float kLands = 1.2f;
  ASSERT_TRUE(beat(true));
  // IsLanding() can already be true while the body is still coming down, so its height is compared
  // after a pause.
  play.until([] { return false; }, kLands);
  EXPECT_EQ(boss.GetPosition().Y, boss.GetLandPosY());
  EXPECT_TRUE(TrackMotion::Now().m_fSpeed.IsZero());
  // Takes the edge of the body that is nearest to the heroes: its centre less its radius must
  // still lie beyond their arena.
  EXPECT_GT(boss.GetCollisionPos().Z - boss.GetRadius(), ShootingLimits::kBoss.m_fLimitFarZ);
  ASSERT_TRUE(beat(false));
  play.until([] { return false; }, kLands);
  EXPECT_TRUE(boss.GetPosition().Y.IsZero());
  EXPECT_GT(TrackMotion::Now().m_fSpeed, IFloat::Zero);
}

TEST(ShootingBossFight, WhoRunsInCirclesTurnsTheShorterWay) {
  const auto turn = [](int iFrom, int iTo) {
    // With a weight of one the result is the target itself, written as an angle that continues
    // from iFrom. The difference is therefore the signed turn.
    return ShootingActorBase::LerpAngle(IFloat::Create(iFrom), IFloat::Create(iTo), IFloat::iOne).AsInt() - iFrom;
  };
  EXPECT_EQ(turn(350, 10), 20);
  // 710 is one full turn and 350, so 60 lies 70 degrees ahead. Likewise 725 stands for 5, from
  // which 350 is 15 degrees back.
  EXPECT_EQ(turn(710, 60), 70);
  EXPECT_EQ(turn(725, 350), -15);
}

}  // namespace
}  // namespace client
