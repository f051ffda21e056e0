#pragma once

#include <bit>
#include <cstddef>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

template <class T>
concept PlainNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

// Reads little-endian numbers and never leaves its bytes: what lies behind the end reads as 0,
// and from then on everything does, so that a caller may test failed() once, at the end.
class ByteReader {
 public:
  explicit ByteReader(std::string_view bytes) : bytes_(bytes) {}

  template <PlainNumber T>
  T read() {
    const std::string_view source = bytes(sizeof(T));
    if (source.empty()) return T{};
    if constexpr (std::is_same_v<T, bool>) {
      return source[0] != 0;
    } else {
      T value;
      std::memcpy(&value, source.data(), sizeof(T));
      return value;
    }
  }

  // Exactly so many bytes, or none.
  std::string_view bytes(std::size_t count) {
    if (count > remaining()) {
      failed_ = true;
      position_ = bytes_.size();
      return {};
    }
    position_ += count;
    return bytes_.substr(position_ - count, count);
  }

  void skip(std::size_t count) { bytes(count); }
  void fail() { bytes(remaining() + 1); }  // for what is there but makes no sense
  std::size_t position() const { return position_; }
  std::size_t remaining() const { return bytes_.size() - position_; }
  bool failed() const { return failed_; }

 private:
  std::string_view bytes_;
  std::size_t position_ = 0;
  bool failed_ = false;
};

// The type is always named at the call, since it decides the number of bytes: write<std::uint16_t>(7).
class ByteWriter {
 public:
  template <PlainNumber T>
  ByteWriter& write(std::type_identity_t<T> value) {
    char bytes[sizeof(T)];
    std::memcpy(bytes, &value, sizeof(T));
    content_.append(bytes, sizeof(T));
    return *this;
  }

  ByteWriter& bytes(std::string_view bytes) {
    content_.append(bytes);
    return *this;
  }

  std::size_t size() const { return content_.size(); }
  std::string_view view() const { return content_; }
  std::string take() { return std::exchange(content_, {}); }

 private:
  std::string content_;
};

}  // namespace engine
