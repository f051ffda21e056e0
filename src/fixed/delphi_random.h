#pragma once

#include <cstdint>
#include <glm/ext/vector_float3.hpp>

#include "fixed/ifloat.h"

namespace client {

// The generator for everything that two devices, or a game and its replay, must draw
// alike. Each number drawn moves the state by one step.
class DelphiRandom {
 public:
  explicit DelphiRandom(std::int32_t seed) : _seed(static_cast<std::uint32_t>(seed)) {}

  std::int32_t GetNext() { return static_cast<std::int32_t>(Advance()); }

  // 0 to maxValue - 1.
  std::int32_t Next(std::int32_t maxValue) {
    return static_cast<std::int32_t>(Scale(static_cast<std::uint32_t>(maxValue)));
  }

  // Both ends included, in either order.
  std::int32_t RandomInRange(std::int32_t nMin, std::int32_t nMax);
  glm::vec3 RandomInRange(const glm::vec3& vMin, const glm::vec3& vMax);
  float RandomInRangeF(float fMin, float fMax);
  IFloat RandomInRangeF(IFloat fMin, IFloat fMax);

 private:
  std::uint32_t Advance() { return _seed = _seed * 134775813u + 1u; }
  std::uint32_t Scale(std::uint32_t count) {
    return static_cast<std::uint32_t>((std::uint64_t{Advance()} * count) >> 32);
  }
  float Fraction();  // 0 to just below 1, in 32767 steps

  std::uint32_t _seed;
};

}  // namespace client
