/*
 * Answers plane geometry questions in fixed point: what lies inside what, where lines, circles and
 * polygons meet, and which convex outline wraps a set of points. The polygon tests mostly hand a
 * small visitor to AnyEdge, which closes the outline, and build on the point and segment helpers.
 * Yes-or-no answers come back as the return value, while points and distances go out through
 * reference parameters. The hull part sorts its points and walks them once in each direction with
 * HalfHull. Nothing is kept between calls.
 */
#include "fixed/imath.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>

namespace client::IMath {
namespace {

// Calls visit(from, to) for every edge, the first one from point 0 on, until it says true.
template <class Visit>
bool AnyEdge(Polygon points, Visit visit) {
  // An empty polygon has no edges and gives false. Visitors that must see the whole outline return
  // false each time, which makes this a plain loop.
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (visit(points[i], points[i + 1 < points.size() ? i + 1 : 0])) return true;
  }
  return false;
}

bool OnSegment(IFloat part) { return part >= IFloat::Zero && part <= IFloat::iOne; }

// Whether the edge crosses the point's height on its right side. The product isn't shifted back: its factors are small,
// and this keeps every bit.
bool CrossesRightOf(IVector2 from, IVector2 to, IVector2 point) {
  // A corner exactly at the point's height counts as not above it, so two edges sharing that
  // corner don't both count it. For height 2, the edge from 0 to 2 is skipped and the one from 2
  // to 4 is taken. Level edges are skipped too, which keeps edge.Y from being zero in the
  // division.
  if ((to.Y > point.Y) == (from.Y > point.Y)) return false;
  const IVector2 edge = from - to;
  // Multiplied as unsigned, since overflow then wraps in a defined way.
  const auto product = static_cast<std::uint64_t>(edge.X.Value) * static_cast<std::uint64_t>((point.Y - to.Y).Value);
  return point.X < to.X + IFloat::DivideRaw({static_cast<std::int64_t>(product)}, edge.Y);
}

}  // namespace

// The cross product of the ways from p3 to p1 and to p2. For (0,0), (1,0), (0,1) it is 0 * -1 - 1
// * -1 = 1, a left turn.
IFloat Sign(IVector2 p1, IVector2 p2, IVector2 p3) {
  return (p1.X - p3.X) * (p2.Y - p3.Y) - (p2.X - p3.X) * (p1.Y - p3.Y);
}

bool PointInTriangle(IVector2 p1, IVector2 p2, IVector2 p3, IVector2 point) {
  // Inside means on the same side of all three edges. Zero falls in with the positive side, so a
  // point on an edge is inside a triangle that turns left and outside one that turns right.
  const bool first = Sign(point, p1, p2) < IFloat::Zero;
  return first == (Sign(point, p2, p3) < IFloat::Zero) && first == (Sign(point, p3, p1) < IFloat::Zero);
}

bool PointInRectangle(IVector2 center, IVector2 extents, IVector2 point) {
  const IVector2 lower = center - extents;
  const IVector2 upper = center + extents;
  // The extents are half sizes. With positive ones both triangles below turn left, so the
  // rectangle's outline counts as inside; changing the corner order would change that.
  const IVector2 lowerRight{upper.X, lower.Y};
  const IVector2 upperLeft{lower.X, upper.Y};
  return PointInTriangle(lower, lowerRight, upperLeft, point) || PointInTriangle(lowerRight, upper, upperLeft, point);
}

// Compares squares, which spares the root. The rim counts as inside.
bool PointInCircle(IVector2 center, IFloat radius, IVector2 point) {
  return IVector2::SqrDistance(point, center) <= radius * radius;
}

bool PointInPolygon(Polygon points, IVector2 point) {
  bool inside = false;
  AnyEdge(points, [&](IVector2 from, IVector2 to) {
    // Each crossing to the right flips the answer, so an odd number means inside. In the square
    // from (0,0) to (4,4), the point (1,2) has only the side at X 4 on its right: one flip,
    // inside.
    inside ^= CrossesRightOf(from, to, point);
    return false;
  });
  return inside;
}

bool PolygonInCircle(Polygon points, IVector2 center, IFloat radius) {
  // A circle is convex, so if the corners are in, the edges are too. An empty polygon gives true.
  return std::ranges::all_of(points, [&](IVector2 point) { return PointInCircle(center, radius, point); });
}

bool CircleInPolygon(IVector2 center, IFloat radius, Polygon points, IFloat rescaleFactor) {
  return PointInPolygon(points, center) && !CirclePolygonIntersect(center, radius, points, rescaleFactor);
}

IVector2 GetClosestPointOnSegment(IVector2 a, IVector2 b, IVector2 point) {
  const IVector2 way = b - a;
  // The share of the way from a to b: for a (0,0), b (4,0) and point (1,3) it is 4 / 16, giving
  // (1,0). Shares outside 0 to 1 snap to the nearer end.
  const IFloat part = IVector2::Dot(point - a, way) / way.SqrMagnitude();
  if (part < IFloat::Zero) return a;
  return part > IFloat::iOne ? b : a + way * part;
}

bool IsProjectedPointOnLineSegment(IVector2 a, IVector2 b, IVector2 point) {
  const IVector2 way = b - a;
  const IFloat along = IVector2::Dot(way, point - a);
  // Compared against the squared length, so no division is needed. If a equals b both sides are
  // zero and the answer is false, which lets callers use this as a guard before
  // GetProjectedPointOnLine divides by that square.
  return along > IFloat::Zero && along < way.SqrMagnitude();
}

IVector2 GetProjectedPointOnLine(IVector2 a, IVector2 b, IVector2 point) {
  const IVector2 way = b - a;
  const IFloat along = IVector2::Dot(way, point - a);
  const IFloat square = way.SqrMagnitude();
  // For a (0,0), b (4,2) and point (3,0), along is 12 and square 20, so 2.4 and 1.2 become (2,1).
  return IVector2::Create(static_cast<std::int32_t>(a.X + along * way.X / square),
                          static_cast<std::int32_t>(a.Y + along * way.Y / square));
}

bool SegmentSegmentIntersect(IVector2 p1, IVector2 p2, IVector2 q1, IVector2 q2, IVector2& intersectPoint) {
  const IVector2 p = p2 - p1;
  const IVector2 q = q2 - q1;
  const IVector2 between = p1 - q1;
  // The cross product of both ways, zero for parallel segments. For (0,0) to (4,0) and (1,-1) to
  // (1,1) it is 8, alongQ is 0.5 and alongP 0.25, so they meet at (1,0). The intersectPoint is
  // written only on a hit.
  const IFloat slant = -q.X * p.Y + p.X * q.Y;
  const IFloat alongQ = (-p.Y * between.X + p.X * between.Y) / slant;
  const IFloat alongP = (q.X * between.Y - q.Y * between.X) / slant;
  if (!OnSegment(alongQ) || !OnSegment(alongP)) return false;
  intersectPoint = p1 + p * alongP;
  return true;
}

bool RaySegmentIntersect(IVector2 rayOrigin, IVector2 rayDirection, IVector2 linePoint1, IVector2 linePoint2,
                         IFloat& distance, bool checkDirection) {
  const IVector2 way = linePoint2 - linePoint1;
  const IVector2 normal{way.Y, -way.X};
  const IFloat slant = IVector2::Dot(rayDirection, normal);
  if (IFloat::Abs(slant) <= IFloat::ZeroDot001) {
    distance = IFloat::MaxValue;
    return false;
  }
  const IVector2 toLine = linePoint1 - rayOrigin;
  // Written before the segment's ends are checked, so the distance means something only when the
  // result is true. From (0,0) along (2,0), a segment from (6,-1) to (6,3) gives 24 / 8 = 3
  // direction lengths.
  distance = IVector2::Dot(normal, toLine) / slant;
  if (!checkDirection) distance = IFloat::Abs(distance);
  if (distance < IFloat::Zero) return false;
  return OnSegment(IVector2::Dot({rayDirection.Y, -rayDirection.X}, toLine) / slant);
}

bool RayPolygonIntersect(IVector2 rayOrigin, IVector2 rayDirection, Polygon points, IFloat& distance, IVector2& point,
                         IVector2& normal) {
  distance = IFloat::MaxValue;
  point = rayOrigin;
  normal = rayDirection;
  bool hit = false;
  for (std::size_t i = 0; i < points.size(); ++i) {
    // Starts with the closing edge, from the last point to the first. The order matters for a ray
    // through a corner: of two equal distances the first edge found keeps its normal.
    const IVector2 from = points[i > 0 ? i - 1 : points.size() - 1];
    const IVector2 to = points[i];
    IFloat edgeDistance;
    if (!RaySegmentIntersect(rayOrigin, rayDirection, from, to, edgeDistance, true)) continue;
    hit = true;
    if (edgeDistance >= distance) continue;
    distance = edgeDistance;
    point = rayOrigin + rayDirection * edgeDistance;
    // Points to the right of the edge, so outward when the polygon runs counterclockwise. An edge
    // without length never gets here, because its slant is zero.
    normal = IVector2{to.Y - from.Y, from.X - to.X}.Normalize();
  }
  return hit;
}

bool CircleSegmentIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint) {
  const IVector2 way = endPoint - startPoint;
  const IVector2 fromCenter = startPoint - center;
  const IFloat a = way.SqrMagnitude();
  const IFloat b = IVector2::Dot(fromCenter, way) * 2;
  const IFloat c = fromCenter.SqrMagnitude() - radius * radius;
  // Puts the segment into the circle's equation and solves for the share of the way. Radius 1
  // around (0,0) and a segment from (-2,0) to (0,0) give a 4, b -8, c 3 and a discriminant of 16,
  // so the shares are about 0.5 and 1.5; the first lies on the segment.
  const IFloat discriminant = b * b - a * c * 4;
  if (discriminant < IFloat::Zero) return false;
  const IFloat root = IFloat::Sqrt(discriminant);
  return OnSegment(IFloat::DivideOrZero(-b - root, a * 2)) || OnSegment(IFloat::DivideOrZero(root - b, a * 2));
}

bool CircleSegmentIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint,
                            IVector2& intersectPoint, IFloat& distance) {
  const IVector2 closest = GetClosestPointOnSegment(startPoint, endPoint, center);
  // Unlike the overload above, a segment wholly inside the circle counts. On a miss both outputs
  // stay as they were.
  if (!PointInCircle(center, radius, closest)) return false;
  intersectPoint = closest;
  distance = IVector2::SqrDistance(center, closest);
  return true;
}

bool CircleRayIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint,
                        IVector2& intersectPoint, IFloat& distance) {
  const IVector2 direction = (endPoint - startPoint) / IVector2::Distance(startPoint, endPoint);
  const IFloat along = IVector2::Dot(direction, center - startPoint);
  const IVector2 closest = startPoint + direction * along;
  const IFloat gap = IVector2::Distance(closest, center);
  if (gap > radius) return false;
  const bool touches = gap == radius;
  // Half the chord is added to the foot of the perpendicular. From (0,0) towards (10,0), with
  // centre (5,3) and radius 5, along is 5, gap 3 and half the chord about 4, so the point is near
  // (9,0). The distance given out is the plain gap, not its square.
  intersectPoint = touches ? closest : startPoint + direction * (along + IFloat::Sqrt(radius * radius - gap * gap));
  distance = gap;
  return true;
}

bool CirclePolygonIntersect(IVector2 center, IFloat radius, Polygon points, IFloat rescaleFactor) {
  // Radius, centre and points must all grow by the same factor. With factor 10 a projected 2.47 is
  // cut to 24, which stands for 2.4 instead of 2.
  const IFloat scaledRadius = radius * rescaleFactor;
  const IFloat limit = scaledRadius * scaledRadius;
  const IVector2 scaledCenter = center * rescaleFactor;
  return AnyEdge(points, [&](IVector2 from, IVector2 to) {
    const IVector2 a = from * rescaleFactor;
    const IVector2 b = to * rescaleFactor;
    return IsProjectedPointOnLineSegment(a, b, scaledCenter) &&
           IVector2::SqrDistance(scaledCenter, GetProjectedPointOnLine(a, b, scaledCenter)) < limit;
  });
}

bool CirclePolygonIntersect(IVector2 center, IFloat radius, Polygon points, IVector2& intersectPoint) {
  bool hit = false;
  IFloat nearest = IFloat::MaxValue;
  AnyEdge(points, [&](IVector2 a, IVector2 b) {
    if (!IsProjectedPointOnLineSegment(a, b, center)) return false;
    const IVector2 projected = GetProjectedPointOnLine(a, b, center);
    const IFloat distance = IVector2::SqrDistance(center, projected);
    // The projected point is in whole coordinates here, as nothing is rescaled. A mere touch
    // doesn't count, and intersectPoint is set only on a hit.
    if (distance >= radius * radius) return false;
    hit = true;
    if (distance < nearest) {
      nearest = distance;
      intersectPoint = projected;
    }
    return false;
  });
  return hit;
}

IVector2 ComputeCentroid(Polygon points) {
  IVector2 sum;
  IFloat area;
  AnyEdge(points, [&](IVector2 a, IVector2 b) {
    const IFloat cross = a.X * b.Y - b.X * a.Y;
    sum += (a + b) * cross;
    area += cross;
    return false;
  });
  // The area variable holds twice the signed area, hence the half. The square from (0,0) to (2,2)
  // sums to (24,24) with area 8, so the divisor is 24 and the centroid (1,1). Winding the other
  // way flips both signs, which cancel.
  const IFloat divisor = IFloat::iSix * (area * IFloat::iHalf);
  return {sum.X / divisor, sum.Y / divisor};
}

}  // namespace client::IMath

namespace client::IConvexHull {
namespace {

// One side of the hull, without its last point.
template <class Iterator>
std::vector<IVector2> HalfHull(Iterator first, Iterator last) {
  std::vector<IVector2> chain;
  for (; first != last; ++first) {
    const IVector2 point = *first;
    while (chain.size() >= 2) {
      const IVector2 before = chain[chain.size() - 2];
      const IVector2 edge = chain.back() - before;
      const IVector2 next = point - before;
      // Keeps the last corner only if the chain turns right there. Straight runs and duplicates
      // are dropped: of (0,0), (1,1), (2,2) the middle one goes.
      if (edge.X * next.Y < edge.Y * next.X) break;
      chain.pop_back();
    }
    chain.push_back(point);
  }
  // The last point opens the other half, so it would appear twice. This needs at least one point
  // in the range.
  chain.pop_back();
  return chain;
}

}  // namespace

std::vector<IVector2> MakeHull(std::vector<IVector2> points) {
  // HalfHull relies on this order. The vector is a copy, so the caller's points stay unsorted.
  std::ranges::sort(points, [](IVector2 a, IVector2 b) { return a.X != b.X ? a.X < b.X : a.Y < b.Y; });
  return MakeHullPresorted(points);
}

std::vector<IVector2> MakeHullPresorted(std::span<const IVector2> points) {
  if (points.size() < 2) return {points.begin(), points.end()};
  std::vector<IVector2> hull = HalfHull(points.begin(), points.end());
  const std::vector<IVector2> back = HalfHull(points.rbegin(), points.rend());
  // Two different points give one each and both are kept. If all points are the same, both halves
  // hold that one point and it is returned once.
  if (hull.size() != 1 || hull != back) hull.insert(hull.end(), back.begin(), back.end());
  return hull;
}

}  // namespace client::IConvexHull
