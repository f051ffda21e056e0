#pragma once

#include <cstdint>
#include <string_view>

// The parts of the published MS-NRBF format that the data tables are made of. Both sides of the
// format, reader and writer, take their numbers and names from here.
namespace client::object_stream {

enum class Record : std::uint8_t {
  Header = 0,
  ClassWithId = 1,  // another object of a class that was described before
  SystemClass = 4,  // an object of the platform's own classes, with their description
  Class = 5,        // an object of a library's class, with its description
  Text = 6,
  Array = 7,
  PrimitiveTyped = 8,
  Reference = 9,
  Null = 10,
  End = 11,
  Library = 12,
};

enum class MemberType : std::uint8_t { Primitive = 0, Text = 1, Object = 2, SystemClass = 3, Class = 4 };

enum class Primitive : std::uint8_t { Int32 = 8, Int64 = 9, Single = 11 };

inline constexpr std::string_view kLibrary = "GameDataCommon";
inline constexpr std::string_view kInt32Class = "System.Int32";
inline constexpr std::string_view kTypeClass = "GameDataType";  // the type may be written as the enumeration
inline constexpr std::string_view kDictionaryClass = "System.Collections.Generic.Dictionary`2[[System.Int64";
inline constexpr std::string_view kPairClass = "System.Collections.Generic.KeyValuePair`2[[System.Int64";
inline constexpr std::string_view kComparerNamespace = "System.Collections.Generic.";
inline constexpr std::string_view kPairsMember = "KeyValuePairs";

}  // namespace client::object_stream
