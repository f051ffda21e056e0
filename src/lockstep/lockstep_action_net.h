#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "lockstep/lockstep_action.h"

namespace client {

// All that one player did in one turn.
struct LockStepActionNet {
  // Far more than a turn brings; they fit into a message even if each one is of the longest kind.
  static constexpr std::size_t kMostActions = 200;

  std::int32_t Frame = 0;  // the turn
  std::uint8_t PlayerID = 0;
  std::int16_t NetworkAverageData = 0;  // ms
  std::int16_t RuntimeAverageData = 0;  // ms, the longest game frame of the turn
  std::vector<LockStepAction> m_listActions;

  // Moves the queued actions in here. What would not fit into a message stays queued.
  void SetSendActionList(std::vector<LockStepAction>& listActions);
  void ProcessAction(PlayerBase* kPlayer, LockStepSimulator* kGame) const;
};

}  // namespace client
