#pragma once

#include <memory>
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/scene/component.h"
#include "engine/scene/description.h"

namespace engine {

// What the engine knows of a component class.
struct ClassInfo {
  std::string name;                      // without its namespace; content writes this name
  std::unique_ptr<Component> (*make)();  // none for classes that can't stand alone
  const Description* description;
  const std::type_info* type;
  bool hasFrame = false, hasLate = false, hasFixedStep = false;
  int lateOrder = 0;   // T::kLateOrder; smaller is called earlier
  int startOrder = 0;  // T::kStartOrder
};

std::string plainTypeName(const std::type_info& type);

// Emitted where a class is registered, for all who only name it.
template <class T>
[[gnu::noinline, gnu::used]] const ClassInfo& classOf() {
  static_assert(std::is_base_of_v<Component, T>);
  static const ClassInfo info = [] {
    ClassInfo i{plainTypeName(typeid(T)), nullptr, &descriptionOf<T>(), &typeid(T)};
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
      i.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    }
    // A class that doesn't override a callback still has Component's: such a class is never called for it.
    i.hasFrame = !std::is_same_v<decltype(&T::onFrame), void (Component::*)()>;
    i.hasLate = !std::is_same_v<decltype(&T::onLate), void (Component::*)()>;
    i.hasFixedStep = !std::is_same_v<decltype(&T::onFixedStep), void (Component::*)()>;
    if constexpr (requires { T::kLateOrder; }) i.lateOrder = T::kLateOrder;
    if constexpr (requires { T::kStartOrder; }) i.startOrder = T::kStartOrder;
    return i;
  }();
  return info;
}

// Only registered classes can be named by content. Two of one name would leave it to chance which one a scene gets, so
// the second ends the program and names both places; the same class may come again.
void registerClass(const ClassInfo& info, const std::source_location& place = std::source_location::current());
const ClassInfo* findClass(std::string_view name);

template <class... T>
void registerClasses(const std::source_location& place = std::source_location::current()) {
  (registerClass(classOf<T>(), place), ...);
}

}  // namespace engine
