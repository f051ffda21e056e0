#pragma once

#include <vector>

#include "village/actors/mmo_actor_base.h"

namespace client {

// An avatar that follows points which another client has sampled while it moved, along curves through them.
class MMOActorNet : public MMOActorBase {
 public:
  static constexpr float kSampleTime = 0.05f;  // seconds between two points

  void SetRecvSyncData(const engine::Vec3& vPos, const engine::Vec3& vVelocity);
  void SetRecvSyncData(const std::vector<engine::Vec3>& listPos);

  void onFrame() override;

 private:
  void OnFirstUpdate() override;
  void TransformUpdate(float fDelta) override;
  void CurveProcess(float fDelta);
  void AddPoints(const std::vector<engine::Vec3>& listPos);

  float m_fSyncTime = 0;  // in the curve that it is on
  std::vector<engine::Vec3> m_listRecvSyncPos;
  int m_iSyncCurveIndex = 0;
  int m_iSyncCurveCount = 0;
};

}  // namespace client
