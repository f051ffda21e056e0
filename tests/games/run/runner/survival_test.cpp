/*
 * Empties a runner's hit points or lets him fall, and checks what brings him back: a skill, a
 * revival item or Continue(). A death with no skill to stop it goes from Dead to Despawn, and
 * there he lies until an answer comes. Each test has its own Offer, hung into DieHandler, and its
 * counter tells how often the last question was reached.
 */
#include "games/run/runner/run_hero.h"
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

using Item = eRunReadyItemIndex;

// Asks at the end of the chain, as the offer to go on does.
struct Offer {
  bool Open() {
    ++opened;
    return true;
  }
  int opened = 0;
};

struct Survival : RunnerTest {
  // The fifth count is one start dash and the sixth the revivals, so runner(2) has a GetLife() of
  // 2. The 0.2 s bring him to Active, which tests rely on when they act on him at once.
  RunPlayer& runner(std::int32_t revivals = 0) {
    Who who;
    who.readyItems = {0, 0, 0, 0, 1, revivals};
    RunPlayer& made = RunnerTest::runner(who);
    made.DieHandler.Add<&Offer::Open>(offer, static_cast<int>(eRunPlayerDeathHandlerPriority::Popup_GameOver), false);
    seconds(0.2f);
    return made;
  }
  // One frame turns the empty hit points into Dead, and only then is Despawn waited for. No fall
  // is involved, so an Escape skill has no say here.
  bool dies(RunPlayer& who) {
    who.SetHP(IFloat::Zero);
    frame();
    return who.GetState() == PlayerState::Dead && becomes(who, PlayerState::Despawn);
  }
  static eActorAnimationState shown(const RunPlayer& who) { return who.GetActor()->GetCurAniStateEnum(); }

  Offer offer;
};

TEST_F(Survival, WhoFallsInAGapIsThrownUpBySomeoneWhoCan) {
  heroSkills(
      R"({"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Escape", "floatValue1": 0.2}]})");
  gap(4, 12);
  RunPlayer& who = runner();
  ASSERT_TRUE(becomes(who, PlayerState::Escape));
  // The escape takes 0.2 of the full 100, which leaves 80.
  EXPECT_NEAR(hp(who), 80, 0.01f);
  ASSERT_TRUE(becomes(who, PlayerState::Active));
  EXPECT_GT(y(who), 0);
  ASSERT_TRUE(until([&] { return x(who) > 14; }, 4));  // over bridges
  EXPECT_EQ(y(who), 0);
  EXPECT_EQ(offer.opened, 0);
  ASSERT_TRUE(dies(who));  // once, and only from a fall
  EXPECT_EQ(offer.opened, 1);
}

TEST_F(Survival, AnEscapeThatCostsTheRestIsNone) {
  heroSkills(
      R"({"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Escape", "floatValue1": 0.2}]},
                {"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Revive", "floatValue1": 0.5}]})");
  gap(4, 12);
  RunPlayer& who = runner();
  // With 10 left the escape's price of 20 can't be paid, so the fall goes on to the Revive skill,
  // which gives back half of 100.
  who.SetHP(IFloat::iTen);
  ASSERT_TRUE(becomes(who, PlayerState::Revive));
  EXPECT_EQ(hp(who), 0);
  ASSERT_TRUE(becomes(who, PlayerState::Active));
  EXPECT_EQ(hp(who), 50);
  ASSERT_TRUE(until([&] { return x(who) > 14; }, 4));
  EXPECT_EQ(y(who), 0);
}

TEST_F(Survival, HeLiesDownAndGetsUpWhereHeDied) {
  RunPlayer& who = runner();
  who.Action_AButton();  // in the air
  frames(3);
  who.SetHP(IFloat::Zero);
  frame();
  EXPECT_TRUE(who.IsDead());
  ASSERT_TRUE(becomes(who, PlayerState::Despawn));
  EXPECT_EQ(y(who), 0);
  EXPECT_EQ(shown(who), eActorAnimationState::ACTOR_ANISTATE_DEAD);
  const float place = x(who);
  who.Continue();
  ASSERT_TRUE(becomes(who, PlayerState::Active, 1.2f));  // both halves of getting up, and not lying down again
  EXPECT_EQ(hp(who), 100);
  // Compared exactly: he mustn't slide along while he gets up.
  EXPECT_EQ(x(who), place);
  EXPECT_TRUE(who.IsInvalid());
  seconds(1);
  EXPECT_EQ(shown(who), eActorAnimationState::ACTOR_ANISTATE_LOCOMOTION);
  EXPECT_GT(x(who), place + 4);
}

TEST_F(Survival, AnswersCountOnceAndOnlyForTheDead) {
  int lives = 0;
  RunPlayer& who = runner(2);
  who.onLifeChanged.add([&lives](std::int32_t left) { lives = left; });
  // He is alive, so neither answer may count or cost a life.
  who.UseReadyItem(Item::Revive, true);
  who.Continue();
  EXPECT_EQ(who.GetState(), PlayerState::Active);
  EXPECT_EQ(who.GetLife(), 2);

  ASSERT_TRUE(dies(who));
  seconds(3);  // the server takes its time
  EXPECT_EQ(who.GetState(), PlayerState::Despawn);
  EXPECT_EQ(offer.opened, 0);
  // Two equal answers to one death: the lives go from 2 to 1, not to 0.
  who.UseReadyItem(Item::Revive, true);
  who.UseReadyItem(Item::Revive, true);
  who.Continue();
  EXPECT_EQ(lives, 1);
  ASSERT_TRUE(becomes(who, PlayerState::Active));

  ASSERT_TRUE(dies(who));
  // A refusal costs no life but passes the question on to the offer within the same call, with no
  // frame between.
  who.UseReadyItem(Item::Revive, false);
  EXPECT_EQ(offer.opened, 1);
  who.Continue();
  ASSERT_TRUE(becomes(who, PlayerState::Active));
  ASSERT_TRUE(dies(who));  // nobody is asked again
  EXPECT_EQ(offer.opened, 2);
  EXPECT_EQ(who.GetLife(), 1);
}

TEST_F(Survival, TheStartDashIsThereOnce) {
  RunPlayer& who = runner();
  who.UseReadyItem(Item::StartDash, true);
  EXPECT_TRUE(who.IsDashing());
  seconds(2.2f);
  who.UseReadyItem(Item::StartDash, true);
  // False tells two things: the first dash ended within 2.2 s, and the second use started none.
  EXPECT_FALSE(who.IsDashing());
}

// Whatever he is about: nothing of it stays with the dead, and he has his own shape again.
TEST_F(Survival, DeathEndsEverything) {
  heroSkills(R"({"useType": "Manual", "dischargeDuration": 9, "maxOverlapCount": 1, "defaultOverlapCount": 1,
    "chargeDuration": 1, "effects": [{"effectType": "Transform"}, {"effectType": "Magnet"},
    {"effectType": "Fly", "floatValue1": 1, "floatValue2": 2, "floatValue3": 1}]})");
  RunPlayer& who = runner();
  const RunHero* own = who.GetActor();
  for (const Skill skill : {Skill::Item_Dash, Skill::Item_Giant, Skill::Slide, Skill::Invalid, Skill::PreventFall,
                            Skill::ReadyItem_StartDash, Skill::SpeedUp, Skill::Shield}) {
    EXPECT_TRUE(who.StartCommonSkill(skill));
  }
  who.Action_CButton();
  seconds(0.3f);
  EXPECT_NE(who.GetActor(), own);
  who.SetHP(IFloat::Zero);
  frame();
  for (int type = 1; type < static_cast<int>(eRunEffectType::Count); ++type) {
    EXPECT_FALSE(who.HasEffect(static_cast<eRunEffectType>(type))) << type;
  }
  EXPECT_EQ(who.GetActor(), own);
  EXPECT_EQ(shown(who), eActorAnimationState::ACTOR_ANISTATE_DEAD);
  ASSERT_TRUE(becomes(who, PlayerState::Despawn));
  who.Continue();
  ASSERT_TRUE(becomes(who, PlayerState::Active));
  seconds(1.5f);
  // Speed and height are back to the plain 5 and 0.8, so neither dash nor giant outlived the
  // death.
  EXPECT_NEAR(who.GetVelocityX().AsFloat(), 5, 0.01f);
  EXPECT_NEAR(who.GetHeight().AsFloat(), 0.8f, 0.001f);
}

}  // namespace
}  // namespace client
