#pragma once

#include <vector>

#include "fixed/imath.h"
#include "fixed/iquaternion.h"
#include "games/run/data/run_stage_rows.h"

namespace client {

class RunColliderBase;

struct RunRaycastHit {
  const RunColliderBase* kCollider = nullptr;
  IVector2 vPoint, vNormal;
  IFloat fDistance = IFloat::MaxValue;  // of a circle: the square of its middle's distance from the ray
};

// A part of a block that runners touch, on the plane of their track. Layers count for rays and polygons alone.
class RunColliderBase {
 public:
  virtual ~RunColliderBase() = default;

  bool CheckLayer(eRunCollisionLayerMask eLayerMask) const {
    return (static_cast<int>(eLayerMask) & 1 << static_cast<int>(m_eLayer)) > 0;
  }
  // Its owner's; the shape follows with the next UpdateTransform.
  void SetPosition(IVector2 vPosition) { m_vPosition = vPosition; }
  void SetRotation(const IQuaternion& qRotation) { m_qRotation = qRotation; }
  virtual void UpdateTransform() = 0;

  // The hit counts only where there is one.
  virtual bool Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
                       RunRaycastHit& kHitInfo) const = 0;
  virtual bool Contains(IVector2 vPoint) const = 0;
  virtual bool OverlapCircle(IVector2 vCenter, IFloat fRadius) const = 0;
  virtual bool OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const = 0;

 protected:
  explicit RunColliderBase(eRunCollisionLayer eLayer) : m_eLayer(eLayer) {}
  IVector2 Place(IVector2 vLocal) const { return m_qRotation * vLocal + m_vPosition; }
  // Edges are met with a coarser measure far out, where numbers would grow too large.
  void UpdateIntersectionCheckRescaleFactor(IFloat fPositionX) {
    m_fIntersectionCheckRescaleFactor = fPositionX > IFloat::iThousand ? IFloat::iOne : IFloat::iTen;
  }
  static bool IsFar(IFloat fX1, IFloat fX2) { return IFloat::Abs(fX1 - fX2) > IFloat::i30; }

  IFloat m_fIntersectionCheckRescaleFactor = IFloat::iTen;

 private:
  eRunCollisionLayer m_eLayer;
  IVector2 m_vPosition;
  IQuaternion m_qRotation = IQuaternion::Identity;
};

class RunCircleCollider : public RunColliderBase {
 public:
  explicit RunCircleCollider(const RunCircleColliderData& kData);
  void UpdateTransform() override;
  bool Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
               RunRaycastHit& kHitInfo) const override;
  bool Contains(IVector2 vPoint) const override;
  bool OverlapCircle(IVector2 vCenter, IFloat fRadius) const override;
  bool OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const override;

 private:
  const RunCircleColliderData& m_kData;
  IVector2 m_vCenter;
};

// A line: what lies wholly within a shape doesn't touch it.
class RunSegmentCollider : public RunColliderBase {
 public:
  explicit RunSegmentCollider(const RunSegmentColliderData& kData);
  void UpdateTransform() override;
  bool Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
               RunRaycastHit& kHitInfo) const override;
  bool Contains(IVector2 /*vPoint*/) const override { return false; }
  bool OverlapCircle(IVector2 vCenter, IFloat fRadius) const override;
  bool OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const override;

 private:
  bool HasLength() const { return m_vStart != m_vEnd; }

  const RunSegmentColliderData& m_kData;
  IVector2 m_vStart, m_vEnd, m_vDirection;
};

// Two polygons touch where a corner of one lies within the other.
class RunPolygonCollider : public RunColliderBase {
 public:
  explicit RunPolygonCollider(const RunPolygonColliderData& kData);
  void UpdateTransform() override;
  bool Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
               RunRaycastHit& kHitInfo) const override;
  bool Contains(IVector2 vPoint) const override;
  bool OverlapCircle(IVector2 vCenter, IFloat fRadius) const override;
  bool OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const override;

 private:
  const RunPolygonColliderData& m_kData;
  std::vector<IVector2> m_arrPoints;
};

}  // namespace client
