/*
 * A space vector of three fixed-point parts, with its arithmetic inline and the longer
 * length-based operations in ivector3.cpp. As in the plane vector, Magnitude rests on SqrMagnitude
 * and that on Dot. The operators return new values, and the compound ones assign that result back.
 * The header also completes IVector2 with its conversion to three parts.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <glm/ext/vector_float3.hpp>
#include <string>

#include "fixed/ifloat.h"
#include "fixed/ivector2.h"

namespace client {

struct IVector3 {
  IFloat X, Y, Z;

  static const IVector3 Zero, One, Up, Down, Left, Right, Forward;

  static constexpr IVector3 Create(IFloat x, IFloat y, IFloat z) { return {x, y, z}; }
  static constexpr IVector3 Create(float x, float y, float z) {
    return {IFloat::Create(x), IFloat::Create(y), IFloat::Create(z)};
  }
  static IVector3 Create(const glm::vec3& v) { return Create(v.x, v.y, v.z); }
  // Drops Z, so going to the plane and back loses it.
  constexpr IVector2 ToIVector2() const { return {X, Y}; }
  glm::vec3 AsVector3() const { return {X.AsFloat(), Y.AsFloat(), Z.AsFloat()}; }
  std::string ToString() const { return "(" + X.ToString() + ", " + Y.ToString() + ", " + Z.ToString() + ")"; }

  constexpr bool IsZero() const { return *this == Zero; }
  constexpr IFloat SqrMagnitude() const { return Dot(*this, *this); }
  IFloat Magnitude() const { return IFloat::Sqrt(SqrMagnitude()); }
  // Unit vectors come out up to 6 % short, since the root is high. Without a length
  // nothing changes.
  void Normalize() { *this = Normalized(); }
  IVector3 Normalized() const;

  static constexpr IFloat Dot(const IVector3& a, const IVector3& b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
  // The order matters, as swapping the two flips the sign. Up with Forward gives Right: X is 1 * 1
  // - 0 * 0 = 1. LookRotation builds its axes on this.
  static constexpr IVector3 Cross(const IVector3& a, const IVector3& b) {
    return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
  }
  static IFloat Distance(const IVector3& a, const IVector3& b) { return (a - b).Magnitude(); }
  // The squared distance, whatever the name says.
  static constexpr IFloat SqrtDistance(const IVector3& a, const IVector3& b) { return (a - b).SqrMagnitude(); }
  static IFloat AngleRadian(const IVector3& from, const IVector3& to);
  static IFloat Angle(const IVector3& from, const IVector3& to) { return AngleRadian(from, to) * IFloat::Rad2Deg; }
  // Not clamped: a share below 0 or above 1 runs past the ends.
  static constexpr IVector3 Lerp(const IVector3& a, const IVector3& b, IFloat t) {
    return a * (IFloat::iOne - t) + b * t;
  }
  // Steps along the straight way by at most maxDistanceDelta. A negative step moves away from the
  // target.
  static IVector3 MoveTowards(const IVector3& current, const IVector3& target, IFloat maxDistanceDelta);

  friend constexpr bool operator==(const IVector3& a, const IVector3& b) = default;
  friend constexpr IVector3 operator+(const IVector3& a, const IVector3& b) {
    return {a.X + b.X, a.Y + b.Y, a.Z + b.Z};
  }
  friend constexpr IVector3 operator-(const IVector3& a, const IVector3& b) {
    return {a.X - b.X, a.Y - b.Y, a.Z - b.Z};
  }
  friend constexpr IVector3 operator-(const IVector3& v) { return {-v.X, -v.Y, -v.Z}; }
  friend constexpr IVector3 operator*(const IVector3& v, IFloat s) { return {v.X * s, v.Y * s, v.Z * s}; }
  friend constexpr IVector3 operator*(IFloat s, const IVector3& v) { return v * s; }
  // Divides each part by itself instead of multiplying by an inverse, so rounding happens once per
  // part. Normalized checks for a zero length before it comes here.
  friend constexpr IVector3 operator/(const IVector3& v, IFloat s) { return {v.X / s, v.Y / s, v.Z / s}; }

  constexpr IVector3& operator+=(const IVector3& other) { return *this = *this + other; }
  constexpr IVector3& operator-=(const IVector3& other) { return *this = *this - other; }
  constexpr IVector3& operator*=(IFloat s) { return *this = *this * s; }
};

// The constants need the complete type, so they are defined after it. Being inline, they can stand
// in a header that many sources include.
inline constexpr IVector3 IVector3::Zero{};
inline constexpr IVector3 IVector3::One{IFloat::iOne, IFloat::iOne, IFloat::iOne};
inline constexpr IVector3 IVector3::Up{IFloat::Zero, IFloat::iOne, IFloat::Zero};
inline constexpr IVector3 IVector3::Down{IFloat::Zero, IFloat::iMinusOne, IFloat::Zero};
inline constexpr IVector3 IVector3::Left{IFloat::iMinusOne, IFloat::Zero, IFloat::Zero};
inline constexpr IVector3 IVector3::Right{IFloat::iOne, IFloat::Zero, IFloat::Zero};
inline constexpr IVector3 IVector3::Forward{IFloat::Zero, IFloat::Zero, IFloat::iOne};

// Exactly int32_t again, so a literal such as 2 finds this overload directly and is turned into
// fixed point once.
constexpr IVector3 operator*(const IVector3& v, std::same_as<std::int32_t> auto n) { return v * IFloat::Create(n); }
constexpr IVector3 operator*(std::same_as<std::int32_t> auto n, const IVector3& v) { return v * IFloat::Create(n); }

// Stands here because it needs the full IVector3. The plane becomes X and Y with Z at zero, which
// is how a quaternion turns a plane vector before ToIVector2 drops Z again.
constexpr IVector3 IVector2::ToIVector3() const { return {X, Y, IFloat::Zero}; }

}  // namespace client
