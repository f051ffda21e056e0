/*
 * Builds rotations from angles, axes and directions, combines and blends them, and turns them back
 * into angles. Euler and Euler2 share one formula, once with fixed-point sines and once with float
 * ones. FromToRotation ends in AngleAxis, and Slerp and RotateTowards end in SlerpUnclamped. Both
 * angle readers pass their result through NormalizeAngle. Since lengths are only near one, several
 * steps normalise again or clamp before they go on.
 */
#include "fixed/iquaternion.h"

#include <cmath>
#include <cstdint>

#include "fixed/exact_math.h"

namespace client {
namespace {

// Sine and cosine of half of one angle. Being a template, it lets FromHalfAngles run in either
// number type.
template <class Number>
struct HalfAngle {
  Number sine;
  Number cosine;
};

HalfAngle<IFloat> HalfOf(IFloat degrees) {
  const IFloat half = degrees * IFloat::Deg2Rad * IFloat::iHalf;
  return {IFloat::Sin(half), IFloat::Cos(half)};
}

HalfAngle<float> HalfOf(float degrees) {
  const float half = degrees * 0.0174532925f * 0.5f;
  return {exact::Sin(half), exact::Cos(half)};
}

// Z turns first, then X, then Y. The grouping decides the last bits.
template <class Number>
IQuaternion FromHalfAngles(HalfAngle<Number> x, HalfAngle<Number> y, HalfAngle<Number> z) {
  // These four are the Y half turn times the X half turn, with the Z part being minus both; the
  // return multiplies the Z half turn in. For a yaw of 90 only yaw and none remain, each about
  // 0.707.
  const Number pitch = y.cosine * x.sine;
  const Number yaw = y.sine * x.cosine;
  const Number none = y.cosine * x.cosine;
  const Number both = y.sine * x.sine;
  return IQuaternion::Create(yaw * z.sine + pitch * z.cosine, yaw * z.cosine - pitch * z.sine,
                             none * z.sine - both * z.cosine, both * z.sine + none * z.cosine);
}

// The rows of the rotation's matrix.
struct Matrix {
  IVector3 x, y, z;
};

// Takes unit length for granted: nothing here divides by the length, so a rotation that is too
// short or too long also distorts the vector it turns.
Matrix ToMatrix(const IQuaternion& q) {
  const IFloat x2 = q.X * 2, y2 = q.Y * 2, z2 = q.Z * 2;
  const IFloat xx = q.X * x2, yy = q.Y * y2, zz = q.Z * z2;
  const IFloat xy = q.X * y2, xz = q.X * z2, yz = q.Y * z2;
  const IFloat wx = q.W * x2, wy = q.W * y2, wz = q.W * z2;
  return {{IFloat::iOne - yy - zz, xy - wz, xz + wy},
          {xy + wz, IFloat::iOne - xx - zz, yz - wx},
          {xz - wy, yz + wx, IFloat::iOne - xx - yy}};
}

IVector3 NormalizeAngles(const IVector3& angles) {
  return {IQuaternion::NormalizeAngle(angles.X), IQuaternion::NormalizeAngle(angles.Y),
          IQuaternion::NormalizeAngle(angles.Z)};
}

}  // namespace

std::string IQuaternion::ToString(int decimals) const {
  return "(" + X.ToString(decimals) + ", " + Y.ToString(decimals) + ", " + Z.ToString(decimals) + ", " +
         W.ToString(decimals) + ")";
}

// The lengths multiply as well and nothing is normalised here, so long chains of products drift
// away from unit length.
IQuaternion operator*(const IQuaternion& a, const IQuaternion& b) {
  return {a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y, a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
          a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X, a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z};
}

IVector3 operator*(const IQuaternion& q, const IVector3& v) {
  const Matrix rows = ToMatrix(q);
  return {IVector3::Dot(rows.x, v), IVector3::Dot(rows.y, v), IVector3::Dot(rows.z, v)};
}

IVector2 operator*(const IQuaternion& q, IVector2 v) { return (q * v.ToIVector3()).ToIVector2(); }

bool operator==(const IQuaternion& a, const IQuaternion& b) {
  // The dot product depends on both lengths, so the exact comparison makes sure that a quaternion
  // equals its copy whatever its length.
  return IQuaternion::EqualWeak(a, b) || IQuaternion::Dot(a, b) > IFloat::ZeroGUGU8;
}

bool IQuaternion::EqualWeak(const IQuaternion& a, const IQuaternion& b) {
  return a.X == b.X && a.Y == b.Y && a.Z == b.Z && a.W == b.W;
}

IQuaternion IQuaternion::Inverse(const IQuaternion& q) {
  const IFloat lengthSquared = q.LengthSquared();
  if (lengthSquared.IsZero()) return q;
  // Dividing by the squared length makes this right for other lengths, too: (0, 0, 0, 2) gives (0,
  // 0, 0, 0.5), and their product is Identity.
  return IQuaternion{-q.X, -q.Y, -q.Z, q.W} * (IFloat::iOne / lengthSquared);
}

IQuaternion IQuaternion::AngleAxis(IFloat angle, const IVector3& axis) {
  // FromToRotation relies on this: equal directions have a zero cross product, which Normalized
  // leaves at zero, and the result is Identity.
  if (axis.SqrMagnitude().IsZero()) return Identity;
  const auto [sine, cosine] = HalfOf(angle);
  const IVector3 part = axis.Normalized() * sine;
  return Normalize({part.X, part.Y, part.Z, cosine});
}

IQuaternion IQuaternion::Euler(IFloat x, IFloat y, IFloat z) { return FromHalfAngles(HalfOf(x), HalfOf(y), HalfOf(z)); }

IQuaternion IQuaternion::Euler2(IFloat x, IFloat y, IFloat z) {
  return FromHalfAngles(HalfOf(x.AsFloat()), HalfOf(y.AsFloat()), HalfOf(z.AsFloat()));
}

IQuaternion IQuaternion::LookRotation(IVector3& forward) {
  // The caller's vector is overwritten with its normalised form.
  const IVector3 z = forward = forward.Normalized();
  const IVector3 x = IVector3::Cross(IVector3::Up, z).Normalized();
  const IVector3 y = IVector3::Cross(z, x);

  // The largest part of the rotation comes from a root, the others from quotients by it.
  const auto root = [](IFloat square) { return IFloat::Sqrt(square + IFloat::iOne); };
  const auto inverse = [](IFloat r) { return IFloat::DivideOrZero(IFloat::iHalf, r); };
  // Picks the part that is surely not small, as the others are divided by it. The root is twice
  // that part: looking along Forward the sum is 3, the root about 2 and W about 1.
  if (x.X + y.Y + z.Z > IFloat::Zero) {
    const IFloat r = root(x.X + y.Y + z.Z), k = inverse(r);
    return {(y.Z - z.Y) * k, (z.X - x.Z) * k, (x.Y - y.X) * k, r * IFloat::iHalf};
  }
  if (x.X >= y.Y && x.X >= z.Z) {
    const IFloat r = root(x.X - y.Y - z.Z), k = inverse(r);
    return {r * IFloat::iHalf, (x.Y + y.X) * k, (x.Z + z.X) * k, (y.Z - z.Y) * k};
  }
  if (y.Y > z.Z) {
    const IFloat r = root(y.Y - x.X - z.Z), k = inverse(r);
    return {(y.X + x.Y) * k, r * IFloat::iHalf, (z.Y + y.Z) * k, (z.X - x.Z) * k};
  }
  const IFloat r = root(z.Z - x.X - y.Y), k = inverse(r);
  return {(z.X + x.Z) * k, (z.Y + y.Z) * k, r * IFloat::iHalf, (x.Y - y.X) * k};
}

IQuaternion IQuaternion::FromToRotation(const IVector3& from, const IVector3& to) {
  return AngleAxis(IVector3::Angle(from, to), IVector3::Cross(from, to).Normalized());
}

IFloat IQuaternion::Angle(const IQuaternion& a, const IQuaternion& b) {
  // Abs treats a rotation and its negative as the same, and Min keeps slightly long quaternions
  // within the range of Acos. A dot product of 0.7071 is 45 degrees, doubled to 90.
  return IFloat::Acos(IFloat::Min(IFloat::Abs(Dot(a, b)), IFloat::iOne)) * 2 * IFloat::Rad2Deg;
}

IQuaternion IQuaternion::Slerp(const IQuaternion& a, const IQuaternion& b, IFloat t) {
  if (t <= IFloat::Zero) return a;
  return t >= IFloat::iOne ? b : SlerpUnclamped(a, b, t);
}

IQuaternion IQuaternion::SlerpUnclamped(const IQuaternion& a, IQuaternion b, IFloat t) {
  if (a.LengthSquared().IsZero()) return b.LengthSquared().IsZero() ? Identity : b;
  if (b.LengthSquared().IsZero()) return a;

  IFloat cosine = Dot(a, b);
  // Both already stand for the same rotation. This also keeps a cosine of one away from the
  // division by the sine.
  if (cosine >= IFloat::iOne || cosine <= IFloat::iMinusOne) return a;
  if (cosine < IFloat::Zero) {  // the short way round
    b = {-b.X, -b.Y, -b.Z, -b.W};
    cosine = -cosine;
  }
  IFloat weightA = IFloat::iOne - t;
  IFloat weightB = t;
  // Nearer together than this the sine gets too small to divide by, so the plain weights stay.
  // Halfway between rotations 90 degrees apart, angle is 45 degrees and both weights are about
  // 0.54.
  if (cosine < IFloat::ZeroGUGU) {
    const IFloat angle = IFloat::Acos(cosine);
    const IFloat inverseSine = IFloat::iOne / IFloat::Sin(angle);
    weightA = IFloat::Sin(angle * weightA) * inverseSine;
    weightB = IFloat::Sin(angle * weightB) * inverseSine;
  }
  const IQuaternion result{weightA * a.X + weightB * b.X, weightA * a.Y + weightB * b.Y, weightA * a.Z + weightB * b.Z,
                           weightA * a.W + weightB * b.W};
  return result.LengthSquared() > IFloat::Zero ? Normalize(result) : Identity;
}

IQuaternion IQuaternion::RotateTowards(const IQuaternion& from, const IQuaternion& to, IFloat maxDegreesDelta) {
  const IFloat angle = Angle(from, to);
  // Also keeps zero out of the division below. With 90 degrees to go and 30 allowed, the share is
  // a third.
  if (angle.IsZero()) return to;
  return SlerpUnclamped(from, to, IFloat::Min(IFloat::iOne, maxDegreesDelta / angle));
}

IVector3 IQuaternion::ToEulerAngles() const {
  const IFloat xx = X * X, yy = Y * Y, zz = Z * Z;
  const IFloat tilt = W * X - Z * Y;
  // Scaled by the squared length, so the pole test also holds for a quaternion that isn't of unit
  // length.
  const IFloat pole = IFloat::Zero4995 * (W * W + xx + yy + zz);
  IVector3 radians;
  if (IFloat::Abs(tilt) > pole) {
    const IFloat side = tilt > IFloat::Zero ? IFloat::iOne : IFloat::iMinusOne;
    // At the pole yaw and roll turn about the same axis, so yaw takes all and roll is zero. For X
    // -90 and yaw 40 the doubled angle is 320, side makes it -320, and normalising gives 270 and
    // 40.
    radians = IVector3{IFloat::PI / IFloat::iTwo, IFloat::Atan2(Y, X) * 2, IFloat::Zero} * side;
  } else {
    const IFloat x2 = X * 2, z2 = Z * 2, w2 = W * 2;
    radians = {IFloat::Asin(tilt * 2), IFloat::Atan2(w2 * Y + z2 * X, IFloat::iOne - (xx + yy) * 2),
               IFloat::Atan2(w2 * Z + x2 * Y, IFloat::iOne - (zz + xx) * 2)};
  }
  return NormalizeAngles(radians * IFloat::Rad2Deg);
}

IVector3 IQuaternion::ToEulerAnglesEngine() const {
  constexpr float kDegrees = 57.2957795f;
  constexpr float kPole = 0.999999f;
  glm::quat q = AsQuaternion();
  const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  if (length == 0) return IVector3::Zero;
  // The constructor takes w first.
  q = {q.w / length, q.x / length, q.y / length, q.z / length};

  const float tilt = 2 * (q.w * q.x - q.y * q.z);
  // The tilt is the sine of the X angle, so this catches the last 0.08 degrees or so before the
  // pole.
  if (std::fabs(tilt) > kPole) {  // straight down or up: yaw and roll are one turn
    const float yaw = 2 * exact::Atan2(q.y, q.w);
    return NormalizeAngles(IVector3::Create(std::copysign(90.0f, tilt), yaw * kDegrees, 0.0f));
  }
  const float yaw = exact::Atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y));
  const float roll = exact::Atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z));
  return NormalizeAngles(IVector3::Create(exact::Asin(tilt) * kDegrees, yaw * kDegrees, roll * kDegrees));
}

IFloat IQuaternion::NormalizeAngle(IFloat angle) {
  const std::int64_t fullTurn = IFloat::MaxDeg.Value;
  // The remainder keeps the sign of the angle: -90 stays -90 and becomes 270, while 450 becomes
  // 90. Whole turns above 360 give 360, negative ones give 0, and 360 itself is left alone.
  const std::int64_t rest = angle.Value % fullTurn;
  if (angle > IFloat::MaxDeg) return rest == 0 ? IFloat::MaxDeg : IFloat{rest};
  if (angle < IFloat::Zero) return rest == 0 ? IFloat::Zero : IFloat{rest + fullTurn};
  return angle;
}

}  // namespace client
