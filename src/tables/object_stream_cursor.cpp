/*
 * Reads texts that carry their length and keeps the first fault of a walk over an object stream.
 */
#include "tables/object_stream_cursor.h"

namespace client::object_stream {

// The lowest bits come first, in at most five bytes: 0xAC 0x02 gives 44 + 2 * 128 = 300.
std::string_view Cursor::Text() {
  std::uint32_t length = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    const auto byte = Read<std::uint8_t>();
    length |= static_cast<std::uint32_t>(byte & 0x7f) << shift;
    if ((byte & 0x80) == 0) break;
  }
  return m_kBytes.bytes(length);
}

// Later faults are mere results of the first, so they don't replace its message.
bool Cursor::Fail(std::string_view strError) {
  if (Ok()) {
    m_strError = std::string(strError) + " at byte " + std::to_string(m_kBytes.position());
    m_kBytes.fail();
  }
  return false;
}

}  // namespace client::object_stream
