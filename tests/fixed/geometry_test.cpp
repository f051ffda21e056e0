/*
 * Fixes the results of the fixed-point vectors, quaternions and plane geometry, including what
 * they return for zero, empty or touching input. Many values are compared exactly, even where they
 * are only approximations, because the rough result itself is what is expected. Tolerances appear
 * where angles are converted back or a centroid is divided out. The polygon tests share one square
 * with sides of 4.
 */
#include <gtest/gtest.h>

#include <vector>

#include "fixed/imath.h"
#include "fixed/iquaternion.h"
#include "fixed/ivector2.h"
#include "fixed/ivector3.h"

namespace client {
namespace {

IFloat F(float number) { return IFloat::Create(number); }
IVector2 At(float x, float y) { return IVector2::Create(x, y); }
IVector3 At(float x, float y, float z) { return IVector3::Create(x, y, z); }

// The corners run counterclockwise, with y pointing up.
const std::vector<IVector2> kSquare = {At(0, 0), At(4, 0), At(4, 4), At(0, 4)};

TEST(IVector, LengthsAndUnits) {
  // The root is an estimate: 1.5 stands for 1.414, and the length 5 below comes out as 5.125,
  // which is what one averaging step from 4 gives, (4 + 25 / 4) / 2.
  EXPECT_EQ(At(1, 1, 0).Magnitude(), F(1.5f));
  EXPECT_EQ(At(3, 4, 0).Magnitude(), F(5.125f));
  EXPECT_EQ(At(2, 0, 0).Normalized(), At(1, 0, 0));
  // The two vector types treat zero differently. Here the zero vector stays zero, while the flat
  // one becomes MaxValue in both parts; with division by zero it is the other way round.
  EXPECT_EQ(IVector3::Zero.Normalized(), IVector3::Zero);
  EXPECT_EQ(IVector2::Zero.Normalize(), (IVector2{IFloat::MaxValue, IFloat::MaxValue}));
  EXPECT_EQ(IVector3::One / IFloat::Zero, IVector3::One * IFloat::MaxValue);
  EXPECT_EQ(IVector2::One / IFloat::Zero, IVector2::Zero);
  // Despite the name this is the squared distance, 2 * 2.
  EXPECT_EQ(IVector3::SqrtDistance(IVector3::Zero, At(2, 0, 0)), F(4));
  EXPECT_EQ(IVector3::Angle(IVector3::Up, IVector3::Up), F(0));
  // Half a turn would be 180 * 65536 = 11796480, so the result is 25 raw steps short.
  EXPECT_EQ(IVector3::Angle(IVector3::Up, IVector3::Down).Value, 11796455);
}

TEST(IVector, Moves) {
  EXPECT_EQ(IVector3::MoveTowards(IVector3::Zero, IVector3::Right, F(0.25f)), At(0.25f, 0, 0));
  // A step longer than the way ends on the target and does not overshoot.
  EXPECT_EQ(IVector3::MoveTowards(IVector3::Zero, IVector3::Right, F(2)), IVector3::Right);
  EXPECT_EQ(IVector3::MoveTowards(IVector3::Right, IVector3::Right, F(-1)), IVector3::Right);
  EXPECT_EQ(IVector2::Lerp(At(0, 1), At(1, 1), F(2)), At(2, 1));  // goes on beyond the end
}

TEST(IQuaternion, TurnsRight) {
  const IQuaternion quarter = IQuaternion::AngleAxis(F(90), IVector3::Up);
  // Fixes the sense of rotation: a positive quarter turn about Up leads from Forward to Right.
  EXPECT_EQ(quarter * IVector3::Forward, IVector3::Right);
  EXPECT_TRUE(IQuaternion::EqualWeak(quarter, IQuaternion::Euler(F(0), F(90), F(0))));
  EXPECT_EQ(quarter * IQuaternion::Inverse(quarter), IQuaternion::Identity);
  EXPECT_FALSE(quarter == IQuaternion::Identity);
  // An axis without a direction gives no turn.
  EXPECT_EQ(IQuaternion::AngleAxis(F(90), IVector3::Zero), IQuaternion::Identity);
  EXPECT_EQ(IQuaternion::FromToRotation(IVector3::Forward, IVector3::Right), quarter);
  EXPECT_EQ(IQuaternion::AngleAxis(F(90), IVector3::Forward) * At(1, 0), At(0, 1));
  // Z first, then X, then Y.
  const IQuaternion x = IQuaternion::AngleAxis(F(50), IVector3::Right);
  const IQuaternion z = IQuaternion::AngleAxis(F(20), IVector3::Forward);
  EXPECT_EQ(quarter * x * z, IQuaternion::Euler(F(50), F(90), F(20)));
}

TEST(IQuaternion, Interpolates) {
  const IQuaternion from = IQuaternion::Identity;
  const IQuaternion to = IQuaternion::Euler(F(0), F(80), F(0));
  EXPECT_NEAR(IQuaternion::Slerp(from, to, F(0.25f)).ToEulerAngles().Y.AsFloat(), 20, 0.5);
  // A fraction above 1 stops at the target.
  EXPECT_TRUE(IQuaternion::EqualWeak(IQuaternion::Slerp(from, to, F(1.5f)), to));
  EXPECT_NEAR(IQuaternion::RotateTowards(from, to, F(30)).ToEulerAngles().Y.AsFloat(), 30, 0.5);
  EXPECT_TRUE(IQuaternion::EqualWeak(IQuaternion::RotateTowards(to, to, F(10)), to));
  // From the zero quaternion the result is the target, although a fraction of 0 would otherwise
  // give the start.
  EXPECT_TRUE(IQuaternion::EqualWeak(IQuaternion::SlerpUnclamped(IQuaternion::Zero, to, F(0)), to));
}

TEST(IQuaternion, AnglesAreKeptInOneTurn) {
  // Both ends of the range occur: positive full turns end at 360, while 0 and negative full turns
  // end at 0. The last row is 10000 turns back and another 30 degrees, hence 330.
  const float kRows[][2] = {{-30, 330}, {720, 360}, {361, 1}, {360, 360}, {-720, 0}, {0, 0}, {-3600030, 330}};
  for (const auto& [angle, expected] : kRows) EXPECT_EQ(IQuaternion::NormalizeAngle(F(angle)), F(expected)) << angle;
}

TEST(IQuaternion, AnglesThroughSinglePrecision) {
  // In the last two rows X points straight up or down, where Y and Z turn about the same axis. The
  // whole turn must then come back in Y, with Z at 0.
  const float kRows[][3] = {{30, 40, 50}, {300, 200, 100}, {0, 90, 0}, {90, 45, 0}, {270, 45, 0}};
  for (const auto& [x, y, z] : kRows) {
    const IVector3 back = IQuaternion::Euler2(F(x), F(y), F(z)).ToEulerAnglesEngine();
    EXPECT_NEAR(back.X.AsFloat(), x, 0.01) << x << ", " << y;
    EXPECT_NEAR(back.Y.AsFloat(), y, 0.01) << x << ", " << y;
    EXPECT_NEAR(back.Z.AsFloat(), z, 0.01) << x << ", " << y;
  }
}

TEST(IMath, PointsInside) {
  EXPECT_TRUE(IMath::PointInCircle(At(0, 0), F(1), At(1, 0)));  // the rim counts
  EXPECT_TRUE(IMath::PointInRectangle(At(0, 0), At(1, 1), At(1, 0)));
  EXPECT_FALSE(IMath::PointInRectangle(At(0, 0), At(1, 1), At(1.01f, 0)));
  EXPECT_TRUE(IMath::PointInTriangle(At(0, 0), At(2, 0), At(0, 2), At(1, 0)));
  // The same triangle with its corners in clockwise order contains nothing, so callers have to
  // keep the order.
  EXPECT_FALSE(IMath::PointInTriangle(At(0, 0), At(0, 2), At(2, 0), At(1, 0)));
  EXPECT_TRUE(IMath::PointInPolygon(kSquare, At(3.9f, 0.1f)));
  EXPECT_FALSE(IMath::PointInPolygon(kSquare, At(4.1f, 2)));
  EXPECT_FALSE(IMath::PointInPolygon({}, At(0, 0)));
  // The corners are 2.83 away from the middle: within 3, but not within 2.
  EXPECT_TRUE(IMath::PolygonInCircle(kSquare, At(2, 2), F(3)));
  EXPECT_FALSE(IMath::PolygonInCircle(kSquare, At(2, 2), F(2)));
}

TEST(IMath, Segments) {
  IVector2 hit;
  EXPECT_TRUE(IMath::SegmentSegmentIntersect(At(0, 0), At(2, 0), At(1, -1), At(1, 1), hit));
  EXPECT_EQ(hit, At(1, 0));
  // Meeting at an end point counts as crossing; parallel segments below do not.
  EXPECT_TRUE(IMath::SegmentSegmentIntersect(At(0, 0), At(2, 0), At(2, 0), At(2, 1), hit));
  EXPECT_FALSE(IMath::SegmentSegmentIntersect(At(0, 0), At(2, 0), At(0, 1), At(2, 1), hit));
  EXPECT_EQ(IMath::GetClosestPointOnSegment(At(0, 0), At(4, 0), At(1, 3)), At(1, 0));
  // The foot of the perpendicular would be at -1, before the start, so the start is returned.
  EXPECT_EQ(IMath::GetClosestPointOnSegment(At(0, 0), At(4, 0), At(-1, 3)), At(0, 0));
  EXPECT_EQ(IMath::GetProjectedPointOnLine(At(0, 0), At(4, 0), At(1.7f, 3)), At(1, 0));  // whole coordinates
}

TEST(IMath, Rays) {
  IFloat distance;
  IVector2 point, normal;
  // The segment lies behind the start. The last argument decides whether that is refused or, as in
  // the next call, accepted with a distance that has no sign.
  EXPECT_FALSE(IMath::RaySegmentIntersect(At(0, 0), At(1, 0), At(-2, -1), At(-2, 1), distance, true));
  EXPECT_TRUE(IMath::RaySegmentIntersect(At(0, 0), At(1, 0), At(-2, -1), At(-2, 1), distance, false));
  EXPECT_EQ(distance, F(2));
  // A segment along the ray itself is no hit, although it lies ahead.
  EXPECT_FALSE(IMath::RaySegmentIntersect(At(0, 0), At(1, 0), At(1, 0), At(2, 0), distance, true));

  EXPECT_TRUE(IMath::RayPolygonIntersect(At(-2, 1), At(2, 0), kSquare, distance, point, normal));
  EXPECT_EQ(distance, F(1));  // in lengths of the direction
  EXPECT_EQ(point, At(0, 1));
  EXPECT_EQ(normal, At(-1, 0));
  EXPECT_FALSE(IMath::RayPolygonIntersect(At(-2, 1), At(0, 1), kSquare, distance, point, normal));
  // A miss fills the outputs as well: MaxValue, the start of the ray and a normal equal to its
  // direction. Only the return value tells whether there was a hit.
  EXPECT_EQ(distance, IFloat::MaxValue);
  EXPECT_EQ(point, At(-2, 1));
  EXPECT_EQ(normal, At(0, 1));
}

TEST(IMath, Circles) {
  // The segment starts inside and leaves through the rim at 2. What counts is crossing the rim, as
  // the third case shows.
  EXPECT_TRUE(IMath::CircleSegmentIntersect(At(1, 0), F(1), At(0.5f, 0), At(5, 0)));
  EXPECT_FALSE(IMath::CircleSegmentIntersect(At(5, 0), F(1), At(0, 0), At(2, 0)));
  EXPECT_FALSE(IMath::CircleSegmentIntersect(At(0, 0), F(4), At(-1, 0), At(1, 0)));  // wholly inside

  IVector2 point;
  IFloat distance;
  // In this form a touch is enough: the centre is exactly one radius above the segment.
  EXPECT_TRUE(IMath::CircleSegmentIntersect(At(1, 2), F(2), At(0, 0), At(4, 0), point, distance));
  EXPECT_EQ(point, At(1, 0));
  EXPECT_EQ(distance, F(4));  // squared
  EXPECT_TRUE(IMath::CircleRayIntersect(At(4, 0), F(2), At(0, 0), At(1, 0), point, distance));
  // The ray passes the rim at 2 and at 6, and the far point is returned.
  EXPECT_EQ(point, At(6, 0));
  EXPECT_FALSE(IMath::CircleRayIntersect(At(4, 3), F(2), At(0, 0), At(1, 0), point, distance));

  EXPECT_TRUE(IMath::CirclePolygonIntersect(At(2, -1), F(1.5f), kSquare, F(10)));
  EXPECT_FALSE(IMath::CirclePolygonIntersect(At(2, -1), F(1), kSquare, F(1)));   // a touch
  EXPECT_FALSE(IMath::CirclePolygonIntersect(At(-1, -1), F(3), kSquare, F(1)));  // a corner
  EXPECT_TRUE(IMath::CirclePolygonIntersect(At(2, 5), F(2), kSquare, point));
  EXPECT_EQ(point, At(2, 4));
  EXPECT_TRUE(IMath::CircleInPolygon(At(2, 2), F(1), kSquare, F(1)));
  // The circle reaches to x = -0.5, outside the square.
  EXPECT_FALSE(IMath::CircleInPolygon(At(1, 2), F(1.5f), kSquare, F(1)));
}

TEST(IMath, WholePolygons) {
  // The division is not exact in fixed point, hence the tolerance.
  EXPECT_NEAR(IMath::ComputeCentroid(kSquare).X.AsFloat(), 2, 0.001);
  EXPECT_EQ(IMath::ComputeCentroid({}).X, IFloat::MaxValue);
  const std::vector<IVector2> hull = {At(0, 0), At(1, 1), At(2, 0), At(1, -1)};
  // The hull starts at the smallest x and runs clockwise. The inner point (1, 0) is dropped, and
  // so are duplicates, as the next case shows.
  EXPECT_EQ(IConvexHull::MakeHull({At(1, 1), At(1, 0), At(2, 0), At(0, 0), At(1, -1)}), hull);
  EXPECT_EQ(IConvexHull::MakeHull({At(1, 1), At(1, 1)}), std::vector{At(1, 1)});
}

}  // namespace
}  // namespace client
