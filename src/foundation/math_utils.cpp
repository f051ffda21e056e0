/*
 * Answers geometric questions about angles, planes, lines, scene objects and curves, from its
 * arguments alone. The line functions build on PlaceOnLine and the plane functions on
 * PlaneDotCoordinate. That one is a true distance only for a plane normal of length 1, which the
 * sphere test and the closest point rely on.
 */
#include "foundation/math_utils.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/scene/scene_object.h"

namespace client {
namespace MathUtils {
namespace {

float WrapAngle(float fAngle, float fTurn) {
  // Within one degree of a limit the angle jumps to the opposite one: for 180, 179.5 gives -180,
  // while 90 stays 90.
  if (fAngle > fTurn - 1) return -fTurn;
  if (fAngle < 1 - fTurn) return fTurn;
  return fAngle;
}

// 0 where P's foot on the line is A, 1 where it is B.
float PlaceOnLine(Vec3 A, Vec3 B, Vec3 P) {
  const Vec3 line = B - A;
  const float square = glm::dot(line, line);
  // For A (0, 0, 0), B (4, 0, 0) and P (1, 3, 0) this is 4 / 16 = 0.25. Equal ends give 0 in place
  // of a division by zero.
  return square > 0 ? glm::dot(line, P - A) / square : 0;
}

}  // namespace

float WrapAngle180(float fAngle) { return WrapAngle(fAngle, 180); }
float WrapAngle360(float fAngle) { return WrapAngle(fAngle, 360); }

float PlaneDotCoordinate(const Plane& plane, Vec3 value) { return glm::dot(plane.normal, value) + plane.distance; }

bool TestSphereFrustum(std::span<const Plane, 6> planes, Vec3 center, float fRadius) {
  // One plane with the whole sphere behind it is enough to rule it out, so normals have to point
  // inwards. A sphere that just touches a plane passes.
  return std::ranges::none_of(planes,
                              [&](const Plane& plane) { return PlaneDotCoordinate(plane, center) + fRadius < 0; });
}

Vec3 GetClosestPoint2Plane(const Plane& plane, Vec3 point) {
  return point - plane.normal * PlaneDotCoordinate(plane, point);
}

Vec3 GetClosestPoint2Line(Vec3 A, Vec3 B, Vec3 P) { return engine::lerp(A, B, PlaceOnLine(A, B, P)); }

bool IsInsideLineSegment(Vec3 lineA, Vec3 lineB, Vec3 point) {
  const float place = PlaceOnLine(lineA, lineB, point);
  // Equal ends need their own test, since PlaceOnLine gives 0 for them. Only the foot on the line
  // counts, however far off the point is.
  return lineA != lineB && place >= 0 && place <= 1;
}

EdgeDistances GetLineEdgeDistances(Vec3 A, Vec3 B, Vec3 P) {
  const float length = glm::distance(A, B);
  // The clamp treats a point past an end as being at that end, so the two distances add up to the
  // length: 1 and 3 for a length of 4 and a place of 0.25.
  const float fromA = engine::clamp01(PlaceOnLine(A, B, P)) * length;
  return {fromA, length - fromA};
}

LinePoints CalculateLinePoints(const engine::SceneObject& kObject, float fOffsetZ, bool bReversed) {
  const Vec3 half = kObject.right() * (kObject.worldScale().x * 0.5f);
  const Vec3 middle = kObject.position() + kObject.forward() * (bReversed ? -fOffsetZ : fOffsetZ);
  return {middle - half, middle + half};
}

AxisDirection CalculateDirection(const engine::SceneObject& kObject) {
  const Vec3 position = kObject.position();
  const Vec3 parent = kObject.parent() ? kObject.parent()->position() : position;
  AxisDirection result;
  // This is the parent's position mirrored at the object, so the offset leads away from the
  // parent. Without a parent it is the object's own position, which gives no offset.
  result.offset = kObject.toLocal(2.0f * position - parent);
  for (int axis = 1; axis < 3; ++axis) {
    // The strict comparison keeps the earlier axis on a tie.
    if (std::abs(result.offset[axis]) > std::abs(result.offset[result.iAxis])) result.iAxis = axis;
  }
  result.fLength = result.offset[result.iAxis];
  result.axis = Vec3(0);
  result.axis[result.iAxis] = result.fLength < 0 ? -1.0f : 1.0f;
  return result;
}

}  // namespace MathUtils

engine::Vec3 HermiteCurve::GetHerimitePos(engine::Vec3 vStartPos, engine::Vec3 vEndPos, engine::Vec3 vU,
                                          engine::Vec3 vV, float t) {
  const float u = 1 - t;
  // Cubic Hermite weights: t of 0 gives vStartPos and 1 gives vEndPos, with vU and vV as the
  // tangents there. At 0.5 the positions weigh 0.5 each and the tangents 0.125 and -0.125.
  return vStartPos * (u * u * (1 + 2 * t)) + vEndPos * (t * t * (3 - 2 * t)) + vU * (u * u * t) - vV * (u * t * t);
}

}  // namespace client
