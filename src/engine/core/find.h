#pragma once

#include <algorithm>
#include <iterator>
#include <ranges>
#include <type_traits>

// Looks for something in a map or list and gives a pointer to it, or none. Where pointers are held, it gives the one
// found: a shared one stays shared, an owned or weak one comes plain.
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

// Refuses temporary lists, since the result would point into a destroyed one.
template <std::ranges::borrowed_range List, class Fits>
auto findWhere(List&& list, Fits fits) {
  return detail::heldAt(list, std::ranges::find_if(list, fits));
}

// By what a member, or a function, of those in the list says.
template <std::ranges::borrowed_range List, class Value, class Member>
auto findBy(List&& list, const Value& value, Member member) {
  return detail::heldAt(list, std::ranges::find(list, value, member));
}

}  // namespace engine
