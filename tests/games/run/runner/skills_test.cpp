/*
 * Checks how skills charge, start, last and end, both the heroes' own and the common ones. The
 * hero rows or the global table are written first; watched() then makes a runner and listens to
 * his gauges, so that a test sees what the buttons would show. Hero skills start with the C
 * button, by index or by themselves when their condition is met, and their effects can start
 * common skills in turn.
 */
#include "engine/scene/scene_object.h"
#include "games/run/runner/run_hero.h"
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

using Effect = eRunEffectType;

struct Skills : RunnerTest {
  // The gauges of all skills that show one
  RunPlayer& watched(const Who& who = {}) {
    RunPlayer& made = runner(who);
    made.onSPChanged.add([this](const RunPlayer::Gauge& gauge) {
      if (gauge.iUIIndex > 0) gauges[gauge.iUIIndex] = gauge.fCharge.AsFloat();
      if (gauge.iUIIndex > 0) ready = gauge.iOverlapCount > 0;
    });
    seconds(0.2f);
    return made;
  }
  std::map<int, float> gauges;
  bool ready = false;  // as the button shows it
};

TEST_F(Skills, EverythingThatHeDoesFillsItsGauge) {
  // In the order of eRunSkillChargeMethod, because the value of the enum plus one is used as the
  // gauge's index and to find the name again.
  constexpr const char* kMethods[] = {"Time",     "AirTime",       "GroundTime",   "Jump",      "Damage",
                                      "Revival",  "BreakObstacle", "GetScoreItem", "UseShield", "GetItem",
                                      "Distance", "Jump2",         "SlideTime"};
  std::string rows;
  for (std::size_t i = 0; i < std::size(kMethods); ++i) {
    rows += std::string(i > 0 ? "," : "") + R"({"useType": "Manual", "maxOverlapCount": 1, "chargeDuration": 100,
            "skillGuageUIIndex": )" +
            std::to_string(i + 1) + R"(, "chargeMethod": ")" + kMethods[i] + "\"}";
  }
  heroSkills(rows);
  RunPlayer& who = watched();
  const auto press = [&who] { who.Action_AButton(); };
  const auto meet = [&](const char* block) {
    // Met within the second that follows, as he runs 5 units in it.
    put(block, x(who) + 1.5f, 0.3f);
    seconds(1);
  };
  using Method = eRunSkillChargeMethod;
  struct Row {
    const char* what;
    std::function<void()> act;
    std::vector<std::pair<Method, float>> charged;  // in hundredths
  };
  // The rows build on one another. A full charge is 100, so one second or one jump adds 0.01, and
  // 5 units of way add 0.05 to gauge 11. An amount of 0 says that this gauge must not move. The
  // waits let the protection after a hit run out; without them the next stone would not count.
  const std::vector<Row> table{
      {"runs", [&] { seconds(1); }, {{Method::Time, 1}, {Method::GroundTime, 1}, {Method::Distance, 5}}},
      {"jumps", press, {{Method::Jump, 1}}},
      {"jumps again", press, {{Method::Jump, 1}, {Method::Jump2, 1}}},
      {"is in the air", [&] { seconds(0.4f); }, {{Method::AirTime, 0.4f}, {Method::GroundTime, 0}}},
      {"lands", [&] { seconds(2); }, {}},
      {"slides",
       [&] {
         who.Action_BButton();
         seconds(1);
         who.Action_BButtonRelease();
         frame();
       },
       {{Method::SlideTime, 1}}},
      {"takes a star", [&] { meet("star"); }, {{Method::GetItem, 1}, {Method::GetScoreItem, 1}}},
      {"takes a heart", [&] { meet("heart"); }, {{Method::GetItem, 1}, {Method::GetScoreItem, 0}}},
      {"has a shield",
       [&] {
         who.StartCommonSkill(Skill::Shield);
         meet("stone");
       },
       {{Method::UseShield, 1}, {Method::Damage, 0}}},
      {"waits", [&] { seconds(2); }, {}},
      {"is hit", [&] { meet("stone"); }, {{Method::UseShield, 0}, {Method::Damage, 1}}},
      {"waits again", [&] { seconds(2); }, {}},
      {"breaks",
       [&] {
         who.StartCommonSkill(Skill::Item_Giant);
         meet("stone");
       },
       {{Method::BreakObstacle, 1}, {Method::Damage, 0}}},
      {"gets up again",
       [&] {
         who.SetHP(IFloat::Zero);
         EXPECT_TRUE(becomes(who, PlayerState::Despawn));
         who.Continue();
         EXPECT_TRUE(becomes(who, PlayerState::Active));
       },
       {{Method::Revival, 1}}}};
  for (const Row& row : table) {
    // The gauges keep growing through all rows, so what counts is the gain. One that has not
    // reported yet starts from 0.
    const std::map<int, float> before = gauges;
    row.act();
    for (const auto& [method, amount] : row.charged) {
      const int gauge = static_cast<int>(method) + 1;
      const auto was = before.find(gauge);
      const float gained = gauges[gauge] - (was == before.end() ? 0 : was->second);
      EXPECT_NEAR(gained, amount / 100, 0.002f) << "who " << row.what << ": " << kMethods[gauge - 1];
    }
  }
}

TEST_F(Skills, AUseWaitsForTheButtonAndLasts) {
  heroSkills(R"({"useType": "Manual", "chargeDuration": 2.9, "dischargeDuration": 0.8, "maxOverlapCount": 1,
    "skillGuageUIIndex": 1, "upgradeData": {"chargeDuration": -0.3, "dischargeDuration": 0.1}, "effects": [
    {"effectType": "Giant"}, {"effectType": "Revive"}, {"effectType": "None"}]})");
  Who upgraded;
  // Three steps of the upgrade: the charge takes 2.9 - 3 * 0.3 = 2 s and the use lasts 0.8 + 3 *
  // 0.1 = 1.1 s.
  upgraded.readyItems.Set(4, 3);
  RunPlayer& who = watched(upgraded);
  EXPECT_TRUE(who.HasManualSkill());
  who.Action_CButton();
  EXPECT_FALSE(who.IsGiant());
  // There is one skill, with index 0, so 1 is refused.
  EXPECT_FALSE(who.StartHeroSkill(1, true));
  // Together with the 0.2 s in watched() that makes 1.9 of 2 s, or 0.95.
  seconds(1.7f);
  EXPECT_NEAR(gauges[1], 0.95f, 0.04f);  // in 2 seconds
  EXPECT_FALSE(ready);
  seconds(1);
  EXPECT_TRUE(ready);
  who.Action_CButton();
  EXPECT_TRUE(who.IsGiant());  // what can't begin doesn't keep the others from it
  seconds(1);
  EXPECT_TRUE(who.IsGiant());
  EXPECT_FALSE(ready);
  seconds(0.2f);
  EXPECT_FALSE(who.IsGiant());  // after 1.1
  // Not charged again yet, so the press does nothing.
  who.Action_CButton();
  EXPECT_FALSE(who.IsGiant());
}

TEST_F(Skills, OneMayWaitForAMomentAndStartAnother) {
  // The first skill starts by itself as soon as he jumps: it plays the shield, adds half a charge
  // to the skill with index 1 and ignores index 7, which doesn't exist. The third has a charge
  // from the start and turns the common skill 1, the dash, into 2, the giant.
  heroSkills(R"({"chargeDuration": 0.1, "dischargeDuration": 0.1, "maxOverlapCount": 1,
      "conditionCheckFunction": "IsJumping", "effects": [
        {"effectType": "PlayCommonSkill", "intValue1": 19},
        {"effectType": "ChargeSkill", "intValue1": 1, "floatValue1": 0.5},
        {"effectType": "ChargeSkill", "intValue1": 7, "floatValue1": 0.5}]},
    {"useType": "Manual", "skillGuageUIIndex": 1, "maxOverlapCount": 1},
    {"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [
      {"effectType": "ReplaceCommonSkill", "intValue1": 1, "intValue2": 2}]})");
  RunPlayer& who = watched();
  // Long enough to charge the first skill several times over; it still waits, since he hasn't
  // jumped.
  seconds(0.5f);
  EXPECT_FALSE(who.HasEffect(Effect::Shield));
  who.Action_AButton();
  frames(2);
  EXPECT_TRUE(who.HasEffect(Effect::Shield));
  EXPECT_EQ(gauges[1], 0.5f);
  who.StartCommonSkill(Skill::Item_Dash);
  EXPECT_TRUE(who.IsGiant());
  EXPECT_FALSE(who.IsDashing());
}

TEST_F(Skills, ShowHowHeMoves) {
  using Clip = eActorAnimationDefine;
  RunPlayer& who = watched();
  const auto shows = [&who](Clip clip, IFloat speed) {
    return who.GetLocomotion().m_eAnimation == clip && who.GetLocomotion().m_fSpeed == speed;
  };
  // No frame runs in this test, so the animation has to change with the start or stop itself.
  // Flying hides sliding and sliding hides the dash; when they stop in turn, what lay below shows
  // again.
  who.StartCommonSkill(Skill::Item_Dash);
  EXPECT_TRUE(shows(Clip::ACTOR_ANI_RUN, IFloat::iTwo));
  who.StartCommonSkill(Skill::Slide);
  EXPECT_TRUE(shows(Clip::ACTOR_ANI_SLIDE, IFloat::iOne));
  who.StartCommonSkill(Skill::BonusTime);
  EXPECT_TRUE(shows(Clip::ACTOR_ANI_FLY, IFloat::iOne));
  who.StopCommonSkill(Skill::BonusTime);
  who.StopCommonSkill(Skill::Slide);
  EXPECT_TRUE(shows(Clip::ACTOR_ANI_RUN, IFloat::iTwo));
  who.StopCommonSkill(Skill::Item_Dash);
  EXPECT_TRUE(shows(Clip::ACTOR_ANI_RUN, IFloat::iOne));
}

// A skill whose effects start the same skill must not go on doing so for ever.
TEST_F(Skills, OneThatAsksForItselfRunsOnce) {
  std::string& rows = tables.texts["RunGlobal"];
  // The last bracket closes the list of common skills, so the new ones become its last entries.
  // KillBlock plays 14, DestroyBlock, which plays 13, KillBlock again. The giant comes after that
  // in the list and shows that the rest of the effects still start.
  rows.insert(rows.rfind("]"), R"(, {"id": "KillBlock", "duration": 1, "effects": [
    {"effectType": "PlayCommonSkill", "intValue1": 14}, {"effectType": "Giant"}]},
    {"id": "DestroyBlock", "duration": 1, "effects": [{"effectType": "PlayCommonSkill", "intValue1": 13}]},
    {"id": "Revive", "duration": 1, "effects": [{"effectType": "PreventFall", "stringValue1": "bridge"}]})");
  RunPlayer& who = watched();
  EXPECT_TRUE(who.StartCommonSkill(Skill::KillBlock));
  EXPECT_TRUE(who.StartCommonSkill(Skill::Revive));  // bridges without a width
  EXPECT_TRUE(who.IsGiant());
  seconds(1.2f);
  EXPECT_FALSE(who.IsGiant());
  EXPECT_EQ(count("bridge"), 0u);
}

TEST_F(Skills, APartySharesWhatOneOfThemDoes) {
  heroSkills(R"({"useType": "Manual", "target": "Party", "chargeDuration": 1, "dischargeDuration": 1,
    "maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Transform"}, {"effectType": "Shield"}]})");
  // The second call steps the first runner too, so he has run 0.4 s and is about one unit ahead of
  // the other.
  RunPlayer &one = watched(), &other = watched();
  // Kept to see that both get back the very shape they had before.
  const RunHero* shapes[] = {one.GetActor(), other.GetActor()};
  other.Action_CButton();
  for (RunPlayer* who : party) {
    EXPECT_TRUE(who->IsTransforming());
    EXPECT_EQ(who->GetActor()->object().parent(), &who->object());  // both have a second shape of their own
  }
  put("stone", x(one) + 1, 0, &one);
  // Counted from the first runner, so it is about 4 units ahead of the other, who reaches it after
  // some 0.8 s, just before the second of the skill is over.
  put("stone", x(one) + 3, 0, &other);
  seconds(0.4f);
  EXPECT_TRUE(one.IsTransforming());  // who breaks what is in his way, and needs no shield
  seconds(1);
  EXPECT_FALSE(one.IsTransforming() || other.IsTransforming());
  EXPECT_EQ(one.GetActor(), shapes[0]);
  EXPECT_EQ(other.GetActor(), shapes[1]);
  EXPECT_EQ(hp(one) + hp(other), 200);
}

}  // namespace
}  // namespace client
