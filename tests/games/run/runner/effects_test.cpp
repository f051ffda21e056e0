/*
 * Gives a runner skills written as JSON, starts them and checks what their effects do to him and
 * to the blocks around him, and that it ends with the skill. The helper with() turns effect texts
 * into hero skills, which have to be in the tables before the runner is made. The tests then start
 * a skill by its index or with the C button, step frames and look at the runner or at the blocks
 * that the match lists.
 */
#include "engine/scene/scene_object.h"
#include "games/run/runner/run_hero.h"
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

struct Effects : RunnerTest {
  // A runner whose skills do that for a second each
  RunPlayer& with(const std::vector<std::string>& skills) {
    // The index of a text in the list becomes the index of the skill. With defaultOverlapCount 1 a
    // skill is ready from the start, so that no test has to wait for the charge.
    std::string rows;
    for (const std::string& effects : skills) {
      rows += (rows.empty() ? "" : ",") +
              (R"({"useType": "Manual", "chargeDuration": 1, "dischargeDuration": 1,
              "maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [)" +
               effects) +
              "]}";
    }
    heroSkills(rows);
    RunPlayer& made = runner();
    seconds(0.2f);
    return made;
  }
  // The first block of that name in the match's list, or null if there is none; callers that use
  // the result at once must know that one is present.
  const RunBlock* find(const char* block) const {
    for (const RunBlock* present : match->GetBlocks()) {
      if (present->object().name() == block) return present;
    }
    return nullptr;
  }
};

// All that they have changed is as before, whatever lay over what.
TEST_F(Effects, GiveBackWhatTheyChanged) {
  struct Row {
    const char* effect;
    float speed, height;
  };
  // His plain speed is 5 and his plain height 0.8. A factor of 1.2 gives 6, and two dashes of 2
  // multiply to 5 * 2 * 2 = 20, while a dash of 9 stops at 30 instead of 45. A giant is 1.6 high,
  // and a slide of 0.5 over it halves that to 0.8; a slide without a value leaves the height
  // alone.
  const std::vector<Row> table{
      {R"({"effectType": "ChangeMoveSpeed", "floatValue1": 1.2})", 6, 0.8f},
      {R"({"effectType": "ChangeMoveSpeed", "floatValue2": 1.5})", 7.5f, 0.8f},
      {R"({"effectType": "ChangeMoveSpeed"})", 5, 0.8f},
      {R"({"effectType": "Dash", "floatValue1": 9})", 30, 0.8f},
      {R"({"effectType": "Dash", "floatValue1": 2}, {"effectType": "Dash", "floatValue1": 2})", 20, 0.8f},
      {R"({"effectType": "Giant"}, {"effectType": "Slide", "floatValue1": 0.5})", 5, 0.8f},
      {R"({"effectType": "Giant"}, {"effectType": "Slide"})", 5, 1.6f}};
  std::vector<std::string> skills;
  for (const Row& row : table) skills.emplace_back(row.effect);
  RunPlayer& who = with(skills);
  for (int i = 0; i < static_cast<int>(table.size()); ++i) {
    const Row& row = table[static_cast<std::size_t>(i)];
    who.StartHeroSkill(i, false);
    // Still within the one second that the skill lasts; the 1.5 s further down lead well past its
    // end.
    seconds(0.8f);
    EXPECT_NEAR(who.GetVelocityX().AsFloat(), row.speed, 0.01f) << row.effect;
    EXPECT_NEAR(who.GetHeight().AsFloat(), row.height, 0.001f) << row.effect;
    seconds(1.5f);
    EXPECT_NEAR(who.GetVelocityX().AsFloat(), 5, 0.01f) << row.effect;
    EXPECT_NEAR(who.GetHeight().AsFloat(), 0.8f, 0.001f) << row.effect;
  }
}

TEST_F(Effects, AShortDashKeepsHisHeightOverAGap) {
  gap(4, 12);
  RunPlayer& who = with({R"({"effectType": "ShortDash", "floatValue1": 2})"});
  // The ground ends at 4, so the skill is started just before the edge and is spent over the gap.
  // At 12 the ground goes on, and there he has to land alive.
  ASSERT_TRUE(until([&] { return x(who) > 3.5f; }, 2));
  who.SetPositionY(IFloat::ZeroDot8);
  who.Action_CButton();
  seconds(0.5f);
  EXPECT_NEAR(y(who), 1, 0.21f);  // the nearest row
  EXPECT_GE(y(who), 1);
  ASSERT_TRUE(until([&] { return !who.IsFalling(); }, 3));
  EXPECT_EQ(y(who), 0);
  EXPECT_EQ(who.GetState(), PlayerState::Active);
}

TEST_F(Effects, AMagnetDrawsItemsWhileHeLives) {
  RunPlayer& who = with({R"({"effectType": "Magnet", "floatValue1": 4, "floatValue2": 6})"});
  // Both stars are too high to be touched from the ground. He runs from about 1.3 to 5.8
  // meanwhile, which leaves the star at 12 out of reach, so it must keep its height of 3.
  put("star", 4, 3);
  put("star", 12, 3);
  frames(3);
  who.Action_CButton();
  seconds(0.9f);
  EXPECT_EQ(who.GetScore(), 5);
  EXPECT_EQ(count("star"), 1u);
  EXPECT_EQ(find("star")->GetPosition().Y, IFloat::iThree);
}

TEST_F(Effects, SmallItemsGrowOnce) {
  RunPlayer& who = with(
      {R"({"effectType": "UpgradeScoreItem", "cycle": 0.1, "floatValue1": 4, "floatValue2": 1.5, "intValue1": 3})"});
  put("star", 3, 0.4f);
  put("crown", 4, 0.4f);
  frames(3);
  who.Action_CButton();
  EXPECT_EQ(find("star")->object().localScale().x, 1.5f);
  EXPECT_EQ(find("crown")->object().localScale().x, 1);
  seconds(1);
  // With a cycle of 0.1 the effect comes round several times before he reaches the star, yet its 5
  // points are tripled once. The crown is of a higher score type and stays as it is.
  EXPECT_EQ(who.GetScore(), 3 * 5 + 30);
  EXPECT_EQ(put("star", x(who) + 3, 0.4f).object().localScale().x, 1);  // it comes out of the pool as a new one
}

TEST_F(Effects, ObstaclesBecomeItems) {
  struct Row {
    const char* values;
    std::size_t stones, stars;
  };
  // The effect reaches 5 ahead, so the stone put at 7 stays in all rows. The stone at height 8
  // goes only with boolValue1. A stone has two cells, hence 2 stars for one stone and 4 for two; 3
  // makes a square of 3 * 3 = 9.
  constexpr Row kTable[] = {{R"("intValue1": 0)", 1, 2},       // one for each cell
                            {R"("intValue1": 3)", 1, 9},       // a square
                            {R"("boolValue1": true)", 2, 4}};  // however high
  std::vector<std::string> skills;
  for (const Row& row : kTable) {
    skills.push_back(R"({"effectType": "ReplaceObstacle", "floatValue1": 5, "stringValue1": "star", )" +
                     std::string(row.values) + "}");
  }
  RunPlayer& who = with(skills);
  for (int i = 0; i < 3; ++i) {
    for (const auto& [ahead, height] : {std::pair(3, 0.5f), std::pair(3, 8.0f), std::pair(7, 0.0f)}) {
      put("stone", x(who) + static_cast<float>(ahead), height);
    }
    frames(3);
    // Blocks of earlier rounds may still be there, so the difference is compared and not the count
    // itself.
    const std::size_t stones = count("stone"), stars = count("star");
    who.StartHeroSkill(i, false);
    frame();
    EXPECT_EQ(stones - count("stone"), kTable[i].stones) << i;
    EXPECT_EQ(count("star") - stars, kTable[i].stars) << i;
    seconds(3);
  }
}

// In the place of an item that may go, or where nothing is.
TEST_F(Effects, NewBlocksComeAhead) {
  RunPlayer& who = with(
      {R"({"effectType": "SpawnBlock", "floatValue1": 4, "floatValue2": 1, "floatValue3": 1, "stringValue1": "letter"},
      {"effectType": "SpawnRandomBlock", "floatValue1": 99, "stringValue1": "heart,1,1"},
      {"effectType": "SpawnRandomBlock", "floatValue1": 99, "stringValue1": "heart,0,1"},
      {"effectType": "SpawnRandomBlock2", "floatValue1": 6, "intValue1": 2, "floatValue2": 3, "stringValue1": "rocket,5,3"})"});
  put("crown", x(who) + 5, 1);
  put("star", x(who) + 5.5f, 1);
  frames(3);
  // Noted at the moment of the press, because he runs on during the next frames while the new
  // blocks stay where they were put. The star's position is copied for the same reason: the star
  // itself gives way to the letter.
  const float place = x(who);
  const IVector3 star = find("star")->GetPosition();
  who.Action_CButton();
  frames(3);
  ASSERT_TRUE(find("letter"));
  EXPECT_EQ(find("letter")->GetPosition(), star);
  EXPECT_EQ(find("star"), nullptr);
  EXPECT_TRUE(find("crown"));
  EXPECT_EQ(count("heart"), 1u);
  // The effect asks for 99, but the heart comes 11 ahead, which is BLOCK_VISIBLE_RANGE in the
  // test's global table.
  EXPECT_NEAR(find("heart")->GetPosition().X.AsFloat(), place + 11, 0.01f);
  EXPECT_EQ(count("rocket"), 3u);
  EXPECT_GE(find("rocket")->GetPosition().Y, IFloat::iTwo);
  EXPECT_LE(find("rocket")->GetPosition().Y, IFloat::iThree);
}

}  // namespace
}  // namespace client
