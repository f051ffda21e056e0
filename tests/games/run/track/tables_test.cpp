/*
 * Checks how the game's tables are read from text, what they yield when damaged, which resources a
 * match needs, and how an event is passed along a chain. The table tests put text into the
 * fixture's map and then ask RunDataManager or the helpers built on it. What is read is kept by
 * the manager, so texts have to be in place before they are first asked for. The last test needs
 * no tables: its small helper class notes who was asked and in which order.
 */
#include <algorithm>
#include <cstddef>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "games/run/data/run_cache_util.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/data/run_event_handler.h"
#include "games/run/data/run_random_blocks.h"
#include "games/run/data/run_user_data.h"
#include "tests/games/run/track/track_test.h"

namespace client {
namespace {

struct RunTables : TrackTest {
  static RunDataManager& all() { return RunDataManager::Instance(); }
  // How many lines are logged meanwhile.
  template <class Ask>
  static std::ptrdiff_t logged(Ask ask) {
    // Only what is logged while this object lives is counted, so the question has to be asked
    // inside this scope.
    const engine::LogCapture log;
    ask();
    return std::ranges::count(log.text(), '\n');
  }
};

TEST_F(RunTables, OfADamagedOneTheRestCounts) {
  // Each table is damaged in its own way: values out of range, unknown ids, text that breaks off,
  // lists of unequal length. The damage should cost the entry concerned, or the whole table if its
  // text can't be read to the end.
  tables.texts = {
      {"RunGlobal", R"({"MAX_STAGE_COUNT": 0, "STAGE_COUNT": 1, "COMMON_SKILL_DATA": [{"id": 99}, {"id": "Slide"}]})"},
      {"RunSound", R"({"sfxData": [{"index": 1, "name": "hop"}, {"index": 1, "name": "jump"}, )"},
      {"RunBlockExtra", R"({"ids": ["a", "b", "c"], "datas": [{"polygonColliders": [{"points": []}]},
          {"circleColliders": [{"layer": 77}]}]})"},
      {"RunCache",
       R"(<?xml version="1.0"?><list><row path="run/fx"/><row path="run/fx" resource="Dust" max="3"/></list>)"},
      {"RunStage01", R"({"blockTemplates": ["a", "b"], "blockTemplatePoolSize": [1], "blocks": [
          {"templateIndex": 0, "position": [7, 0, 0]}, {"templateIndex": 1, "position": [1, 0, 0]},
          {"templateIndex": -1}]})"},
      {"RunStage02", R"({"blockTemplates": ["a"], "blockTemplatePoolSize": [1], "blocks": [
          {"position": [7, 0, 0]}, {"position": [1, 0, 0]}]})"},
      {"RunStage03", "{"}};
  const auto ask = [] {
    EXPECT_EQ(all().GetGlobalData()->MAX_STAGE_COUNT, 100);
    EXPECT_EQ(all().GetGlobalData()->COMMON_SKILL_DATA.size(), 1u);
    EXPECT_EQ(all().GetSFXData(eRunSFXIndex::Jump), nullptr);
    EXPECT_TRUE(all().GetBlockExtraData("a")->polygonColliders.empty());
    EXPECT_TRUE(all().GetBlockExtraData("b")->circleColliders.empty());
    // The third id has no data beside it, so it is treated like an unknown one.
    EXPECT_EQ(all().GetBlockExtraData("c"), nullptr);
    EXPECT_EQ(all().GetBlockExtraData(""), nullptr);
    EXPECT_EQ(all().GetCacheData().size(), 1u);
    // Of three blocks one is left: index 1 has a template but no pool size, and -1 points at
    // nothing.
    EXPECT_EQ(all().LoadStageData(1)->blocks.size(), 1u);
    // The blocks are put in order of their place, so the one at 1, written second, comes first.
    EXPECT_EQ(all().LoadStageData(2)->blocks.front().position.X, IFloat::iOne);
    EXPECT_EQ(all().LoadStageData(3), nullptr);
    EXPECT_EQ(all().GetHeroData(eHeroDefine::Zunder), nullptr);  // not there yet
  };
  EXPECT_EQ(logged(ask), 10);
  // The table wasn't there at the first question and is found now without a reset. The 9 doesn't
  // get through: 2 comes back, and nothing is logged about it.
  tables.texts["RunHero"] = R"({"heroData": [{"heroType": "Zunder", "maxJumpStep": 9}, {"heroType": "Zunder"}]})";
  EXPECT_EQ(logged([] { EXPECT_EQ(all().GetHeroData(eHeroDefine::Zunder)->maxJumpStep, 2); }), 0);
  // Damage is reported once; asking again gives the same null in silence, and so does a block that
  // nobody knows.
  EXPECT_EQ(logged([] {
              EXPECT_EQ(all().LoadStageData(3), nullptr);
              EXPECT_EQ(all().GetSFXData(eRunSFXIndex::Jump), nullptr);
              EXPECT_EQ(RunUtil::SpawnBlock("gone", IVector3::Zero, IFloat::Zero, nullptr, nullptr), nullptr);
            }),
            0);
}

TEST_F(RunTables, GiveEveryDeviceTheSameBits) {
  tables.texts["RunGlobal"] = R"({"TIME_DAMAGE_FACTOR1": 0.0067, "GRAVITY_MULTIPLIER": 1.0417, "DEATH_Y": -4,
      "OBSTACLE_COLLISION_CHECK_OFFSET_DASH": [0.6, -0.1], "CAMERA_POSITION": [3.5, 2.26, -7.3],
      "CAMERA_ROTATION": [0, 90, 0]})";
  // Value counts in 65536ths, rounded to the nearest: 0.0067 * 65536 = 439.09 gives 439, and -0.1
  // * 65536 = -6553.6 gives -6554. A different rounding on one device would let two games drift
  // apart.
  const RunGlobalData &read = *all().GetGlobalData(), usual;
  EXPECT_EQ(read.TIME_DAMAGE_FACTOR1.Value, 439);
  EXPECT_EQ(read.GRAVITY_MULTIPLIER.Value, 68269);
  EXPECT_EQ(read.DEATH_Y.Value, -262144);
  EXPECT_EQ(read.OBSTACLE_COLLISION_CHECK_OFFSET_DASH, (IVector2{{39322}, {-6554}}));
  EXPECT_EQ(read.CAMERA_POSITION, (IVector3{{229376}, {148111}, {-478413}}));
  // The default in the code must have the very bits that the decimal text gives.
  EXPECT_EQ(read.CAMERA_POSITION, usual.CAMERA_POSITION);
  EXPECT_EQ(read.CAMERA_ROTATION * IVector3::Forward, IVector3::Right);
}

TEST_F(RunTables, TellWhatAMatchNeeds) {
  tables.texts["RunCache"] =
      R"(<?xml version="1.0"?><list><row path="run/fx" resource="Dust" init="2" max="3"/></list>)";
  tables.texts["RunGlobal"] = R"({"COMMON_SKILL_DATA": [{"id": "PreventFall", "effects": [
      {"effectType": "PreventFall", "stringValue1": "bridge"}, {"effectType": "Dash", "stringValue1": "none"}]}]})";
  tables.texts["RunHero"] = R"({"heroData": [
      {"heroType": "Zunder", "heroResourceName": "Z", "transformResourceName": "ZZ", "skill": [{"effects": [
          {"effectType": "SpawnRandomBlock", "stringValue1": "star,3,2,moon,0,5"}]}]},
      {"heroType": "Tobbel", "heroResourceName": "T", "transformResourceName": "TT"}]})";
  tables.texts["RunStage01"] = R"({"backgroundTemplate": "Sky", "blockTemplates": ["grass"],
      "blockTemplatePoolSize": [7]})";
  const auto needs = [](const std::vector<CacheData>& list) {
    std::string text;
    for (const CacheData& row : list) {
      text += row.m_strResource + " " + std::to_string(row.m_iInitCount) + "-" + std::to_string(row.m_iMaxCount) + " ";
    }
    return text;
  };
  using Users = std::vector<RunUserData>;
  constexpr auto kZunder = eHeroDefine::Zunder, kTobbel = eHeroDefine::Tobbel;
  // Both users have the same hero, so Z and ZZ are needed twice, but star stays at the 2 from its
  // list. The moon has a chance of 0 and the Dash names no block to load, so neither appears. The
  // 28 for grass is four times its pool size of 7.
  EXPECT_EQ(needs(RunCacheUtil::GetAllCacheData(Users{{0, kZunder}, {1, kZunder}}, 1)),
            "Dust 2-3 bridge 20-100 RunPlayer 2-2 Z 2-2 ZZ 2-2 star 2-100 Sky 1-2 grass 7-28 ");
  // Stage 5 has no table and adds nothing; the heroes come in the order of their users.
  EXPECT_EQ(needs(RunCacheUtil::GetAllCacheData(Users{{0, kTobbel}, {1, kZunder}}, 5)),
            "Dust 2-3 bridge 20-100 RunPlayer 2-2 T 1-1 TT 1-1 Z 1-1 ZZ 1-1 star 2-100 ");
  // Asked for by itself, a stage starts with 1 grass instead of 7, while the maximum stays.
  EXPECT_EQ(needs(RunCacheUtil::GetStageCacheData(1)), "Sky 1-2 grass 1-28 ");
  // Rows of the same resource become one, at the place of the first, with the larger of each
  // number: 1-9 and 4-2 give 4-9.
  EXPECT_EQ(needs(RunCacheUtil::Join({{"a", "x", 1, 9}, {"a", "y", 1, 1}, {"a", "x", 4, 2}})), "x 4-9 y 1-1 ");
}

TEST_F(RunTables, ReadListsOfBlocksToDrawFrom) {
  struct Row {
    const char* text;
    std::size_t entries;
    int chances;
  };
  // Name, chance and number form a group, split at commas or spaces. A chance of 0 drops its
  // group, and a group cut short at the end is ignored. In "star, 3,2" the comma and the space
  // leave an empty piece where the chance belongs, which voids the list, as does a word there.
  for (const Row& row : {Row{"star,3,2,moon,1,5", 2, 4}, Row{"star 3 2,moon 0 x", 1, 3}, Row{"star,0,2", 0, 0},
                         Row{"star,3", 0, 0}, Row{"star", 0, 0}, Row{"", 0, 0}, Row{"star, 3,2", 0, 0},
                         Row{"star,3,2,moon", 1, 3}, Row{"star,3,2,moon,many,2", 0, 0}}) {
    const auto blocks = RunEffectUtil::ParseRandomBlockInfo(row.text);
    EXPECT_EQ(blocks ? blocks->listEntry.size() : 0, row.entries) << row.text;
    EXPECT_EQ(blocks ? blocks->iTotalChance : 0, row.chances) << row.text;
  }
}

// --- who answers to an event ---

struct Answers {
  bool Never() { return Note("n", false); }
  bool Yes() { return Note("y", true); }
  // Takes itself out while the chain is still asking, which the chain has to survive.
  bool Leave() {
    chain.Remove<&Answers::Leave>(*this);
    return Note("l", false);
  }
  bool Note(const char* who, bool claims) {
    asked += who;
    return claims;
  }
  std::string ask() {
    // Gives the letters in the order of asking, with an exclamation mark if somebody took the
    // event.
    asked.clear();
    return chain.Handle() ? asked + "!" : asked;
  }

  RunEventHandler chain;
  std::string asked;
};

TEST(RunEventHandler, AsksInOrderUntilSomebodyTakesIt) {
  Answers first, who;
  EXPECT_EQ(who.ask(), "");
  // The number sets the turn, the lowest first, and equal ones go by when they were added: so the
  // last Never is asked first and Yes comes before the other. With true, somebody who takes the
  // event is removed afterwards.
  who.chain.Add<&Answers::Yes>(who, 4, true);
  who.chain.Add<&Answers::Never>(who, 4, true);
  who.chain.Add<&Answers::Never>(who, 1, false);
  EXPECT_EQ(who.ask(), "ny!");
  EXPECT_EQ(who.ask(), "nn") << "who takes it may leave by itself, but not who doesn't";
  who.chain.Add<&Answers::Leave>(who, 0, false);
  // Leave moves the rest up by one, so the Never with 1 is passed over this time and only the one
  // with 4 answers.
  EXPECT_EQ(who.ask(), "ln") << "who goes takes the next one's turn along";
  EXPECT_EQ(who.ask(), "nn");
  who.chain.Remove<&Answers::Never>(first);
  EXPECT_EQ(who.ask(), "nn") << "somebody else left";
  // One call removes both entries of this method, whatever their numbers.
  who.chain.Remove<&Answers::Never>(who);
  EXPECT_EQ(who.ask(), "");
}

}  // namespace
}  // namespace client
