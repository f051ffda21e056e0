/*
 * Fixed-point arithmetic on a 64-bit integer, written so that the same input gives the same bits
 * everywhere. Plain numbers enter through Create and leave through AsFloat, AsInt or an explicit
 * cast; in between, the operators work on the raw Value alone. Helpers such as Lerp, Repeat and
 * MoveTowards are built from those operators and inherit their rounding and wrapping. Sine and
 * cosine are read from tables, while the other transcendental functions take a detour through
 * float.
 */
#pragma once

#include <array>
#include <compare>
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>

namespace client {

// The number of every simulation that two devices run side by side: 64 bits, 16 of them
// behind the point. Sums, products and shifts wrap, products round down, quotients toward
// zero. Peers count on these very bits, so even the odd results below must stay.
struct IFloat {
  // One unit is about 0.000015, and the range reaches about 140 million million either way.
  std::int64_t Value = 0;  // the number times 65536

  static constexpr int SHIFT_AMOUNT = 16;
  static constexpr std::int64_t FACTOR = 1 << SHIFT_AMOUNT;
  // Four entries for each of 360 degrees.
  static constexpr int kTableSize = 1440;

  // Raw values by quarter degree.
  static const std::array<std::int32_t, kTableSize> sinTable;
  static const std::array<std::int32_t, kTableSize> cosTable;

  // Only declared here and defined after the class, because a type is incomplete inside its own
  // body and can't yet have constants of itself.
  static const IFloat Zero, iOne, iTwo, iMinusTwo, iThree, iFour, iMinusOne, iFive, iSix, iTen, iTwenty, i30, i45, i80,
      iHundred, iThousand, Ten00, RightAngle, MinusRightAngle, HalfMaxDeg, MinusHalfMaxDeg, MaxDeg, MaxValue;
  static const IFloat PI, MinusPI, Deg2Rad, Rad2Deg, Rad2Deg2, Rad2Deg4;
  static const IFloat Zero4995, MinusZero4995, Zero05, ZeroDot05, Zero1, ZeroDot1, Zero15, Zero2, Zero3, ZeroDot3,
      ZeroDot4, iHalf, ZeroDot7, ZeroDot75, ZeroDot8, ZeroDot9, MinusZeroDotNine, ZeroGUGU, ZeroGUGU8, ZeroDot9999,
      ZeroDot99999, ZeroDot01, ZeroDot001, ZeroDot000001, OneDot1, OneDot3, OneDot4, iOneHalf, iFive7, iSixFive;
  static const IFloat Gravity, SingleStepTick, SingleStepTickTick, MultiStepTick, MultiStepTickTick;

  // Halves go away from zero; NaN gives 0.
  static constexpr IFloat Create(float number);
  // Only -32768 to 32767 come out right: the shift wraps in 32 bits.
  static constexpr IFloat Create(std::int32_t number) {
    // Shifting as unsigned is defined for negative numbers too. The cast back restores the sign
    // before widening: -2 becomes -131072.
    return {static_cast<std::int32_t>(static_cast<std::uint32_t>(number) << SHIFT_AMOUNT)};
  }

  // The division by a power of two is exact in double, so up to 53 bits of Value are rounded only
  // once, in the step to float.
  constexpr float AsFloat() const { return static_cast<float>(static_cast<double>(Value) / 65536.0); }
  constexpr std::int32_t AsInt() const { return static_cast<std::int32_t>(Value / FACTOR); }  // toward zero
  explicit constexpr operator float() const { return AsFloat(); }
  explicit constexpr operator std::int32_t() const {  // rounds down, unlike AsInt
    // The shift takes -1.5, raw -98304, to -2, where the division in AsInt gives -1. The two agree
    // for whole and for positive numbers.
    return static_cast<std::int32_t>(Value >> SHIFT_AMOUNT);
  }

  constexpr bool IsZero() const { return Value == 0; }
  std::string ToString() const;
  std::string ToString(int decimals) const;

  // Like the operator, but 0 instead of MaxValue for a zero divisor.
  static constexpr IFloat DivideOrZero(IFloat a, IFloat b) {
    // The dividend is shifted first to keep 16 bits of fraction: 1 / 2 is (65536 << 16) / 131072 =
    // 32768, a half. Dividends of 2^31 or more lose their top bits in that shift.
    return b.IsZero() ? Zero : DivideRaw(a << SHIFT_AMOUNT, b);
  }
  // The plain quotient of the raw values; the divisor isn't 0.
  static constexpr IFloat DivideRaw(IFloat a, IFloat b) {
    // The lowest number divided by -1 has no result in 64 bits; it wraps like everything else.
    return b.Value == -1 ? -a : IFloat{a.Value / b.Value};
  }

  static constexpr IFloat Abs(IFloat f);
  static constexpr std::int32_t Sign(IFloat f) { return f.Value < 0 ? -1 : f.Value > 0 ? 1 : 0; }
  static constexpr IFloat Max(IFloat a, IFloat b) { return a.Value > b.Value ? a : b; }
  static constexpr IFloat Min(IFloat a, IFloat b) { return a.Value < b.Value ? a : b; }
  static constexpr IFloat Clamp(IFloat value, IFloat min, IFloat max);
  static constexpr IFloat Clamp01(IFloat value);

  static constexpr std::int32_t FloorToInt(IFloat f);
  static constexpr std::int32_t RoundToInt(IFloat f);  // halves away from zero
  // Floor and Round return through the integer Create, so their results are right only from -32768
  // to 32767. Repeat and PingPong depend on this as well.
  static constexpr IFloat Floor(IFloat f) { return Create(FloorToInt(f)); }
  static constexpr IFloat Round(IFloat f) { return Create(RoundToInt(f)); }

  static constexpr IFloat Lerp(IFloat a, IFloat b, IFloat t);
  static constexpr IFloat LerpUnclamped(IFloat a, IFloat b, IFloat t);
  static constexpr IFloat InverseLerp(IFloat a, IFloat b, IFloat value);
  static constexpr IFloat Repeat(IFloat t, IFloat length);
  static constexpr IFloat PingPong(IFloat t, IFloat length);
  static constexpr IFloat MoveTowards(IFloat current, IFloat target, IFloat maxDistanceDelta);

  // Up to 6 % high, exact at powers of four. All lengths inherit this.
  static IFloat Sqrt(IFloat f);

  // Radians, from about -142 to 142; the value at the quarter degree at or below the angle.
  static IFloat Sin(IFloat angle) { return {sinTable[QuarterDegree(angle)]}; }
  static IFloat Cos(IFloat angle) { return {cosTable[QuarterDegree(angle)]}; }

  // Through single precision, with functions of our own; 0 where there is no result.
  static IFloat Asin(IFloat f);
  static IFloat Acos(IFloat f);
  static IFloat Tan(IFloat f);
  static IFloat Atan2(IFloat y, IFloat x);
  static IFloat Pow(IFloat f, IFloat power);

  // Compares raw values, and gives equality too. There is no tolerance: results one unit apart are
  // different.
  friend constexpr auto operator<=>(IFloat a, IFloat b) = default;

  // Added as unsigned numbers, since overflow of signed ones is undefined and the compiler could
  // assume it away.
  friend constexpr IFloat operator+(IFloat a, IFloat b) { return Wrap(Bits(a) + Bits(b)); }
  friend constexpr IFloat operator-(IFloat a, IFloat b) { return Wrap(Bits(a) - Bits(b)); }
  friend constexpr IFloat operator-(IFloat a) { return Wrap(0 - Bits(a)); }
  // The raw product carries 32 bits of fraction, and the shift drops 16: a half squared is 32768 *
  // 32768 >> 16 = 16384, a quarter. The true product must stay below 2^31 in size. Rounding down
  // means that raw -1 times a half stays -1, while raw 1 becomes 0.
  friend constexpr IFloat operator*(IFloat a, IFloat b) { return Wrap(Bits(a) * Bits(b)) >> SHIFT_AMOUNT; }
  friend constexpr IFloat operator/(IFloat a, IFloat b);
  // The mask keeps the count within 0 to 63, as a shift by 64 or more is undefined. A count of 64
  // therefore changes nothing.
  friend constexpr IFloat operator<<(IFloat a, int count) { return Wrap(Bits(a) << (count & 63)); }
  friend constexpr IFloat operator>>(IFloat a, int count) { return {a.Value >> (count & 63)}; }

  constexpr IFloat& operator+=(IFloat other) { return *this = *this + other; }
  constexpr IFloat& operator-=(IFloat other) { return *this = *this - other; }
  constexpr IFloat& operator*=(IFloat other) { return *this = *this * other; }
  constexpr IFloat& operator/=(IFloat other) { return *this = *this / other; }

 private:
  static constexpr std::uint64_t Bits(IFloat f) { return static_cast<std::uint64_t>(f.Value); }
  static constexpr IFloat Wrap(std::uint64_t bits) { return {static_cast<std::int64_t>(bits)}; }
  static constexpr unsigned QuarterDegree(IFloat angle);
};

// The named numbers. Fractions stand here as raw values, since a decimal rounds first to
// single precision and then to a unit: 0.01 is 655, not 655.36.
inline constexpr IFloat IFloat::Zero = Create(0);
inline constexpr IFloat IFloat::iOne = Create(1);
inline constexpr IFloat IFloat::iTwo = Create(2);
inline constexpr IFloat IFloat::iMinusTwo = Create(-2);
inline constexpr IFloat IFloat::iThree = Create(3);
inline constexpr IFloat IFloat::iFour = Create(4);
inline constexpr IFloat IFloat::iMinusOne = Create(-1);
inline constexpr IFloat IFloat::iFive = Create(5);
inline constexpr IFloat IFloat::iSix = Create(6);
inline constexpr IFloat IFloat::iTen = Create(10);
inline constexpr IFloat IFloat::iTwenty = Create(20);
inline constexpr IFloat IFloat::i30 = Create(30);
inline constexpr IFloat IFloat::i45 = Create(45);
inline constexpr IFloat IFloat::i80 = Create(80);
inline constexpr IFloat IFloat::iHundred = Create(100);
inline constexpr IFloat IFloat::iThousand = Create(1000);
inline constexpr IFloat IFloat::Ten00 = Create(1000);
inline constexpr IFloat IFloat::RightAngle = Create(90);
inline constexpr IFloat IFloat::MinusRightAngle = Create(-90);
inline constexpr IFloat IFloat::HalfMaxDeg = Create(180);
inline constexpr IFloat IFloat::MinusHalfMaxDeg = Create(-180);
inline constexpr IFloat IFloat::MaxDeg = Create(360);
// Not the largest number the type can hold, but the largest whole one that the integer Create
// takes. Division by zero returns it.
inline constexpr IFloat IFloat::MaxValue = Create(32767);

inline constexpr IFloat IFloat::PI{205887};  // 3.14159
inline constexpr IFloat IFloat::MinusPI{-205887};
// Rounded up from about 1143.8, so 180 degrees come to 205920 units, 33 more than PI.
inline constexpr IFloat IFloat::Deg2Rad{1144};     // 0.01745
inline constexpr IFloat IFloat::Rad2Deg{3754936};  // 57.29578
inline constexpr IFloat IFloat::Rad2Deg2{7509873};
inline constexpr IFloat IFloat::Rad2Deg4{15019745};  // quarter degrees in a radian
inline constexpr IFloat IFloat::Zero4995{32735};
inline constexpr IFloat IFloat::MinusZero4995{-32735};
inline constexpr IFloat IFloat::Zero05{3277};
inline constexpr IFloat IFloat::ZeroDot05{3277};
inline constexpr IFloat IFloat::Zero1{6554};
inline constexpr IFloat IFloat::ZeroDot1{6554};
inline constexpr IFloat IFloat::Zero15{9830};
inline constexpr IFloat IFloat::Zero2{13107};
inline constexpr IFloat IFloat::Zero3{19661};
inline constexpr IFloat IFloat::ZeroDot3{19661};
inline constexpr IFloat IFloat::ZeroDot4{26214};
inline constexpr IFloat IFloat::iHalf{32768};
inline constexpr IFloat IFloat::ZeroDot7{45875};
inline constexpr IFloat IFloat::ZeroDot75{49152};
inline constexpr IFloat IFloat::ZeroDot8{52429};
inline constexpr IFloat IFloat::ZeroDot9{58982};
inline constexpr IFloat IFloat::MinusZeroDotNine{-58982};
inline constexpr IFloat IFloat::ZeroGUGU{64881};   // 0.99
inline constexpr IFloat IFloat::ZeroGUGU8{65463};  // 0.998888
inline constexpr IFloat IFloat::ZeroDot9999{65529};
// The largest number below one.
inline constexpr IFloat IFloat::ZeroDot99999{65535};
inline constexpr IFloat IFloat::ZeroDot01{655};
inline constexpr IFloat IFloat::ZeroDot001{66};
inline constexpr IFloat IFloat::ZeroDot000001{0};  // below half a unit
inline constexpr IFloat IFloat::OneDot1{72090};
inline constexpr IFloat IFloat::OneDot3{85197};
inline constexpr IFloat IFloat::OneDot4{91750};
inline constexpr IFloat IFloat::iOneHalf{98304};
inline constexpr IFloat IFloat::iFive7{373555};
inline constexpr IFloat IFloat::iSixFive{425984};
inline constexpr IFloat IFloat::Gravity{-642253};      // -9.8
inline constexpr IFloat IFloat::SingleStepTick{1049};  // 0.016 s, a frame alone
inline constexpr IFloat IFloat::SingleStepTickTick{168};
// Rounding makes a tick slightly long: fifty of them are 65550 units, 14 more than a second.
inline constexpr IFloat IFloat::MultiStepTick{1311};  // 0.02 s, a frame with two players
inline constexpr IFloat IFloat::MultiStepTickTick{262};

// Plain numbers beside a fixed-point one are converted first. A double is refused: it
// would round differently.
template <class T>
concept PlainNumber = std::same_as<T, std::int32_t> || std::same_as<T, float>;

// An integer operand goes through the 32-bit Create and has its narrow range: 40000 would arrive
// as -25536. Larger factors need an IFloat made another way.
template <PlainNumber T>
constexpr IFloat operator+(IFloat a, T b) {
  return a + IFloat::Create(b);
}
template <PlainNumber T>
constexpr IFloat operator+(T a, IFloat b) {
  return IFloat::Create(a) + b;
}
template <PlainNumber T>
constexpr IFloat operator-(IFloat a, T b) {
  return a - IFloat::Create(b);
}
template <PlainNumber T>
constexpr IFloat operator-(T a, IFloat b) {
  return IFloat::Create(a) - b;
}
template <PlainNumber T>
constexpr IFloat operator*(IFloat a, T b) {
  return a * IFloat::Create(b);
}
template <PlainNumber T>
constexpr IFloat operator*(T a, IFloat b) {
  return IFloat::Create(a) * b;
}
template <PlainNumber T>
constexpr IFloat operator/(IFloat a, T b) {
  return a / IFloat::Create(b);
}
template <PlainNumber T>
constexpr IFloat operator/(T a, IFloat b) {
  return IFloat::Create(a) / b;
}

constexpr IFloat IFloat::Create(float number) {
  // Multiplying by a power of two changes only the exponent, so no digit is lost before the
  // rounding below.
  const float scaled = 65536.0f * number;
  // Input too large, infinity included, stops at the ends of the range instead of wrapping. The
  // test must come before the casts, which are undefined for such values.
  if (scaled >= 0x1p63f) return {std::numeric_limits<std::int64_t>::max()};
  if (scaled <= -0x1p63f) return {std::numeric_limits<std::int64_t>::min()};
  // The half is added in double, where float rounding can't disturb it, and the cast then cuts
  // toward zero: 0.01 scales to 655.36, becomes 655.86 and ends as 655. Negative input mirrors
  // this.
  if (scaled > 0) return {static_cast<std::int64_t>(static_cast<double>(scaled) + 0.5)};
  if (scaled < 0) return {static_cast<std::int64_t>(static_cast<double>(scaled) - 0.5)};
  return Zero;
}

// A zero divisor gives 32767 whatever the dividend, even for 0 or a negative one. Callers that
// want 0 there use DivideOrZero.
constexpr IFloat operator/(IFloat a, IFloat b) { return b.IsZero() ? IFloat::MaxValue : IFloat::DivideOrZero(a, b); }

// The lowest raw value has no positive counterpart; its negation wraps, and it stays negative.
constexpr IFloat IFloat::Abs(IFloat f) { return f.Value < 0 ? -f : f; }

constexpr IFloat IFloat::Clamp(IFloat value, IFloat min, IFloat max) {
  return value < min ? min : value > max ? max : value;
}

constexpr IFloat IFloat::Clamp01(IFloat value) { return Clamp(value, Zero, iOne); }

constexpr std::int32_t IFloat::FloorToInt(IFloat f) {
  const std::int32_t whole = f.AsInt();
  // AsInt cuts toward zero, so a negative number with a fraction needs one less: -1.5 is cut to -1
  // and becomes -2, while -2 equals its whole part and stays.
  const bool below = f.Value < 0 && f != Create(whole);
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(whole) - (below ? 1u : 0u));
}

constexpr std::int32_t IFloat::RoundToInt(IFloat f) { return (f.Value < 0 ? f - iHalf : f + iHalf).AsInt(); }

constexpr IFloat IFloat::Lerp(IFloat a, IFloat b, IFloat t) { return LerpUnclamped(a, b, Clamp01(t)); }

// With t at 0 the result is a, and with t at 1 it is b, since multiplying by 65536 and shifting
// back loses nothing unless the product wraps. From 10 to 20 with t at a quarter it is 12.5.
constexpr IFloat IFloat::LerpUnclamped(IFloat a, IFloat b, IFloat t) { return a + (b - a) * t; }

constexpr IFloat IFloat::InverseLerp(IFloat a, IFloat b, IFloat value) {
  // Equal ends are answered first, as the division would otherwise return MaxValue and be clamped
  // to 1. Ends in falling order work too: from 20 to 10, the value 15 gives -5 / -10, a half.
  return a == b ? Zero : Clamp01((value - a) / (b - a));
}

// Flooring keeps negative input in the same cycle: for -1 and length 3 the quotient floors to -1,
// and the result is 2. A length of 0 returns t unchanged, since MaxValue times 0 is 0.
constexpr IFloat IFloat::Repeat(IFloat t, IFloat length) { return t - Floor(t / length) * length; }

// Folds a cycle of double length at its middle. For 5 and length 3, Repeat leaves 5, which is 2
// past the middle, so the result is 1.
constexpr IFloat IFloat::PingPong(IFloat t, IFloat length) { return length - Abs(Repeat(t, length * 2) - length); }

constexpr IFloat IFloat::MoveTowards(IFloat current, IFloat target, IFloat maxDistanceDelta) {
  const IFloat way = target - current;
  // From 10 toward 4 by at most 2, the sign is -1 and the result 8. Once the way is no longer than
  // the step, target itself is returned, so it is met exactly and not overshot.
  return Abs(way) > maxDistanceDelta ? current + Sign(way) * maxDistanceDelta : target;
}

constexpr unsigned IFloat::QuarterDegree(IFloat angle) {
  // Both factors carry 16 bits of fraction, so shifting by 32 leaves whole quarter degrees,
  // rounded down. The cast to 16 bits keeps the sign but wraps beyond 32767 quarters, which sets
  // the limit of about 142 radians.
  const auto count = static_cast<std::int16_t>((Bits(angle) * Bits(Rad2Deg4)) >> 32);
  const int index = count % kTableSize;
  // The remainder of a negative count is negative and moves up by a full turn. One radian gives
  // entry 229; minus one gives -230 and so entry 1210, which is 302.5 degrees.
  return static_cast<unsigned>(index < 0 ? index + kTableSize : index);
}

}  // namespace client
