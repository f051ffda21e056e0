#pragma once

#include "fixed/frame_timer.h"

namespace client {

// The clock of the run game, which runs faster than that of the match at a higher difficulty.
class RunTimer {
 public:
  static inline IFloat ms_fGameSpeed = IFloat::iOne;
  static IFloat ms_fOneFrameTick() { return FrameTimer::ms_fOneFrameTick * ms_fGameSpeed; }

  void Reset() { m_kTimer.Reset(); }
  IFloat GetElapsedTime() const { return m_kTimer.GetElapsedTime() * ms_fGameSpeed; }

 private:
  FrameTimer m_kTimer;
};

}  // namespace client
