/*
 * Checks how the spawner lays stages end to end in front of a runner, interrupts them for bonus
 * time and goes on afterwards. A test writes stages as JSON with stage(), then begin() starts the
 * spawner, which must come after the tables it reads. From there go() moves the runner, run() lets
 * the spawner and the match work, and seen() turns the blocks of the match into a short text. The
 * stages entered are collected through the spawner's callback, so their order can be compared as
 * well.
 */
#include <set>
#include <string>
#include <vector>

#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "foundation/effects/cache_manager.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/track/run_spawner.h"
#include "tests/counted_memory/counted_memory.h"
#include "tests/games/run/track/track_test.h"

namespace client {
namespace {

using Ids = std::vector<std::int32_t>;

// Blocks of one letter each, by where they stand: "g" and "G" are ground, "s" and "S" items, "b" a letter of the bonus
// time, "x" something else.
struct Placed {
  char block;
  float x;
};
// The place in this list is a block's templateIndex and also its place in kLetters, so the two
// must keep the same order and length.
constexpr const char* kNames[] = {"ground_grass", "ground_sand",  "item_score_1",
                                  "item_score_2", "item_bonus_1", "stone"};
constexpr std::string_view kLetters = "gGsSbx";

struct RunStages : TrackTest {
  RunStages() {
    engine::registerClasses<CacheManager>();
    // The places expected below rest on these numbers: a new stage keeps 16 away, and blocks come
    // up to 11 ahead of the runner.
    tables.texts["RunGlobal"] = R"({"BONUS_STAGE_START_ID": 901, "SPECIAL_BONUS_STAGE_ID": 999, "STAGE_OFFSET_X": 16,
        "BLOCK_VISIBLE_RANGE": 11, "DIFFICULTY_DATA": [{}, {}]})";
    world.templates().setSource([](const std::string& name) {
      return name.find("gone") == std::string::npos ? std::optional<std::string>(R"({"RunBlock": {}})") : std::nullopt;
    });
  }
  // The number in the name has at least two digits: 1 gives RunStage01, 101 gives RunStage101.
  // Letters must be in kLetters, and a text in more has to begin with a comma, as it follows the
  // list of blocks.
  void stage(int id, const std::vector<Placed>& blocks, const std::string& more = "") {
    std::string placed;
    for (const auto& [block, x] : blocks) {
      placed += (placed.empty() ? R"({"templateIndex": )" : R"(, {"templateIndex": )") +
                std::to_string(kLetters.find(block)) + R"(, "position": [)" + std::to_string(x) + ", 0, 0]}";
    }
    std::string names, sizes;
    for (const std::string name : kNames) {
      names += (names.empty() ? "\"" : ", \"") + name + "\"";
      sizes += sizes.empty() ? "9" : ", 9";
    }
    tables.texts["RunStage" + std::string(id < 10 ? "0" : "") + std::to_string(id)] =
        R"({"blockTemplates": [)" + names + R"(], "blockTemplatePoolSize": [)" + sizes + R"(], "blocks": [)" + placed +
        "]" + more + "}";
  }
  void begin(bool alone = true, int id = 1) {
    // Set before SetStage, so that the first stage is noted too.
    track.onStageChanged = [this](std::int32_t iStageID) { entered.push_back(iStageID); };
    track.Initialize(world, nullptr, *runner, alone);
    track.SetStage(id, true);
  }
  // Moves the runner alone; blocks follow with the next run() or seen().
  void go(float to) { runner->place({IFloat::Create(to), IFloat::Zero}); }
  void run(int count) {
    for (int i = 0; i < count; ++i) {
      track.Simulate();
      frame();
    }
  }
  // What stands there, from left to right, with the places in the world.
  std::string seen() {
    // Looking moves the game on by two steps, so the spawner catches up with the last go() first.
    run(2);
    std::string text;
    for (const RunBlock* block : match->GetBlocks()) {
      std::size_t kind = 0;
      while (block->object().name() != kNames[kind]) ++kind;
      text += (text.empty() ? "" : " ") + std::string(1, kLetters[kind]) +
              std::to_string(IFloat::RoundToInt(block->GetPosition().X));
    }
    return text;
  }

  RunSpawner track;
  Ids entered;
};

TEST_F(RunStages, BlocksComeWhenTheirRunnerIsNear) {
  stage(1, {{'x', -3}, {'x', -2}, {'g', 0}, {'x', 11}, {'x', 12}, {'x', 20}, {'x', 27}, {'x', 29}, {'x', 90}});
  begin();
  EXPECT_EQ(seen(), "x-2 g0 x11");
  // 0.9 + 11 = 11.9 falls short of the block at 12; from 1 it is just reached.
  go(0.9f);
  EXPECT_EQ(seen(), "x-2 g0 x11");
  go(1);
  EXPECT_EQ(seen(), "x-2 g0 x11 x12");
  // 29 is 10 behind him and still comes, 27 is 12 behind and doesn't, and 90 is out of reach.
  go(39);
  EXPECT_EQ(seen(), "x29") << "what lies behind never comes";
}

TEST_F(RunStages, FollowOneAnotherForEver) {
  struct Row {
    std::set<int> exist;
    Ids entered;
    int cycle;
  };
  // A missing number ends a pass, and the next pass takes the next difficulty, whose ids are 100
  // higher; the last difficulty then repeats. The first row runs 1 2, 101 102, 101 102, 101, so
  // three passes are complete. With one stage to a pass, seven entries make six.
  for (const Row& row : {Row{{1, 2, 101, 102}, {1, 2, 101, 102, 101, 102, 101}, 3},
                         Row{{1, 2}, {1, 2, 101, 102, 101, 102, 101}, 3},  // those of the lower difficulty
                         Row{{1, 101}, {1, 101, 101, 101, 101, 101, 101}, 6}}) {
    // Drops the tables already read, or the stages of the row before would still count.
    RunDataManager::SetInstance(nullptr);
    tables.texts.erase("RunStage02");
    for (const int id : {1, 2, 101, 102}) {
      tables.texts.erase("RunStage" + std::string(id < 10 ? "0" : "") + std::to_string(id));
      if (row.exist.contains(id)) stage(id, {{'g', 0}, {'x', 20}});
    }
    entered.clear();
    track = {};
    runner->speed = IFloat::iTwenty;
    go(0);
    begin();
    // The limit lets a spawner that is stuck fail the test instead of hanging it.
    for (int i = 0; i < 1000 && entered.size() < row.entered.size(); ++i) run(1);
    EXPECT_EQ(entered, row.entered);
    EXPECT_EQ(track.GetCycle(), row.cycle);
  }
}

TEST_F(RunStages, TheBonusTimeInterruptsThem) {
  stage(1, {{'G', 0}, {'x', 10}, {'x', 30}, {'x', 34}, {'x', 35}, {'x', 36}, {'x', 60}});
  stage(901, {{'g', 0}, {'s', 1}});
  // Either bonus stage may be drawn; with equal contents the places below hold for both.
  tables.texts["RunStage902"] = tables.texts["RunStage901"];
  begin();
  run(2);
  go(30);
  run(2);
  ASSERT_TRUE(track.StartBonusStage());
  EXPECT_GE(track.GetStageID(), 901);
  EXPECT_EQ(track.GetLastStage(), 1);
  EXPECT_EQ(track.GetStage(IFloat::Create(45)), 1);
  // The bonus stage begins 16 ahead of the runner at 30, so 46 is its first place.
  EXPECT_EQ(track.GetStage(IFloat::Create(46)), track.GetStageID());
  go(36);
  EXPECT_EQ(seen(), "x30 x34 x35 x36 G46 s47") << "on the ground of the stage that it interrupts";
  go(66);
  ASSERT_TRUE(track.EndBonusStage());
  // 25 in the stage where he was at 30: what he can't have met yet comes 10 ahead of him
  EXPECT_EQ(track.GetRelativePositionX(runner->GetPosition().X), IFloat::Create(25));
  // The stage now starts at 66 - 25 = 41, which puts its blocks 35 and 36 at 76 and 77. 34 would
  // stand at 75, less than 10 ahead, and is left out; 60 would be at 101, beyond his reach.
  EXPECT_EQ(seen(), "x76 x77");
  EXPECT_EQ(track.GetCycle(), 0);
}

TEST_F(RunStages, AfterABonusTimeTheNextOneBeginsWithoutAGap) {
  stage(1, {{'G', 0}, {'x', 10}});
  stage(2, {{'g', -2}, {'x', 1}, {'x', 90}});
  stage(901, {{'g', 0}});
  tables.texts["RunStage902"] = tables.texts["RunStage901"];
  begin();
  run(2);
  ASSERT_EQ(track.GetStageID(), 2) << "built ahead of him, and 16 away";
  ASSERT_TRUE(track.StartBonusStage());
  go(60);
  ASSERT_TRUE(track.EndBonusStage());
  run(2);
  // The stage's first block is put 10 ahead of 60, at 70, so the block 3 further on is at 73. From
  // 60 he reaches only 71, from 62 just 73.
  go(62);
  EXPECT_EQ(seen(), "g70 x73");
}

TEST_F(RunStages, InAMatchOfTwoOtherItemsComeForTheLetters) {
  // The letter at 0 stays, while the one at 3, with items before it, comes as an item.
  stage(1, {{'b', 0}, {'S', 1}, {'s', 2}, {'b', 3}, {'x', 99}});
  begin(false);
  EXPECT_EQ(seen(), "b0 S1 s2 S3");
}

// Should a skill bring letters after all, both devices must come to the same stage.
TEST_F(RunStages, TwoDrawTheSameBonusStage) {
  const std::string rows[] = {"", R"(, "specialBonusStageChance": 1)", R"(, "specialBonusStageChance": 0.5)"};
  for (const std::string& chance : rows) {
    RunDataManager::SetInstance(nullptr);
    stage(1, {{'x', 99}}, chance);
    for (const int id : {901, 902, 999}) stage(id, {{'x', 0}});
    std::vector<Ids> drawn;
    // Each device gets a runner and a spawner of its own, so equal draws can't come from one
    // running on where the other stopped.
    for (int device = 0; device < 2; ++device) {
      runner = world.create("Runner")->add<Passer>();
      track = {};
      entered.clear();
      begin(false);
      for (int i = 0; i < 20; ++i) {
        track.StartBonusStage();
        track.EndBonusStage();
      }
      drawn.push_back(entered);
    }
    EXPECT_EQ(drawn[0], drawn[1]);
    // Looks at the second device alone, which is enough once both lists are equal. Stage 1 is
    // among them because each bonus time returns to it.
    const std::set<std::int32_t> kinds(entered.begin(), entered.end());
    // Comparing addresses works because chance is a reference into rows, not a copy.
    const std::set<std::int32_t> expected = &chance == &rows[0]   ? std::set<std::int32_t>{1, 901, 902}
                                            : &chance == &rows[1] ? std::set<std::int32_t>{1, 999}
                                                                  : std::set<std::int32_t>{1, 901, 902, 999};
    EXPECT_EQ(kinds, expected);
  }
}

TEST_F(RunStages, NeedNoMemoryWhileTheyGoOn) {
  std::vector<Placed> blocks;
  for (int i = 0; i < 200; ++i) blocks.push_back({"gsx"[i % 3], static_cast<float>(i) / 2});
  stage(1, blocks);
  stage(2, blocks);
  begin();
  runner->speed = IFloat::iTen;
  std::size_t asked = 0;
  for (int i = 0; i < 20000; ++i) {
    const std::size_t stages = entered.size();
    startCountingAllocations();
    run(1);
    const std::size_t here = stopCountingAllocations();
    // Steps that enter a stage are left out, where the test's own list may grow too, and so is the
    // time before the second stage, while the pools still fill.
    if (stages > 1 && entered.size() == stages) asked += here;
  }
  EXPECT_EQ(asked, 0u);
  EXPECT_GT(entered.size(), 30u);
  // With blocks half a unit apart, 11 ahead means about 22 of them; the limit shows that those
  // behind are taken away.
  EXPECT_LT(match->GetBlocks().size(), 60u);
}

}  // namespace
}  // namespace client
