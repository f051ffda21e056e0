#pragma once

#include <glm/ext/quaternion_float.hpp>
#include <string>

#include "fixed/ifloat.h"
#include "fixed/ivector2.h"
#include "fixed/ivector3.h"

namespace client {

// A rotation in fixed point. Y is up, Z forward, angles are degrees; a positive turn about Y
// takes forward to the right. Results are of unit length only to within a few percent.
struct IQuaternion {
  IFloat X, Y, Z, W;

  static const IQuaternion Identity, Zero;

  static constexpr IQuaternion Create(IFloat x, IFloat y, IFloat z, IFloat w) { return {x, y, z, w}; }
  static constexpr IQuaternion Create(float x, float y, float z, float w) {
    return {IFloat::Create(x), IFloat::Create(y), IFloat::Create(z), IFloat::Create(w)};
  }
  static IQuaternion Create(const glm::quat& q) { return Create(q.x, q.y, q.z, q.w); }
  glm::quat AsQuaternion() const { return {W.AsFloat(), X.AsFloat(), Y.AsFloat(), Z.AsFloat()}; }
  std::string ToString(int decimals = 1) const;

  constexpr IFloat LengthSquared() const { return Dot(*this, *this); }
  IFloat Length() const { return IFloat::Sqrt(LengthSquared()); }
  void Normalize() { *this = Normalize(*this); }
  static IQuaternion Normalize(const IQuaternion& q) { return q * (IFloat::iOne / q.Length()); }
  static IQuaternion Inverse(const IQuaternion& q);
  static constexpr IFloat Dot(const IQuaternion& a, const IQuaternion& b) {
    return a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
  }

  static IQuaternion AngleAxis(IFloat angle, const IVector3& axis);
  static IQuaternion Euler(IFloat x, IFloat y, IFloat z);
  static IQuaternion Euler(const IVector3& angles) { return Euler(angles.X, angles.Y, angles.Z); }
  // Through single precision: finer than the sine table.
  static IQuaternion Euler2(IFloat x, IFloat y, IFloat z);
  // Not normalised: a target due right gives a yaw of 83.66 degrees, on every device. The direction is.
  static IQuaternion LookRotation(IVector3& forward);
  static IQuaternion FromToRotation(const IVector3& from, const IVector3& to);

  static IFloat Angle(const IQuaternion& a, const IQuaternion& b);
  static IQuaternion Slerp(const IQuaternion& a, const IQuaternion& b, IFloat t);
  static IQuaternion SlerpUnclamped(const IQuaternion& a, IQuaternion b, IFloat t);
  static IQuaternion RotateTowards(const IQuaternion& from, const IQuaternion& to, IFloat maxDegreesDelta);

  // Each angle 0 to 360, both included.
  IVector3 ToEulerAngles() const;
  // The same angles as the scene reads them: of the unit rotation, in single precision.
  IVector3 ToEulerAnglesEngine() const;
  static IFloat NormalizeAngle(IFloat angle);

  IVector3 Forward() const { return *this * IVector3::Forward; }
  IVector3 Up() const { return *this * IVector3::Up; }

  friend constexpr IQuaternion operator*(const IQuaternion& q, IFloat s) {
    return {q.X * s, q.Y * s, q.Z * s, q.W * s};
  }
  // The right one turns first.
  friend IQuaternion operator*(const IQuaternion& a, const IQuaternion& b);
  friend IVector3 operator*(const IQuaternion& q, const IVector3& v);
  friend IVector2 operator*(const IQuaternion& q, IVector2 v);
  // Nearly equal counts as equal; a rotation and its negative do not.
  friend bool operator==(const IQuaternion& a, const IQuaternion& b);
  static bool EqualWeak(const IQuaternion& a, const IQuaternion& b);  // every bit alike
};

inline constexpr IQuaternion IQuaternion::Identity{IFloat::Zero, IFloat::Zero, IFloat::Zero, IFloat::iOne};
inline constexpr IQuaternion IQuaternion::Zero{};

}  // namespace client
