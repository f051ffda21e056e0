#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"

namespace client {

// Dates travel as "yyyy-MM-dd HH:mm:ss". False, and the old value, where there is none to read.
bool ReadDate(engine::DateTime& date, const engine::Json& kValue);

}  // namespace client

template <>
struct engine::ValueTraits<engine::DateTime> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(DateTime& value, Json json, const BindContext&) { client::ReadDate(value, json); }
  static void write(const DateTime& value, JsonWriter& writer) { writer.value(value.format()); }
};

namespace client {

const engine::BindContext& ReplyPlace();

// Fills a described record. What the reply lacks keeps its value.
template <class T>
void ReadRecord(T& kRecord, const engine::Json& objData) {
  for (const engine::Field& field : engine::descriptionOf<T>().fields()) {
    const engine::Json value = objData[field.name];
    if (value.exists() && !value.isNull()) field.type->read(field.in(&kRecord), value, ReplyPlace());
  }
}

// The records of a list; elements of other kinds are left out.
template <class T>
std::vector<T> ReadRecords(const engine::Json& arrData) {
  std::vector<T> records;
  records.reserve(arrData.size());
  for (std::size_t i = 0; i < arrData.size(); ++i) {
    if (arrData[i].isObject()) ReadRecord(records.emplace_back(), arrData[i]);
  }
  return records;
}

// Server times are UTC. Shown times are the device's, minutes of its offset included.
engine::DateTime ToLocalTime(engine::DateTime dateUTC);

// What somebody has typed. It ends at so many characters, more than any input takes; an escape counts as one.
inline constexpr std::size_t kLongestTyped = 1000;
std::string ReadText(const engine::Json& kValue, std::string (*funcDecode)(std::string) = nullptr);
std::string ReadMessage(const engine::Json& kValue);  // line feeds and quotes come with a backslash in front
bool IsMessageWhole(const engine::Json& kValue);      // none of it is cut off there

// Replaces "\uXXXX" by the character that it names, pairs included; what names none stays.
std::string ParseUTF32(std::string_view strText);

}  // namespace client
