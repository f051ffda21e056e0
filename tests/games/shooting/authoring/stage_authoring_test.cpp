/*
 * Opens stages for authoring, changes them as an author would, and checks what is laid out, named,
 * reported and stored. StageFolder turns a stage's JSON into scene objects, a frame brings their
 * distance, place and name into step, and Stretch stores the result. The fixture gives each of its
 * tests a fresh content folder with stage 31 and the pieces it needs. Stored stages are compared
 * through the game's parser, so the text may change as long as its meaning doesn't.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "games/shooting/authoring/classes.h"
#include "games/shooting/authoring/stage_folder.h"
#include "games/shooting/authoring/stage_reports.h"

namespace client {
namespace {

// The closing brace of the unit is left out on purpose: whoever uses it appends more fields and
// then closes it.
constexpr const char* kUnit =
    R"({"resourcename": "Foe", "enemyid": 4, "x": -0.55, "z": 20, "angle": -90, "move": {"acccurve": []}, "rot": {"acccurve": [[0, 1], [2, 0.3]]})";

// A stage with a boss behind eight pieces of track.
std::string GetStage() {
  std::string chunks;
  for (int i = 0; i < 8; ++i) chunks += R"({"res": "Field)" + std::to_string(i) + R"("}, )";
  // The group at 101 stands before the one at 100, so tests can tell the order of distance from
  // the order in the text. The second environment opts out of scaling with exescale 0.
  return R"({"id": 31, "chunk": [)" + chunks +
         R"({"res": "Arena", "bossid": 1}, {"loopcount": 2, "loopres": ["Field0", "Field1", "Field2"]}, {"res": "Field3"}],
    "env": [{"distance": 0, "chunkspeed": 5, "speedduration": 2, "pitch": 50, "pitch_d": 0},
            {"distance": 10000, "exescale": 0, "chunkspeed": 10, "speedduration": 4, "yaw": 3, "yaw_d": 1.5,
             "bgm": "drums", "limit_x": 4, "limit_nearz": -1, "limit_farz": 5, "limit_d": 0.1, "clearbullet": 1}],
    "waveboss": [{"distance": 900, "bossid": 7, "patterngroupid": 2, "pattern": [3, 1, 2], "fire": true, "x": 1.1, "z": 9}],
    "group": [{"distance": 101, "loopcount": 3, "item": 2, "unit": [)" +
         kUnit + R"(, "item": 5}, )" + kUnit + R"(, "diff": 2, "heightcol": true, "landing": true, "trans_rot": 1}]},
              {"distance": 100, "diff": 2, "landing": 1, "item": 2, "groupspeed": 0.3, "unit": [)" +
         kUnit + R"(, "delay": 0.1, "movetype": 4, "moveval": 300.7}],
               "wave": {"duration": 2.2, "rot_type": 2, "multi": 1, "point": [{"x": 1, "y": 2, "z": 0.7}, {"x": 3}],
                        "att": [{"time": 0.5, "index": 1}]}}]})";
}

struct StageAuthoring : testing::Test {
  StageAuthoring() {
    // Files left by an earlier test or run would otherwise be opened as if they belonged to this
    // one.
    std::filesystem::remove_all(content);
    for (int i = 0; i < 8; ++i) write("shoot/chunk/Field" + std::to_string(i), R"({"ChunkItem": {}})");
    write("shoot/chunk/Arena", R"({"ChunkItem": {"m_transBossStartPos": "Boss"}, "children": [{"name": "Boss"}]})");
    write("table/ShootingStage31", GetStage());
  }
  void write(const std::string& name, const std::string& text) const {
    // A failed assertion returns from this function only; the test itself goes on and is marked as
    // failed.
    ASSERT_TRUE(engine::writeFile(content + "/bundles/" + name + ".json", text));
  }
  std::string stored(int stage = 31) const { return engine::readFile(folder.GetPath(stage)).value_or(""); }
  // No time passes, but the authoring objects get their turn to react to what a test has changed.
  static void frame() { engine::World::current().step(0); }
  // Counts in the order of the scene tree, which is why an index can change when events are sorted
  // anew. An index past the end throws.
  template <class Object>
  static Object& at(const StageCreator& stage, std::size_t index) {
    return *stage.object().allBelow<Object>().at(index);
  }

  std::string content = testing::TempDir() + "stage_authoring";
  // Built from content, so it has to be declared after it. The files are written later, in the
  // constructor's body.
  StageFolder folder{content};
};

// Equal where the game can't tell them apart: events of one kind are compared in the order in which they come.
std::string Describe(const IFloat& value) { return std::to_string(value.Value) + " "; }
std::string Describe(const IVector3& v) { return Describe(v.X) + Describe(v.Y) + Describe(v.Z); }
std::string Describe(const engine::Curve& curve) {
  engine::JsonWriter writer;
  engine::ValueTraits<engine::Curve>::write(curve, writer);
  return writer.take();
}
std::string Describe(const std::string& text) { return text + " "; }
// Numbers go through double and keep six decimals, so smaller differences don't show.
template <class T>
requires std::is_arithmetic_v<T> || std::is_enum_v<T> std::string Describe(T value) {
  return std::to_string(static_cast<double>(value)) + " ";
}
// Joins the values from left to right. It takes two or more, as a single value would otherwise
// lead back to this same template. Overloads for numbers and std::string must stand above it,
// because argument-dependent lookup wouldn't find them in this namespace later.
template <class... T>
std::string Describe(const T&... values) requires(sizeof...(T) > 1) {
  return (Describe(values) + ...);
}

// A field that is missing here can be lost in storing without a test noticing, so whatever the
// game newly reads has to be added. The same goes for the overloads below.
std::string Describe(const UnitData& u) {
  return Describe(u.m_iValidDifficulty, u.m_vecStartUnitPos, u.m_fStartUnitAngle, u.m_fMoveSpeed, u.m_fAccDuration,
                  u.m_fMoveAccMin, u.m_fMoveAccMax, u.m_bMoveAccPingpong, u.m_kMoveAccCurve, u.m_fAngleSpeed,
                  u.m_fAngleMin, u.m_fAngleMax, u.m_bAnglePingpong, u.m_kAngleCurve, u.m_bLanding, u.m_bHeightCollision,
                  u.m_eMoveType, u.m_fMoveVal, u.m_strResource, u.m_iEnemyID, u.m_iDropItemID, u.m_bEnableDeadPhase,
                  u.m_fSpawnDelay, u.m_bTransformRotate);
}

// Takes a pointer because that is what a cell holds. A group without a way ends after its units.
std::string Describe(const UnitGroupData* g) {
  std::string text = Describe(g->m_iValidDistance, g->m_iValidDifficulty, g->m_bLandingSpawner, g->m_iLoopCount,
                              g->m_fLoopDelay, g->m_fGroupMoveSpeed, g->m_iDropItemID, g->m_bEnableDeadPhase);
  for (const UnitData& unit : g->m_listUnitDatas) text += "\n  " + Describe(unit);
  if (!g->m_kWaveData) return text;
  const ShootingWaveData& wave = *g->m_kWaveData;
  text += "\n  way " + Describe(wave.m_fDuration, wave.m_eRotationType, wave.m_iMultiPoint);
  for (const IVector3& point : wave.m_vecPoints) text += Describe(point);
  for (const auto& a : wave.m_listWaveAttackInfo) text += Describe(a.m_fAttackTimePerDuration, a.m_iAttackIndex);
  return text;
}

std::string Describe(const EnvironmentData* e) {
  std::string text = Describe(e->m_iValidDistance, e->m_bExecuteScale, e->m_fChangeHeight, e->m_fChangeHeightDuration,
                              e->m_fChangeChunkSpeed, e->m_fChangeSpeedDuration, e->m_fChangeCurveDuration,
                              e->m_fCurveUpDownSize, e->m_fCurveUpDownOffset, e->m_fCurveLeftRightSize,
                              e->m_fCurveLeftRightOffset, e->m_strBGM, e->m_fLimitDuration, e->m_bClearBullet);
  for (const auto& glide : {e->m_kPitch, e->m_kYaw, e->m_kRoll, e->m_kZoom, e->m_kOffsetZ}) {
    text += Describe(glide.fValue, glide.fDuration);
  }
  const ShootingLimit& limit = e->m_kShootingLimit;
  return text + Describe(limit.m_fLimitX, limit.m_fLimitNearZ, limit.m_fLimitFarZ);
}

std::string Describe(const WaveBossData* b) {
  std::string text =
      Describe(b->m_iValidDistance, b->m_iBossID, b->m_iPatternGroupID, b->m_bFire, b->m_vecStartLocalPos);
  for (const std::int32_t pattern : b->m_iPatternIDs) text += Describe(pattern);
  return text;
}

// Empty when the parser refuses the text, so a caller must rule that out before comparing: two
// refused stages would look equal.
std::string DescribeStage(const std::string& text) {
  const std::optional<StageData> stage = ParseStageData(text, "stored");
  if (!stage) return "";
  std::string all =
      Describe(stage->m_iStageID, stage->m_iVisibleChunkCount, stage->m_fScale, stage->m_fBulletSpeedScale);
  for (const ChunkData& chunk : stage->m_listChunkData) {
    all += "\n" + Describe(chunk.m_strResource, chunk.m_iBossID, chunk.m_iLoopCount);
    for (const std::string& piece : chunk.m_listLoopResource) all += Describe(piece);
  }
  // Cells of all kinds come in one sequence here, so their order relative to each other is
  // compared as well.
  for (const CellData& cell : stage->GetCells()) {
    std::visit([&all](const auto* data) { all += "\n" + Describe(data); }, cell.m_kData);
  }
  return all;
}

TEST_F(StageAuthoring, StoringChangesNothingThatTheGameReads) {
  const std::string own = std::string(CLIENT_ROOT) + "/content/bundles";
  std::filesystem::copy(own + "/shoot/chunk", content + "/bundles/shoot/chunk",
                        std::filesystem::copy_options::recursive);
  // Stage 31 comes from the fixture; the game's own stages from 1 to 30 join it as far as their
  // files exist.
  std::vector<int> stages{31};
  for (int id = 1; id < 31; ++id) {
    const std::string file = "/table/" + GetStageResourceName(id) + ".json";
    if (!engine::fileExists(own + file)) continue;
    std::filesystem::copy(own + file, content + "/bundles" + file);
    stages.push_back(id);
  }
  // Without this, a wrong path to the game's content would leave only stage 31 and still pass.
  ASSERT_GT(stages.size(), 1u);
  for (const int id : stages) {
    const std::string before = DescribeStage(stored(id));
    ASSERT_FALSE(before.empty()) << id;
    StageCreator* stage = folder.Open(id);
    ASSERT_TRUE(stage) << id;
    for (int i = 0; i < 3; ++i) frame();
    ASSERT_TRUE(folder.Stretch(*stage, stage->m_fScale)) << id;
    EXPECT_EQ(DescribeStage(stored(id)), before) << id;
    // The first storing may reword the text. Storing what was stored must then give it back byte
    // for byte, or files would change each time they are saved.
    const std::string text = stored(id);
    ASSERT_TRUE(folder.Stretch(*folder.Open(id), stage->m_fScale));
    EXPECT_EQ(stored(id), text) << id;
  }
}

TEST_F(StageAuthoring, DistancePlaceAndNameKeepInStep) {
  const StageCreator& stage = *folder.Open(31);
  // The group at 100 comes first although the text lists it second.
  auto& first = at<GroupObject>(stage, 0);
  EXPECT_EQ(first.object().name(), "GroupObject_100_L_Item2_Difficulty2");
  EXPECT_EQ(at<UnitObject>(stage, 1).object().name(), "Foe_Item5");
  EXPECT_EQ(at<EnvironmentObject>(stage, 1).object().name(), "EnvObject_10000_Speed_Camera_BGM(drums)_Limit");
  EXPECT_EQ(at<WaveBossObject>(stage, 0).object().name(), "WaveBossObject_900_7_Fire");

  // A hundred of distance is one unit of place. 12.345 would be 1234.5, which becomes 1234, and
  // the object then moves to the matching 12.34.
  first.object().setLocalPosition({0, 0, 12.345f});
  // Without a difficulty that part of the name goes away.
  first.m_iValidDifficulty = -1;
  frame();
  EXPECT_EQ(first.m_iValidDistance, 1234);
  EXPECT_FLOAT_EQ(first.object().localPosition().z, 12.34f);
  EXPECT_EQ(first.object().name(), "GroupObject_1234_L_Item2");
  EXPECT_EQ(&at<GroupObject>(stage, 1), &first);  // it comes second now
  // The other direction: a changed distance moves the object, and 50 puts it before the group at
  // 101 again.
  first.m_iValidDistance = 50;
  frame();
  EXPECT_FLOAT_EQ(first.object().localPosition().z, 0.5f);
  EXPECT_EQ(&at<GroupObject>(stage, 0), &first);

  first.object().setParent(nullptr);  // on its own it stays where it is
  first.m_iValidDistance = 70;
  for (int i = 0; i < 2; ++i) frame();
  EXPECT_EQ(first.m_iValidDistance, 70);
}

TEST_F(StageAuthoring, StretchesEventsSpeedAndSceneryAlike) {
  StageCreator& stage = *folder.Open(31);
  // The last letter of each piece in order: digits for the fields, a for the arena and p for the
  // loop.
  const auto names = [&stage] {
    std::string all;
    for (const auto& chunk : stage.GetChunkMain()->object().children()) all += chunk->name().back();
    return all;
  };
  stage.m_fScale = 1.5f;
  frame();
  EXPECT_EQ(at<GroupObject>(stage, 0).m_iValidDistance, 150);
  EXPECT_EQ(at<GroupObject>(stage, 1).m_iValidDistance, 152);  // 151.5
  // Speed grows with distance, so the timing holds: 100 at 5 takes as long as 150 at 7.5.
  EXPECT_FLOAT_EQ(at<EnvironmentObject>(stage, 0).m_fChangeChunkSpeed, 7.5f);
  EXPECT_FLOAT_EQ(at<EnvironmentObject>(stage, 1).m_fChangeChunkSpeed, 10);  // stays by the author's wish
  // The eight pieces before the boss become 8 * 1.5 = 12 by starting over at Field0. The arena and
  // what follows it aren't repeated.
  EXPECT_EQ(names(), "012345670123ap3");
  // Twelve pieces of 60 lie before the arena.
  EXPECT_FLOAT_EQ(stage.GetChunkMain()->GetBossChunk()->object().position().z, 12 * 60);
  EXPECT_FLOAT_EQ(stage.GetChunkMain()->object().child(14)->position().z, (12 + 1 + 2 * 3) * 60);  // behind the loop

  stage.m_fScale = 0.5f;  // never shorter than it was made
  frame();
  EXPECT_EQ(stage.m_fScale, 1);
  EXPECT_EQ(names(), "01234567ap3");
  // Going back gives the distance as it was made, not half of the stretched one.
  EXPECT_EQ(at<GroupObject>(stage, 0).m_iValidDistance, 100);
}

TEST_F(StageAuthoring, WritesOnlyWhatIsWhole) {
  const std::string before = stored();
  // Captures from before the first attempt, so the check for a completed save below covers all of
  // them.
  const engine::LogCapture log;
  StageCreator& stage = *folder.Open(31);
  stage.m_iStageID = 0;
  // An id of 0 is refused before anything is written.
  stage.SaveData();
  EXPECT_TRUE(log.contains("Error stageid.  Upper than 0"));
  stage.m_iStageID = 31;
  stage.m_iVisibleChunkCount = 0;  // the game would refuse it
  EXPECT_FALSE(folder.Stretch(stage, 1));
  EXPECT_TRUE(log.contains("Error data."));
  engine::removeFile(content + "/bundles/shoot/chunk/Field2.json");
  // This folder opens the stage when Field2 is already gone.
  StageFolder later(content);
  EXPECT_FALSE(later.Stretch(*later.Open(31), 1));  // it would lose a piece of its track
  EXPECT_TRUE(log.contains("Error chunk."));
  EXPECT_FALSE(log.contains("Save complete."));
  // Three refused attempts must leave the file exactly as it was.
  EXPECT_EQ(stored(), before);
  // There is no file for stage 9 in this folder, and opening it gives null.
  EXPECT_FALSE(later.Open(9));
}

TEST(StageFolder, LaysOutTheGamesStagesInSilence) {
  const engine::LogCapture log;
  StageFolder folder(CLIENT_ROOT "/content");
  // Opening must work without a single line in the log, so even a warning about the game's own
  // content fails the test.
  for (const int stage : {1, 2, 4}) EXPECT_TRUE(folder.Open(stage)) << stage;
  EXPECT_EQ(log.text(), "");
}

TEST_F(StageAuthoring, AnAuthorsCopyNamesItsTemplate) {
  const StageCreator& stage = *folder.Open(31);
  const ChunkItem& chunk = at<ChunkItem>(stage, 0);
  // Only a number in brackets at the very end is taken for the mark of a copy, and only one of
  // them: "Field (a) (12)" keeps its (a). Spaces around the name go as well.
  for (const auto& [name, wanted] : {std::pair("Field0 (2)", "Field0"),
                                     {"Field (a) (12)", "Field (a)"},
                                     {" Field0 ", "Field0"},
                                     {"(Field) ", "(Field)"}}) {
    chunk.object().setName(name);
    EXPECT_EQ(GetChunkName(chunk), wanted);
  }
}

TEST_F(StageAuthoring, AWayLeavesOutMarksThatArentPlaced) {
  auto& way = at<WaveObject>(*folder.Open(31), 0);
  // Only the first mark is placed: 1.5 lies beyond the end of the way, as times are shares of its
  // duration, and -1 is no attack.
  way.m_listAttackInfo = {{0.5f, 1}, {1.5f, 2}, {0.5f, -1}};
  EXPECT_NE(way.CreateData().find(R"("att":[{"time":0.5,"index":1}])"), std::string::npos) << way.CreateData();
  way.m_listAttackInfo.erase(way.m_listAttackInfo.begin());
  // With no mark left that counts, the whole entry is left out instead of being written empty.
  EXPECT_EQ(way.CreateData().find("att"), std::string::npos);
}

TEST_F(StageAuthoring, TakesUpWhatIsInTheSceneAlready) {
  engine::World& world = engine::World::current();
  auto* stage = world.create("Stage")->add<StageCreator>();
  // The stage is put together by hand here, so it must not load one over it.
  stage->FirstLoadData = false;
  engine::SceneObject* bosses = world.create("WaveBoss", &stage->object());
  bosses->add<WaveBossMain>();
  auto* boss = world.create("Boss", bosses)->add<WaveBossObject>();
  boss->m_iValidDistance = 20;
  // Gives the stage time to find the boss and take 20 as its distance at scale 1, from which a
  // scale of 3 makes 60.
  for (int i = 0; i < 3; ++i) frame();
  stage->m_fScale = 3;
  frame();
  EXPECT_EQ(boss->m_iValidDistance, 60);
}

TEST_F(StageAuthoring, TellsWhatComesAndWhen) {
  const StageCreator& stage = *folder.Open(31);
  // The item of a group counts once, however often the group loops: two groups carry item 2, one
  // of them with three loops.
  EXPECT_EQ(ReportItems(stage),
            "*** Stage31 Item Count ****\n\n*** Group ****\nItemID_2 : 2\n\n*** Unit ****\nItemID_5 : 1\n");
  const std::string enemies = ReportEnemies(stage);
  // The group at 101 comes three times. Its first unit is there at any difficulty, which makes 3.
  // From difficulty 2 on its second unit adds 3 and the group at 100 adds 1, hence 7 and the +4;
  // difficulty 3 brings nothing new.
  EXPECT_TRUE(
      enemies.starts_with("*** Stage31 Enemy Count ****\n*** Difficulty 1 ****\nFoe\t : 3\n\n"
                          "*** Difficulty 2 ****\nFoe\t : 7 (+4)\n\n*** Difficulty 3 ****\nFoe\t : 7\n\n"))
      << enemies;
  EXPECT_NE(ReportEnemyIDs(stage).find("4\t : 7 (+4)"), std::string::npos);
  // 100 units at 5 after 2 s of gaining speed, then 365 at 10 after 4 s from 5 to 10
  EXPECT_EQ(ReportWaveTime(stage), "*** Stage31 wave time : 58.5 ***");
}

}  // namespace
}  // namespace client
