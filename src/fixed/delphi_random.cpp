/*
 * Turns the steps of the generator into whole numbers, floats, fixed-point numbers and vectors
 * within a range.
 */
#include "fixed/delphi_random.h"

#include <algorithm>

namespace client {

float DelphiRandom::Fraction() {
  constexpr std::uint32_t kSteps = 32767;
  return static_cast<float>(Scale(kSteps)) / static_cast<float>(kSteps);
}

std::int32_t DelphiRandom::RandomInRange(std::int32_t nMin, std::int32_t nMax) {
  const auto [low, high] = std::minmax({nMin, nMax});
  const auto first = static_cast<std::uint32_t>(low);
  // For -3 to 2 the count is 6, so 0 to 5 is added to -3. Equal ends still use up one step.
  return static_cast<std::int32_t>(first + Scale(static_cast<std::uint32_t>(high) - first + 1));
}

float DelphiRandom::RandomInRangeF(float fMin, float fMax) {
  const auto [low, high] = std::minmax({fMin, fMax});
  return low + (high - low) * Fraction();
}

IFloat DelphiRandom::RandomInRangeF(IFloat fMin, IFloat fMax) {
  const auto [low, high] = std::minmax({fMin, fMax});
  return IFloat::Create(Fraction()) * (high - low) + low;
}

glm::vec3 DelphiRandom::RandomInRange(const glm::vec3& vMin, const glm::vec3& vMax) {
  // Separate statements fix the order of the draws as x, y, z; function arguments would leave it
  // to the compiler.
  const float x = RandomInRangeF(vMin.x, vMax.x);
  const float y = RandomInRangeF(vMin.y, vMax.y);
  const float z = RandomInRangeF(vMin.z, vMax.z);
  return {x, y, z};
}

}  // namespace client
