#pragma once

#include <functional>

#include "engine/core/recycled.h"
#include "fixed/frame_timer.h"
#include "lockstep/process_base.h"

namespace client {

// Calls a function after a time.
class ProcessInvoke : public ProcessBase, public engine::Recycled {
 public:
  // Unless it is to be recycled, it calls once at most, however often it is started again.
  ProcessInvoke(IFloat _fDuration, std::function<void()> _funcOnEnd, bool _bRecycle = false);

  void OnStart() override { m_kTimer.Reset(); }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < m_fDuration; }
  void OnEnd() override;
  void Discard() override;
  void Restart(IFloat _fDuration);

 private:
  FrameTimer m_kTimer;
  IFloat m_fDuration;
  std::function<void()> m_funcOnEnd;
  bool m_bRecycle;
};

}  // namespace client
