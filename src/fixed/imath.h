#pragma once

#include <span>
#include <vector>

#include "fixed/ifloat.h"
#include "fixed/ivector2.h"

namespace client {

// Points, lines, circles and polygons on the plane. Polygons are closed by themselves and
// may be wound either way. Whether a touch counts as a hit is part of what peers agree on.
namespace IMath {

using Polygon = std::span<const IVector2>;

// Positive when the three points turn to the left.
IFloat Sign(IVector2 p1, IVector2 p2, IVector2 p3);
bool PointInTriangle(IVector2 p1, IVector2 p2, IVector2 p3, IVector2 point);
bool PointInRectangle(IVector2 center, IVector2 extents, IVector2 point);
bool PointInCircle(IVector2 center, IFloat radius, IVector2 point);
bool PointInPolygon(Polygon points, IVector2 point);
bool PolygonInCircle(Polygon points, IVector2 center, IFloat radius);
bool CircleInPolygon(IVector2 center, IFloat radius, Polygon points, IFloat rescaleFactor);

IVector2 GetClosestPointOnSegment(IVector2 a, IVector2 b, IVector2 point);
bool IsProjectedPointOnLineSegment(IVector2 a, IVector2 b, IVector2 point);  // ends excluded
// Rounded down to whole coordinates.
IVector2 GetProjectedPointOnLine(IVector2 a, IVector2 b, IVector2 point);

bool SegmentSegmentIntersect(IVector2 p1, IVector2 p2, IVector2 q1, IVector2 q2, IVector2& intersectPoint);

// The distance counts in lengths of the direction. Without checkDirection a hit behind the
// origin counts, too, at its mirrored distance.
bool RaySegmentIntersect(IVector2 rayOrigin, IVector2 rayDirection, IVector2 linePoint1, IVector2 linePoint2,
                         IFloat& distance, bool checkDirection);
bool RayPolygonIntersect(IVector2 rayOrigin, IVector2 rayDirection, Polygon points, IFloat& distance, IVector2& point,
                         IVector2& normal);

// Whether the rim crosses the segment: one that lies wholly inside does not count.
bool CircleSegmentIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint);
// The nearest point of the segment and its squared distance from the centre.
bool CircleSegmentIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint,
                            IVector2& intersectPoint, IFloat& distance);
// The farther crossing of the whole line through both points.
bool CircleRayIntersect(IVector2 center, IFloat radius, IVector2 startPoint, IVector2 endPoint,
                        IVector2& intersectPoint, IFloat& distance);

// Edges only: a circle that reaches no more than a corner does not count. The factor makes
// the whole coordinates of the projected point finer.
bool CirclePolygonIntersect(IVector2 center, IFloat radius, Polygon points, IFloat rescaleFactor);
bool CirclePolygonIntersect(IVector2 center, IFloat radius, Polygon points, IVector2& intersectPoint);

IVector2 ComputeCentroid(Polygon points);

}  // namespace IMath

// The corners of the smallest convex polygon around all points, clockwise from the leftmost.
namespace IConvexHull {

std::vector<IVector2> MakeHull(std::vector<IVector2> points);
std::vector<IVector2> MakeHullPresorted(std::span<const IVector2> points);  // by X, then Y

}  // namespace IConvexHull

}  // namespace client
