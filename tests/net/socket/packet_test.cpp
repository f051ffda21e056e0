/*
 * Pins down the byte format of realtime messages, from single fields up to whole message types. A
 * message is a header of 7 bytes, with the body's length, the id and the body's count of ones,
 * followed by the body masked with that count. The helpers seal a body and take it in again as a
 * receiver would, and the tests check IsValidCRC before they read. The stream tests then cut such
 * messages out of bytes that arrive in arbitrary pieces.
 */
#include "net/socket/packet.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <vector>

#include "net/socket/packet_stream.h"
#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"

namespace client {
namespace {

using enum Protocol;

// Returns a copy, so the bytes stay usable after the local packet is gone.
std::string sealed(std::string_view body, Protocol id = CLIENT_CHATTING_ACK) {
  Packet packet(id);
  packet.WriteBytes(body);
  return std::string(packet.Seal());
}

Packet received(std::string_view message) {
  Packet packet;
  packet.CopyBuffer(message);
  return packet;
}

TEST(Packet, MasksTheBodyWithItsNumberOfOnes) {
  // 0x07 has three ones, so the count is 3 and the body becomes 0x07 ^ 0x03 = 0x04. The header
  // before it says length 1 and id 3, low bytes first.
  EXPECT_EQ(sealed("\x07"), std::string("\x01\0\x03\0\x03\0\0\x04", 8));
  EXPECT_EQ(sealed(""), std::string("\0\0\x03\0\0\0\0", 7));
  const std::string full(32, '\xff');  // 256 ones: the mask is 0
  EXPECT_EQ(sealed(full).substr(7), full);
  for (std::size_t size = 0; size < 40; ++size) {
    std::string message = sealed(std::string(size, 'x'));
    Packet packet = received(message);
    EXPECT_TRUE(packet.IsValidCRC());
    EXPECT_EQ(packet.GetBody(), std::string(size, 'x'));
    // An empty body has no byte to damage; the last byte would belong to the header.
    if (size == 0) continue;
    // One flipped bit changes the number of ones by exactly one, so the count in the header can't
    // fit any more.
    message.back() = static_cast<char>(message.back() ^ 1);
    packet = received(message);
    EXPECT_FALSE(packet.IsValidCRC());
  }
}

TEST(Packet, ReadsDefaultsAtTheEndAndForHalfAField) {
  Packet packet = received(sealed("abc"));
  ASSERT_TRUE(packet.IsValidCRC());
  // A field that is cut off uses up what is left, so the reads below all start at the end and give
  // the default of their type.
  EXPECT_EQ(packet.Read<std::int32_t>(), -1) << "three bytes are no number";
  EXPECT_TRUE(packet.IsEnd());
  EXPECT_EQ(packet.Read<std::int16_t>(), -1);
  EXPECT_EQ(packet.Read<std::int64_t>(), -1);
  EXPECT_EQ(packet.Read<std::uint8_t>(), 0);
  EXPECT_FALSE(packet.Read<bool>());
  EXPECT_EQ(packet.Read<float>(), 3.4028235e38f);
  EXPECT_EQ(packet.Read<std::string_view>(), "");
  EXPECT_EQ(packet.Read<engine::Vec3>(), engine::Vec3(0));
  EXPECT_EQ(packet.Read<engine::Quat>(), engine::kNoRotation);

  // Nothing of an older message shows behind a short one.
  packet.CopyBuffer(sealed("a long old message"));
  // The length byte promises 5 characters and only 2 follow. Bytes of the older, longer message
  // must not fill the gap. The literal is split because "\x05ab" would be read as one hex escape.
  packet.CopyBuffer(
      sealed("\x05"
             "ab"));
  ASSERT_TRUE(packet.IsValidCRC());
  EXPECT_EQ(packet.Read<std::string_view>(), "");
}

TEST(Packet, OnlyOneIsTrueAndOnlyNumbersAreVectors) {
  Packet packet(CLIENT_CHATTING_ACK);
  packet.WriteByte(2);
  // One part that is not a number spoils the whole vector, which is then read as zero.
  packet.Write(engine::Vec3(1, NAN, 2));
  packet.Write(engine::Quat(0, 0, 0, 0));
  packet = received(packet.Seal());
  ASSERT_TRUE(packet.IsValidCRC());
  EXPECT_FALSE(packet.Read<bool>());
  EXPECT_EQ(packet.Read<engine::Vec3>(), engine::Vec3(0));
  EXPECT_EQ(packet.Read<engine::Quat>(), engine::kNoRotation);
}

TEST(Packet, TextsAreCutAtAWholeCharacter) {
  std::string text(254, 'a');
  Packet packet(CLIENT_CHATTING_REQ);
  // 254 + 3 bytes exceed the 255 that a length byte can tell. A cut at 255 would split the euro
  // sign, so it is left out whole: 1 + 254 = 255 bytes.
  packet.Write(std::string_view(text + "\u20ac"));
  EXPECT_EQ(packet.GetBody().size(), 255u);
  // Sixteen more texts of 255 bytes bring the body to 4335 bytes, which is over the limit.
  for (int i = 0; i < 16; ++i) packet.Write(std::string_view(text));
  EXPECT_TRUE(packet.IsOverfull());
}

TEST(PacketStream, CutsWhereverTheBytesWereSplit) {
  const std::string message = sealed("one") + sealed("") + sealed(std::string(Packet::kMaxBody, 'z'));
  // The pieces end inside the header (1 and 6), just behind it (7) and one byte into the second
  // message (11), as the first message takes 7 + 3 bytes; the last piece is everything at once.
  for (const std::size_t piece : {std::size_t{1}, std::size_t{6}, std::size_t{7}, std::size_t{11}, message.size()}) {
    PacketStream stream;
    std::vector<std::string> cut;
    for (std::size_t at = 0; at < message.size(); at += piece) {
      const std::string_view bytes = std::string_view(message).substr(at, piece);
      // The bytes are written straight into the stream's own room, and Receive is then told how
      // many there are.
      std::memcpy(stream.GetRoom().data(), bytes.data(), bytes.size());
      EXPECT_TRUE(stream.Receive(bytes.size(), [&cut](std::string_view one) { cut.emplace_back(one); }));
    }
    EXPECT_EQ(cut, (std::vector{sealed("one"), sealed(""), sealed(std::string(Packet::kMaxBody, 'z'))})) << piece;
  }
}

TEST(PacketStream, GivesUpAtAnImpossibleLength) {
  // The length 0x0FFA is 4090, more than a body may have. The message before it is still
  // delivered, but nothing after it, since no later boundary can be found.
  const std::string bytes = sealed("one") + std::string("\xfa\x0f\x03\0\0\0\0", 7) + sealed("two");
  PacketStream stream;
  int count = 0;
  std::memcpy(stream.GetRoom().data(), bytes.data(), bytes.size());
  EXPECT_FALSE(stream.Receive(bytes.size(), [&count](std::string_view) { ++count; }));
  EXPECT_EQ(count, 1);
}

template <class Message>
Packet sent(const Message& message) {
  Packet packet;
  WriteMessage(packet, message);
  packet = received(packet.Seal());
  EXPECT_TRUE(packet.IsValidCRC());
  return packet;
}

TEST(Messages, FieldsThatMayBeMissingAtTheEnd) {
  // 8 bytes for the user's number, 1 for the length of the empty name, 28 for the seven floats of
  // position and rotation, and 4 more.
  constexpr std::size_t kPlace = 8 + 1 + 28 + 4;
  struct Case {
    std::int16_t channel;
    std::int64_t tent;
    bool ownTent;
    std::size_t size;
  };
  // Channel and tent are left out where they are -1: 2 bytes for a channel, 8 for a tent, 10 for
  // both. The reader tells them apart by the length that is left. An own tent needs both before
  // it, even a channel of -1.
  for (const Case& c : {Case{-1, -1, false, 0}, Case{3, -1, false, 2}, Case{-1, 77, false, 8}, Case{3, 77, false, 10},
                        Case{3, 5, true, 10 + 17}, Case{-1, 5, true, 10 + 17}}) {
    message::EnterVillage entry{.idx = 5, .channel = c.channel, .tent = c.tent};
    if (c.ownTent) entry.ownTent.emplace();
    Packet packet = sent(entry);
    EXPECT_EQ(packet.GetBody().size(), kPlace + c.size);
    const auto read = message::ReadMessage<message::EnterVillage>(packet);
    EXPECT_EQ(read.channel, c.channel);
    EXPECT_EQ(read.tent, c.tent);
    EXPECT_EQ(read.ownTent.has_value(), c.ownTent);
  }
  // A last value of -1 is not sent, while 0 is a real value and takes its 4 bytes.
  EXPECT_EQ(sent(message::MoveStop{1, {}, -1}).GetBody().size(), 36u);
  EXPECT_EQ(sent(message::MoveStop{1, {}, 0}).GetBody().size(), 40u);
  // Without a pet the name is dropped too; with one it adds its length byte and 3 letters to the 4
  // bytes.
  EXPECT_EQ(sent(message::PetEquip{0, "Rex"}).GetBody().size(), 4u);
  EXPECT_EQ(sent(message::PetEquip{7, "Rex"}).GetBody().size(), 8u);
  EXPECT_EQ(sent(message::TentClick{1, ""}).GetBody().size(), 8u);
}

TEST(Messages, AListEndsWithItsMessage) {
  Packet packet;
  // The count promises 65535 pets but a single one follows, so reading must stop at the end of the
  // message.
  WriteMessage(packet, message::Single<std::uint16_t>{65535});
  WriteMessage(packet, message::VillageUserPet{1, 2, "Rex"});
  packet = received(packet.Seal());
  ASSERT_TRUE(packet.IsValidCRC());
  EXPECT_EQ(message::ReadMessage<message::VillagePetList>(packet).items.size(), 1u);
}

}  // namespace
}  // namespace client
