#pragma once

#include <algorithm>
#include <iterator>
#include <type_traits>

// What a map or list holds, or none. It comes as a pointer; where pointers are held, as one of those: shared ones stay
// shared, owned and weak ones come plain.
namespace engine {
namespace detail {

template <class T>
auto pointerTo(T& held) {
  if constexpr (std::is_pointer_v<T> || requires { held.use_count(); }) {
    return held;
  } else if constexpr (requires { held.get(); }) {
    return held.get();
  } else {
    return &held;
  }
}

template <class List, class Place>
auto heldAt(List& list, Place place) {
  return place == std::ranges::end(list) ? nullptr : pointerTo(*place);
}

}  // namespace detail

template <class List, class Value>
bool contains(const List& list, const Value& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

template <class Map, class Key>
auto findKey(Map& map, const Key& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : detail::pointerTo(found->second);
}

template <class List, class Fits>
auto findWhere(List&& list, Fits fits) {
  return detail::heldAt(list, std::ranges::find_if(list, fits));
}

// By what a member, or a function, of those in the list says.
template <class List, class Value, class Member>
auto findBy(List&& list, const Value& value, Member member) {
  return detail::heldAt(list, std::ranges::find(list, value, member));
}

}  // namespace engine
