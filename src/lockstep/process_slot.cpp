/*
 * Runs one replaceable process. Replaced ones move to m_listGone, which Step empties before it
 * runs anything, so a process can replace itself during its own call.
 */
#include "lockstep/process_slot.h"

#include <utility>

namespace client {

void ProcessSlot::End() {
  if (m_kNow) m_kNow->OnEnd();
}

void ProcessSlot::Drop() {
  if (!m_kNow) return;
  const std::unique_ptr<ProcessBase>& gone = m_listGone.emplace_back(std::move(m_kNow));
  if (!gone->IsEnd()) gone->Discard();
}

void ProcessSlot::Start(std::unique_ptr<ProcessBase> kNext) {
  Drop();
  if (!kNext) return;
  ProcessBase& started = *kNext;
  m_kNow = std::move(kNext);
  started.OnStart();
}

void ProcessSlot::Step() {
  m_listGone.clear();
  ProcessBase* running = m_kNow.get();
  if (running == nullptr || running->OnProcess()) return;
  // A process that has replaced itself in OnProcess was already discarded by Drop, so it gets no
  // OnEnd.
  if (m_kNow.get() == running) running->OnEnd();
  if (m_kNow && m_kNow->IsEnd()) m_listGone.push_back(std::move(m_kNow));
}

}  // namespace client
