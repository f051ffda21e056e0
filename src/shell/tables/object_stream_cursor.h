#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

#include "shell/tables/object_stream.h"

namespace client::object_stream {

// Walks over the bytes of an object stream. After the first fault every read gives 0 and the
// error stays, so that callers need to look only where they loop or allocate.
class Cursor {
 public:
  explicit Cursor(std::string_view strBytes) : m_strBytes(strBytes) {}

  template <class T>
  T Read() {
    T value{};
    if (Need(sizeof value)) {
      std::memcpy(&value, m_strBytes.data() + m_uAt, sizeof value);
      m_uAt += sizeof value;
    }
    return value;
  }
  Record NextRecord() { return static_cast<Record>(Read<std::uint8_t>()); }
  std::string_view Text();  // its length stands before it, 7 bits a byte
  // Takes a record of that kind or fails.
  bool Expect(Record eRecord, std::string_view strWhat) {
    return NextRecord() == eRecord || Fail("a " + std::string(strWhat) + " is expected");
  }

  std::size_t Left() const { return m_strBytes.size() - m_uAt; }
  bool Ok() const { return m_strError.empty(); }
  bool Fail(std::string strError);
  const std::string& Error() const { return m_strError; }

 private:
  bool Need(std::size_t uCount) { return Ok() && (uCount <= Left() || Fail("the file ends too early")); }

  std::string_view m_strBytes;
  std::size_t m_uAt = 0;
  std::string m_strError;
};

}  // namespace client::object_stream
