#pragma once

#include "peers/game/player_directory.h"

namespace peers {

class Store;

// The players as the game sockets ask for them, out of the store.
class StorePlayers : public PlayerDirectory {
 public:
  explicit StorePlayers(Store& store) : store_(store) {}

  Player player(std::int64_t idx) override;
  void addCoins(std::int64_t idx, std::int64_t amount) override;
  void loseCardBattle(std::int64_t idx) override;

 private:
  PlayerLook lookOf(std::int64_t idx) const;

  Store& store_;
};

}  // namespace peers
