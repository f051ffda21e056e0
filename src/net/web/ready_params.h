#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <utility>
#include <vector>

namespace client {

// What a player has of each ready item: its level, or how many there are; in the order of the game's table. There are
// at least six, which all messages carry.
class ReadyParams {
 public:
  static constexpr std::size_t kAdItem = 5;  // where the adverts' gift stands; the others are bought
  static constexpr std::size_t kLeast = 6;

  ReadyParams(std::initializer_list<std::int32_t> listParam = {}) : ReadyParams(std::vector(listParam)) {}
  explicit ReadyParams(std::vector<std::int32_t> listParam) : m_listParam(std::move(listParam)) {
    m_listParam.resize(std::max(m_listParam.size(), kLeast));
  }
  const std::vector<std::int32_t>& GetAll() const { return m_listParam; }

  // By the item's number, from 1. One that the game doesn't know has 0, whatever it is set to. Another device may claim
  // anything, so no match reckons with more than kMost.
  std::int32_t Get(std::int32_t iItem) const {
    constexpr std::int32_t kMost = 999;
    const auto place = static_cast<std::size_t>(iItem) - 1;
    return place < m_listParam.size() ? std::clamp(m_listParam[place], 0, kMost) : 0;
  }
  void Set(std::int32_t iItem, std::int32_t iValue) {
    const auto place = static_cast<std::size_t>(iItem) - 1;
    if (place < m_listParam.size()) m_listParam[place] = iValue;
  }

  // In messages: the first six.
  template <class Form>
  void Fields(Form& form) {
    for (std::size_t i = 0; i < kLeast; ++i) form(m_listParam[i]);
  }

  bool operator==(const ReadyParams&) const = default;

 private:
  std::vector<std::int32_t> m_listParam;
};

}  // namespace client
