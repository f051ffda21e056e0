/*
 * A plane vector of two fixed-point parts with its arithmetic, all of it inline and passed by
 * value. Lengths build on each other: Magnitude takes the root of SqrMagnitude, which is a Dot
 * with itself. Comparing squared lengths spares that root.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <glm/ext/vector_float2.hpp>
#include <string>

#include "fixed/ifloat.h"

namespace client {

// Only declared, because ivector3.h includes this header. The body of ToIVector3 stands there, so
// code that calls it must include that file.
struct IVector3;

struct IVector2 {
  IFloat X, Y;

  static const IVector2 Zero, One, Up, Down, Left, Right;

  static constexpr IVector2 Create(IFloat x, IFloat y) { return {x, y}; }
  // Both parts share one T, so whole numbers such as Create(0, -1) need no conversion by the
  // caller.
  template <PlainNumber T>
  static constexpr IVector2 Create(T x, T y) {
    return {IFloat::Create(x), IFloat::Create(y)};
  }
  constexpr IVector3 ToIVector3() const;
  glm::vec2 AsVector2() const { return {X.AsFloat(), Y.AsFloat()}; }
  std::string ToString() const { return "(" + X.ToString() + ", " + Y.ToString() + ")"; }

  constexpr bool IsZero() const { return X.IsZero() && Y.IsZero(); }
  constexpr IFloat SqrMagnitude() const { return Dot(*this, *this); }
  IFloat Magnitude() const { return IFloat::Sqrt(SqrMagnitude()); }
  // Unlike the 3D vector's: returns the unit vector, and MaxValue in both parts for zero.
  IVector2 Normalize() const {
    const IFloat length = Magnitude();
    return {X / length, Y / length};
  }

  static constexpr IFloat Dot(IVector2 a, IVector2 b) { return a.X * b.X + a.Y * b.Y; }
  static constexpr IFloat SqrDistance(IVector2 a, IVector2 b) { return (a - b).SqrMagnitude(); }
  static IFloat Distance(IVector2 a, IVector2 b) { return (a - b).Magnitude(); }
  // The share isn't clamped: 0 gives a, 1 gives b, and 1.5 goes half the way beyond b.
  static constexpr IVector2 Lerp(IVector2 a, IVector2 b, IFloat t) { return a * (IFloat::iOne - t) + b * t; }

  friend constexpr bool operator==(IVector2 a, IVector2 b) = default;
  friend constexpr IVector2 operator+(IVector2 a, IVector2 b) { return {a.X + b.X, a.Y + b.Y}; }
  friend constexpr IVector2 operator-(IVector2 a, IVector2 b) { return {a.X - b.X, a.Y - b.Y}; }
  friend constexpr IVector2 operator*(IVector2 v, IFloat s) { return {v.X * s, v.Y * s}; }
  friend constexpr IVector2 operator*(IFloat s, IVector2 v) { return v * s; }
  // Zero for a zero divisor, where the 3D vector gives MaxValue.
  friend constexpr IVector2 operator/(IVector2 v, IFloat s) {
    return {IFloat::DivideOrZero(v.X, s), IFloat::DivideOrZero(v.Y, s)};
  }

  constexpr IVector2& operator+=(IVector2 other) { return *this = *this + other; }
  constexpr IVector2& operator-=(IVector2 other) { return *this = *this - other; }
  constexpr IVector2& operator*=(IFloat s) { return *this = *this * s; }
};

// Defined out here because the type is still incomplete inside its own body.
inline constexpr IVector2 IVector2::Zero{};
inline constexpr IVector2 IVector2::One = Create(1, 1);
inline constexpr IVector2 IVector2::Up = Create(0, 1);
inline constexpr IVector2 IVector2::Down = Create(0, -1);
inline constexpr IVector2 IVector2::Left = Create(-1, 0);
inline constexpr IVector2 IVector2::Right = Create(1, 0);

// Takes exactly int32_t, so v * 2 works while other number types don't slip in through a
// conversion.
constexpr IVector2 operator*(IVector2 v, std::same_as<std::int32_t> auto n) { return v * IFloat::Create(n); }
constexpr IVector2 operator*(std::same_as<std::int32_t> auto n, IVector2 v) { return v * IFloat::Create(n); }

}  // namespace client
