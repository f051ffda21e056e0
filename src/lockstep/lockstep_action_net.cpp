/*
 * Fills a player's turn bundle from the queue of waiting actions and later executes it in list
 * order.
 */
#include "lockstep/lockstep_action_net.h"

#include <algorithm>
#include <cstddef>

namespace client {

void LockStepActionNet::SetSendActionList(std::vector<LockStepAction>& listActions) {
  // With 230 queued actions the first 200 go and 30 wait.
  const auto end = listActions.begin() + static_cast<std::ptrdiff_t>(std::min(listActions.size(), kMostActions));
  m_listActions.insert(m_listActions.end(), listActions.begin(), end);
  listActions.erase(listActions.begin(), end);
}

void LockStepActionNet::ProcessAction(PlayerBase* kPlayer, LockStepSimulator* kGame) const {
  for (const LockStepAction& action : m_listActions) action.ProcessAction(PlayerID, kPlayer, kGame);
}

}  // namespace client
