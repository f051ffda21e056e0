/*
 * Parses JSON with RapidJSON into a tree and reads values from it. JsonDocument::parse copies the
 * text into an Impl, whose reader sends its events through DepthGuard into the document. Json is
 * an untyped pointer to one value of that tree; its lookups give an empty Json where nothing fits,
 * so calls can be chained without tests. The tree and its strings live in the Impl, so another
 * parse ends the life of Json values taken before.
 */
#include "engine/data/json.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/data/place.h"

namespace engine {
namespace {

using Value = rapidjson::Value;

// Deeper than any table or scene; keeps hostile nesting from using up the stack when a tree is walked.
constexpr int kDeepest = 512;
// In place, strings need no copies; iterative, nesting doesn't use the call stack; numbers as
// strings arrive at RawNumber.
constexpr unsigned kFlags =
    rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag;

template <class Number>
std::optional<Number> numberFrom(std::string_view text) {
  Number number{};
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // The whole text must be used up, so "1.5" is no integer, and a number out of range gives
  // nothing.
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

// Hands everything on to the document, until it gets too deep.
class DepthGuard {
 public:
  explicit DepthGuard(rapidjson::Document& document) : document_(document) {}
  bool tooDeep() const { return depth_ > kDeepest; }

  bool Null() { return document_.Null(); }
  bool Bool(bool value) { return document_.Bool(value); }
  // Numbers come as texts: the parser itself makes a huge one of "0e99".
  bool Int(int) { return false; }
  bool Uint(unsigned) { return false; }
  bool Int64(std::int64_t) { return false; }
  bool Uint64(std::uint64_t) { return false; }
  bool Double(double) { return false; }
  bool RawNumber(const char* text, rapidjson::SizeType size, bool) {
    const std::string_view number(text, size);
    // Tried from narrow to wide, so whole numbers stay exact: 9223372036854775808 is too large for
    // the first and becomes a Uint64, while "1e3" becomes a double. What even a double can't hold,
    // such as "1e999", reads as 0.
    if (const auto whole = numberFrom<std::int64_t>(number)) return document_.Int64(*whole);
    if (const auto large = numberFrom<std::uint64_t>(number)) return document_.Uint64(*large);
    return document_.Double(numberFrom<double>(number).value_or(0));
  }
  bool String(const char* text, rapidjson::SizeType size, bool copy) { return document_.String(text, size, copy); }
  bool Key(const char* text, rapidjson::SizeType size, bool copy) { return document_.Key(text, size, copy); }
  bool StartObject() { return enter() && document_.StartObject(); }
  bool StartArray() { return enter() && document_.StartArray(); }
  bool EndObject(rapidjson::SizeType count) { return --depth_, document_.EndObject(count); }
  bool EndArray(rapidjson::SizeType count) { return --depth_, document_.EndArray(count); }

 private:
  // The 513th level returns false, which stops the parser before the document hears of it. The
  // depth stays at 513, so tooDeep() can tell this stop from a syntax error.
  bool enter() { return ++depth_ <= kDeepest; }

  rapidjson::Document& document_;
  int depth_ = 0;
};

const Value& valueOf(const void* value) { return *static_cast<const Value*>(value); }

std::string_view textOf(const Value& value) { return {value.GetString(), value.GetStringLength()}; }

// Converting a double outside the range of int64 is undefined, so large values are first reduced
// modulo 2^64 and then given back their sign: 2^64 + 4096 gives 4096, and its negative gives
// -4096.
std::int64_t lowBits(double value) {
  constexpr double kTwo63 = 9223372036854775808.0;
  if (!std::isfinite(value)) return 0;
  if (std::abs(value) < kTwo63) return static_cast<std::int64_t>(value);
  const double rest = std::fmod(std::abs(value), 2 * kTwo63);
  const auto bits = static_cast<std::uint64_t>(rest);
  return static_cast<std::int64_t>(value < 0 ? 0 - bits : bits);
}

// Four hex digits of an escape as a UTF-16 unit; -1 where there is none.
int escapedUnit(std::string_view text, std::size_t at) {
  if (at + 6 > text.size() || text[at] != '\\' || text[at + 1] != 'u') return -1;
  int unit = 0;
  for (char c : text.substr(at + 2, 4)) {
    // c | 32 turns 'A' to 'F' into small letters, so both cases count from 10 to 15.
    const int digit = c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
    if (digit < 0) return -1;
    unit = unit * 16 + digit;
  }
  return unit;
}

bool isLead(int unit) { return unit >= 0xd800 && unit < 0xdc00; }
bool isTrail(int unit) { return unit >= 0xdc00 && unit < 0xe000; }

// Players' texts that were cut inside an emoji carry half a pair; one of them must not cost the whole reply.
std::string replaceHalfPairs(std::string_view text) {
  std::string result(text);
  for (std::size_t at = 0; at + 1 < result.size();) {
    if (result[at] != '\\') {
      ++at;
      continue;
    }
    const int unit = escapedUnit(result, at);
    if (isLead(unit) && isTrail(escapedUnit(result, at + 6))) {
      // A whole pair takes two escapes of 6 characters and is passed over unchanged.
      at += 12;
    } else {
      // Four digits replace four, so the length stays and error offsets still fit the text given
      // to parse.
      if (isLead(unit) || isTrail(unit)) result.replace(at + 2, 4, "fffd");
      // Passing the backslash together with the character behind it keeps an escaped backslash
      // followed by "ud83d" from being read as an escape.
      at += 2;
    }
  }
  return result;
}

}  // namespace

bool Json::isNull() const { return value_ != nullptr && valueOf(value_).IsNull(); }
bool Json::isObject() const { return value_ != nullptr && valueOf(value_).IsObject(); }
bool Json::isArray() const { return value_ != nullptr && valueOf(value_).IsArray(); }
bool Json::isNumber() const { return value_ != nullptr && valueOf(value_).IsNumber(); }
bool Json::isText() const { return value_ != nullptr && valueOf(value_).IsString(); }
bool Json::isBool() const { return value_ != nullptr && valueOf(value_).IsBool(); }

std::size_t Json::size() const {
  if (isObject()) return valueOf(value_).MemberCount();
  return isArray() ? valueOf(value_).Size() : 0;
}

Json Json::operator[](std::string_view key) const {
  if (!isObject()) return {};
  // Searches from the front, so the first of several equal keys wins, and each lookup costs time
  // in proportion to the members.
  for (const auto& member : valueOf(value_).GetObject()) {
    if (textOf(member.name) == key) return Json(&member.value);
  }
  return {};
}

Json Json::operator[](std::size_t index) const {
  // A negative index from the int overload arrives as a huge number and ends here too.
  if (!isArray() || index >= size()) return {};
  return Json(&valueOf(value_)[static_cast<rapidjson::SizeType>(index)]);
}

// The same index names the same member in key() and member(), which is how to walk an object.
std::string_view Json::key(std::size_t index) const {
  if (!isObject() || index >= size()) return {};
  return textOf((valueOf(value_).MemberBegin() + static_cast<std::ptrdiff_t>(index))->name);
}

Json Json::member(std::size_t index) const {
  if (!isObject() || index >= size()) return {};
  return Json(&(valueOf(value_).MemberBegin() + static_cast<std::ptrdiff_t>(index))->value);
}

// Keeps the low 32 bits: 4294967301 reads as 5.
int Json::asInt() const { return static_cast<int>(static_cast<std::uint32_t>(asInt64())); }

std::int64_t Json::asInt64() const {
  if (!isNumber()) return 0;
  const Value& value = valueOf(value_);
  if (value.IsInt64()) return value.GetInt64();
  // An unsigned number above the signed range wraps: 18446744073709551615 reads as -1.
  return value.IsUint64() ? static_cast<std::int64_t>(value.GetUint64()) : lowBits(value.GetDouble());
}

float Json::asFloat() const {
  const double value = asDouble();
  // A value beyond the range of float, such as 1e39, reads as 0 instead of being converted.
  return std::abs(value) <= std::numeric_limits<float>::max() ? static_cast<float>(value) : 0.0f;
}

double Json::asDouble() const { return isNumber() ? valueOf(value_).GetDouble() : 0.0; }
bool Json::asBool() const { return isBool() && valueOf(value_).GetBool(); }
std::string_view Json::asText() const { return isText() ? textOf(valueOf(value_)) : std::string_view(); }

std::string Json::write() const {
  if (value_ == nullptr) return "null";
  rapidjson::StringBuffer buffer;
  rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
  valueOf(value_).Accept(writer);
  return {buffer.GetString(), buffer.GetSize()};
}

// Strings are decoded in place and point into the buffer.
struct JsonDocument::Impl {
  explicit Impl(std::string_view text)
      : buffer(text), allocator(std::clamp<std::size_t>(text.size() * 2, 256, 64 * 1024)), document(&allocator) {}

  // The error text, or nothing.
  std::string read(std::string_view text) {
    rapidjson::Reader reader;
    rapidjson::InsituStringStream stream(buffer.data());
    std::string error;
    auto fill = [&](rapidjson::Document& target) {
      DepthGuard guard(target);
      const rapidjson::ParseResult result = reader.Parse<kFlags>(stream, guard);
      code = result.Code();
      if (result) return true;
      // The place is looked up in the caller's text, since decoding has already overwritten parts
      // of the buffer.
      error = placeIn(text, result.Offset()) + ": " +
              (guard.tooDeep() ? "nested too deeply" : rapidjson::GetParseError_En(result.Code()));
      return false;
    };
    // Populate takes the finished value as the root only if fill returns true.
    document.Populate(fill);
    return error;
  }

  // The document uses the allocator and points into the buffer, so both are declared before it and
  // destroyed after it.
  std::string buffer;
  rapidjson::MemoryPoolAllocator<> allocator;
  rapidjson::Document document;
  rapidjson::ParseErrorCode code = rapidjson::kParseErrorNone;
};

JsonDocument::JsonDocument() = default;
JsonDocument::~JsonDocument() = default;
JsonDocument::JsonDocument(JsonDocument&&) noexcept = default;
JsonDocument& JsonDocument::operator=(JsonDocument&&) noexcept = default;

bool JsonDocument::parse(std::string_view text) {
  // A byte order mark isn't JSON. Places in error messages count from behind it.
  if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
  auto read = std::make_unique<Impl>(text);
  error_ = read->read(text);
  if (read->code == rapidjson::kParseErrorStringUnicodeSurrogateInvalid) {
    const std::string mended = replaceHalfPairs(text);
    // Needs a new Impl because the first try has altered its buffer. The new one holds its own
    // copy, so mended may go.
    read = std::make_unique<Impl>(mended);
    error_ = read->read(mended);
  }
  // After a failure the earlier document is gone too, and root() gives an empty Json.
  impl_ = error_.empty() ? std::move(read) : nullptr;
  return impl_ != nullptr;
}

// The cast to Value comes first because valueOf turns the untyped pointer back into exactly that
// type.
Json JsonDocument::root() const { return impl_ ? Json(static_cast<const Value*>(&impl_->document)) : Json(); }

}  // namespace engine
