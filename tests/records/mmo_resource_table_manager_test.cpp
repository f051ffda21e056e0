/*
 * Checks how the table manager turns JSON assets into lookups, and what it does with absent,
 * broken or odd ones. The tests put texts into the fixture's assets and then call Initialize,
 * which reads them through the fixture. Most work on a manager of their own; the preset test needs
 * the shared instance, because the avatar's defaults are built from that one. The skeleton test
 * needs no tables and so does without the fixture.
 */
#include "records/mmo_resource_table_manager.h"

#include "engine/core/log.h"
#include "records/mmo_custom_utility.h"
#include "records/table_check.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

class ResourceTableTest : public RecordTest {
 protected:
  MMOResourceTableManager tables;
};

TEST_F(ResourceTableTest, IndexesItsAssetsOnce) {
  assets["MMOClothV2"] = R"({"dataGroup": [{"type": "Hat", "data": [{"id": 5, "name": "first"}, {"id": 6}]},
                                           {"type": "Hair", "data": [{"id": 5, "name": "second"}]}]})";
  assets["MMOBodyCustom"] = R"({"bodyCustomData": [{"name": "height"}, {"name": "width"}]})";
  tables.Initialize();
  // Id 5 stands in both groups, and the later entry wins.
  EXPECT_EQ(tables.FindClothData(5)->name, "second");
  // These records have no ids: they are found by their place counted from 1, so 1 is "height" and
  // 0 finds nothing.
  EXPECT_EQ(tables.FindBodyCustomData(1)->name, "height");
  EXPECT_EQ(tables.FindBodyCustomData(0), nullptr);
  EXPECT_EQ(tables.FindFaceCustomData(1), nullptr);

  // The changed asset has no effect on a plain second call, so cloth 6 is still there. Only the
  // call with true as its second argument reads again and drops it.
  assets["MMOClothV2"] = R"({"dataGroup": []})";
  tables.Initialize();
  EXPECT_NE(tables.FindClothData(6), nullptr);
  tables.Initialize(false, true);
  EXPECT_EQ(tables.FindClothData(6), nullptr);
}

TEST_F(ResourceTableTest, OldClothesTakeTheColoursOfTheirMaterials) {
  assets["MMOCloth"] = R"({"clothData": [{"id": 1, "clothPartType": "Tattoo_Lip", "color": "#FF0000"},
                                         {"id": 2, "clothPartType": "Hat", "materialPath": "m"}]})";
  // The function stands in for the materials: it knows one colour of one material, and nullopt for
  // the rest leaves those colours unset.
  tables.Initialize(true, false, [](const std::string& material, const std::string& name) {
    return material == "m" && name == "_Color1Shadow" ? std::optional(engine::Color{0, 1, 0, 1}) : std::nullopt;
  });
  const engine::Color red{1, 0, 0, 1};
  // The plain colour of a lip tattoo lands in the last of the four pairs, as base and as shadow.
  EXPECT_EQ(tables.FindClothData(1)->defaultColors[0].colors, (std::array<MMOColorData, 4>{{{}, {}, {}, {red, red}}}));
  EXPECT_EQ(tables.FindClothData(2)->defaultColors[0].colors[1].shadowColor.g, 1);
}

TEST_F(ResourceTableTest, RandomChoicesStandAnEmptyTable) {
  EXPECT_EQ(tables.GetRandomColorData2(eMMOColorPaletteType2::Hair), MMOColorData::Default);
  EXPECT_EQ(tables.GetRandomColorData(eMMOColorPaletteType::Hair), engine::Color{});
  EXPECT_TRUE(tables.GetRandomBodyPresetData().values.empty());
  assets["MMOColorPalette2"] =
      R"({"paletteColorData": [{"paletteType": "Hair", "colorData": [["#FF0000", "#00FF00"]]}]})";
  // With a single pair in the palette the random choice has one possible outcome; its second
  // colour is the shadow.
  tables.Initialize();
  EXPECT_EQ(tables.GetRandomColorData2(eMMOColorPaletteType2::Hair).shadowColor, (engine::Color{0, 1, 0, 1}));
}

TEST_F(ResourceTableTest, ReportsWhatWouldBreakRecords) {
  assets["MMOItemCustom"] = R"({"data": [{"id": 2}, {"id": 1}]})";
  assets["MMOClothV2"] = "{broken";
  engine::LogCapture log;
  tables.Initialize();
  // The last three parts come from different places: "outside" and fashion 73 are the fixture's
  // own odd rows, the refused asset is the broken text above.
  for (const char* part : {"custom item 2 stands at place 1", "field outside", "fashion 73", "MMOClothV2 refused"}) {
    EXPECT_TRUE(log.contains(part)) << part << " in " << log.text();
  }
}

TEST_F(ResourceTableTest, ThePresetMakesTheDefaultAvatar) {
  assets["MMOUserPreset"] = R"({"userPresetData": [{"id": 1, "bodyValues": [1, 2], "clothData":
      {"2": {"fashionID": 9, "useOriginalColor": true}, "21": {}}}]})";
  // The fixture has already initialized the shared instance, so it must be made to read again to
  // see the preset.
  MMOResourceTableManager::Instance().Initialize(false, true);
  const MMOUserCustomData record = MMOCustomUtility::GetDefaultUserCustomData();
  // The preset gives two body values; from the third on the default of 128 stays.
  EXPECT_EQ(record.bodyValues[1], 2);
  EXPECT_EQ(record.bodyValues[2], 128);
  // Preset keys count from 0 and parts from 1, so key "2" is part 3, the eyes. Key "21" would be
  // part 22, which doesn't exist, and must do no harm.
  EXPECT_EQ(record.Cloth(eMMOClothPart::Eye).fashionID, 9);
  EXPECT_FALSE(record.Cloth(eMMOClothPart::Eye).useOriginalColor);
}

TEST(MMOCustomUtility, KnowsTheSkeleton) {
  const std::pair<const char*, const char*> mirrored[] = {
      {"c_middle1.r", "c_middle1.l"}, {"cc_weapon.l", "cc_weapon.r"}, {"head.x", ""}};
  for (const auto& [name, other] : mirrored) EXPECT_EQ(MMOCustomUtility::GetSymmetricBoneName(name), other);
  EXPECT_EQ(MMOCustomUtility::GetBoneName(eMMOAttachableBone::RightHand), "cc_weapon.r");
  EXPECT_EQ(MMOCustomUtility::GetBoneName(eMMOAttachableBone::Bait), "");
}

}  // namespace
}  // namespace client
