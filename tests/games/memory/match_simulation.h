#pragma once

#include <cstdint>
#include <vector>

#include "fixed/delphi_random.h"

namespace client {

struct SimulatedCard {
  int id = 0, skill = 0, minArena = 0;
  float attack = 0, defence = 0;
};

struct SimulatedRules {
  std::vector<SimulatedCard> cards;
  float hpFactor = 0, damageFactor = 0, defenceFactor = 0;  // of the game's row
};

// How somebody plays: a child forgets, the built-in opponent looks for pairs only on higher boards.
struct Memory {
  int size = 0;      // cards that are kept in mind
  int sureness = 0;  // percent: how often one of them comes to mind
  int seeking = 0;   // percent: how often it looks through all of them for a pair to begin with
  float pause = 0;   // seconds before each card
};

struct MatchOutcome {
  float seconds = 0;
  int turns = 0;
  int winner = 0;
};

// Plays a match by the rules of the card battle, without a scene: who opens which card, what pairs do, and how long
// all of it takes on the screen.
MatchOutcome simulateMatch(const SimulatedRules& rules, int arena, int level, const Memory (&players)[2],
                           std::int32_t seed);

}  // namespace client
