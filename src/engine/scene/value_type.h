/*
 * Gives code that knows only a field's address the means to read it from JSON, write it, copy it
 * or clone it. ValueTraits holds the typed operations and is picked by specialisation at compile
 * time; valueTypeOf wraps them in functions on void pointers and keeps one table for each type.
 * Lists and records reach the types inside them through further tables and descriptions, so
 * nesting needs no code of its own. A read that meets the wrong kind of JSON reports through
 * BindContext and returns, without throwing. Cloning differs from copying just where references
 * are involved, directly or inside a list or record.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/data/json.h"

namespace engine {

class Component;
class Description;
class SceneObject;
struct ClassInfo;

template <class T>
const ClassInfo& classOf();
template <class T>
const Description& descriptionOf();

// Where a value is read: whose field it is, and whom to tell about a fault.
struct BindContext {
  SceneObject* owner = nullptr;  // none for plain records
  std::string place;             // file and path, for the log line

  void problem(std::string_view what) const;
};

enum class ValueKind { Bool, Int, Float, Text, Vector, Color, Record, List, Object, Component, Other };

// What generic code can do with a field, whatever its type: the operations work on the field's address.
struct ValueType {
  ValueKind kind;
  std::size_t size;
  bool isSigned;
  // The addresses must be those of living objects of exactly this type: they are cast without a
  // check, and values are assigned to, not constructed.
  void (*read)(void* value, Json json, const BindContext& context);
  void (*write)(const void* value, JsonWriter& writer);
  void (*copy)(void* to, const void* from);                       // plain assignment
  void (*clone)(void* to, const void* from);                      // references into the cloned tree follow it
  // From here on null means that the type has no such operation, so test before calling. A
  // reference to a whole object has refer but no componentClass.
  const ClassInfo* (*componentClass)() = nullptr;                 // of a reference to a component
  bool (*refer)(void* reference, SceneObject* object) = nullptr;  // false where the object lacks the component
  bool (*refersToNothing)(const void* reference) = nullptr;
  const Description* (*record)() = nullptr;  // of a described record, or of a list's elements
  // A function instead of a plain pointer, so the element's table is asked for only on use. A
  // record that holds a list of its own type would otherwise need its table while that is still
  // being built.
  const ValueType* (*element)() = nullptr;   // of a list
  std::size_t (*listSize)(const void* list) = nullptr;
  // The address holds until the list is resized, which may move all items. The index isn't checked
  // and must be below listSize.
  void* (*listItem)(void* list, std::size_t index) = nullptr;
  void (*listResize)(void* list, std::size_t count) = nullptr;
};

// Types of other libraries join by specialising this: kind, read, write; clone only where needed.
template <class T>
struct ValueTraits;

namespace detail {

SceneObject* findForBinding(const BindContext& context, std::string_view path);
template <class T>
T* componentOn(const SceneObject& object);  // stands with SceneObject
SceneObject* cloneTarget(SceneObject* original);
Component* cloneTarget(Component* original);
void writeObjectPath(const SceneObject* object, JsonWriter& writer);

void readVector(Vec2& value, Json json, const BindContext& context);
void readVector(Vec3& value, Json json, const BindContext& context);
void readVector(Vec4& value, Json json, const BindContext& context);
void readVector(Quat& value, Json json, const BindContext& context);  // three Euler angles
void writeVector(const Vec2& value, JsonWriter& writer);
void writeVector(const Vec3& value, JsonWriter& writer);
void writeVector(const Vec4& value, JsonWriter& writer);
void writeVector(const Quat& value, JsonWriter& writer);
void readColor(Color& value, Json json, const BindContext& context);

void readRecord(void* record, const Description& description, Json json, const BindContext& context);
void writeRecord(const void* record, const Description& description, JsonWriter& writer);
void cloneRecord(void* to, const void* from, const Description& description);
int enumFromText(std::string_view text, const char* const* names, std::size_t count, const BindContext& context);

// Met by a type whose static describe accepts a Description; this alone makes it a record with
// read, write and clone.
template <class T>
concept Described = requires(Description& d) {
  T::describe(d);
};
// enumNames(E) gives the names by value, so that content may write them.
template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
  enumNames(e);
};
template <class T>
inline constexpr bool kIsVector =
    std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> || std::is_same_v<T, Quat>;
template <class T>
inline constexpr bool kIsRef = false;
template <class T>
inline constexpr bool kIsRef<Ref<T>> = true;
template <class T>
inline constexpr bool kIsList = false;
template <class T>
inline constexpr bool kIsList<std::vector<T>> = true;

}  // namespace detail

// Numbers, flags and enums. Whatever is neither bool nor floating point counts as Int, enums
// included.
template <class T>
requires(std::is_arithmetic_v<T> || std::is_enum_v<T>) struct ValueTraits<T> {
  static constexpr ValueKind kind = std::is_same_v<T, bool>       ? ValueKind::Bool
                                    : std::is_floating_point_v<T> ? ValueKind::Float
                                                                  : ValueKind::Int;
  static void read(T& value, Json json, const BindContext& context) {
    if constexpr (detail::NamedEnum<T>) {
      // A named enum takes its name or its number: anything but text goes on to the number check
      // below.
      if (json.isText()) {
        // The argument's type finds the overload. If the names come back by value, the const
        // reference keeps them alive to the end of the block.
        const auto& names = enumNames(value);
        value = static_cast<T>(detail::enumFromText(json.asText(), std::data(names), std::size(names), context));
        return;
      }
    }
    // Flags and numbers don't stand in for each other: 1 is refused for a bool and true for an
    // int. A refused value leaves the field as it was.
    const bool fits = std::is_same_v<T, bool> ? json.isBool() : json.isNumber();
    if (!fits) return context.problem("a number or flag is expected");
    if constexpr (std::is_same_v<T, bool>) {
      value = json.asBool();
    } else if constexpr (std::is_floating_point_v<T>) {
      value = static_cast<T>(json.asDouble());
    } else {
      // Narrowed to the field's width, so 300 read into an unsigned 8-bit field is kept as 44 (300
      // - 256).
      value = static_cast<T>(json.asInt64());
    }
  }
  static void write(const T& value, JsonWriter& writer) {
    if constexpr (std::is_same_v<T, bool>) {
      writer.value(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      writer.value(value);
    } else {
      // Enums go out as numbers even when they have names; read takes both forms.
      writer.value(static_cast<std::int64_t>(value));
    }
  }
};

template <>
struct ValueTraits<std::string> {
  static constexpr ValueKind kind = ValueKind::Text;
  static void read(std::string& value, Json json, const BindContext& context) {
    if (!json.isText()) return context.problem("a text is expected");
    value = json.asText();
  }
  static void write(const std::string& value, JsonWriter& writer) { writer.value(std::string_view(value)); }
};

template <class T>
requires detail::kIsVector<T>
struct ValueTraits<T> {
  static constexpr ValueKind kind = ValueKind::Vector;
  static void read(T& value, Json json, const BindContext& context) { detail::readVector(value, json, context); }
  static void write(const T& value, JsonWriter& writer) { detail::writeVector(value, writer); }
};

template <>
struct ValueTraits<Color> {
  static constexpr ValueKind kind = ValueKind::Color;
  static void read(Color& value, Json json, const BindContext& context) { detail::readColor(value, json, context); }
  // The joined string lives until the end of the full expression, so the view stays valid for the
  // call.
  static void write(const Color& value, JsonWriter& writer) { writer.value(std::string_view("#" + colorText(value))); }
};

template <detail::Described T>
struct ValueTraits<T> {
  static constexpr ValueKind kind = ValueKind::Record;
  static void read(T& value, Json json, const BindContext& context) {
    detail::readRecord(&value, descriptionOf<T>(), json, context);
  }
  static void write(const T& value, JsonWriter& writer) { detail::writeRecord(&value, descriptionOf<T>(), writer); }
  static void clone(T& to, const T& from) {
    // Assignment comes first, since it also brings the members that aren't described. After
    // cloneRecord it would put the original's references back over the redirected ones.
    to = from;
    detail::cloneRecord(&to, &from, descriptionOf<T>());
  }
};

// Declared ahead because the list's clone below needs it before its definition.
template <class T>
const ValueType& valueTypeOf();

template <class T>
struct ValueTraits<std::vector<T>> {
  static constexpr ValueKind kind = ValueKind::List;
  static void read(std::vector<T>& list, Json json, const BindContext& context) {
    if (!json.isArray()) return context.problem("a list is expected");
    // Old items are dropped, not merged: two numbers read into a list of five leave two items.
    // Each starts as T{}, so a number that can't be read stays 0.
    list.assign(json.size(), T{});
    for (std::size_t i = 0; i < list.size(); ++i) ValueTraits<T>::read(list[i], json[i], context);
  }
  static void write(const std::vector<T>& list, JsonWriter& writer) {
    writer.beginArray();
    for (const T& item : list) ValueTraits<T>::write(item, writer);
    writer.endArray();
  }
  static void clone(std::vector<T>& to, const std::vector<T>& from) {
    to.assign(from.size(), T{});
    // Goes through the table because the item's traits may have no clone of their own; the table
    // then falls back to assignment.
    for (std::size_t i = 0; i < from.size(); ++i) valueTypeOf<T>().clone(&to[i], &from[i]);
  }
};

// A flag list packs its bits, so generic code can't point at one: write it as a list of numbers.
template <>
struct ValueTraits<std::vector<bool>>;

template <class T>
struct ValueTraits<Ref<T>> {
  static constexpr bool kObject = std::is_same_v<T, SceneObject>;
  static constexpr ValueKind kind = kObject ? ValueKind::Object : ValueKind::Component;
  // A path from the owner down ("Window/Label"), from the root ("/Lobby/Top"), or "template:NAME".
  static void read(Ref<T>& value, Json json, const BindContext& context) {
    if (json.isNull()) return value.reset();
    if (!json.isText()) return context.problem("a path is expected");
    SceneObject* object = detail::findForBinding(context, json.asText());
    // Here the reference keeps its old value, while in the next step a missing component leaves it
    // empty, because refer has already assigned the result.
    if (object == nullptr) return context.problem("nothing stands at \"" + std::string(json.asText()) + "\"");
    if (!refer(value, object)) context.problem("\"" + std::string(json.asText()) + "\" lacks the component");
  }
  // For a component the object must not be null, as it is dereferenced. The result tells whether
  // the reference now points at something.
  static bool refer(Ref<T>& value, SceneObject* object) {
    if constexpr (kObject) {
      value = object;
    } else {
      value = detail::componentOn<T>(*object);
    }
    return static_cast<bool>(value);
  }
  static void write(const Ref<T>& value, JsonWriter& writer) {
    if constexpr (kObject) {
      detail::writeObjectPath(value.get(), writer);
    } else {
      // Only the path of the component's object is written, not its class: on reading, the field's
      // type T says which component to look for there.
      detail::writeObjectPath(value ? &value->object() : nullptr, writer);
    }
  }
  // The cast down from Component is unchecked, so cloneTarget has to return null or a component
  // that really is a T.
  static void clone(Ref<T>& to, const Ref<T>& from) { to = static_cast<T*>(detail::cloneTarget(from.get())); }
  static const ClassInfo& referredClass() { return classOf<T>(); }
};

template <class T>
const ValueType& valueTypeOf() {
  // Built once, on the first call, and never moved, so callers may keep its address.
  static const ValueType type = [] {
    using Traits = ValueTraits<T>;
    ValueType t{
        Traits::kind,
        sizeof(T),
        std::is_signed_v<T>,
        [](void* v, Json json, const BindContext& context) { Traits::read(*static_cast<T*>(v), json, context); },
        [](const void* v, JsonWriter& writer) { Traits::write(*static_cast<const T*>(v), writer); },
        [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
        [](void* to, const void* from) {
          // Traits without a clone, such as those of numbers, texts and vectors, get plain
          // assignment.
          if constexpr (requires(T & a, const T& b) { Traits::clone(a, b); }) {
            Traits::clone(*static_cast<T*>(to), *static_cast<const T*>(from));
          } else {
            *static_cast<T*>(to) = *static_cast<const T*>(from);
          }
        }};
    // std::is_signed is false for every enum, so the sign is taken from the underlying type.
    if constexpr (std::is_enum_v<T>) t.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    if constexpr (detail::Described<T>) t.record = [] { return &descriptionOf<T>(); };
    if constexpr (detail::kIsList<T>) {
      t.element = [] { return &valueTypeOf<typename T::value_type>(); };
      t.listSize = [](const void* list) { return static_cast<const T*>(list)->size(); };
      t.listItem = [](void* list, std::size_t i) -> void* { return &(*static_cast<T*>(list))[i]; };
      t.listResize = [](void* list, std::size_t count) { static_cast<T*>(list)->resize(count); };
    }
    if constexpr (detail::kIsRef<T>) {
      t.refer = [](void* v, SceneObject* object) { return Traits::refer(*static_cast<T*>(v), object); };
      t.refersToNothing = [](const void* v) { return !*static_cast<const T*>(v); };
      if constexpr (Traits::kind == ValueKind::Component) {
        t.componentClass = [] { return &Traits::referredClass(); };
      }
    }
    return t;
  }();
  return type;
}

}  // namespace engine
