#include "lockstep/process_invoke.h"

#include <utility>

namespace client {

ProcessInvoke::ProcessInvoke(IFloat _fDuration, std::function<void()> _funcOnEnd, bool _bRecycle)
    : m_fDuration(_fDuration), m_funcOnEnd(std::move(_funcOnEnd)), m_bRecycle(_bRecycle) {}

void ProcessInvoke::OnEnd() {
  m_bEnd = true;
  // Discarded first, because the function may let go of this process.
  const std::function<void()> call = m_bRecycle ? m_funcOnEnd : std::move(m_funcOnEnd);
  Discard();
  if (call) call();
}

void ProcessInvoke::Discard() {
  if (!m_bRecycle) m_funcOnEnd = {};
}

void ProcessInvoke::Restart(IFloat _fDuration) {
  m_bEnd = false;
  m_fDuration = _fDuration;
  OnStart();
}

}  // namespace client
