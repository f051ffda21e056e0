#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <span>
#include <type_traits>

namespace client {

// Writes or reads one message between devices: a header of seven bytes (length of the data,
// an id, a checksum that stays 0, a spare byte), then the data. Everything is little-endian.
class ByteArrayGenerator {
 public:
  static constexpr std::size_t m_iHeaderSize = 7;
  static constexpr std::size_t m_iBufferSize = 2048;

  // Starts a new message.
  void Clear(std::uint16_t protocolID);
  template <std::integral T>
  void Write(T value);
  // Header and data, as they lie here until the next message.
  std::span<const std::uint8_t> GetPacketBuffer() const { return {m_Buffer.data(), m_iEnd}; }

  // Takes a received message. One that can't be whole is refused.
  bool CopyBuffer(std::span<const std::uint8_t> src);
  std::uint16_t GetID() const { return static_cast<std::uint16_t>(Load(kIdPlace, 2)); }
  // A field that isn't wholly there reads as the given value.
  template <std::integral T>
  T Read(T atEnd);

 private:
  static constexpr std::size_t kLengthPlace = 0;
  static constexpr std::size_t kIdPlace = 2;

  void Store(std::size_t place, std::uint64_t value, std::size_t size);
  std::uint64_t Load(std::size_t place, std::size_t size) const;

  std::array<std::uint8_t, m_iBufferSize> m_Buffer{};
  std::size_t m_iIOPos = m_iHeaderSize;
  std::size_t m_iEnd = m_iHeaderSize;
};

template <std::integral T>
void ByteArrayGenerator::Write(T value) {
  Store(m_iEnd, static_cast<std::make_unsigned_t<T>>(value), sizeof(T));
  m_iEnd += sizeof(T);
  Store(kLengthPlace, m_iEnd - m_iHeaderSize, 2);
}

template <std::integral T>
T ByteArrayGenerator::Read(T atEnd) {
  const std::size_t place = m_iIOPos;
  if (sizeof(T) > m_iEnd - place) {
    m_iIOPos = m_iEnd;
    return atEnd;
  }
  m_iIOPos += sizeof(T);
  return static_cast<T>(Load(place, sizeof(T)));
}

}  // namespace client
