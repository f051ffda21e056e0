#pragma once

#include <array>
#include <cstdint>

#include "lockstep/lockstep_players.h"

namespace client {

// Who has received this device's bundles of the last turns, and how long that took.
class ConfirmedActions {
 public:
  explicit ConfirmedActions(int numberOfPlayers) : m_iPlayers(numberOfPlayers) {}

  // The last one to confirm stops the turn's watch; for ConfirmAction2 it counts no time then.
  void ConfirmAction(int confirmingPlayerID, std::int32_t currentLockStepTurn, std::int32_t confirmedTurn);
  void ConfirmAction2(int confirmingPlayerID, std::int32_t currentLockStepTurn, std::int32_t confirmedTurn);
  bool ReadyForNextTurn() const { return IsComplete(m_turns[0]) || IsComplete(m_turns[1]); }
  void NextTurn();

  void StartCurrentTimer();
  std::int16_t GetPriorTime() const;  // milliseconds, until now where somebody is still missing

 private:
  struct Turn {
    std::array<bool, kMostLockStepPlayers> confirmed{};
    std::int64_t sent = -1;  // milliseconds; below 0: the watch stands
    std::int64_t taken = 0;
  };

  bool IsComplete(const Turn& turn) const;
  Turn* Confirm(int playerID, std::int64_t ahead);  // the turn that became complete by it

  int m_iPlayers;
  std::array<Turn, 3> m_turns;  // the previous, the current and the next one
};

}  // namespace client
