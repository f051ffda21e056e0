/*
 * Holds the parts of the fixed-point number that go through single precision: the root, the
 * inverse and power functions, and the text forms.
 */
#include "fixed/ifloat.h"

#include <bit>
#include <charconv>
#include <cstdint>
#include <string>

#include "fixed/exact_math.h"

namespace client {

IFloat IFloat::Sqrt(IFloat f) {
  if (f.IsZero()) return Zero;
  // Halving a float's bits halves its exponent: a root good enough for games, in one step.
  constexpr std::int32_t kExponentStep = 1 << 23;
  constexpr std::int32_t kHalfOfBias = 1 << 29;
  const auto bits = std::bit_cast<std::int32_t>(f.AsFloat());
  // The two constants put the exponent's bias back after the halving. 4 gives exactly 2, while 2
  // gives 1.5 instead of 1.414.
  return Create(std::bit_cast<float>(((bits - kExponentStep) >> 1) + kHalfOfBias));
}

IFloat IFloat::Asin(IFloat f) { return Create(exact::Asin(f.AsFloat())); }
IFloat IFloat::Acos(IFloat f) { return Create(exact::Acos(f.AsFloat())); }
IFloat IFloat::Tan(IFloat f) { return Create(exact::Tan(f.AsFloat())); }
IFloat IFloat::Atan2(IFloat y, IFloat x) { return Create(exact::Atan2(y.AsFloat(), x.AsFloat())); }
IFloat IFloat::Pow(IFloat f, IFloat power) { return Create(exact::Pow(f.AsFloat(), power.AsFloat())); }

std::string IFloat::ToString() const {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, AsFloat()).ptr};
}

std::string IFloat::ToString(int decimals) const {
  // At the widest value, 15 digits with sign and point, there is room for 47 decimals.
  char text[64];
  const auto result = std::to_chars(text, text + sizeof text, AsFloat(), std::chars_format::fixed, decimals);
  return {text, result.ptr};
}

}  // namespace client
