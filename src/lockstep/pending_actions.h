#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "lockstep/lockstep_action_net.h"
#include "lockstep/lockstep_players.h"

namespace client {

// The players' bundles for the turns around the current one.
class PendingActions {
 public:
  explicit PendingActions(int numberOfPlayers) : m_iPlayers(numberOfPlayers) {}

  // Gives back what has no place here: the bundle of another turn, or the one that this one replaces.
  std::unique_ptr<LockStepActionNet> AddAction(std::unique_ptr<LockStepActionNet> action,
                                               std::int32_t currentLockStepTurn);
  bool ReadyForNextTurn() const;  // everybody's bundle of the current turn is here
  void NextTurn();
  // Of the turn before the current one.
  std::unique_ptr<LockStepActionNet> TakeCurrentAction(int playerID);
  // Of the current one, which isn't executed yet.
  std::unique_ptr<LockStepActionNet> TakeNextAction(int playerID);

 private:
  using Turn = std::array<std::unique_ptr<LockStepActionNet>, kMostLockStepPlayers>;

  int m_iPlayers;
  std::array<Turn, 4> m_turns;  // the previous, the current and the next two
};

}  // namespace client
