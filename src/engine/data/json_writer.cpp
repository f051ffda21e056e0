/*
 * Builds compact JSON text by passing each call on to a RapidJSON writer, which sets commas and
 * colons and escapes strings. Calls must come in a valid order: in an object a key before each
 * value, each begin closed by its end, and one value at the top until take() empties the writer
 * for the next text.
 */
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <charconv>
#include <cmath>

#include "engine/data/json.h"

namespace engine {

struct JsonWriter::Impl {
  // The shortest digits that read back as the same number.
  template <class Number>
  void number(Number value) {
    // JSON has no infinity or NaN, so these are written as 0.
    if (!std::isfinite(value)) value = 0;
    char digits[32];
    // Picks the digits by the type of the number, so the float 0.1f is written as 0.1 and not with
    // the longer digits of its double value. The longest result for a double has 24 characters,
    // which fit in the array.
    const auto written = std::to_chars(digits, digits + sizeof digits, value);
    writer.RawValue(digits, static_cast<std::size_t>(written.ptr - digits), rapidjson::kNumberType);
  }

  // Declared before the writer, which is built with a reference to it.
  rapidjson::StringBuffer buffer;
  rapidjson::Writer<rapidjson::StringBuffer> writer{buffer};
};

namespace {

rapidjson::SizeType sizeOf(std::string_view text) { return static_cast<rapidjson::SizeType>(text.size()); }
// An empty view may have no data, which the writer doesn't take.
const char* dataOf(std::string_view text) { return text.empty() ? "" : text.data(); }

}  // namespace

JsonWriter::JsonWriter() : impl_(std::make_unique<Impl>()) {}
JsonWriter::~JsonWriter() = default;

JsonWriter& JsonWriter::beginObject() { return impl_->writer.StartObject(), *this; }
JsonWriter& JsonWriter::endObject() { return impl_->writer.EndObject(), *this; }
JsonWriter& JsonWriter::beginArray() { return impl_->writer.StartArray(), *this; }
JsonWriter& JsonWriter::endArray() { return impl_->writer.EndArray(), *this; }
JsonWriter& JsonWriter::key(std::string_view name) { return impl_->writer.Key(dataOf(name), sizeOf(name)), *this; }

JsonWriter& JsonWriter::value(std::string_view text) { return impl_->writer.String(dataOf(text), sizeOf(text)), *this; }

JsonWriter& JsonWriter::value(bool flag) { return impl_->writer.Bool(flag), *this; }
JsonWriter& JsonWriter::value(int number) { return impl_->writer.Int(number), *this; }
JsonWriter& JsonWriter::value(std::int64_t number) { return impl_->writer.Int64(number), *this; }
JsonWriter& JsonWriter::value(std::uint32_t number) { return impl_->writer.Uint(number), *this; }
JsonWriter& JsonWriter::value(std::uint64_t number) { return impl_->writer.Uint64(number), *this; }
JsonWriter& JsonWriter::value(float number) { return impl_->number(number), *this; }
JsonWriter& JsonWriter::value(double number) { return impl_->number(number), *this; }
JsonWriter& JsonWriter::null() { return impl_->writer.Null(), *this; }

JsonWriter& JsonWriter::raw(std::string_view json) {
  // The piece is copied without being parsed, so it must be one complete JSON value; commas around
  // it are still set by the writer.
  return impl_->writer.RawValue(dataOf(json), json.size(), rapidjson::kObjectType), *this;
}

// Call it once the outermost value is closed, since it returns whatever has been written so far.
// Clearing the buffer alone isn't enough: the writer also remembers its nesting and that it has a
// top value, which Reset forgets.
std::string JsonWriter::take() {
  std::string text(impl_->buffer.GetString(), impl_->buffer.GetSize());
  impl_->buffer.Clear();
  impl_->writer.Reset(impl_->buffer);
  return text;
}

}  // namespace engine
