/*
 * Works out points on Bézier curves in fixed-point numbers. The linear and quadratic forms are
 * written out, and the generic one sums each control point times its weight, which it builds from
 * factorials.
 */
#include "foundation/bezier.h"

#include <cstdint>

namespace client::GameUtil {
namespace {

std::int64_t Factorial(int iN) {
  std::int64_t product = 1;
  for (int i = 2; i <= iN; ++i) product *= i;
  return product;
}

// IFloat::Create would wrap from 8! on.
IFloat Whole(std::int64_t iNumber) { return {iNumber * IFloat::FACTOR}; }

}  // namespace

IVector3 CalculateLinearBezierPoint(IFloat t, const IVector3& p0, const IVector3& p1) {
  return p1 * t + p0 * (IFloat::iOne - t);
}

IVector3 CalculateQuadraticBezierPoint(IFloat t, const IVector3& p0, const IVector3& p1, const IVector3& p2) {
  const IFloat u = IFloat::iOne - t;
  return p2 * (t * t) + p0 * (u * u) + p1 * ((u * t) << 1);
}

IVector3 CalculateGenericBezierPoint(IFloat t, std::span<const IVector3> vP) {
  const IFloat u = IFloat::iOne - IFloat::Min(IFloat::iOne, t);
  const int last = static_cast<int>(vP.size()) - 1;
  // Stays at its default for an empty span: last is then -1 and the loop doesn't run.
  IVector3 point;
  for (int i = 0; i <= last; ++i) {
    const IFloat fromU = BinomialCoefficient(last, i) * IFloat::Pow(u, IFloat::Create(last - i));
    point += vP[static_cast<std::size_t>(i)] * (fromU * IFloat::Pow(t, IFloat::Create(i)));
  }
  return point;
}

IFloat BinomialCoefficient(int iN, int iK) {
  // Two out of four: 24 / (2 * 2) = 6.
  return IFloat::DivideOrZero(Whole(Factorial(iN)), Whole(Factorial(iK) * Factorial(iN - iK)));
}

}  // namespace client::GameUtil
