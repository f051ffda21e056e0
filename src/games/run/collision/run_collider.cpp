/*
 * Tests circles, segments and polygons in fixed-point numbers against rays, points and other
 * shapes. Each collider keeps its data as given and beside it the placed points, which
 * UpdateTransform works out anew through Place. The queries take their positions from the placed
 * points, so UpdateTransform has to run after a move and before the next query. Raycast and
 * OverlapPolygon check the layer first; Contains and OverlapCircle take no mask, which leaves the
 * choice of layers to the caller.
 */
#include "games/run/collision/run_collider.h"

#include <algorithm>

namespace client {

// --- circle ---

RunCircleCollider::RunCircleCollider(const RunCircleColliderData& kData)
    : RunColliderBase(kData.layer), m_kData(kData), m_vCenter(kData.center) {
  UpdateIntersectionCheckRescaleFactor(m_vCenter.X);
}

void RunCircleCollider::UpdateTransform() {
  m_vCenter = Place(m_kData.center);
  UpdateIntersectionCheckRescaleFactor(m_vCenter.X);
}

bool RunCircleCollider::Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance,
                                eRunCollisionLayerMask eLayerMask, RunRaycastHit& kHitInfo) const {
  if (!CheckLayer(eLayerMask)) return false;
  // This is written before the test, so kHitInfo counts only when the result is true.
  kHitInfo.kCollider = this;
  // The ray is tested as a segment: from (0, 0) along (1, 0) with a distance of 5 it ends at (5,
  // 0). The direction needs length 1 for that distance to be true.
  return IMath::CircleSegmentIntersect(m_vCenter, m_kData.radius, vOrigin, vOrigin + vDirection * fMaxDistance,
                                       kHitInfo.vPoint, kHitInfo.fDistance);
}

bool RunCircleCollider::Contains(IVector2 vPoint) const {
  return IMath::PointInCircle(m_vCenter, m_kData.radius, vPoint);
}

bool RunCircleCollider::OverlapCircle(IVector2 vCenter, IFloat fRadius) const {
  // Two circles meet when one centre lies within the sum of the radii: with 2 and 1 that is up to
  // 3 apart.
  return IMath::PointInCircle(m_vCenter, m_kData.radius + fRadius, vCenter);
}

bool RunCircleCollider::OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const {
  // A cheap look at X alone comes before the costly tests, with the first corner standing for the
  // whole polygon.
  if (!CheckLayer(eLayerMask) || IsFar(arrPoints[0].X, m_vCenter.X)) return false;
  // Three cases are needed: the polygon lies inside the circle, the circle's centre lies inside
  // the polygon, or the outlines cross.
  return IMath::PolygonInCircle(arrPoints, m_vCenter, m_kData.radius) || IMath::PointInPolygon(arrPoints, m_vCenter) ||
         IMath::CirclePolygonIntersect(m_vCenter, m_kData.radius, arrPoints, m_fIntersectionCheckRescaleFactor);
}

// --- segment ---

RunSegmentCollider::RunSegmentCollider(const RunSegmentColliderData& kData)
    : RunColliderBase(kData.layer), m_kData(kData), m_vStart(kData.startPoint), m_vEnd(kData.endPoint) {}

void RunSegmentCollider::UpdateTransform() {
  m_vStart = Place(m_kData.startPoint);
  m_vEnd = Place(m_kData.endPoint);
  // OverlapPolygon uses this as a ray, and its distances are lengths only because the direction is
  // normalized.
  m_vDirection = (m_vEnd - m_vStart).Normalize();
}

bool RunSegmentCollider::Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance,
                                 eRunCollisionLayerMask eLayerMask, RunRaycastHit& kHitInfo) const {
  if (!CheckLayer(eLayerMask) || !HasLength()) return false;
  IFloat distance;
  if (!IMath::RaySegmentIntersect(vOrigin, vDirection, m_vStart, m_vEnd, distance, false)) return false;
  // The ray test knows no limit, so the distance is checked afterwards. Up to here kHitInfo is
  // untouched.
  if (distance > fMaxDistance) return false;
  kHitInfo = {this, vOrigin + vDirection * distance, IVector2::Zero, distance};
  return true;
}

bool RunSegmentCollider::OverlapCircle(IVector2 vCenter, IFloat fRadius) const {
  return HasLength() && IMath::CircleSegmentIntersect(vCenter, fRadius, m_vStart, m_vEnd);
}

bool RunSegmentCollider::OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const {
  if (!CheckLayer(eLayerMask) || !HasLength()) return false;
  IFloat distance;
  IVector2 point, normal;
  // The ray runs on beyond the segment's end, so the hit must lie within its length. Squares save
  // the root: for a length of 3, a hit at 2 counts (4 <= 9) and one at 4 doesn't (16 > 9).
  return IMath::RayPolygonIntersect(m_vStart, m_vDirection, arrPoints, distance, point, normal) &&
         distance * distance <= IVector2::SqrDistance(m_vStart, m_vEnd);
}

// --- polygon ---

RunPolygonCollider::RunPolygonCollider(const RunPolygonColliderData& kData)
    : RunColliderBase(kData.layer), m_kData(kData), m_arrPoints(kData.points) {
  // The first corner is read here, so a polygon needs at least one point.
  UpdateIntersectionCheckRescaleFactor(m_arrPoints[0].X);
}

void RunPolygonCollider::UpdateTransform() {
  // Writes over the placed points without resizing; there are as many as in the data because the
  // constructor copied them.
  std::ranges::transform(m_kData.points, m_arrPoints.begin(), [this](IVector2 point) { return Place(point); });
  UpdateIntersectionCheckRescaleFactor(m_arrPoints[0].X);
}

bool RunPolygonCollider::Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance,
                                 eRunCollisionLayerMask eLayerMask, RunRaycastHit& kHitInfo) const {
  if (!CheckLayer(eLayerMask)) return false;
  kHitInfo.kCollider = this;
  return IMath::RayPolygonIntersect(vOrigin, vDirection, m_arrPoints, kHitInfo.fDistance, kHitInfo.vPoint,
                                    kHitInfo.vNormal) &&
         kHitInfo.fDistance <= fMaxDistance;
}

bool RunPolygonCollider::Contains(IVector2 vPoint) const { return IMath::PointInPolygon(m_arrPoints, vPoint); }

bool RunPolygonCollider::OverlapCircle(IVector2 vCenter, IFloat fRadius) const {
  if (IsFar(vCenter.X, m_arrPoints[0].X)) return false;
  return IMath::PolygonInCircle(m_arrPoints, vCenter, fRadius) || Contains(vCenter) ||
         IMath::CirclePolygonIntersect(vCenter, fRadius, m_arrPoints, m_fIntersectionCheckRescaleFactor);
}

bool RunPolygonCollider::OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const {
  if (!CheckLayer(eLayerMask)) return false;
  const auto cornerIn = [](IMath::Polygon inner, IMath::Polygon outer) {
    return std::ranges::any_of(inner, [outer](IVector2 corner) { return IMath::PointInPolygon(outer, corner); });
  };
  // Both directions are asked, as a small polygon inside a large one has its corners in the other,
  // but not the reverse.
  return cornerIn(arrPoints, m_arrPoints) || cornerIn(m_arrPoints, arrPoints);
}

}  // namespace client
