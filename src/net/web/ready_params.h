#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <vector>

namespace client {

// What a player has of each ready item: its level, or how many there are; in the order of the game's table. There are
// at least six, which all messages carry.
struct ReadyParams : std::vector<std::int32_t> {
  static constexpr std::size_t kAdItem = 5;  // where the adverts' gift stands; the others are bought
  static constexpr std::size_t kLeast = 6;

  ReadyParams(std::initializer_list<std::int32_t> listParam = {}) : vector(listParam) {
    resize(std::max(size(), kLeast));
  }

  // By the item's number, from 1. One that the game doesn't know has 0, whatever it is set to.
  std::int32_t Get(std::int32_t iItem) const {
    const auto place = static_cast<std::size_t>(iItem) - 1;
    return place < size() ? (*this)[place] : 0;
  }
  void Set(std::int32_t iItem, std::int32_t iValue) {
    const auto place = static_cast<std::size_t>(iItem) - 1;
    if (place < size()) (*this)[place] = iValue;
  }
};

}  // namespace client
