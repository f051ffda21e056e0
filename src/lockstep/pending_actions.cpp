/*
 * Holds bundles in a sliding window of four turns, by turn and player, and owns them until they
 * are taken or replaced. AddAction fills the current place and later ones, and NextTurn shifts the
 * current one to the front, from where it is taken for execution.
 */
#include "lockstep/pending_actions.h"

#include <algorithm>
#include <cstddef>
#include <string>
#include <utility>

#include "engine/core/log.h"

namespace client {

std::unique_ptr<LockStepActionNet> PendingActions::AddAction(std::unique_ptr<LockStepActionNet> action,
                                                             std::int32_t currentLockStepTurn) {
  // Counted in 64 bits, since the difference of two 32-bit turns can overflow.
  const std::int64_t ahead = std::int64_t{action->Frame} - currentLockStepTurn;
  if (ahead < 0 || ahead > 2) {
    engine::logWarning("A bundle for turn " + std::to_string(action->Frame) + " came in turn " +
                       std::to_string(currentLockStepTurn));
    return action;
  }
  // In turn 10 a bundle for turn 12 lands in place 3.
  std::unique_ptr<LockStepActionNet>& place = m_turns[static_cast<std::size_t>(ahead + 1)][action->PlayerID];
  if (place) engine::logWarning("A second bundle came for turn " + std::to_string(action->Frame));
  std::swap(place, action);
  return action;
}

bool PendingActions::ReadyForNextTurn() const {
  const Turn& current = m_turns[1];
  return std::all_of(current.begin(), current.begin() + m_iPlayers,
                     [](const auto& bundle) { return bundle != nullptr; });
}

void PendingActions::NextTurn() {
  // Cleared first, because the rotation makes this place the furthest turn's.
  for (auto& bundle : m_turns.front()) bundle.reset();
  std::rotate(m_turns.begin(), m_turns.begin() + 1, m_turns.end());
}

std::unique_ptr<LockStepActionNet> PendingActions::TakeCurrentAction(int playerID) {
  return std::move(m_turns.front()[static_cast<std::size_t>(playerID)]);
}

std::unique_ptr<LockStepActionNet> PendingActions::TakeNextAction(int playerID) {
  return std::move(m_turns[1][static_cast<std::size_t>(playerID)]);
}

}  // namespace client
