/*
 * Checks the binary form of an avatar, read and written through a message held in memory. A packet
 * has the values of all custom items, then a counted list of fashions, then a counted list of held
 * items. Several tests compare the read position with the length, because one field read too long
 * or too short would shift all that follows. The parser's result tells a complete avatar from one
 * that lacks clothes it must have and from a broken message.
 */
#include "records/user_custom_packet.h"

#include <vector>

#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

using enum eUserCustomResult;

// A message whose reads behind the end give what the game's messages give.
struct Message {
  std::string bytes;
  std::size_t at = 0;

  void WriteByte(std::uint8_t value) { bytes += static_cast<char>(value); }
  void WriteInt(std::int32_t value) {
    // The lowest byte goes first, as ReadInt expects it.
    for (int shift = 0; shift < 32; shift += 8) WriteByte(static_cast<std::uint8_t>(value >> shift));
  }
  std::uint8_t ReadByte() { return at < bytes.size() ? static_cast<std::uint8_t>(bytes[at++]) : std::uint8_t{0}; }
  std::int32_t ReadInt() {
    // Only an integer that starts behind the end gives -1. One that is cut off in the middle has
    // its missing bytes filled with 0.
    if (at >= bytes.size()) return -1;
    std::uint32_t value = 0;
    for (int shift = 0; shift < 32; shift += 8) value |= std::uint32_t{ReadByte()} << shift;
    return static_cast<std::int32_t>(value);
  }
  // Takes 64 bits so that colours such as 0x80ff0000 can stand in a braced list, where narrowing
  // to a signed 32-bit value would not compile.
  Message& ints(std::initializer_list<std::int64_t> values) {
    for (const std::int64_t value : values) WriteInt(static_cast<std::int32_t>(value));
    return *this;
  }
  Message& byte(int value) { return WriteByte(static_cast<std::uint8_t>(value)), *this; }
};

class UserCustomPacketTest : public RecordTest {
 protected:
  // The values of all custom items, with clothes for eyes and inner wear unless left out.
  static Message customItems(int eye = 1) {
    Message m;
    m.ints({300, 7, 0x80ff0000, 0xff0000ff, 70});  // body, face, skin, hat
    // Eight hat colours for item 1, the three clothes of item 2, then item 3. Its unknown field
    // takes no value, so 99 goes to the field outside the record and 55 to the body.
    m.ints({1, 2, 3, 4, 5, 6, 7, 8}).ints({eye, 2, 3}).ints({99, 55});
    return m;
  }
  eUserCustomResult parse(Message& message) {
    // Reading moves the message's position, so a message can be parsed only once from its start.
    PacketRecordReader reader(message);
    return ParseUserCustomPacket(reader, record);
  }
  MMOUserCustomData record;
};

TEST_F(UserCustomPacketTest, ReadsEveryKindOfField) {
  // The two zero bytes are the counts of fashions and held items.
  Message message = customItems().byte(0).byte(0);
  ASSERT_EQ(parse(message), Complete);
  EXPECT_EQ(message.at, message.bytes.size());
  EXPECT_EQ(record.bodyValues[3], 55);  // the third item writes it again
  EXPECT_EQ(record.faceValues[29], 7);
  // The colour's highest byte is alpha, followed by red, green and blue: 0x80ff0000 is red with an
  // alpha of 128 / 255.
  EXPECT_EQ(record.skinColors[1].baseColor, (engine::Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_EQ(record.skinColors[1].shadowColor, (engine::Color{0, 0, 1, 1}));
  EXPECT_EQ(record.Cloth(eMMOClothPart::Hat).fashionID, 70);
  EXPECT_EQ(record.Cloth(eMMOClothPart::Hat).colors[3].shadowColor.b, 8 / 255.0f);
  EXPECT_FALSE(record.Cloth(eMMOClothPart::Hat).useOriginalColor);
}

TEST_F(UserCustomPacketTest, ReadsFashionsAndHeldItems) {
  Message message = customItems();
  // Each fashion is an id and a byte that tells whether eight colours follow. Those of the unknown
  // 404 must still be read, or the next id would be taken from among them.
  message.byte(4);
  message.ints({71}).byte(0);                                  // hair in its own colours
  message.ints({404}).byte(1).ints({1, 2, 3, 4, 5, 6, 7, 8});  // unknown
  message.ints({73}).byte(0);                                  // a part that doesn't exist
  message.ints({70}).byte(1).ints({-1, 0, 0, 0, 0, 0, 0, 0});
  // A held item is its place and its id. Place 9 is outside the seven of the record, so 81 is read
  // and dropped.
  message.byte(2).byte(6).ints({80}).byte(9).ints({81});
  ASSERT_EQ(parse(message), Complete);
  EXPECT_EQ(message.at, message.bytes.size());
  EXPECT_EQ(record.Cloth(eMMOClothPart::Hair).fashionID, 71);
  EXPECT_TRUE(record.Cloth(eMMOClothPart::Hair).useOriginalColor);
  // As a colour -1 would be opaque white, but it counts as none.
  EXPECT_EQ(record.Cloth(eMMOClothPart::Hat).colors[0].baseColor, engine::Color{});
  EXPECT_EQ(record.equipItemID, (std::array<std::int32_t, 7>{0, 0, 0, 0, 0, 0, 80}));
}

TEST_F(UserCustomPacketTest, TellsWhatCanBeShown) {
  struct Case {
    const char* name;
    Message message;
    eUserCustomResult result;
  };
  Case cases[] = {
      {"no eyes", customItems(0).byte(0).byte(0), LacksParts},
      {"cut off after the items", customItems(), Complete},
      {"21 fashions", customItems().byte(21), Broken},
      {"7 held items", customItems().byte(0).byte(7), Broken},
      {"empty", {}, LacksParts},
  };
  // All cases parse into the same record, so the empty message must not pass on the strength of
  // clothes left by an earlier one.
  for (Case& c : cases) EXPECT_EQ(parse(c.message), c.result) << c.name;
}

TEST_F(UserCustomPacketTest, WhatIsWrittenIsRead) {
  MMOUserCustomData sent;
  sent.bodyValues[3] = 200;
  sent.skinColors[1] = MMOColorData::Default;
  sent.Cloth(eMMOClothPart::Hat) = {
      .fashionID = 70, .clothID = 0, .colors = {MMOColorData{{1, 0, 0, 1}, {0, 1, 0, 1}}}};
  // Eyes, upper and lower clothes, without which the result would be LacksParts. Parts count from
  // 1, the array from 0.
  for (const int part : {3, 8, 9}) sent.clothData[static_cast<std::size_t>(part) - 1].fashionID = part;
  sent.equipItemID[6] = 80;
  Message message;
  PacketRecordWriter writer(message);
  WriteUserCustomPacket(writer, sent);
  ASSERT_EQ(parse(message), Complete);
  EXPECT_EQ(message.at, message.bytes.size());
  sent.skinColors[1].shadowColor = record.skinColors[1].shadowColor;  // a byte holds no exact half
  EXPECT_EQ(record, sent);

  Message one;
  PacketRecordWriter oneWriter(one);
  EXPECT_TRUE(WriteUseCustomItemPacket(oneWriter, 1, sent));
  MMOUserCustomData other;
  PacketRecordReader reader(one);
  EXPECT_TRUE(ParseUseCustomItemPacket(reader, 1, other));
  EXPECT_EQ(other.bodyValues[3], 200);
  // Custom item 4 doesn't exist.
  EXPECT_FALSE(ParseUseCustomItemPacket(reader, 4, other));
  EXPECT_FALSE(WriteUseCustomItemPacket(oneWriter, 3, sent));  // it has an unknown field
}

TEST_F(UserCustomPacketTest, SurvivesAnyBytes) {
  // The fixed seed gives the same messages in each run, so a failure can be repeated. No result is
  // expected, only that parsing returns.
  engine::Random random(3);
  for (int round = 0; round < 3000; ++round) {
    Message message;
    for (int i = random.range(0, 200); i > 0; --i) message.byte(random.range(0, 256));
    parse(message);
  }
}

}  // namespace
}  // namespace client
