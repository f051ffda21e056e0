/*
 * Builds one message for sending and takes a received one apart. Writes append at m_iEnd, then
 * Seal fills in length and checksum and masks the body. On receipt CopyBuffer loads the bytes,
 * IsValidCRC unmasks them in place, and reads move m_iIOPos towards m_iEnd. Masking is an XOR, so
 * a second Seal or IsValidCRC would undo or spoil the body.
 */
#include "net/socket/packet.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "engine/core/text.h"

namespace client {
namespace {

// Applies the mask and counts the 1 bits that are then there.
std::uint16_t MaskAndCount(char* bytes, std::size_t size, std::uint8_t key) {
  // The product repeats the key in all eight bytes: 0x2F becomes 0x2F2F2F2F2F2F2F2F.
  const std::uint64_t mask = key * 0x0101010101010101u;
  int count = 0;
  const auto maskWord = [&](std::size_t width, std::uint64_t wordMask) {
    std::uint64_t word = 0;
    std::memcpy(&word, bytes, width);
    word ^= wordMask;
    std::memcpy(bytes, &word, width);
    count += std::popcount(word);
  };
  for (; size >= sizeof mask; size -= sizeof mask, bytes += sizeof mask) maskWord(sizeof mask, mask);
  // At most 7 bytes are left, so the shift stays below 64. With 3 left the mask keeps its low 24
  // bits; otherwise the empty high bytes of the word would add to the count.
  if (size > 0) maskWord(size, mask & ((std::uint64_t{1} << size * 8) - 1));
  return static_cast<std::uint16_t>(count);
}

}  // namespace

std::size_t Packet::AnnouncedLength(std::string_view header) {
  std::uint16_t length;
  std::memcpy(&length, header.data(), sizeof length);
  return PACKETHEADERSIZE + length;
}

void Packet::WriteBytes(std::string_view bytes) {
  // Once a field had no room, smaller ones behind it are refused too, so no message has a gap in
  // its middle.
  if (m_bOverfull || bytes.size() > PACKETBUFFERSIZE - m_iEnd) {
    m_bOverfull = true;
    return;
  }
  bytes.copy(m_packetBuffer.data() + m_iEnd, bytes.size());
  m_iEnd += bytes.size();
}

template <>
void Packet::Write(const std::string_view& strText) {
  const std::string_view cut = engine::cutAtCharacter(strText, std::numeric_limits<std::uint8_t>::max());
  WriteByte(static_cast<std::uint8_t>(cut.size()));
  WriteBytes(cut);
}

std::string_view Packet::Seal() {
  char* body = m_packetBuffer.data() + PACKETHEADERSIZE;
  // Key 0 changes nothing, so this pass only counts. The body 03 01 has three 1 bits and travels
  // as 00 02 under mask 3.
  const std::uint16_t checksum = MaskAndCount(body, GetDataLength(), 0);
  Put(0, static_cast<std::uint16_t>(GetDataLength()));
  Put(4, checksum);
  MaskAndCount(body, GetDataLength(), static_cast<std::uint8_t>(checksum));
  return {m_packetBuffer.data(), m_iEnd};
}

void Packet::CopyBuffer(std::string_view message) {
  const std::size_t size = std::min(message.size(), PACKETBUFFERSIZE);
  std::memcpy(m_packetBuffer.data(), message.data(), size);
  m_iIOPos = PACKETHEADERSIZE;
  // A message shorter than the header counts as an empty body, which keeps GetDataLength from
  // wrapping below zero.
  m_iEnd = std::max(size, PACKETHEADERSIZE);
  m_bOverfull = false;
}

bool Packet::IsValidCRC() {
  const auto checksum = Get<std::uint16_t>(4);
  return MaskAndCount(m_packetBuffer.data() + PACKETHEADERSIZE, GetDataLength(), static_cast<std::uint8_t>(checksum)) ==
         checksum;
}

bool Packet::Take(std::size_t iSize) {
  const bool there = iSize <= GetLeft();
  // A field that does not fit uses up the rest, so later fields are not read from the wrong place.
  m_iIOPos = there ? m_iIOPos + iSize : m_iEnd;
  return there;
}

std::string_view Packet::ReadText() {
  const std::size_t size = ReadByte();
  return Take(size) ? std::string_view(m_packetBuffer.data() + m_iIOPos - size, size) : std::string_view();
}

// Numbers that are none, or that no world reaches, would spread through the scene.
engine::Vec3 Packet::ReadVector3() {
  constexpr float kFarthest = 1e5f;
  if (!Take(sizeof(engine::Vec3))) return engine::Vec3(0);
  const auto value = Get<engine::Vec3>(m_iIOPos - sizeof(engine::Vec3));
  // NaN fails this comparison too.
  const auto sound = [](float part) { return std::abs(part) <= kFarthest; };
  return sound(value.x) && sound(value.y) && sound(value.z) ? value : engine::Vec3(0);
}

engine::Quat Packet::ReadQuaternion() {
  if (!Take(sizeof(engine::Vec4))) return engine::kNoRotation;
  const auto value = Get<engine::Vec4>(m_iIOPos - sizeof(engine::Vec4));
  const float length = value.x * value.x + value.y * value.y + value.z * value.z + value.w * value.w;
  if (!std::isfinite(length) || length <= 0) return engine::kNoRotation;
  // The message holds x, y, z, w, but the constructor takes w first.
  const engine::Quat rotation(value.w, value.x, value.y, value.z);
  return std::abs(length - 1) < 1e-3f ? rotation : glm::normalize(rotation);  // else it would stretch what it turns
}

}  // namespace client
