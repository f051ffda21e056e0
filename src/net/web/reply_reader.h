#pragma once

#include <string>

#include "engine/core/date_time.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"

// Dates travel as "yyyy-MM-dd HH:mm:ss". One that can't be read leaves the old value.
template <>
struct engine::ValueTraits<engine::DateTime> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(DateTime& value, Json json, const BindContext& context) {
    if (const auto date = DateTime::parse(json.asText())) {
      value = *date;
    } else {
      context.problem("a date is expected");
    }
  }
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

// The same for a single date; false when it stays as it was.
bool ReadDate(engine::DateTime& date, const engine::Json& kValue);

// Server times are UTC. Shown times are the device's, minutes of its offset included.
engine::DateTime ToLocalTime(engine::DateTime dateUTC);

// Typed texts: line feeds and quotes come with a backslash in front.
std::string ReadMessage(const engine::Json& kValue);

// Replaces "\uXXXX" by the character that it names, pairs included; what names none stays.
std::string ParseUTF32(std::string_view strText);

}  // namespace client
