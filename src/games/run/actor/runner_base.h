#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "fixed/delphi_random.h"
#include "fixed/ivector3.h"
#include "games/run/data/run_timer.h"
#include "net/web/chosen_play.h"

namespace client {

// A runner as its track, the camera and the sounds see it.
class RunnerBase : public engine::Component {
 public:
  const IVector3& GetPosition() const { return m_vPosition; }  // of the feet
  IVector2 GetCenter() const { return m_vCenter; }             // of the body
  virtual IFloat GetVelocityX() const = 0;
  // How far something at that place is drawn to the runner in this game frame: the nearer, the farther.
  IFloat GetMagnetStep(IFloat fFollowSpeed, IFloat fPositionX) const {
    return GetVelocityX() * fFollowSpeed * RunTimer::ms_fOneFrameTick() / IFloat::Abs(fPositionX - m_vCenter.X);
  }
  virtual bool IsReady() const = 0;  // waits for the start
  // What moves on the track keeps up with its runner.
  IFloat GetBlockSpeedMultiplier() const { return m_fBlockSpeedMultiplier; }
  IFloat GetBlockGravityMultiplier() const { return m_fBlockGravityMultiplier; }

  bool IsMyPlayer() const { return m_bIsMyPlayer; }  // this device's
  eHeroDefine GetHeroType() const { return m_eHeroType; }

  // Alike on all devices.
  std::int32_t RandomInRange(std::int32_t iMin, std::int32_t iMax) { return m_kRandom.RandomInRange(iMin, iMax); }
  IFloat RandomInRange(IFloat fMin, IFloat fMax) { return m_kRandom.RandomInRangeF(fMin, fMax); }

 protected:
  IVector3 m_vPosition;
  IVector2 m_vCenter;
  IFloat m_fBlockSpeedMultiplier = IFloat::iOne, m_fBlockGravityMultiplier = IFloat::iOne;
  bool m_bIsMyPlayer = false;
  eHeroDefine m_eHeroType = eHeroDefine::None;
  DelphiRandom m_kRandom{127};
};

}  // namespace client
