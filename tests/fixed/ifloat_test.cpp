/*
 * Checks the fixed-point number, whose raw value counts steps of 1/65536, and the float functions
 * its tables are built from. Constants and tables are recomputed from their decimals or angles and
 * must match to the last raw step. The exact functions are then compared with the standard library
 * in double precision, over ordinary values and at the edges of the float range.
 */
#include "fixed/ifloat.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <limits>

#include "fixed/exact_math.h"

namespace client {
namespace {

TEST(IFloat, TablesFollowTheirRule) {
  for (int i = 0; i < IFloat::kTableSize; ++i) {
    // The tables go in quarters of a degree, turned into radians here: entry 360 stands for 90
    // degrees.
    const float angle = static_cast<float>(i) * 0.25f * 0.017453292f;
    ASSERT_EQ(IFloat::sinTable[i], IFloat::Create(exact::Sin(angle)).Value) << i;
    ASSERT_EQ(IFloat::cosTable[i], IFloat::Create(exact::Cos(angle)).Value) << i;
  }
}

TEST(IFloat, FractionsAreTheirDecimals) {
  const struct {
    IFloat constant;
    float decimal;
  } kRows[] = {{IFloat::PI, 3.14159f},
               {IFloat::Deg2Rad, 0.01745f},
               {IFloat::Rad2Deg, 57.29578f},
               {IFloat::Rad2Deg2, 114.59156f},
               {IFloat::Rad2Deg4, 229.18312f},
               {IFloat::Zero4995, 0.4995f},
               {IFloat::Zero05, 0.05f},
               {IFloat::Zero1, 0.1f},
               {IFloat::Zero15, 0.15f},
               {IFloat::Zero2, 0.2f},
               {IFloat::Zero3, 0.3f},
               {IFloat::ZeroDot4, 0.4f},
               {IFloat::iHalf, 0.5f},
               {IFloat::ZeroDot7, 0.7f},
               {IFloat::ZeroDot75, 0.75f},
               {IFloat::ZeroDot8, 0.8f},
               {IFloat::ZeroDot9, 0.9f},
               {IFloat::ZeroGUGU, 0.99f},
               {IFloat::ZeroGUGU8, 0.998888f},
               {IFloat::ZeroDot9999, 0.9999f},
               {IFloat::ZeroDot99999, 0.99999f},
               {IFloat::ZeroDot01, 0.01f},
               {IFloat::ZeroDot001, 0.001f},
               {IFloat::ZeroDot000001, 0.000001f},
               {IFloat::OneDot1, 1.1f},
               {IFloat::OneDot3, 1.3f},
               {IFloat::OneDot4, 1.4f},
               {IFloat::iOneHalf, 1.5f},
               {IFloat::iFive7, 5.7f},
               {IFloat::iSixFive, 6.5f},
               {IFloat::Gravity, -9.8f},
               {IFloat::SingleStepTick, 0.016f},
               {IFloat::SingleStepTickTick, 0.00256f},
               {IFloat::MultiStepTick, 0.02f},
               {IFloat::MultiStepTickTick, 0.004f}};
  // Equality is meant after rounding to a raw step. The decimal 0.000001, for example, is only
  // 0.066 of a step and becomes 0.
  for (const auto& row : kRows) EXPECT_EQ(row.constant, IFloat::Create(row.decimal)) << row.decimal;
}

TEST(IFloat, Conversions) {
  // Rounds to the nearest step instead of cutting off, also below zero.
  EXPECT_EQ(IFloat::Create(1.5f / 65536).Value, 2);
  EXPECT_EQ(IFloat::Create(-1.5f / 65536).Value, -2);
  // Input without a usable value still gives a fixed result: NaN becomes 0, and a number far too
  // low the smallest raw value.
  EXPECT_EQ(IFloat::Create(std::numeric_limits<float>::quiet_NaN()).Value, 0);
  EXPECT_EQ(IFloat::Create(-1e30f).Value, INT64_MIN);
  // 40000 * 65536 = 2621440000 does not fit into 32 signed bits and wraps round by 2^32.
  EXPECT_EQ(IFloat::Create(40000).Value, -1673527296);

  const struct {
    std::int64_t raw;
    // The raw values are -1.5, 2.5 and the last step below zero. The cast goes down like floor,
    // AsInt cuts towards zero, and rounding takes halves away from zero.
    std::int32_t cast, whole, floor, round;
  } kRows[] = {{-98304, -2, -1, -2, -2}, {163840, 2, 2, 2, 3}, {-1, -1, 0, -1, 0}};
  for (const auto& row : kRows) {
    const IFloat f{row.raw};
    EXPECT_EQ(static_cast<std::int32_t>(f), row.cast);
    EXPECT_EQ(f.AsInt(), row.whole);
    EXPECT_EQ(IFloat::FloorToInt(f), row.floor);
    EXPECT_EQ(IFloat::RoundToInt(f), row.round);
  }
  EXPECT_EQ(IFloat::Create(12.6f).ToString(0), "13");
  EXPECT_EQ(IFloat::Create(-0.5f).ToString(), "-0.5");
}

TEST(IFloat, PlainNumbersAreConvertedFirst) {
  const IFloat f = IFloat::iThree;
  // 0.01 becomes 655 raw steps before the multiplication, so the product equals the one with the
  // constant. Multiplying as floats first could end on another step.
  EXPECT_EQ(f * 0.01f, f * IFloat::ZeroDot01);
  // 65536 / 3 is 21845.33, and the rest is cut off.
  EXPECT_EQ(1 / f, IFloat{21845});
  // Division by zero gives the largest value and does not trap.
  EXPECT_EQ(f / 0.0f, IFloat::MaxValue);
  EXPECT_EQ(2 - f, IFloat::iMinusOne);
}

TEST(IFloat, RangesAndSteps) {
  const auto f = [](float number) { return IFloat::Create(number); };
  // With the bounds the wrong way round, the lower one is applied and wins.
  EXPECT_EQ(IFloat::Clamp(f(5), f(10), f(0)), f(10));
  EXPECT_EQ(IFloat::MoveTowards(f(1), f(1), f(0)), f(1));
  EXPECT_EQ(IFloat::MoveTowards(f(0), f(-1), f(0.25f)), f(-0.25f));
  EXPECT_EQ(IFloat::MoveTowards(f(0), f(0.2f), f(0.25f)), f(0.2f));
  // An empty range would mean dividing by zero, so the answer is 0.
  EXPECT_EQ(IFloat::InverseLerp(f(2), f(2), f(7)), f(0));
  EXPECT_EQ(IFloat::InverseLerp(f(2), f(4), f(3)), f(0.5f));
  // Stops at the end, unlike IVector2::Lerp, which goes on beyond it.
  EXPECT_EQ(IFloat::Lerp(f(2), f(4), f(1.5f)), f(4));
  EXPECT_EQ(IFloat::Repeat(f(-0.5f), f(2)), f(1.5f));
  // On the way back from 2 the value 2.5 lies at 1.5.
  EXPECT_EQ(IFloat::PingPong(f(2.5f), f(2)), f(1.5f));
}

// One rounding away from the truth is all that the games' tables and terrain may count on.
TEST(ExactMath, AgreesWithDoublePrecision) {
  // The ranges suit each function: x / 40 stays within -1 and 1 for Acos, and the base 41 + x
  // stays positive, so that Pow is defined for broken exponents. EXPECT_FLOAT_EQ allows four units
  // in the last place.
  for (float x = -40; x < 40; x += 0.0371f) {
    EXPECT_FLOAT_EQ(exact::Sin(x), static_cast<float>(std::sin(static_cast<double>(x))));
    EXPECT_FLOAT_EQ(exact::Tan(x), static_cast<float>(std::tan(static_cast<double>(x))));
    EXPECT_FLOAT_EQ(exact::Atan2(x, 3.7f), static_cast<float>(std::atan2(static_cast<double>(x), 3.7f)));
    EXPECT_FLOAT_EQ(exact::Acos(x / 40), static_cast<float>(std::acos(static_cast<double>(x / 40))));
    const float base = 41 + x;
    const float exponent = x / 3;
    EXPECT_FLOAT_EQ(exact::Pow(base, exponent),
                    static_cast<float>(std::pow(static_cast<double>(base), static_cast<double>(exponent))));
  }
  // A large angle shows whether whole turns are taken off precisely. A float holds 3e7 exactly, so
  // both sides start from the same number.
  EXPECT_NEAR(exact::Cos(3e7f), std::cos(3e7), 1e-6);
}

TEST(ExactMath, PowersAtTheEdges) {
  constexpr float kInfinity = std::numeric_limits<float>::infinity();
  // Each number serves as base and as exponent, so negative bases meet odd, even and broken
  // exponents, and both zeros and infinities meet each other.
  const float kNumbers[] = {0.0f, -0.0f, 1, -1, 2, -2, 3, -3, 0.5f, -0.5f, 1e-45f, 3e38f, kInfinity, -kInfinity};
  for (const float base : kNumbers) {
    for (const float exponent : kNumbers) {
      const auto expected = static_cast<float>(std::pow(static_cast<double>(base), static_cast<double>(exponent)));
      const float actual = exact::Pow(base, exponent);
      // Compared without tolerance. NaN is unequal even to itself and needs its own check, while 0
      // and -0 count as equal, so the sign of a zero result is not tested.
      EXPECT_TRUE(actual == expected || (std::isnan(actual) && std::isnan(expected)))
          << base << " to " << exponent << " gave " << actual << ", not " << expected;
    }
  }
}

}  // namespace
}  // namespace client
