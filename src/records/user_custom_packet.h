#pragma once

#include <cstdint>

#include "records/mmo_user_custom_data.h"

// The avatar record in socket messages. Both ends need the same custom-item and field tables: the
// form has no names and no counts for them.
namespace client {

// What the record needs of a message. Reads past its end give values like any others.
class RecordReader {
 public:
  virtual ~RecordReader() = default;
  virtual std::int32_t ReadInt() = 0;
  virtual std::uint8_t ReadByte() = 0;
};

class RecordWriter {
 public:
  virtual ~RecordWriter() = default;
  virtual void WriteInt(std::int32_t iValue) = 0;
  virtual void WriteByte(std::uint8_t byValue) = 0;
};

// Any message class with operations of these names.
template <class Packet>
class PacketRecordReader final : public RecordReader {
 public:
  explicit PacketRecordReader(Packet& kPacket) : m_kPacket(kPacket) {}
  std::int32_t ReadInt() override { return m_kPacket.ReadInt(); }
  std::uint8_t ReadByte() override { return m_kPacket.ReadByte(); }

 private:
  Packet& m_kPacket;
};

template <class Packet>
class PacketRecordWriter final : public RecordWriter {
 public:
  explicit PacketRecordWriter(Packet& kPacket) : m_kPacket(kPacket) {}
  void WriteInt(std::int32_t iValue) override { m_kPacket.WriteInt(iValue); }
  void WriteByte(std::uint8_t byValue) override { m_kPacket.WriteByte(byValue); }

 private:
  Packet& m_kPacket;
};

enum class eUserCustomResult {
  Complete,
  LacksParts,  // the avatar can't be shown; what follows in the message is readable
  Broken,      // nothing behind it makes sense
};

eUserCustomResult ParseUserCustomPacket(RecordReader& kReader, MMOUserCustomData& kRecord);
void WriteUserCustomPacket(RecordWriter& kWriter, const MMOUserCustomData& kRecord);

// The values of one custom item only. False, and nothing exchanged, when there is no such item;
// writing also fails where one of its fields is unknown: don't send the message then.
bool ParseUseCustomItemPacket(RecordReader& kReader, std::int32_t iLinkType, MMOUserCustomData& kRecord);
bool WriteUseCustomItemPacket(RecordWriter& kWriter, std::int32_t iLinkType, const MMOUserCustomData& kRecord);

}  // namespace client
