#pragma once

#include <functional>

#include "fixed/frame_timer.h"
#include "lockstep/process_base.h"

namespace client {

// Leads a number from one value to another.
class ProcessChangeValue : public ProcessBase {
 public:
  using OnChangeValue = std::function<void(IFloat fValue)>;

  ProcessChangeValue(IFloat _fFrom, IFloat _fTo, IFloat _fDuration, OnChangeValue _funcOnChange);

  void OnStart() override;  // without a duration the value is there at once
  bool OnProcess() override;
  void OnEnd() override;
  void Restart(IFloat _fFrom, IFloat _fTo, IFloat _fDuration);

 private:
  FrameTimer m_kTimer;
  IFloat m_fFrom, m_fTo, m_fDuration;
  OnChangeValue m_funcOnChange;
};

}  // namespace client
