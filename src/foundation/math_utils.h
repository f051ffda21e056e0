#pragma once

#include <span>

#include "engine/core/math.h"

namespace engine {
class SceneObject;
}

namespace client {

// Points p with dot(normal, p) + distance = 0; the same sum is the signed distance of any other point.
struct Plane {
  engine::Vec3 normal{0, 1, 0};
  float distance = 0;
};

namespace MathUtils {

using engine::Vec3;

// Past 179 or 359 degrees to either side the angle jumps to the far end; any other stays as it is.
float WrapAngle180(float fAngle);
float WrapAngle360(float fAngle);

float PlaneDotCoordinate(const Plane& plane, Vec3 value);
bool TestSphereFrustum(std::span<const Plane, 6> planes, Vec3 center, float fRadius);
Vec3 GetClosestPoint2Plane(const Plane& plane, Vec3 point);

Vec3 GetClosestPoint2Line(Vec3 A, Vec3 B, Vec3 P);  // on the piece from A to B
bool IsInsideLineSegment(Vec3 lineA, Vec3 lineB, Vec3 point);
struct EdgeDistances {
  float fFromA = 0;
  float fFromB = 0;
};
// Of P's foot on the piece from A to B, measured along it.
EdgeDistances GetLineEdgeDistances(Vec3 A, Vec3 B, Vec3 P);

// The two ends of the object's width, moved along its forward axis.
struct LinePoints {
  Vec3 pt1{0};
  Vec3 pt2{0};
};
LinePoints CalculateLinePoints(const engine::SceneObject& kObject, float fOffsetZ, bool bReversed);

// The object's own axis that points most directly away from its parent.
struct AxisDirection {
  Vec3 axis{1, 0, 0};  // with its sign
  int iAxis = 0;       // 0 x, 1 y, 2 z
  float fLength = 0;   // the way along it, with its sign
  Vec3 offset{0};      // the whole way, in the object's own space
};
AxisDirection CalculateDirection(const engine::SceneObject& kObject);

}  // namespace MathUtils

namespace HermiteCurve {

// The fraction isn't clamped.
engine::Vec3 GetHerimitePos(engine::Vec3 vStartPos, engine::Vec3 vEndPos, engine::Vec3 vU, engine::Vec3 vV, float t);

}  // namespace HermiteCurve
}  // namespace client
