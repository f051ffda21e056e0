/*
 * Feeds makeRuns a few blocks and one stage made of patterns, and reads back the tables it writes:
 * the stage, the scripts of its demonstration and the shapes of its blocks. make writes the
 * sources into an emptied folder and returns the faults, and made reads a record from the result,
 * so the tests that read tables first make sure that there were no faults. The last test breaks
 * one source at a time and expects the fault for it.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "engine/files/files.h"
#include "foundation/fixed_values.h"
#include "games/run/data/run_stage_rows.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using namespace client;
using Texts = std::vector<std::string>;

// A stage of two hops over a stone and a brook between them.
const std::map<std::string, std::string> kSources{
    {"bundles/table/RunGlobal.json", R"({"BONUS_STAGE_START_ID": 901, "DIFFICULTY_DATA": [{}, {}]})"},
    {"runs/blocks/ground_grass.json",
     R"({"name": "ground_grass", "touch": [{"layer": "Track", "box": [0, -1, 4, 1]}]})"},
    {"runs/blocks/obstacle_stone.json", R"({"touch": [{"layer": "Obstacle", "box": [0, 0, 1, 0.5]}], "active": true})"},
    {"runs/blocks/item_score_star.json", R"({"touch": [{"layer": "Item", "circle": [0, 0, 0.4]}]})"},
    {"runs/blocks/item_bonus_1.json", R"({"touch": [{"layer": "Item", "circle": [0, 0, 0.4]}]})"},
    {"runs/stages/RunStage01.json", R"({"look": {"backgroundMusic": "Song"}, "ground": "ground_grass",
      "patterns": [
        {"name": "hop", "length": 8, "jumps": [2], "places": [{"block": "obstacle_stone", "at": [[3.5, 0]]}],
          "trails": [{"items": ["item_score_star"], "from": 1, "to": 7}]},
        {"name": "brook", "length": 12, "holes": [4], "slides": [{"from": 1, "to": 3}]}
      ],
      "sections": [
        {"about": "all", "patterns": ["hop", "brook", "hop", "brook"], "places": [{"block": "item_bonus_1", "at": [[6, 2]]}]}
      ]})"}};

class RunStagesTest : public testing::Test {
 protected:
  ~RunStagesTest() override { engine::removeFolder(folder_); }

  Texts make(const std::map<std::string, std::string>& sources = kSources) {
    engine::removeFolder(folder_);
    for (const auto& [file, text] : sources) engine::writeFile(folder_ + "/" + file, text);
    Workshop workshop(folder_, folder_ + "/made");
    makeRuns(workshop);
    return workshop.faults();
  }

  template <class Record>
  Record made(const std::string& table) const {
    // A second workshop, with the made bundles as its source, lets readRecord read the tables; its
    // target stays unused.
    Workshop workshop(folder_ + "/made/bundles", folder_ + "/unused");
    return readRecord<Record>(workshop, "table/" + table + ".json");
  }

  // Where a block stands, from left to right.
  static std::vector<float> places(const RunStageData& stage, const std::string& block) {
    std::vector<float> places;
    // Blocks name their template by its index in blockTemplates, so block is compared with the
    // name found there.
    for (const RunBlockData& placed : stage.blocks) {
      if (stage.blockTemplates.at(static_cast<std::size_t>(placed.templateIndex)) != block) continue;
      places.push_back(placed.position.X.AsFloat());
    }
    return places;
  }

  const std::string folder_ = testing::TempDir() + "run_stages_test";
};

TEST_F(RunStagesTest, PatternsBecomeATrackFromLeftToRight) {
  ASSERT_EQ(make(), Texts());
  const auto stage = made<RunStageData>("RunStage01");
  EXPECT_EQ(stage.backgroundMusic, "Song");
  // Ground is 4 wide, and the patterns start at 0, 8, 20 and 28. Each position is 2 less than in
  // the patterns: the first hop has ground at 0 and 4, which gives -2 and 2. The holes at 8 + 4
  // and 28 + 4 leave out 10 and 30.
  EXPECT_EQ(places(stage, "ground_grass"), (std::vector<float>{-2, 2, 6, 14, 18, 22, 26, 34}));
  EXPECT_EQ(places(stage, "obstacle_stone"), (std::vector<float>{1.5f, 21.5f}));
  EXPECT_EQ(places(stage, "item_bonus_1"), std::vector<float>{4});
  EXPECT_TRUE(std::ranges::is_sorted(stage.blocks, {}, [](const RunBlockData& block) { return block.position.X; }));

  // The stars lead along the ground, and over the stone.
  float highest = 0;
  for (const RunBlockData& block : stage.blocks) {
    // Stops before X = 2, so that the letter at 4, which is 2 high, doesn't count; the stone
    // itself reaches up to just 0.5.
    if (block.position.X < IFloat::iTwo) highest = std::max(highest, block.position.Y.AsFloat());
  }
  EXPECT_GT(highest, 1.5f);
  EXPECT_NEAR(places(stage, "item_score_star").front(), -1, 0.1f);
  EXPECT_EQ(stage.blockTemplatePoolSize.size(), stage.blockTemplates.size());
}

TEST_F(RunStagesTest, ATrailLeavesRoomForALetter) {
  ASSERT_EQ(make(), Texts());
  auto stars = places(made<RunStageData>("RunStage01"), "item_score_star");
  auto sources = kSources;
  std::string& stage = sources["runs/stages/RunStage01.json"];
  // The letter moves to 1.8, behind the first star at 1 and close to the second, which alone has
  // to give way.
  stage.replace(stage.find("[6, 2]"), 6, "[1.8, 0.6]");
  ASSERT_EQ(make(sources), Texts());
  stars.erase(stars.begin() + 1);
  EXPECT_EQ(places(made<RunStageData>("RunStage01"), "item_score_star"), stars);
}

TEST_F(RunStagesTest, ADemonstrationFindsItsScriptAtAnyDifficulty) {
  ASSERT_EQ(make(), Texts());
  for (const char* const table : {"RunAutoPlay01", "RunAutoPlay101"}) {
    std::vector<float> places;
    std::vector<eRunAutoPlayAction> actions;
    for (const RunAutoPlayActionData& action : made<RunAutoPlayData>(table).actions) {
      places.push_back(action.positionX.AsFloat());
      actions.push_back(action.actionType);
    }
    using enum eRunAutoPlayAction;
    // Shifted by 2 like the blocks: the jump at 2 gives 0, and the slide from 1 to 3 in the brook
    // at 8 gives 9 - 2 = 7 and 11 - 2 = 9. The second hop and brook, 20 further on, give 20, 27
    // and 29.
    EXPECT_EQ(places, (std::vector<float>{0, 7, 9, 20, 27, 29})) << table;
    EXPECT_EQ(actions, (std::vector{Jump, SlideStart, SlideEnd, Jump, SlideStart, SlideEnd})) << table;
  }
}

TEST_F(RunStagesTest, ABlocksShapeIsKeptApartFromItsTemplate) {
  ASSERT_EQ(make(), Texts());
  const std::string block = engine::readFile(folder_ + "/made/bundles/run/block/obstacle_stone.json").value_or("");
  EXPECT_EQ(block, R"({"active":true})");
  const auto shapes = made<RunBlockExtraTable>("RunBlockExtra");
  // ids and datas run in parallel, so the place of the name in one is the index of the shape in
  // the other.
  const auto stone = std::ranges::find(shapes.ids, "obstacle_stone") - shapes.ids.begin();
  const RunBlockExtraData& shape = shapes.datas.at(static_cast<std::size_t>(stone));
  EXPECT_EQ(shape.maxBound, IVector2::Create(1.0f, 0.5f));
  EXPECT_EQ(shape.cellPositions.size(), 2u);
  ASSERT_EQ(shape.polygonColliders.size(), 1u);
  EXPECT_EQ(shape.polygonColliders[0].layer, eRunCollisionLayer::Obstacle);
}

TEST_F(RunStagesTest, FaultsAreNamed) {
  struct Case {
    const char *file, *from, *to, *fault;
  };
  const char* const stage = "runs/stages/RunStage01.json";
  // Some changes rest on the numbers: a hop of 9 isn't a multiple of the ground's 4; a letter at 0
  // comes before the first star at 1; one at 38 is 2 from the end of a stage of 8 + 12 + 8 + 12 =
  // 40.
  const Case cases[] = {
      {stage, R"("block": "obstacle_stone")", R"("block": "stone")", "there is no block \"stone\""},
      {stage, R"("ground": "ground_grass")", R"("ground": "grass")", "there is no ground \"grass\""},
      {stage, R"(["hop", "brook")", R"(["hip", "brook")", "there is no pattern \"hip\""},
      {stage, R"("length": 8)", R"("length": 9)", "pattern \"hop\" isn't a whole number of its ground long"},
      {stage, R"("from": 1, "to": 7)", R"("from": 1, "to": 0)", "a trail of pattern \"hop\" leads nowhere"},
      {stage, R"([[6, 2]])", R"([[0, 2]])", "a letter comes before the first item that scores"},
      {stage, R"([[6, 2]])", R"([[38, 2]])", "its last block stands too near to its end"},
      {stage, R"("about")", R"("abuot")", "there is no \"abuot\""},
      {"runs/blocks/obstacle_stone.json", "[0, 0, 1, 0.5]", "[0, 0, 1]", "a shape is a \"box\" of 4"},
  };
  for (const Case& c : cases) {
    // Starts from the unchanged sources each time, so that the first fault comes from this change
    // alone.
    auto sources = kSources;
    std::string& text = sources[c.file];
    const std::size_t at = text.find(c.from);
    ASSERT_NE(at, std::string::npos) << c.from;
    text.replace(at, std::string(c.from).size(), c.to);
    const Texts faults = make(sources);
    ASSERT_FALSE(faults.empty()) << c.fault;
    EXPECT_NE(faults[0].find(c.fault), std::string::npos) << c.fault << " in " << faults[0];
    // rfind from 0 finds the file's name only at the very beginning of the fault.
    EXPECT_EQ(faults[0].rfind(c.file, 0), 0u) << faults[0];
  }
}

}  // namespace
}  // namespace content
