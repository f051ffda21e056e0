#pragma once

#include <cstdint>
#include <map>

#include "peers/game/vehicle.h"

namespace peers {

// Numbers that the game server goes by. Times are seconds.
struct GameRules {
  double keepAlive = 10;  // between two questions whether a client is still there
  double silence = 60;    // after which it is gone
  double lostPlace = 15;  // for which a lost player's place is kept

  // The village
  int channels = 100;
  int roomPlaces = 50;
  int tentPlaces = 8;
  std::map<std::int64_t, Vehicle> vehicles = {};  // of all scenes, by number
  double dayLength = 1200;                        // and as long the night

  // The card battle
  double partnerWait = 5;
  double stepWait = 60;  // for the other device, when one has asked to go on

  // The games in rooms
  int roomSeats = 10;
  int hidePlayers = 6;
  double readyWait = 60;     // for one who loads while others wait for a match
  double rouletteTime = 14;  // the devices take as long at least to show who seeks
  double hideTime = 60;
  double seekTime = 180;
  double phaseWait = 5;  // for the other players' request, after the first
  std::int64_t catchCoins = 10;
  std::int64_t survivorCoins = 20;
};

}  // namespace peers
