#include "lockstep/process_list.h"

#include <cstddef>
#include <utility>

namespace client {

void ProcessList::Start(std::unique_ptr<ProcessBase> kProcess) {
  kProcess->OnStart();
  if (!kProcess->IsEnd()) m_listProcess.push_back(std::move(kProcess));
}

void ProcessList::Clear() {
  const auto cut = std::exchange(m_listProcess, {});
  for (const auto& process : cut) {
    if (process) process->Discard();  // none: the one that is being called
  }
}

// A process may start others or clear the list.
void ProcessList::Process() {
  for (std::size_t i = m_listProcess.size(); i-- > 0;) {
    if (i >= m_listProcess.size()) continue;
    std::unique_ptr<ProcessBase> running = std::move(m_listProcess[i]);
    const bool goesOn = running->OnProcess();
    if (!goesOn) running->OnEnd();
    if (i >= m_listProcess.size() || m_listProcess[i]) {  // cleared meanwhile
      if (goesOn) running->Discard();
      continue;
    }
    if (goesOn) {
      m_listProcess[i] = std::move(running);
    } else {
      m_listProcess.erase(m_listProcess.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
}

}  // namespace client
