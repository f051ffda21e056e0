/*
 * Reads length-prefixed texts and keeps the first error of a cursor.
 */
#include "shell/tables/object_stream_cursor.h"

#include <utility>

namespace client::object_stream {

std::string_view Cursor::Text() {
  std::uint32_t length = 0;
  // Low bits come first: 0xAC 0x02 gives 44 + 2 * 128 = 300.
  for (int shift = 0; shift < 35; shift += 7) {
    const auto byte = Read<std::uint8_t>();
    length |= static_cast<std::uint32_t>(byte & 0x7f) << shift;
    if ((byte & 0x80) == 0) break;
  }
  if (!Need(length)) return {};
  const std::string_view text = m_strBytes.substr(m_uAt, length);
  m_uAt += length;
  return text;
}

bool Cursor::Fail(std::string strError) {
  if (!Ok()) return false;
  m_strError = std::move(strError) + " (at byte " + std::to_string(m_uAt) + ")";
  // Nothing is left now, so loops over Left() end.
  m_uAt = m_strBytes.size();
  return false;
}

}  // namespace client::object_stream
