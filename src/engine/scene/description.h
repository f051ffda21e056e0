#pragma once

#include <cstring>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/core/ref.h"
#include "engine/scene/argument.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/value_type.h"

namespace engine {

struct Field {
  std::string name;       // as content writes it
  std::string path;       // of a child that code finds by its path; else empty
  std::ptrdiff_t offset;  // from the record's start
  const ValueType* type;
  bool isExpected = false;  // a child that all content with this class has

  void* in(void* record) const { return static_cast<char*>(record) + offset; }
  const void* in(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct Operation {
  std::string name;
  std::function<void(Component&, const Argument&)> call;
};

// Names the fields and operations of a class once. Everything else that needs to know them reads
// this list: scene files, templates, cloning, tables, JSON, messages and the checks of content.
//
//   static void describe(engine::Description& d) {
//     d.field("speed", &Ball::speed_);
//     d.child("Window/MainDesc", &Ball::label_);
//     d.operation("OnClickOK", &Ball::OnClickOK);
//   }
//
// A class with a described base calls Base::describe(d) first; that base must be its first one.
class Description {
 public:
  // A stored value. A reference that the scene file doesn't set binds to the child of the same name.
  template <class T, class M>
  Description& field(std::string_view name, M T::*member) {
    return add(name, {}, offsetOf(member), valueTypeOf<M>());
  }

  // A child object, or a component on it, that is always found by its path. Content that lacks it is told to the log.
  template <class T, class M>
  Description& child(std::string_view path, Ref<M> T::*member) {
    optionalChild(path, member);
    fields_.back().isExpected = true;
    return *this;
  }

  // One that only some templates with this class have.
  template <class T, class M>
  Description& optionalChild(std::string_view path, Ref<M> T::*member) {
    return add(path, path, offsetOf(member), valueTypeOf<Ref<M>>());
  }

  // Something that buttons and events of the scene may call by name.
  template <class T>
  Description& operation(std::string_view name, void (T::*method)()) {
    return add(name, [method](Component& c, const Argument&) { (static_cast<T&>(c).*method)(); });
  }
  template <class T, class A>
  Description& operation(std::string_view name, void (T::*method)(A)) {
    return add(name, [method](Component& c, const Argument& argument) {
      (static_cast<T&>(c).*method)(as<std::remove_cvref_t<A>>(argument));
    });
  }

  // The same for a method of a base that isn't a component itself: operation<T>(name, &T::method).
  template <class T, class Base, class A>
  requires(!std::is_same_v<T, Base>) Description& operation(std::string_view name, void (Base::*method)(A)) {
    return add(name, [method](Component& c, const Argument& argument) {
      Base& part = static_cast<T&>(c);
      (part.*method)(as<std::remove_cvref_t<A>>(argument));
    });
  }

  const std::vector<Field>& fields() const { return fields_; }
  const std::vector<Operation>& operations() const { return operations_; }
  const Field* findField(std::string_view name) const;
  const Operation* findOperation(std::string_view name) const;

 private:
  template <class T, class M>
  static std::ptrdiff_t offsetOf(M T::*member) {
    // The compilers that we build with keep a data member's pointer as its offset.
    static_assert(sizeof(member) == sizeof(std::ptrdiff_t));
    std::ptrdiff_t offset;
    std::memcpy(&offset, &member, sizeof offset);
    return offset;
  }

  template <class A>
  static A as(const Argument& argument) {
    if constexpr (std::is_same_v<A, Argument>) {
      return argument;
    } else if constexpr (std::is_same_v<A, SceneObject*>) {
      const auto* object = std::get_if<Ref<SceneObject>>(&argument);
      return object ? object->get() : nullptr;
    } else if constexpr (std::is_same_v<A, bool>) {
      return numberOf(argument) != 0;
    } else if constexpr (std::is_arithmetic_v<A> || std::is_enum_v<A>) {
      return static_cast<A>(numberOf(argument));
    } else {
      const auto* value = std::get_if<A>(&argument);
      return value ? *value : A{};
    }
  }

  static double numberOf(const Argument& argument);
  Description& add(std::string_view name, std::string_view path, std::ptrdiff_t offset, const ValueType& type);
  Description& add(std::string_view name, std::function<void(Component&, const Argument&)> call);

  std::vector<Field> fields_;
  std::vector<Operation> operations_;
};

template <class T>
const Description& descriptionOf() {
  static const Description description = [] {
    Description d;
    if constexpr (detail::Described<T>) T::describe(d);
    return d;
  }();
  return description;
}

// A described record from and to JSON. Missing members keep their value.
template <detail::Described T>
void readJson(T& record, Json json, std::string_view place) {
  detail::readRecord(&record, descriptionOf<T>(), json, BindContext{nullptr, std::string(place)});
}
template <detail::Described T>
std::string writeJson(const T& record) {
  JsonWriter writer;
  detail::writeRecord(&record, descriptionOf<T>(), writer);
  return writer.take();
}

}  // namespace engine

// A described reference names the class that it asks for.
#include "engine/scene/class_info.h"
