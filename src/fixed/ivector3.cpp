/*
 * The vector operations that divide by a length, each dealing with its own special cases.
 */
#include "fixed/ivector3.h"

namespace client {

IVector3 IVector3::Normalized() const {
  const IFloat length = Magnitude();
  return length > IFloat::Zero ? *this / length : *this;
}

IFloat IVector3::AngleRadian(const IVector3& from, const IVector3& to) {
  return IFloat::Acos(Dot(from, to) / (from.Magnitude() * to.Magnitude()));
}

IVector3 IVector3::MoveTowards(const IVector3& current, const IVector3& target, IFloat maxDistanceDelta) {
  const IVector3 way = target - current;
  const IFloat distance = way.Magnitude();
  // Returns the target itself, so a step never overshoots, and keeps a zero distance out of the
  // division.
  if (maxDistanceDelta >= distance || distance.IsZero()) return target;
  return current + way / distance * maxDistanceDelta;
}

}  // namespace client
