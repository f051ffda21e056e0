/*
 * Feeds small JSON texts to ParseStageData() and checks what comes out, or that nothing does.
 * stage() wraps a group into a stage that is otherwise complete, so that each test writes down
 * only what matters to it.
 */
#include "games/shooting/data/stage_data.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/core/text.h"

namespace client {
namespace {

constexpr const char* kUnit =
    R"({"diff": 1, "x": 2.5, "z": 30, "angle": 180, "enemyid": 7, "resourcename": "Foe", "delay": 0.5,
        "move": {"val": 3, "acctime": 0, "acccurve": []}, "rot": {"val": 0, "acccurve": []}})";

// The group goes into the array "group", while more is put behind that array and therefore has to
// begin with a comma.
std::string stage(const std::string& group, const std::string& more = "") {
  return R"({"id": 3, "chunk": [{"res": "Meadow"}, {"loopcount": 2, "loopres": []}, {"res": "Arena", "bossid": 1}],
             "env": [{"distance": 500, "height": 6, "heightduration": 1}, {"distance": 0}], "group": [)" +
         group + "]" + more + "}";
}

TEST(ShootingStage, ItsCellsComeByDistance) {
  const std::string group = std::string(R"({"distance": 500, "loopcount": 2, "unit": [)") + kUnit + "]}";
  const auto data =
      ParseStageData(stage(group, R"(, "waveboss": [{"distance": 100, "bossid": 4, "pattern": [1, 2]}])"), "trial");
  ASSERT_TRUE(data);
  EXPECT_EQ(data->m_listChunkData.size(), 2u);  // a loop of nothing is none
  const std::vector<CellData> cells = data->GetCells();
  // One for the surroundings at 0, the wave boss at 100, then the group and the change of
  // surroundings, both at 500. The text has the surroundings in reverse order, and the group's
  // loopcount of 2 adds no cell.
  ASSERT_EQ(cells.size(), 4u);
  EXPECT_EQ(cells[0].m_iValidDistance, 0);
  EXPECT_TRUE(std::holds_alternative<const WaveBossData*>(cells[1].m_kData));
  EXPECT_TRUE(std::holds_alternative<const UnitGroupData*>(cells[2].m_kData));  // before the change at the same place
  const UnitData& unit = data->m_listUnitGroupData[0].m_listUnitDatas[0];
  EXPECT_EQ(unit.m_vecStartUnitPos, IVector3::Create(2.5f, 0, 30));
  // An acctime of 0 is read as one.
  EXPECT_EQ(unit.m_fAccDuration, IFloat::iOne);
}

TEST(ShootingStage, RefusesWhatCantBePlayed) {
  std::string points;
  for (int i = 0; i < 14; ++i) points += std::string(i > 0 ? "," : "") + R"({"x": 1, "y": 0, "z": 2})";
  const std::string path =
      R"({"distance": 1, "unit": [], "wave": {"duration": 3, "multi": 0, "point": [)" + points + "]}}";
  // In turn: text that breaks off, an array in place of the object, a wave along 14 points, a
  // number where units belong, the id 32 and no visible chunks. The last two differ from a plain
  // stage in a single field.
  for (const std::string& text :
       {std::string("{"), std::string("[]"), stage(path), stage(R"({"distance": 1, "unit": 5})"),
        engine::replaceAll(stage(""), R"("id": 3)", R"("id": 32)"),
        engine::replaceAll(stage(""), R"("id": 3)", R"("id": 3, "visiblechunkcount": 0)")}) {
    EXPECT_FALSE(ParseStageData(text, "trial")) << text;
  }
}

}  // namespace
}  // namespace client
