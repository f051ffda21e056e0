#pragma once

#include "engine/core/random.h"
#include "peers/game/faults.h"
#include "peers/game/game_rules.h"

namespace client {
class Packet;
}

namespace peers {

class Line;
class PlayerDirectory;

// What the services of the game server share. All of it belongs to the server's thread.
struct GameContext {
  GameRules rules;
  PlayerDirectory& players;
  Faults faults;
  engine::Random random;
  double now = 0;  // seconds; moves with every tick
};

// One of the three games that clients connect to.
class Service {
 public:
  virtual ~Service() = default;
  virtual void received(Line& line, client::Packet& packet) = 0;
  virtual void ended(Line& line) = 0;
  virtual void tick() = 0;  // some times a second
};

}  // namespace peers
