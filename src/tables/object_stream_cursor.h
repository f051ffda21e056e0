#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/bytes.h"
#include "tables/object_stream.h"

namespace client::object_stream {

// Walks over an object stream. After the first fault every read gives 0 and the error stays, so
// that callers need to look only where they loop or allocate.
class Cursor {
 public:
  explicit Cursor(std::string_view strBytes) : m_kBytes(strBytes) {}

  template <class T>
  T Read() {
    return m_kBytes.read<T>();
  }
  Record NextRecord() { return Read<Record>(); }
  std::string_view Text();  // its length stands before it, 7 bits a byte
  // Takes a record of that kind or fails.
  bool Expect(Record eRecord, std::string_view strWhat) {
    return NextRecord() == eRecord || Fail("no " + std::string(strWhat));
  }

  std::size_t Left() const { return m_kBytes.remaining(); }
  bool Ok() const { return !m_kBytes.failed(); }
  bool Fail(std::string_view strError);  // false, for callers to return
  std::string Error() const { return Ok() || !m_strError.empty() ? m_strError : "the file ends too early"; }

 private:
  engine::ByteReader m_kBytes;
  std::string m_strError;
};

}  // namespace client::object_stream
