/*
 * Finds described fields and operations by name, and walks the field list to read, write or copy a
 * whole record. Each walk adds a field's offset to the record's address and hands the result to
 * the field's ValueType, which does the typed work. The helpers further down turn JSON into enums,
 * vectors, rotations and colours and back. What they can't accept is reported through the
 * BindContext, and reading then goes on with the next field.
 */
#include "engine/scene/description.h"

#include <variant>

#include "engine/core/find.h"
#include "engine/scene/argument.h"

namespace engine {

const Field* Description::findField(std::string_view name) const { return findBy(fields_, name, &Field::name); }

const Operation* Description::findOperation(std::string_view name) const {
  return findBy(operations_, name, &Operation::name);
}

// An argument that holds neither number type, such as a text, an object or nothing, counts as 0.
// An operation that takes a bool then gets false.
double Description::numberOf(const Argument& argument) {
  if (const int* whole = std::get_if<int>(&argument)) return *whole;
  if (const float* number = std::get_if<float>(&argument)) return *number;
  return 0;
}

// Only the address of the type is kept, so it must outlive the description. The new field has to
// go to the end, because child() marks fields_.back() as expected right after this call.
Description& Description::add(std::string_view name, std::string_view path, std::ptrdiff_t offset,
                              const ValueType& type) {
  fields_.push_back({std::string(name), std::string(path), offset, &type});
  return *this;
}

Description& Description::add(std::string_view name, std::function<void(Component&, const Argument&)> call) {
  operations_.push_back({std::string(name), std::move(call)});
  return *this;
}

namespace detail {

// The loop goes over the described fields, not over the JSON, so members that no field names are
// passed over without a report. The place grows with each level: the field "speed" read at "Ball"
// reports as "Ball.speed".
void readRecord(void* record, const Description& description, Json json, const BindContext& context) {
  if (!json.isObject()) return context.problem("an object is expected");
  for (const Field& field : description.fields()) {
    const Json value = json[field.name];
    if (value.exists()) field.type->read(field.in(record), value, {context.owner, context.place + "." + field.name});
  }
}

void writeRecord(const void* record, const Description& description, JsonWriter& writer) {
  writer.beginObject();
  for (const Field& field : description.fields()) {
    writer.key(field.name);
    field.type->write(field.in(record), writer);
  }
  writer.endObject();
}

// Offsets are applied to raw memory, so both records must be of the very class that the
// description belongs to.
void cloneRecord(void* to, const void* from, const Description& description) {
  for (const Field& field : description.fields()) field.type->clone(field.in(to), field.in(from));
}

// The result is the position in names, which must therefore follow the enum's values from 0
// without gaps: with "Left", "Right" the text "Right" gives 1. An unknown text is reported and
// gives 0, the same as the first name.
int enumFromText(std::string_view text, const char* const* names, std::size_t count, const BindContext& context) {
  for (std::size_t i = 0; i < count; ++i) {
    if (text == names[i]) return static_cast<int>(i);
  }
  context.problem("\"" + std::string(text) + "\" is no known name");
  return 0;
}

namespace {

template <class V>
void readNumbers(V& value, Json json, const BindContext& context) {
  constexpr int kCount = V::length();
  // Checked before anything is stored, so a list of the wrong length changes no part of the value.
  if (!json.isArray() || json.size() != kCount) {
    return context.problem("a list of " + std::to_string(kCount) + " numbers is expected");
  }
  for (int i = 0; i < kCount; ++i) value[i] = json[i].asFloat();
}

template <class V>
void writeNumbers(const V& value, JsonWriter& writer) {
  writer.beginArray();
  for (int i = 0; i < V::length(); ++i) writer.value(value[i]);
  writer.endArray();
}

}  // namespace

void readVector(Vec2& value, Json json, const BindContext& context) { readNumbers(value, json, context); }
void readVector(Vec3& value, Json json, const BindContext& context) { readNumbers(value, json, context); }
void readVector(Vec4& value, Json json, const BindContext& context) { readNumbers(value, json, context); }
// Content writes a rotation as three Euler angles, not as four numbers. The angles start from the
// present rotation, so a rejected list leads back to it.
void readVector(Quat& value, Json json, const BindContext& context) {
  Vec3 euler = toEuler(value);
  readNumbers(euler, json, context);
  value = fromEuler(euler);
}

void writeVector(const Vec2& value, JsonWriter& writer) { writeNumbers(value, writer); }
void writeVector(const Vec3& value, JsonWriter& writer) { writeNumbers(value, writer); }
void writeVector(const Vec4& value, JsonWriter& writer) { writeNumbers(value, writer); }
void writeVector(const Quat& value, JsonWriter& writer) { writeNumbers(toEuler(value), writer); }

void readColor(Color& value, Json json, const BindContext& context) {
  if (!json.isText()) return context.problem("a colour such as \"#FF8800\" is expected");
  value = parseColor(json.asText(), value);
}

}  // namespace detail
}  // namespace engine
