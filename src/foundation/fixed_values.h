/*
 * Lets fixed-point numbers, vectors and rotations be read from JSON and written back like other
 * field values. Vectors leave the parsing to the float vector of the same size, and rotations
 * leave it to IVector3, so each type only converts at the border.
 */
#pragma once

#include "engine/scene/value_type.h"
#include "fixed/iquaternion.h"

// Fixed-point numbers as fields of templates and tables. They go through single precision: that decides the raw value
// which two devices must share.
namespace engine {

template <>
struct ValueTraits<client::IFloat> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::IFloat& value, Json json, const BindContext& context) {
    // Returns before the assignment, so the field keeps the value it had.
    if (!json.isNumber()) return context.problem("a number is expected");
    value = client::IFloat::Create(static_cast<float>(json.asDouble()));
  }
  static void write(const client::IFloat& value, JsonWriter& writer) { writer.value(value.AsFloat()); }
};

template <>
struct ValueTraits<client::IVector2> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::IVector2& value, Json json, const BindContext& context) {
    // Starts from the present value, so a part that the float reader leaves alone keeps it.
    Vec2 read = value.AsVector2();
    ValueTraits<Vec2>::read(read, json, context);
    value = client::IVector2::Create(read.x, read.y);
  }
  static void write(const client::IVector2& value, JsonWriter& writer) {
    ValueTraits<Vec2>::write(value.AsVector2(), writer);
  }
};

template <>
struct ValueTraits<client::IVector3> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::IVector3& value, Json json, const BindContext& context) {
    Vec3 read = value.AsVector3();
    ValueTraits<Vec3>::read(read, json, context);
    value = client::IVector3::Create(read);
  }
  static void write(const client::IVector3& value, JsonWriter& writer) {
    ValueTraits<Vec3>::write(value.AsVector3(), writer);
  }
};

// Three Euler angles.
template <>
struct ValueTraits<client::IQuaternion> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::IQuaternion& value, Json json, const BindContext& context) {
    // Starts from fresh angles, not from those of the present rotation.
    client::IVector3 angles;
    ValueTraits<client::IVector3>::read(angles, json, context);
    value = client::IQuaternion::Euler(angles);
  }
  static void write(const client::IQuaternion& value, JsonWriter& writer) {
    // One rotation has several sets of Euler angles, so the written ones may differ from those
    // once read and still mean the same turn.
    ValueTraits<client::IVector3>::write(value.ToEulerAngles(), writer);
  }
};

}  // namespace engine
