/*
 * Reports a value that moves evenly between two ends as game time passes. OnProcess gives the
 * steps between, OnEnd the exact last value.
 */
#include "lockstep/process_change_value.h"

#include <utility>

namespace client {

ProcessChangeValue::ProcessChangeValue(IFloat _fFrom, IFloat _fTo, IFloat _fDuration, OnChangeValue _funcOnChange)
    : m_fFrom(_fFrom), m_fTo(_fTo), m_fDuration(_fDuration), m_funcOnChange(std::move(_funcOnChange)) {}

void ProcessChangeValue::OnStart() {
  if (m_fDuration <= IFloat::Zero) return OnEnd();
  m_bEnd = false;
  m_kTimer.Reset();
}

bool ProcessChangeValue::OnProcess() {
  // From 10 to 20 in 2 seconds, half a second gives a share of 0.25 and the value 12.5. OnStart
  // keeps a duration of zero away from this division.
  const IFloat share = m_kTimer.GetElapsedTime() / m_fDuration;
  if (share >= IFloat::iOne) return false;
  if (m_funcOnChange) m_funcOnChange(IFloat::Lerp(m_fFrom, m_fTo, share));
  return true;
}

void ProcessChangeValue::OnEnd() {
  // Set before the call, so that a Restart from within the function stays in force.
  m_bEnd = true;
  if (m_funcOnChange) m_funcOnChange(m_fTo);
}

void ProcessChangeValue::Restart(IFloat _fFrom, IFloat _fTo, IFloat _fDuration) {
  m_fFrom = _fFrom;
  m_fTo = _fTo;
  m_fDuration = _fDuration;
  OnStart();
}

}  // namespace client
