#pragma once

#include <algorithm>
#include <array>
#include <cstddef>

#include "lockstep/lockstep_players.h"

namespace client {

// A value of each player in milliseconds: rises count at once, falls little by little.
class RollingAverage {
 public:
  RollingAverage(int numofPlayers, int initValue) : m_iPlayers(numofPlayers) { playerAverages.fill(initValue); }

  void Add(int newValue, int playerID) {
    int& average = playerAverages[static_cast<std::size_t>(playerID)];
    average = std::max(newValue, (average * 6 + newValue * 4) / 10);
  }
  int GetMax() const { return *std::max_element(playerAverages.begin(), playerAverages.begin() + m_iPlayers); }

 private:
  int m_iPlayers;
  std::array<int, kMostLockStepPlayers> playerAverages;
};

}  // namespace client
