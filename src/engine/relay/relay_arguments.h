#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

#include "engine/data/bytes.h"

namespace engine {

// What a call to another device carries: whole numbers of 32 and 64 bits, and bytes. Each value says its type, so that
// arguments which don't fit their receiver are noticed. A list comes last: it is all further numbers.
using RelayBytes = std::span<const std::uint8_t>;

namespace detail {

inline void writeRelayValue(ByteWriter& writer, std::int32_t value) {
  writer.write<char>('i').write<std::int32_t>(value);
}
inline void writeRelayValue(ByteWriter& writer, std::int64_t value) {
  writer.write<char>('l').write<std::int64_t>(value);
}
inline void writeRelayValue(ByteWriter& writer, RelayBytes value) {
  writer.write<char>('b').write<std::uint32_t>(static_cast<std::uint32_t>(value.size()));
  writer.bytes({reinterpret_cast<const char*>(value.data()), value.size()});
}
inline void writeRelayValue(ByteWriter& writer, const std::vector<std::int32_t>& values) {
  for (const std::int32_t value : values) writeRelayValue(writer, value);
}

inline bool readRelayValue(ByteReader& reader, std::int32_t& value) {
  const bool fits = reader.read<char>() == 'i';
  value = reader.read<std::int32_t>();
  return fits;
}
inline bool readRelayValue(ByteReader& reader, std::int64_t& value) {
  const bool fits = reader.read<char>() == 'l';
  value = reader.read<std::int64_t>();
  return fits;
}
inline bool readRelayValue(ByteReader& reader, RelayBytes& value) {
  const bool fits = reader.read<char>() == 'b';
  const std::string_view bytes = reader.bytes(reader.read<std::uint32_t>());
  value = {reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()};
  return fits;
}
inline bool readRelayValue(ByteReader& reader, std::vector<std::int32_t>& values) {
  while (reader.remaining() > 0) {
    if (!readRelayValue(reader, values.emplace_back()) || reader.failed()) return false;
  }
  return true;
}

}  // namespace detail

template <class... A>
std::string packRelayArguments(const A&... arguments) {
  ByteWriter writer;
  (detail::writeRelayValue(writer, arguments), ...);
  return writer.take();
}

// Calls the function with the packed arguments; false where they aren't what it takes.
template <class... A, class Function>
bool callWithRelayArguments(std::string_view packed, Function&& function) {
  ByteReader reader(packed);
  std::tuple<std::remove_cvref_t<A>...> values;
  const auto read = [&reader](auto&... value) { return (detail::readRelayValue(reader, value) && ...); };
  if (!std::apply(read, values) || reader.failed() || reader.remaining() > 0) return false;
  std::apply(function, values);
  return true;
}

}  // namespace engine
