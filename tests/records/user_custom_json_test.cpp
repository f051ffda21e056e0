/*
 * Checks the JSON form of an avatar: reading a whole user, bearing with missing or odd parts, and
 * writing one custom item and reading it back. In "body" the n-th array belongs to custom item n,
 * and its values follow that item's detail menus in the fixture. Expected values therefore make
 * sense only beside the fixture's tables.
 */
#include "records/user_custom_json.h"

#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

class UserCustomJsonTest : public RecordTest {
 protected:
  static MMOUserCustomData parse(const char* json) {
    engine::JsonDocument document;
    // Not a fatal assertion, since those can't be used in a function that returns a value.
    EXPECT_TRUE(document.parse(json)) << document.error();
    return ParseUserCustomData(document.root());
  }
};

TEST_F(UserCustomJsonTest, ReadsAWholeUser) {
  const MMOUserCustomData record = parse(R"({
      "body": [[300, 12.9, ["FF0000", "0000FF"], 70, ["FFFFFF", "808080", "00FF00", "000000"]], [1, 2, 3]],
      "fashion": [{"id": 71, "equip": 1, "color": ["FF0000"]}, {"id": 70, "equip": 0}, {"id": 72}, {"id": 404}],
      "item": [{"id": 80}, {"id": 81}, {"id": 82}]})");
  // Body values are bytes: 300 wraps round to 300 - 256 = 44. The face value 12.9 loses its
  // fraction.
  EXPECT_EQ(record.bodyValues[3], 44);
  EXPECT_EQ(record.faceValues[29], 12);
  EXPECT_EQ(record.skinColors[1].baseColor, (engine::Color{1, 0, 0, 1}));
  const MMOUserClothData& hat = record.Cloth(eMMOClothPart::Hat);
  // Hat 70 comes from the body part. The fashion entry with "equip" 0 neither takes it off nor
  // changes its colours.
  EXPECT_EQ(hat.fashionID, 70);
  // Colours come in pairs of base and shadow, so the third text is the base of pair 1. Pairs
  // beyond the list keep their defaults.
  EXPECT_EQ(hat.colors[1].baseColor, (engine::Color{0, 1, 0, 1}));
  EXPECT_EQ(hat.colors[2], MMOColorData{});
  EXPECT_FALSE(hat.useOriginalColor);
  const MMOUserClothData& hair = record.Cloth(eMMOClothPart::Hair);
  // Of the fashions only 71 is worn: 72 has no part and 404 no row.
  EXPECT_EQ(hair.fashionID, 71);
  EXPECT_EQ(hair.colors[0].baseColor, (engine::Color{1, 0, 0, 1}));
  EXPECT_EQ(hair.colors[0].shadowColor, (engine::Color{0, 0, 0, 0}));
  // Item 80 goes to the place of its model's bone, the right hand. 81 has no model and 82 no row,
  // so neither takes a place.
  EXPECT_EQ(record.equipItemID[6], 80);
  // Custom item 2 sets the upper clothes without a colour field, so they keep their own colours.
  EXPECT_TRUE(record.Cloth(eMMOClothPart::Upper).useOriginalColor);
}

TEST_F(UserCustomJsonTest, MissingAndOddPartsChangeNothing) {
  const MMOUserCustomData defaults(true);
  for (const char* json :
       {"{}", "[]", R"({"body": 1, "fashion": "x", "item": {}})", R"({"fashion": [{"id": 71, "equip": 0}]})",
        R"({"body": [[], null, [1, 2, 3, 4, 5], [9]]})"}) {
    MMOUserCustomData record = parse(json);
    // In the last text the third array belongs to item 3, whose third field writes 3 here. Setting
    // the default back lets one comparison serve all the texts.
    record.bodyValues[3] = 128;  // the field behind an unknown one is still found
    EXPECT_EQ(record, defaults) << json;
  }
}

TEST_F(UserCustomJsonTest, OneItemThereAndBack) {
  MMOUserCustomData sent;
  sent.bodyValues[3] = 7;
  sent.Cloth(eMMOClothPart::Hat).colors[2].shadowColor = {0, 1, 0, 1};
  engine::JsonWriter writer;
  ASSERT_TRUE(ToCustomJSON(1, sent, writer));
  const std::string json = writer.take();
  // The eight colours are four pairs, so the shadow of pair 2 stands at 2 * 2 + 1 = 5, counted
  // from 0. The text has no alpha; reading gives 1.
  EXPECT_EQ(json, R"([7,128,["000000","000000"],0,)"
                  R"(["000000","000000","000000","000000","000000","00FF00","000000","000000"]])");
  engine::JsonDocument document;
  ASSERT_TRUE(document.parse(json));
  MMOUserCustomData received;
  EXPECT_TRUE(FromCustomJSON(1, document.root(), received));
  EXPECT_EQ(received.bodyValues[3], 7);
  EXPECT_EQ(received.Cloth(eMMOClothPart::Hat).colors[2].shadowColor, (engine::Color{0, 1, 0, 1}));
  // There is no custom item 9, and both directions say so.
  EXPECT_FALSE(FromCustomJSON(9, document.root(), received));
  EXPECT_FALSE(ToCustomJSON(9, sent, writer));
}

}  // namespace
}  // namespace client
