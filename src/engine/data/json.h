#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A look at one value of a parsed text; valid while its JsonDocument lives.
// What is missing or of the wrong kind reads as 0, an empty text, false or an empty list.
class Json {
 public:
  Json() = default;
  explicit Json(const void* value) : value_(value) {}

  bool exists() const { return value_ != nullptr; }
  bool isNull() const;
  bool isObject() const;
  bool isArray() const;
  bool isNumber() const;
  bool isText() const;
  bool isBool() const;

  std::size_t size() const;  // members of an object or elements of an array
  Json operator[](std::string_view key) const;
  Json operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  Json operator[](std::size_t index) const;  // of an array
  Json operator[](int index) const { return (*this)[static_cast<std::size_t>(index)]; }
  std::string_view key(std::size_t index) const;  // of an object, in the order of the text
  Json member(std::size_t index) const;

  int asInt() const;  // fractions are cut off, too large numbers keep their low bits
  std::int64_t asInt64() const;
  float asFloat() const;
  double asDouble() const;
  bool asBool() const;
  std::string_view asText() const;

  std::string write() const;  // compact

 private:
  const void* value_ = nullptr;
};

class JsonDocument {
 public:
  JsonDocument();
  ~JsonDocument();
  JsonDocument(JsonDocument&&) noexcept;
  JsonDocument& operator=(JsonDocument&&) noexcept;

  // Any JSON value; false with the reason and place in error() where the text isn't one.
  bool parse(std::string_view text);
  Json root() const;
  const std::string& error() const { return error_; }

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
  std::string error_;
};

// Writes compact JSON in the order of the calls.
class JsonWriter {
 public:
  JsonWriter();
  ~JsonWriter();

  JsonWriter& beginObject();
  JsonWriter& endObject();
  JsonWriter& beginArray();
  JsonWriter& endArray();
  JsonWriter& key(std::string_view name);
  JsonWriter& value(std::string_view text);
  JsonWriter& value(const char* text) { return value(std::string_view(text)); }
  JsonWriter& value(bool flag);
  JsonWriter& value(int number);
  JsonWriter& value(std::int64_t number);
  JsonWriter& value(std::uint32_t number);
  JsonWriter& value(std::uint64_t number);
  JsonWriter& value(float number);
  JsonWriter& value(double number);
  JsonWriter& null();
  JsonWriter& raw(std::string_view json);  // a piece that is JSON already

  template <class T>
  JsonWriter& member(std::string_view name, const T& content) {
    return key(name).value(content);
  }
  std::string take();

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace engine
