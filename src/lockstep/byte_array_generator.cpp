/*
 * Lays numbers into a fixed buffer byte by byte and puts them together again, whatever the
 * device's own byte order; Clear and CopyBuffer set the places from which Write and Read go on.
 */
#include "lockstep/byte_array_generator.h"

#include <algorithm>
#include <cassert>

namespace client {

void ByteArrayGenerator::Clear(std::uint16_t protocolID) {
  std::fill_n(m_Buffer.begin(), m_iHeaderSize, std::uint8_t{0});
  Store(kIdPlace, protocolID, 2);
  m_iIOPos = m_iEnd = m_iHeaderSize;
}

bool ByteArrayGenerator::CopyBuffer(std::span<const std::uint8_t> src) {
  if (src.size() < m_iHeaderSize || src.size() > m_iBufferSize) return false;
  std::ranges::copy(src, m_Buffer.begin());
  m_iIOPos = m_iHeaderSize;
  // The stated length can't lead beyond what has come: if it says 20 and only 12 bytes are there,
  // the end is 12, not 27.
  m_iEnd = std::min<std::size_t>(src.size(), m_iHeaderSize + Load(kLengthPlace, 2));
  return true;
}

void ByteArrayGenerator::Store(std::size_t place, std::uint64_t value, std::size_t size) {
  assert(place + size <= m_iBufferSize);
  for (std::size_t i = 0; i < size; ++i) m_Buffer[place + i] = static_cast<std::uint8_t>(value >> (8 * i));
}

std::uint64_t ByteArrayGenerator::Load(std::size_t place, std::size_t size) const {
  std::uint64_t value = 0;
  // Widened before the shift, as a plain int couldn't be shifted by 32 or more.
  for (std::size_t i = 0; i < size; ++i) value |= std::uint64_t{m_Buffer[place + i]} << (8 * i);
  return value;
}

}  // namespace client
