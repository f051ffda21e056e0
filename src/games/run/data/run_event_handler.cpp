/*
 * Keeps handlers sorted by priority and offers them an event in that order until one takes it.
 */
#include "games/run/data/run_event_handler.h"

#include <algorithm>
#include <cstddef>

namespace client {

void RunEventHandler::Add(const HandlerInfo& kInfo) {
  // Stopping at the first higher priority puts a newcomer behind its equals: 5 added to 1, 5, 9
  // lands before the 9.
  const auto later = std::ranges::find_if(
      m_listHandler, [&kInfo](const HandlerInfo& other) { return other.iPriority > kInfo.iPriority; });
  m_listHandler.insert(later, kInfo);
}

bool RunEventHandler::Handle() {
  for (std::size_t i = 0; i < m_listHandler.size(); ++i) {
    // A copy, because the call may add or remove handlers and so move the list's memory. For the
    // same reason the entry is searched for again before it is erased.
    const HandlerInfo asked = m_listHandler[i];
    if (!asked.call(asked.kTarget)) continue;
    if (asked.bAutoRemove) {
      const auto own = std::ranges::find_if(
          m_listHandler, [&asked](const HandlerInfo& info) { return info.Is(asked.kTarget, asked.call); });
      if (own != m_listHandler.end()) m_listHandler.erase(own);
    }
    return true;
  }
  return false;
}

}  // namespace client
