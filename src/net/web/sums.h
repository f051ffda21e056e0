#pragma once

#include <cstdint>

namespace client {

// Sums of numbers that came from outside, where any may come: too large ones keep their low bits.
template <class Number>
Number Sum(Number a, std::int64_t b) {
  return static_cast<Number>(static_cast<std::uint64_t>(a) + static_cast<std::uint64_t>(b));
}
inline std::int64_t Difference(std::int64_t a, std::int64_t b) {
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(a) - static_cast<std::uint64_t>(b));
}

template <class Number>
void Add(Number& iTarget, std::int64_t iAmount) {
  iTarget = Sum(iTarget, iAmount);
}

}  // namespace client
