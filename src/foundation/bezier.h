#pragma once

#include <span>

#include "fixed/ivector3.h"

// Curve points for the simulations that two devices run side by side. Every product is rounded
// in the order written here, so that both get the same bits.
namespace client::GameUtil {

IVector3 CalculateLinearBezierPoint(IFloat t, const IVector3& p0, const IVector3& p1);
IVector3 CalculateQuadraticBezierPoint(IFloat t, const IVector3& p0, const IVector3& p1, const IVector3& p2);
// Any number of control points up to 13: beyond that the factorials overflow.
IVector3 CalculateGenericBezierPoint(IFloat t, std::span<const IVector3> vP);
IFloat BinomialCoefficient(int iN, int iK);

}  // namespace client::GameUtil
