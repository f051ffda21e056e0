/*
 * Steps a runner through short stretches of track and checks what a touched block does to his
 * health, score, speed and state. The tests let him run for 0.2 s, put blocks ahead of him and
 * then count frames until he has met them. At 5 units a second those 0.2 s bring him to about x 1,
 * so a stone at 4 is met a little over half a second later.
 */
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

using Collisions = RunnerTest;

TEST_F(Collisions, AHitCostsHealthAndThrowsHimBack) {
  RunPlayer& who = runner();
  seconds(0.2f);
  // Two stones in one place: the first hit makes him invalid, so the second takes no health and
  // one collision is counted.
  put("stone", 4, 0);
  put("stone", 4, 0);
  const float expected = who.CalculateObstacleDamage().AsFloat();
  ASSERT_TRUE(until([&] { return hp(who) < 100; }, 2));
  EXPECT_NEAR(hp(who), 100 - expected, 0.1f);
  EXPECT_TRUE(who.IsInvalid());
  EXPECT_LT(who.GetVelocityX(), IFloat::Zero);
  const float place = x(who);
  frames(5);
  EXPECT_LT(x(who), place);
  seconds(2.1f);  // past both, protected
  EXPECT_NEAR(hp(who), 100 - expected, 0.1f);
  EXPECT_FALSE(who.IsInvalid());
  EXPECT_EQ(who.GetGameResult().iObstacleCollision, 1);
}

// Shares of 100: 20 at first, less what the health is of the largest one's, and more the farther he is.
TEST_F(Collisions, DamageGrowsWithTheWay) {
  using Hero = eHeroDefine;
  struct Row {
    Hero hero;
    float distance, damage;
  };
  heroes({"", R"("maxHPMultiplier": 0.5)", R"("hitDamageMultiplier": 2)"});
  // Ten times the way, from 620 to 6200, only doubles the damage. Tobbel's halved health takes 5
  // off at the start, and Korrin's multiplier doubles the 15 that lies between Zunder's 10 and 20.
  for (const Row& row : {Row{Hero::Zunder, 0, 10}, Row{Hero::Zunder, 620, 20}, Row{Hero::Zunder, 6200, 40},
                         Row{Hero::Tobbel, 0, 5}, Row{Hero::Tobbel, 310, 10}, Row{Hero::Korrin, 310, 30}}) {
    Who who{.hero = row.hero};
    who.start.fInitialDistanceForDamage = IFloat::Create(row.distance);
    EXPECT_NEAR(runner(who).CalculateObstacleDamage().AsFloat(), row.damage, 0.01f) << row.distance;
  }
}

TEST_F(Collisions, AShieldTakesOneHit) {
  RunPlayer& who = runner();
  seconds(0.2f);
  who.StartCommonSkill(Skill::Shield);
  put("stone", 3, 0);
  seconds(1);
  EXPECT_EQ(hp(who), 100);
  EXPECT_FALSE(who.HasEffect(eRunEffectType::Shield));
  // The hit that used up the shield leaves him invalid as well; a stone met before that ends would
  // not show that the shield is gone.
  ASSERT_TRUE(until([&] { return !who.IsInvalid(); }, 3));
  put("stone", x(who) + 3, 0);
  seconds(1);
  EXPECT_LT(hp(who), 100);
}

TEST_F(Collisions, TheStrongBreakWhatIsInTheirWay) {
  heroes({R"("additionalObstacleScore": 10)"});
  RunPlayer& who = runner();
  seconds(0.2f);
  who.StartCommonSkill(Skill::Item_Giant);
  RunBlock& stone = put("stone", 4, 0);
  RunBlock& low = put("wall", 5, 0);  // holds the track
  RunBlock& high = put("wall", 7, 0.5f);
  // Item_Giant lasts 2 s, so all three blocks are met while he is still a giant.
  seconds(1.9f);
  EXPECT_GT(x(who), 8);
  EXPECT_EQ(hp(who), 100);
  EXPECT_EQ(who.GetScore(), 120);
  EXPECT_NE(stone.GetState(), eRunActorState::Active);
  EXPECT_EQ(low.GetState(), eRunActorState::Active);
  EXPECT_NE(high.GetState(), eRunActorState::Active);
}

TEST_F(Collisions, ItemsAreTakenOnce) {
  RunPlayer& who = runner();
  who.SetHP(IFloat::Create(50));
  seconds(0.2f);
  put("star", 3, 0.4f);  // where both of his circles touch it
  put("crown", 4, 0.4f);
  put("star", 5, 3);  // too high
  put("heart", 6, 0.4f);
  seconds(2);
  // The star gives 5, the crown 30 and the heart another 30 besides its 20 of health; the star at
  // height 3 is missed.
  EXPECT_EQ(who.GetScore(), 5 + 30 + 30);
  EXPECT_EQ(hp(who), 70);
  EXPECT_EQ(who.GetGameResult().fTotalRecoverAmount, IFloat::iTwenty);
  put("rocket", x(who) + 1, 0.4f);
  // He takes the first rocket after about 0.2 s and, 7 units on at double speed, the second after
  // about 0.9 s. The first dash would end near 2.2 s, the second near 2.9 s, which is why he is
  // still fast at 2.5 s and slow again at 3.5 s.
  put("rocket", x(who) + 8, 0.4f);
  seconds(0.5f);
  EXPECT_NEAR(who.GetVelocityX().AsFloat(), 10, 0.01f);
  seconds(2);  // the second one makes it last, not faster
  EXPECT_NEAR(who.GetVelocityX().AsFloat(), 10, 0.01f);
  seconds(1);
  EXPECT_NEAR(who.GetVelocityX().AsFloat(), 5, 0.01f);
}

TEST_F(Collisions, NineLettersBringTheBonusTime) {
  RunPlayer& who = runner();
  std::vector<float> letters(9);
  who.onBonusFlagUpdated.add(
      [&](std::int32_t letter, float fill) { letters[static_cast<std::size_t>(letter)] = fill; });
  seconds(0.2f);
  for (int letter = 0; letter < 9; ++letter) {
    EXPECT_FALSE(who.IsBonusTime());
    // The letter block is of the item type Bonus_2, which sets the flag with index 1; the others
    // are set directly.
    if (letter == 1) {
      put("letter", x(who) + 1, 0.4f);
      seconds(0.5f);
    } else {
      EXPECT_TRUE(who.SetBonusFlag(letter, true));
    }
  }
  ASSERT_TRUE(who.IsBonusTime());
  EXPECT_FALSE(who.SetBonusFlag(0, true));
  EXPECT_FALSE(who.SetBonusFlag(9, true));
  EXPECT_TRUE(who.IsFlying());
  seconds(2);
  EXPECT_NEAR(y(who), 0.6f, 0.001f);
  who.Action_AButton();
  seconds(2);
  EXPECT_NEAR(y(who), 3.6f, 0.001f);
  who.Action_AButtonRelease();
  seconds(3);
  // While the bonus time runs, the letters empty from the last one back to the first.
  EXPECT_EQ(letters[8], 0);
  EXPECT_EQ(letters[0], 1);
  ASSERT_TRUE(until([&] { return !who.IsBonusTime(); }, 15));
  EXPECT_EQ(letters, std::vector<float>(9));
  EXPECT_FALSE(who.IsFlying());
  seconds(1);
  EXPECT_EQ(y(who), 0);
  EXPECT_TRUE(who.SetBonusFlag(0, true));
}

}  // namespace
}  // namespace client
