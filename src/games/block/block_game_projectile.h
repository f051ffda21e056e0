#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace client {

// An effect that flies along a curve to a place and tells when it is there. It comes from a pool and goes back there.
class BlockGameProjectile : public engine::Component {
 public:
  // Speed and acceleration are shares of the way a second; the curve leaves by that share of the distance.
  void Spawn(const engine::Vec3& vTarget, float fSpeed, float fSpeedAcc, CommonCallBack funcOnHit, float fPointLength);

  void onFrame() override;

 private:
  CommonCallBack m_funcOnHit;
  float m_fSpeed = 0, m_fSpeedAcc = 0;
  engine::Vec3 m_vecStartPos{0}, m_vecPoint{0}, m_vecTargetPos{0};
  float m_fTime = 0;
};

}  // namespace client
