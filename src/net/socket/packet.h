#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <limits>
#include <string_view>
#include <type_traits>

#include "engine/core/math.h"

namespace client {

enum class Protocol : std::uint16_t;

// One message of the game socket: body length (2 bytes), id (2), checksum (2) and a spare byte,
// then the body. The checksum is the number of 1 bits in the body; its low byte masks the body.
// Numbers lie in the little-endian order of memory.
class Packet {
 public:
  static constexpr std::size_t PACKETBUFFERSIZE = 4096;
  static constexpr std::size_t PACKETHEADERSIZE = 7;
  static constexpr std::size_t kMaxBody = PACKETBUFFERSIZE - PACKETHEADERSIZE;

  Packet() = default;
  explicit Packet(Protocol eID) { Put(2, eID); }

  // The whole length that a message's first bytes announce.
  static std::size_t AnnouncedLength(std::string_view header);

  Protocol GetID() const { return Get<Protocol>(2); }
  std::string_view GetBody() const { return {m_packetBuffer.data() + PACKETHEADERSIZE, GetDataLength()}; }

  // --- to send: filled, then sealed once ---

  // Whole or not at all. Texts are cut to 255 bytes at a whole character.
  template <class T>
  void Write(const T& value);
  void WriteBytes(std::string_view bytes);
  bool IsOverfull() const { return m_bOverfull; }  // something had no room: it must not be sent
  std::string_view Seal();                         // with checksum and mask, as it travels

  // --- received: loaded, unmasked once by IsValidCRC, then read ---

  void CopyBuffer(std::string_view message);  // one whole message
  bool IsValidCRC();

  // At the message's end, and for a field that would run past it, -1, 0, false, no text and the
  // like are read. A text lives as long as the packet's content.
  template <class T>
  T Read();
  bool IsEnd() const { return m_iIOPos >= m_iEnd; }
  std::size_t GetLeft() const { return m_iEnd - m_iIOPos; }
  void SkipToEnd() { m_iIOPos = m_iEnd; }

  // What the avatar record reads and writes.
  std::int32_t ReadInt() { return Read<std::int32_t>(); }
  std::uint8_t ReadByte() { return Read<std::uint8_t>(); }
  void WriteInt(std::int32_t iValue) { Write(iValue); }
  void WriteByte(std::uint8_t byValue) { Write(byValue); }

 private:
  template <class T>
  T Get(std::size_t iPos) const {
    T value;
    std::memcpy(&value, m_packetBuffer.data() + iPos, sizeof(T));
    return value;
  }
  template <class T>
  void Put(std::size_t iPos, T value) {
    std::memcpy(m_packetBuffer.data() + iPos, &value, sizeof(T));
  }
  std::size_t GetDataLength() const { return m_iEnd - PACKETHEADERSIZE; }
  bool Take(std::size_t iSize);  // false, and at the end, when fewer bytes are left
  std::string_view ReadText();
  engine::Vec3 ReadVector3();
  engine::Quat ReadQuaternion();

  std::array<char, PACKETBUFFERSIZE> m_packetBuffer{};
  std::size_t m_iIOPos = PACKETHEADERSIZE;  // of the next field to read
  std::size_t m_iEnd = PACKETHEADERSIZE;    // of the body written or received
  bool m_bOverfull = false;
};

template <class T>
void Packet::Write(const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    WriteByte(value ? 1 : 0);
  } else if constexpr (std::is_same_v<T, engine::Quat>) {
    Write(engine::Vec4(value.x, value.y, value.z, value.w));
  } else if constexpr (std::is_convertible_v<T, std::string_view>) {
    static_assert(std::is_same_v<T, std::string_view>, "texts are written as views");
  } else {
    static_assert(std::is_arithmetic_v<T> || std::is_same_v<T, engine::Vec3> || std::is_same_v<T, engine::Vec4>);
    WriteBytes({reinterpret_cast<const char*>(&value), sizeof(T)});
  }
}
template <>
void Packet::Write(const std::string_view& strText);

template <class T>
T Packet::Read() {
  if constexpr (std::is_same_v<T, bool>) {
    return ReadByte() == 1;
  } else if constexpr (std::is_same_v<T, engine::Vec3>) {
    return ReadVector3();
  } else if constexpr (std::is_same_v<T, engine::Quat>) {
    return ReadQuaternion();
  } else if constexpr (std::is_same_v<T, std::string_view>) {
    return ReadText();
  } else {
    static_assert(std::is_arithmetic_v<T>);
    if (Take(sizeof(T))) return Get<T>(m_iIOPos - sizeof(T));
    if constexpr (std::is_floating_point_v<T>) return std::numeric_limits<T>::max();
    return std::is_signed_v<T> ? static_cast<T>(-1) : T{};
  }
}

}  // namespace client
