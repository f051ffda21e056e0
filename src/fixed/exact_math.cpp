/*
 * Computes trigonometry and powers from short series, after bringing the input into a small range
 * where few terms are enough. Sin, Cos and Tan share AnyAngle, the inverse functions share
 * ArcTangent2, and Pow joins Log2 and Exp2. The public functions sort out NaN and input outside
 * their domain first, because the helpers rely on it. From the C library come only operations
 * whose results are exact or fixed by IEEE rounding, such as fmod, frexp and sqrt.
 */
#include "fixed/exact_math.h"

#include <array>
#include <cfloat>
#include <cmath>
#include <cstddef>
#include <limits>

static_assert(FLT_EVAL_METHOD == 0, "wider intermediate results would differ between devices");

namespace client::exact {
namespace {

constexpr double kPi = 3.14159265358979323846;
constexpr double kHalfPi = kPi / 2;
constexpr double kLn2 = 0.69314718055994530942;
constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr float kNaN = std::numeric_limits<float>::quiet_NaN();

// first * (1 + x/step(1) * (1 + x/step(2) * ...)): the nested form of a factorial series.
template <class Step>
double NestedSeries(double x, int terms, Step step) {
  double sum = 1;
  // Works from the innermost bracket outward. Steps 1, 2, 3 give 1 + x(1 + x/2(1 + x/3)), the
  // start of the exponential series.
  for (int n = terms; n > 0; --n) sum = 1 + x / step(n) * sum;
  return sum;
}

struct SineCosine {
  double sine;
  double cosine;
};

// For angles up to an eighth turn.
SineCosine SmallAngle(double angle) {
  // The minus sign makes the terms alternate. The steps are 6, 20, 42 for the sine and 2, 12, 30
  // for the cosine.
  const double square = -angle * angle;
  return {angle * NestedSeries(square, 8, [](int n) { return 2.0 * n * (2 * n + 1); }),
          NestedSeries(square, 8, [](int n) { return 2.0 * n * (2 * n - 1); })};
}

SineCosine AnyAngle(double angle) {
  // The quarter turn in two parts: the first has few enough bits that its multiples are exact.
  constexpr double kQuarterHigh = 0x1.921fb544p+0;
  constexpr double kQuarterLow = 0x1.0b4611a626331p-34;
  constexpr double kExactReach = 1 << 20;

  // Within the reach the count of quarters has at most 20 bits, which keeps its product with
  // kQuarterHigh exact. Larger angles are cut to less than one turn, so the count also fits an
  // int.
  if (std::fabs(angle) > kExactReach) angle = std::fmod(angle, 2 * kPi);
  const double quarters = std::nearbyint(angle / kHalfPi);
  const SineCosine rest = SmallAngle(angle - quarters * kQuarterHigh - quarters * kQuarterLow);
  // For angle 3 the count is 2 and the rest -0.1416, so the sine is 0.1411 and the cosine -0.99.
  // The mask works for negative counts too: -1 becomes 3.
  switch (static_cast<int>(quarters) & 3) {
    case 0:
      return rest;
    case 1:
      return {rest.cosine, -rest.sine};
    case 2:
      return {-rest.sine, -rest.cosine};
    default:
      return {-rest.cosine, rest.sine};
  }
}

// Arc tangent of 0 to 1: the nearest eighth comes from a table, the small rest from the series.
double ArcTangent(double slope) {
  constexpr std::array<double, 9> kEighths = {0,
                                              0.12435499454676143503,
                                              0.24497866312686415417,
                                              0.35877067027057222040,
                                              0.46364760900080611621,
                                              0.55859931534356243597,
                                              0.64350110879328438680,
                                              0.71882999962162450542,
                                              0.78539816339744830962};
  // Slope 0.3 picks entry 2, the arc tangent of 0.25. The rest is 0.05 / 1.075 = 0.0465, and the
  // sum 0.2915. Slope 1 needs the ninth entry.
  const auto eighth = static_cast<std::size_t>(slope * 8 + 0.5);
  const double near = static_cast<double>(eighth) / 8;
  const double rest = (slope - near) / (1 + slope * near);
  const double square = rest * rest;
  double sum = 0;
  for (int power = 13; power > 0; power -= 2) sum = 1.0 / power - square * sum;
  return kEighths[eighth] + rest * sum;
}

double ArcTangent2(double y, double x) {
  const double height = std::fabs(y);
  const double width = std::fabs(x);
  double angle = 0;
  // Equal sides are settled without a division, which would give NaN for two zeros or two
  // infinities.
  if (height == width) {
    angle = height == 0 ? 0 : kPi / 4;
  } else {
    angle = height < width ? ArcTangent(height / width) : kHalfPi - ArcTangent(width / height);
  }
  // The sign bit is tested rather than x < 0, so that -0 counts as the left side.
  if (std::signbit(x)) angle = kPi - angle;
  return std::copysign(angle, y);
}

double Log2(double x) {
  if (x == 0) return -kInfinity;
  if (x == kInfinity) return kInfinity;
  int exponent = 0;
  double mantissa = std::frexp(x, &exponent);
  // Moves the mantissa to between 0.707 and 1.414, so s stays within 0.172 and the series
  // converges fast. For 8 it becomes 1 with exponent 3, and the result is exactly 3.
  if (mantissa < 0.70710678118654752440) {
    mantissa *= 2;
    --exponent;
  }
  const double s = (mantissa - 1) / (mantissa + 1);
  const double square = s * s;
  double sum = 0;
  for (int power = 21; power > 0; power -= 2) sum = 1.0 / power + square * sum;
  return exponent + 2 * s * sum / kLn2;
}

double Exp2(double x) {
  // From 128 on a float overflows, and at -151 it rounds to 0. Leaving here also keeps the cast of
  // whole in range.
  if (x >= 128) return kInfinity;
  if (x <= -151) return 0;
  // 2.75 splits into 3 and -0.25: the series gives 0.8409, and ldexp scales it by 8 to 6.727.
  const double whole = std::nearbyint(x);
  const double fraction = (x - whole) * kLn2;
  return std::ldexp(NestedSeries(fraction, 14, [](int n) { return n; }), static_cast<int>(whole));
}

bool IsOdd(float value) { return std::fabs(std::fmod(value, 2.0f)) == 1; }

}  // namespace

float Sin(float angle) { return std::isfinite(angle) ? static_cast<float>(AnyAngle(angle).sine) : kNaN; }

float Cos(float angle) { return std::isfinite(angle) ? static_cast<float>(AnyAngle(angle).cosine) : kNaN; }

float Tan(float angle) {
  if (!std::isfinite(angle)) return kNaN;
  const SineCosine parts = AnyAngle(angle);
  return static_cast<float>(parts.sine / parts.cosine);
}

float Asin(float sine) {
  // Written as a negated comparison so that NaN is caught as well.
  if (!(std::fabs(sine) <= 1)) return kNaN;
  const double s = sine;
  return static_cast<float>(ArcTangent2(s, std::sqrt((1 - s) * (1 + s))));
}

float Acos(float cosine) {
  if (!(std::fabs(cosine) <= 1)) return kNaN;
  const double c = cosine;
  return static_cast<float>(ArcTangent2(std::sqrt((1 - c) * (1 + c)), c));
}

float Atan2(float y, float x) {
  if (std::isnan(y) || std::isnan(x)) return kNaN;
  return static_cast<float>(ArcTangent2(y, x));
}

float Pow(float base, float exponent) {
  if (exponent == 0 || base == 1) return 1;
  if (std::isnan(base) || std::isnan(exponent)) return kNaN;
  // Must come before the general path, where an infinite exponent times a logarithm of 0 would be
  // NaN.
  if (base == -1 && std::isinf(exponent)) return 1;
  if (base < 0 && std::isfinite(base) && exponent != std::floor(exponent)) return kNaN;
  const double size = base == -1 ? 1 : Exp2(exponent * Log2(std::fabs(base)));
  // The sign bit also covers -0 and negative infinity, which keep their sign under an odd
  // exponent.
  return static_cast<float>(std::signbit(base) && IsOdd(exponent) ? -size : size);
}

}  // namespace client::exact
